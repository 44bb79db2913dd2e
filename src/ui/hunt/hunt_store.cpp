/*
 * Holds the server's item list of a lottery and passes changes on to the views and the red dot.
 * The item list changes only through SetList, Remove, SetCount and Sort, which all end in
 * OnChange. A tip carries only the store's FromView, and OfTip leads from it back to the store.
 * The view reads the store at each Flush and sends presses back to it.
 */
#include "ui/hunt/hunt_store.h"

#include "core/language.h"
#include "game/tip/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/tip_section.h"
#include "ui/runtime/line_reminds.h"

namespace {

// The actions are globals, so they can't hold a store; it is looked up at each press, and without
// one the press does nothing.
TipAct TakeFrom(EquipTip::FromView from) {
  return TipAct({.place = 10, .name = "Tip.BtnTakeOut", .from = from, .run = [](const TipItem& tip) {
                   if (HuntStore* store = HuntStore::OfTip(tip.from))
                     store->GetConfig().take(tip.item->series);
                 }});
}
const TipAct take_grain{TakeFrom(EquipTip::FROM_GOD_GRAIN_STORE)},
    take_treasure{TakeFrom(EquipTip::FROM_XUNBAO_BAG)};

// Marks finds that are better than what is worn.
struct FindCell : ItemCell {
  FindCell() { SetName(GRID_TYPE_BAG); }
};

}  // namespace

void HuntStore::Init() {
  Listed::Init();
  LineReminds::Add(
      this, config_.remind, config_.cond, [this] { return !items_.empty(); }, config_.views);
}

HuntStore* HuntStore::OfTip(EquipTip::FromView from) {
  return FindIf([from](const HuntStore* store) { return store->config_.from == from; });
}

// A running request is checked first, so that a second press brings no message about the price or
// the room. Each draw needs a free entry, even if its item might stack: with room for 200 and 195
// entries, 5 draws pass and 6 don't.
bool HuntStore::Draw(int draws, const Value& price, const std::function<void()>& send) {
  if (due_.IsOpen()) return false;
  const Cost cost(price);
  if (!cost.IsEnough()) return cost.OfferMissing(), false;
  if (!HasRoom(draws)) return ErrorRemind(L("Hunt.Full")), false;
  due_.Watch(send);
  return true;
}

void HuntStore::SetList(std::vector<ItemPtr> items) {
  items_ = std::move(items);
  OnChange();
}

// Series that the store doesn't hold are skipped.
void HuntStore::Remove(const std::vector<Series>& items) {
  std::erase_if(items_,
                [&](const ItemPtr& item) { return std::ranges::find(items, item->series) != items.end(); });
  OnChange();
}

// Writes into the shared item itself. A count of 0 leaves the entry in the list; only Remove or
// SetList takes it out.
void HuntStore::SetCount(const Series& series, int64_t count) {
  for (const ItemPtr& item : items_)
    if (item->series == series) item->num = count;
  OnChange();
}

void HuntStore::Sort() {
  // Items of equal rank keep their order. The result lasts until the next SetList, which brings
  // its own order.
  std::ranges::stable_sort(items_, config_.comes_first);
  OnChange();
}

// Call it after items_ has changed, since the condition of the red dot reads items_.
void HuntStore::OnChange() {
  for (const std::string& view : config_.views) FlushOpenByDef(view, 0, "list");
  if (config_.remind) DoRemindDelayTime(config_.remind);
}

// --- the view ---

void HuntStoreView::Init() {
  Feature::Init();
  grid_ = page_->CreateBaseGrid("phGrid", {.col = columns_,
                                           .row = rows_,
                                           .cell_count = store_->GetConfig().room(),
                                           .itemRender = ClassOf<FindCell>(),
                                           .is_show_tips = false});
  // The grid's own tips are off, as the tip has to be opened with the store's `from`, by which the
  // take action finds the store. A cell without an item opens nothing.
  grid_->SetSelectCallBack([this](int, const Value& data) {
    if (const ItemPtr item = data.As<ItemDataWrapper>()) TipApi::OpenItem(item, store_->GetConfig().from);
  });
  grid_->SetPageChangeCallBack([this] { ShowPage(); });
  page_->Click("btnPrev", [this] { Turn(-1); });
  page_->Click("btnNext", [this] { Turn(1); });
  // The buttons are counted up to the first missing number, so a gap in the layout would hide
  // those after it from this loop.
  for (int page = 1; page_->Has({"btnPage", page}); ++page)
    page_->Click({"btnPage", page}, [this, page] { grid_->ChangeToPage(page); });
  page_->Click("btnSort", [this] { store_->Sort(); });
  page_->Click("btnTake", [this] { store_->GetConfig().take({}); });
}

// Checks no range itself; ShowPage disables btnPrev on the first page and btnNext on the last.
void HuntStoreView::Turn(int by) { grid_->ChangeToPage(grid_->GetCurPageIndex() + by); }

// On page 2 of 3 with five buttons, 1 to 3 are visible, 2 is disabled as the current one, and 4
// and 5 are hidden.
void HuntStoreView::ShowPage() {
  const int page = grid_->GetCurPageIndex(), pages = grid_->GetPageCount();
  for (int i = 1; page_->Has({"btnPage", i}); ++i)
    page_->N({"btnPage", i}).SetVisible(i <= pages).SetEnabled(i != page);
  page_->N("btnPrev").SetEnabled(page > 1);
  page_->N("btnNext").SetEnabled(page < pages);
}

void HuntStoreView::Flush() {
  const auto& items = store_->GetItems();
  grid_->SetDataList(items);
  page_->N("labRoom").SetText(std::to_string(items.size()) + "/" +
                              std::to_string(store_->GetConfig().room()));
  ShowPage();
}
