/*
 * Shows either a given list or the bag in a paged grid and hands each pressed item to the callback
 * of whoever opened it. FlushPanel picks the source and fills the grid, and ShowPage then brings
 * the page label and the arrows up to date.
 */
#include "ui/grid/bag_select_view.h"

#include "game/bag/api.h"

void BagSelectView::InitSkin() {
  config_tab = {{"equip_ui_cfg", 12}};
  is_any_click_close = true;
}

void BagSelectView::LoadCallBack(int, int) {
  bag_grid = CreateBaseGrid(
      "phGrid", {.col = 3, .row = 3, .cell_count = 81, .is_show_tips = false, .grid_name = GRID_TYPE_BAG});
  bag_grid->SetSelectCallBack([this](int index, const Value& item) {
    // A press on an empty cell is dropped here, so the callback can rely on an item.
    if (item && callBack) callBack({index, item});
  });
  bag_grid->SetPageChangeCallBack(ON(ShowPage));
  Click("btnPrev", [this] { bag_grid->ChangeToPage(bag_grid->GetCurPageIndex() - 1); });
  Click("btnNext", [this] { bag_grid->ChangeToPage(bag_grid->GetCurPageIndex() + 1); });
  OnBagChange(ON(FlushPanel));
}

void BagSelectView::SetDataList(std::vector<ItemPtr> items) {
  data = std::move(items);
  // Before loading there is no grid to fill; the list waits in `data`.
  if (IsLoaded()) FlushPanel();
}

void BagSelectView::SetSelectItemCallBack(AnyCall call) { callBack = Tie(std::move(call.call)); }

void BagSelectView::FlushPanel() {
  const auto* bag = BagApi::GetItemDataList();
  // A given list that is empty still counts as given and shows no items, rather than falling back
  // to the bag.
  const std::vector<ItemPtr> items = data ? *data : bag ? *bag : std::vector<ItemPtr>();
  bag_grid->ExtendGrid(int(items.size()));
  bag_grid->SetDataList(items);
  // The page callback runs only on a turn, so new contents need this call.
  ShowPage();
}

void BagSelectView::ShowPage() {
  const int page = bag_grid->GetCurPageIndex(), pages = bag_grid->GetPageCount();
  N("labPage").SetText(std::to_string(page) + "/" + std::to_string(pages));
  // These limits keep the arrows from asking for a page before the first or after the last.
  N("btnPrev").SetEnabled(page > 1);
  N("btnNext").SetEnabled(page < pages);
}
