// A list with several entries in each line, such as a bag. Pages make it at a place of their layout, with the
// place that holds the nodes of one entry, unless the entries are cells of items:
//
//   grid = CreateGridScroll("phList", "phCell", ClassOf<Cell>(), 3, 118, ON(OnClickCell));
//   bag = CreateGridScroll("phBag", {}, ClassOf<BagCell>(), 5, 90, ON(OnClickItem));
//   bag->SetMinCount(100);
//   bag->SetDataList(items);
//
// Everything else is as in a list (list_view.h). Entries that take touches themselves, as item cells do, are
// chosen by their own clicks.
#pragma once
#include "ui/list/list_view.h"

class GridScroll : public ListView {
 public:
  GridScroll() { drops_at_once = true; }
  Own<BaseRender> NewItem() override;

  BaseRender* GetItemAd(int index) const { return GetItemAt(index); }
  const std::vector<Own<BaseRender>>& GetItems() const { return GetAllItems(); }
  void SelectItemByIndex(int index);  // as a touch does

  void jumpToPercentVertical(float percent) { GetView()->jumpToPercentVertical(percent); }
  void JumpToVerticalIndex(int index);  // its line comes to the top
};
