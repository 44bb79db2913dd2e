/*
 * Lets the player tick pieces in a grid and sends the ticked ones off in one request. The ticked
 * pieces, keyed by series, are shared by all steps: a press changes them through Tick, and
 * FlushPanel then rebuilds the rows from the resolve list and the text with the gains from the
 * rows. Sending leaves the ticks alone; pieces disappear when a bag change flushes the panel.
 */
#include "ui/equip/resolve_grid_view.h"

#include "core/language.h"
#include "game/bag/api.h"
#include "game/role/api.h"
#include "ui/item/item_cell_holders.h"
#include "ui/render_unit.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/xui.h"

void ResolveCell::CreateCell() {
  ItemCellWrap::CreateCell();
  cell->is_show_samsare_effect = false;  // else a whole grid would move, and hide what is ticked
}

void ResolveCell::OnFlush() {
  ItemCellWrap::OnFlush();
  if (!cell) return;
  cell->SetData(data["vo"]);
  cell->SetIsShowTips(false);
  const ItemPtr item = data["vo"].As<ItemDataWrapper>();
  cell->SetBindIconVisible(item && item->is_bind);
  const bool ticked = data["ticked"].Int();
  // The mark is made when the cell first shows a ticked piece and is later only shown or hidden,
  // so flushes don't stack images.
  if (ticked && !mark_) {
    const Size size = cell->GetView()->getContentSize();
    mark_ = Node(cell->GetView())
                .Add(XUI::CreateImageView(size.width - 16, 16, ResPath::GetCommon1("ty_xuank1_3")), 99);
  }
  mark_.SetVisible(ticked);
}

void FlashGone(const GridScroll& grid, const std::map<uint64_t, ItemPtr>& ticked,
               const std::map<uint64_t, ItemPtr>& still) {
  constexpr int kMelted = 101;
  // The cells still hold their old rows here, so a lost piece can be found by its series. With 5
  // and 8 ticked and only 8 left, the cell of 5 plays the effect.
  for (const auto& cell : grid.GetAllItems())
    if (const ItemPtr item = cell->GetData()["vo"].As<ItemDataWrapper>())
      if (const uint64_t series = item->series.Number(); ticked.contains(series) && !still.contains(series))
        RenderUnit::PlayEffectOnceNew(kMelted, Point{ItemCell::SIZE / 2, ItemCell::SIZE / 2},
                                      cell->GetView());
}

void ResolveGridView::LoadCallBack(int, int) {
  grid_ = CreateGridScroll("phGrid", {}, ClassOf<ResolveCell>(), kColumns, kGridLine,
                           [this](int, const Value& row) { OnClickCell(row); });
  N("labNone").SetLocalZOrder(999);  // above the empty cells
  Click("btnDo", [this] {
    std::vector<Series> items;
    // The map is sorted by series, so with 130 ticks the 100 lowest series go first. The other 30
    // stay ticked for the next press.
    for (const auto& [series, item] : ticked_)
      if (items.size() < kMostAtOnce) items.push_back(item->series);
    if (!items.empty()) SendResolve(items);
  });
  OnBagChange(ON(FlushPanel));
}

void ResolveGridView::ShowIndexCallBack(int) {
  // Cleared before the flush, so FlashGone finds no ticks from the last time and plays nothing.
  ticked_.clear();
  FlushPanel();
}

void ResolveGridView::FlushPanel() {
  // Ticks are carried over only for pieces that are still in the resolve list, so a piece that has
  // left it can't be sent later.
  std::map<uint64_t, ItemPtr> still;
  std::vector<Value> rows;
  for (const ItemPtr& item : GetResolveList()) {
    const bool ticked = ticked_.contains(item->series.Number());
    if (ticked) still[item->series.Number()] = item;
    rows.push_back({{"vo", item}, {"ticked", int(ticked)}});
  }
  // Needs the old ticks and the old rows, so it runs before both are replaced. ShowGains reads the
  // rows back from the grid and has to come after SetDataList.
  FlashGone(*grid_, ticked_, still);
  ticked_ = std::move(still);
  grid_->SetMinCount(FitCells(KeepRoom(rows.size()), kColumns));
  grid_->SetDataList(rows);
  ShowGains();
}

void ResolveGridView::OnClickCell(const Value& row) {
  const ItemPtr item = row["vo"].As<ItemDataWrapper>();
  // A cell without a piece has nothing to tick.
  if (!item) return;
  if (ticked_.contains(item->series.Number())) return Tick(item, false);
  // Only ticking may ask; unticking is immediate. If the piece has left the list by the time the
  // player answers, the flush in Tick drops it again.
  AskFirst(item, [this, item] { Tick(item, true); });
}

void ResolveGridView::Tick(const ItemPtr& item, bool ticked) {
  if (ticked)
    ticked_[item->series.Number()] = item;
  else
    ticked_.erase(item->series.Number());
  FlushPanel();
}

void ResolveGridView::ShowGains() {
  using Kind = std::pair<int, int>;  // type, id
  std::map<Kind, int64_t> gains;     // 0 if no piece is ticked: the player sees the role's stock
  for (const Value& row : grid_->GetDataList()) {
    const ItemPtr item = row["vo"].As<ItemDataWrapper>();
    // A ticked stack of 3 that gives 2 each adds 6. An unticked one adds 0 but still creates the
    // entry, so its material is listed.
    for (const Value& gain : GetGains(item))
      gains[{int(gain["type"].Int()), int(gain["id"].Int())}] +=
          row["ticked"].Int() * gain["count"].Int() * item->num;
  }
  const Value materials = GetMaterials();
  const bool has_pieces = !grid_->GetDataList().Empty();
  N("labNone").SetVisible(!has_pieces && materials.Empty());
  std::string text;
  // When materials are listed without pieces, labNone is hidden and its text becomes the first
  // line here, so the two don't overlap.
  if (!has_pieces && !materials.Empty())
    text = N("labNone").GetText() + "\n";
  else if (has_pieces && ticked_.empty())
    text = L("Equip.TickSome") + "\n";
  auto add = [&](const Value& part, int64_t count) {
    text += BagApi::GetConsumeName(part) + "：" + std::to_string(BagApi::GetMyOwnCount(part)) +
            (count ? WordColor("48eb00", part["prefix"].Str("+") + std::to_string(count)) : "") +
            part["split"].Str("    ");
  };
  const int sex = RoleApi::GetRoleSex();
  for (const Value& material : materials) {
    // A plain id is short for a row of type 0.
    const Value row = material.IsTable() ? material : Value{{"type", 0}, {"id", material}};
    if (row["sex"].Int(sex) != sex || (row["cond"] && !GameCondMgr::Instance->GetValue(row["cond"].Str())))
      continue;
    // Taking the entry out keeps the last loop from listing it again. A row skipped above leaves
    // its entry in, so that material still appears at the end if a piece in the grid gives it.
    const auto gain = gains.extract({int(row["type"].Int()), int(row["id"].Int())});
    add(row, gain ? gain.mapped() : 0);
  }
  // What remains are kinds without a shown row of their own, ordered by type and then id.
  for (const auto& [kind, count] : gains) add({{"type", kind.first}, {"id", kind.second}}, count);
  N("richGains").ParseRichText(text, 20);
  N("btnDo").SetEnabled(!ticked_.empty());
}
