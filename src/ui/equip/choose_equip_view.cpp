/*
 * Lets the player choose a piece for one slot and wear it. OnFlush keeps the request in `param`,
 * ShowNow fetches the fitting pieces into `shown_`, and ShowList draws them; a tap asks the line
 * what is lacking, and only if that is nothing sends the choice and closes the window.
 * EquipListView replaces the grid by rows and gives an action only to pieces that can be worn.
 */
#include "ui/equip/choose_equip_view.h"

#include "game/bag/api.h"
#include "game/role/api.h"
#include "ui/item/item_cell_holders.h"
#include "ui/xui.h"

namespace {

// Marks pieces that are better than the worn one.
struct ChooseCell : ItemCellWrap {
  void OnFlush() override {
    ItemCellWrap::OnFlush();
    const ItemPtr item = data.As<ItemDataWrapper>();
    if (!item) return;
    EquipLine* line = EquipLine::Of(item);
    // A tap chooses the piece here, so the cell must not open its tips.
    cell->SetIsShowTips(false);
    cell->SetUpFlagIconVisible(line && line->Better(item));
  }
  Node CreateSelectEffect() override {
    constexpr float kFrame = ItemCell::SIZE + 14;
    return Node(view).Add(XUI::CreateImageViewScale9(0, 0, kFrame, kFrame, GetSelectImage()), 100);
  }
};

}  // namespace

void ChooseEquipView::Init() {
  BaseView::Init();
  needs_data = true;
  line = EquipLine::Find(view_def->GetKeys());
  // Shows new pieces at once, but doesn't disturb the player's scrolling after other changes of the bag.
  OnBagChange([this] {
    // The bag may change before a request has come, hence the test of `param`.
    if (IsOpen() && param && GetList(param) != shown_) ShowNow();
  });
}

RenderClass ChooseEquipView::GetRender() const { return ClassOf<ChooseCell>(); }

void ChooseEquipView::LoadCallBack(int, int) {
  grid_ = CreateGridScroll("phGrid", {}, GetRender(), kColumns, kGridLine,
                           [this](int, const Value& item) { OnClickCell(item); });
  constexpr int kCells = 24;  // the empty ones included
  grid_->SetMinCount(kCells);
  ShowList({});
}

void ChooseEquipView::OnFlush(const Value& t, int) {
  // A flush without `param` leaves the earlier request in place, and a request without a page
  // keeps the line chosen before.
  if (!t["param"]) return;
  param = t["param"];
  if (const std::string page = param["page"].Str(); !page.empty()) line = EquipLine::Find(page);
  ShowNow();
}

void ChooseEquipView::ShowNow() {
  shown_ = GetList(param);
  ShowList(shown_);
}

void ChooseEquipView::ShowList(const std::vector<ItemPtr>& items) {
  if (Has("labNone")) N("labNone").SetVisible(items.empty());
  grid_->SetDataList(items);
  const auto chosen = std::ranges::find(items, param["chosen"].As<ItemDataWrapper>());
  // The grid counts from 1: the third piece of the list gets index 3, and 0 stands for no chosen
  // piece.
  grid_->ChangeToIndex(chosen == items.end() ? 0 : int(chosen - items.begin()) + 1);
  grid_->JumpToTop();
}

void ChooseEquipView::SetTitle(const std::string& words) {
  const Placeholder& head = Ph("phHead");
  CreateTopTitle(ResPath::GetTitleWord(words), Point{head.x, head.y}, head.parent);
}

std::vector<ItemPtr> ChooseEquipView::GetList(const Value& param) const {
  return line ? line->GetFitting(int(param["slot"].Int())) : std::vector<ItemPtr>();
}

void ChooseEquipView::DoSend(const ItemPtr& item) {
  if (line) line->Wear(int(param["slot"].Int()), item->series);
}

void ChooseEquipView::OnClickCell(const Value& data) {
  const ItemPtr item = data.As<ItemDataWrapper>();
  if (!item) return;
  // The grid also shows pieces that fit the slot but can't be worn yet, so the reason is looked up
  // at the tap.
  const std::string lack =
      line ? line->GetLack(int(param["slot"].Int()), *ItemApi::GetItemConfig(item->item_id)) : "";
  if (!lack.empty()) return ErrorRemind(lack);
  DoSend(item);
  CloseHelper();
}

void ChooseEquipView::CloseCallBack() {
  OpensWithSound::CloseCallBack();
  // EquipListView never creates the grid, so it may be null here.
  if (grid_) grid_->SetDataList(Value::NewTable());
}

// --- in rows ---

void EquipListView::LoadCallBack(int, int) { rows_ = New<PieceRows>(this); }

void EquipListView::ShowList(const std::vector<ItemPtr>& items) {
  std::vector<PieceRow> list = GetRows(items);
  // The size has to be read before the list is moved away in the next step.
  FitRows(list.size());
  rows_->SetRows(std::move(list));
}

std::vector<ItemPtr> EquipListView::GetUsableFirst(const Value& param) const {
  std::vector<ItemPtr> items = ChooseEquipView::GetList(param);
  // This needs no test of `line`: without one GetList returns nothing and the lambda never runs.
  // Being stable, the partition keeps the order within both groups.
  std::ranges::stable_partition(items, [&](const ItemPtr& item) {
    return line->GetLack(int(param["slot"].Int()), *ItemApi::GetItemConfig(item->item_id)).empty();
  });
  return items;
}

std::string EquipListView::GetDesc(const ItemPtr& item) const {
  // A line with its own `attrs` function describes its pieces through that; otherwise the fixed
  // attributes of the item's config are shown.
  const auto& attrs = line ? line->GetConfig().attrs : nullptr;
  std::string text;
  for (const Value& attr : RoleApi::FormatRoleAttrStr(
           attrs ? attrs(item) : ItemApi::GetItemConfig(item->item_id)->staitcAttrs, false))
    text += (text.empty() ? "" : "  ") + attr["type_str"].Str() + "：" + attr["value_str"].Str();
  return text;
}

std::vector<PieceRow> EquipListView::GetRows(const std::vector<ItemPtr>& items) {
  const int slot = int(param["slot"].Int());
  std::vector<PieceRow> list;
  for (const ItemPtr& item : items) {
    const std::string lack = line ? line->GetLack(slot, *ItemApi::GetItemConfig(item->item_id)) : "";
    PieceRow row{item, lack.empty() ? GetDesc(item) : "{wordcolor;ff2828;" + lack + "}"};
    if (lack.empty())
      row.act = [this, item] {
        DoSend(item);
        CloseHelper();
      };
    row.is_better = line && line->IsBetter(item, slot);
    // The list is empty only for the first row, so at most that one is recommended, and only if it
    // is better than the worn piece. The order of `items` therefore matters.
    row.is_recommended = row.is_better && list.empty();
    list.push_back(std::move(row));
  }
  return list;
}
