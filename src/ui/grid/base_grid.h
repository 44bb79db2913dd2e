// Cells on pages that the player turns, such as a store's. Windows make it at a place of their layout:
//
//   grid = CreateBaseGrid("phBag", {.col = 5, .row = 5, .cell_count = 80});
//   grid->SetSelectCallBack(ON(OnClickCell));  // void OnClickCell(int index, const Value& item)
//   grid->SetDataList(items);
//
// Cells and their data count from 0, pages from 1. A cell is created when its page comes near, or by GetCell.
#pragma once
#include "ui/item/item_cell.h"

class XPageView;

struct GridConfig {
  int col = 1, row = 1, cell_count = 0;
  RenderClass itemRender = ClassOf<ItemCell>();
  std::optional<bool> is_show_tips;  // default: as the cells do by themselves
};

class BaseGrid : public Object {
 public:
  BaseGrid(GridConfig config, Size size);
  void Init() override;
  void Delete() override;
  XPageView* GetView() const { return grid_; }
  BaseRender* GetCell(int index);  // null: no such cell

  template <class T>
  void SetDataList(const std::vector<T>& items) {
    Value list = Value::NewTable();
    for (size_t i = 0; i < items.size(); ++i) list.Set(i, items[i]);
    SetDataList(list);
  }
  void SetDataList(const Value& items);  // a table whose first entry has the number 0
  void SetSelectCallBack(AnyCall call);  // called for each click; it may take the index and the item

  // --- pages ---
  int GetPageCount() const;
  int GetCurPageIndex() const { return page_index_; }
  void ChangeToPage(int page);
  void SetPageChangeCallBack(AnyCall call);  // the new page, the old one

 private:
  int PageOf(int index) const { return index / (config_.col * config_.row); }  // from 0
  bool IsNear(int index) const { return std::abs(PageOf(index) - near_page_) <= 1; }
  Own<BaseRender> MakeCell(int index);
  void ShowNear();
  void OnPage(int page);
  void OnClickCell(int index);

  Ref<XPageView> grid_;
  GridConfig config_;
  Size size_;
  std::vector<Own<BaseRender>> cells_;  // by index; none: not needed yet
  Value data_list_ = Value::NewTable();
  Weak<BaseRender> cur_cell_;
  Fn<void(const Args&)> select_callback_, page_change_callback_;
  int page_index_ = 1, near_page_ = -1;
};
