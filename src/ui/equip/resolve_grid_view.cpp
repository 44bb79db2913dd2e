#include "ui/equip/resolve_grid_view.h"

#include "core/language.h"
#include "game/recycle/api.h"
#include "ui/item/item_cell_holders.h"
#include "ui/notice/alert.h"
#include "ui/xui.h"

namespace {

struct ResolveCell : ItemCellWrap {
  void OnFlush() override {
    ItemCellWrap::OnFlush();
    if (!cell) return;
    cell->SetIsShowTips(false);
    const bool ticked = data["ticked"].Int();
    if (ticked && !mark_) {
      const Size size = cell->GetView()->getContentSize();
      mark_ = Node(cell->GetView())
                  .Add(XUI::CreateImageView(size.width - 16, 16, ResPath::GetCommon1("ty_xuank1_3")), 99);
    }
    mark_.SetVisible(ticked);
  }

 private:
  Node mark_;
};

}  // namespace

void ResolveGridView::Init() {
  is_modal = is_any_click_close = true;
  BaseView::Init();
}

void ResolveGridView::LoadCallBack(int, int) {
  grid = CreateGridScroll("phGrid", {}, ClassOf<ResolveCell>(), 7, 90,
                          [this](int, const Value& row) { OnClickCell(row); });
  grid->SetMinCount(28);
  N("labNone").SetLocalZOrder(999);  // over its empty cells
  Click("btnDo", [this] {
    std::vector<Series> items;
    for (const auto& [series, item] : ticked_)
      if (items.size() < kMostAtOnce) items.push_back(item->series);
    if (!items.empty()) SendResolve(items);
  });
  OnBagChange(ON(FlushPanel));
}

void ResolveGridView::ShowIndexCallBack(int) {
  ticked_.clear();
  FlushPanel();
}

std::vector<ItemPtr> ResolveGridView::GetResolveList() const {
  std::vector<ItemPtr> list;
  const auto* bag = BagApi::GetItemDataList();
  if (!bag) return list;
  for (const ItemPtr& item : *bag) {
    const EquipLine* line = EquipLine::Of(item);
    if (line && line->GetConfig().resolve == view_def->GetKeys() && GetGains(item)) list.push_back(item);
  }
  return list;
}

Value ResolveGridView::GetGains(const ItemPtr& item) const {
  const EquipLine* line = EquipLine::Of(item);
  return line && line->GetConfig().gains ? line->GetConfig().gains(*ItemApi::GetItemConfig(item->item_id))
                                         : Value();
}

void ResolveGridView::SendResolve(const std::vector<Series>& items) {
  const EquipLine* line = EquipLine::Of(ticked_.begin()->second);
  if (line && line->GetConfig().melt)
    line->GetConfig().melt(items);
  else
    RecycleApi::SendRecycleReq(items);
}

void ResolveGridView::FlushPanel() {
  std::map<uint64_t, ItemPtr> still;
  std::vector<Value> rows;
  for (const ItemPtr& item : GetResolveList()) {
    const bool ticked = ticked_.contains(item->series.Number());
    if (ticked) still[item->series.Number()] = item;
    rows.push_back({{"vo", item}, {"ticked", int(ticked)}});
  }
  ticked_ = std::move(still);
  N("labNone").SetVisible(rows.empty());
  grid->SetDataList(rows);
  ShowGains();
}

// A piece that was raised, or that something is still to be put into, isn't ticked by a slip of the finger.
void ResolveGridView::OnClickCell(const Value& row) {
  const ItemPtr item = row["vo"].As<ItemDataWrapper>();
  if (!item) return;
  if (ticked_.contains(item->series.Number())) return Tick(item, false);
  const EquipLine* line = EquipLine::Of(item);
  const bool raised = item->fuseLv > 1, needed = line && !line->IsSpare(item);
  if (!raised && !needed) return Tick(item, true);
  ShowCommon(alert, L(raised ? "Equip.AskRaised" : "Equip.AskNeeded"), [this, item] { Tick(item, true); });
}

void ResolveGridView::Tick(const ItemPtr& item, bool ticked) {
  if (ticked)
    ticked_[item->series.Number()] = item;
  else
    ticked_.erase(item->series.Number());
  FlushPanel();
}

void ResolveGridView::ShowGains() {
  std::map<std::pair<int, int>, int64_t> gains;
  for (const auto& [series, item] : ticked_)
    for (const Value& gain : GetGains(item))
      gains[{int(gain["type"].Int()), int(gain["id"].Int())}] += gain["count"].Int() * item->num;
  std::string text;
  for (const auto& [what, count] : gains) {
    const Value part{{"type", what.first}, {"id", what.second}};
    text += BagApi::GetConsumeName(part) + "：" + std::to_string(BagApi::GetMyOwnCount(part)) +
            "{wordcolor;48eb00;+" + std::to_string(count) + "}    ";
  }
  N("richGains").ParseRichText(text.empty() ? L("Equip.TickSome") : text, 20);
  N("btnDo").SetEnabled(!ticked_.empty());
}
