// Cells on pages that the player turns: bags, stores, pickers of items. Windows make it at a place of their
// layout:
//
//   grid = CreateBaseGrid("phBag", {.col = 5, .row = 5, .cell_count = 80});
//   grid->SetSelectCallBack(ON(OnClickCell));  // void OnClickCell(int index, const Value& item)
//   grid->SetDataList(items);
//
// Cells and their data count from 0, pages from 1. A cell is made when its page comes near or somebody asks
// for it.
#pragma once
#include "ui/item/base_cell.h"

class RadioButton;
class XPageView;

// What grids have in them, unless they are given another class.
class GridCell : public BaseCell {
 public:
  void OnFlush() override;
  void SetOpen(bool open);  // a closed one is locked
  bool GetIsOpen() const { return is_open; }
  void SetNewFlagIconVisible(bool visible);
  int data_from_index = -1;  // where its item came from, when it was moved here

 protected:
  bool ShowsHints() const override { return is_open && BaseCell::ShowsHints(); }

 private:
  bool is_open = true;
  Node new_flag;
};

struct GridConfig {
  int col = 0, row = 0, cell_count = 0;
  RenderClass itemRender = ClassOf<GridCell>();
  Value ui_config;                   // a part of a layout that each cell is built from
  std::optional<bool> is_show_tips;  // else as the cells do by themselves
  Name grid_name;                    // GRID_TYPE_BAG and the like: the items are the player's own
  ScrollDir direction = ScrollDir::Horizontal;
  std::vector<Point> positions;  // of the cells of a page, in place of columns and rows
  float w = 0, h = 0;            // at a place of a layout: as large as that
};

class BaseGrid : public Object {
 public:
  XPageView* CreateCells(const GridConfig& config);  // none when it can't be, or has been already
  void Delete() override;
  XPageView* GetView() const { return grid; }
  void SetVisible(bool visible);

  // --- its cells ---
  BaseRender* GetCell(int index);  // none beyond the last
  std::vector<BaseRender*> GetAllCell();
  int GetMaxCellCount() const { return int(cells.size()); }
  int GetPageCellCount() const { return int(pos_list.size()); }
  void ExtendGrid(int cell_count);  // takes none away
  void RemoveLastPage();
  void SetCellSkinStyle(std::vector<CellSkin> styles);  // by cell; the rest gets the first
  void OpenCellToIndex(int index);                      // those behind it are closed
  BaseRender* GetFirstEmptyCell();                      // that is open
  BaseRender* GetFirstCellByItemId(int item_id);

  // --- what they show ---
  void SetDataList(const Value& items);  // a table whose first entry has the number 0
  template <class T>
  void SetDataList(const std::vector<T>& items);
  const Value& GetDataList() const { return data_list; }
  void UpdateOneCell(int index, const Value& item);
  void ClearCellData(int index) { UpdateOneCell(index, {}); }
  // To a cell of a grid, this one or another. Copy and Split take `num` of them, else all; Merge adds them to
  // what is there.
  enum MoveType { Copy, Move, Merge, Split };
  void MoveCellDataToGrid(int from, BaseGrid& to_grid, int to, MoveType type = Copy,
                          std::optional<int64_t> num = {});

  // --- the chosen ones ---
  void SetSelectCallBack(AnyCall call);  // told of each click; it may ask for the index and the item
  void SelectCellByIndex(int index);     // as a click, without the item's tip
  BaseRender* GetCurCell() const { return cur_cell.get(); }
  void CancelSelectCurCell();
  void SetIsMultiSelect(bool multi) { is_multi_select = multi; }  // each click chooses a cell or lets it go
  std::vector<BaseRender*> GetMultiSelectCell() const;
  void CancelAllSelect();
  void CanSelectNilData(bool can);

  // --- pages ---
  int GetPageCount() const;
  int GetCurPageIndex() const { return page_index; }
  void ChangeToPage(int page);
  void JumpToPage(int page);
  void SetPage(int page);                    // tells nobody
  void SetPageChangeCallBack(AnyCall call);  // the new page, the old one
  void SetRadioBtn(RadioButton* dots);       // one for each page, which follow it

 private:
  int PageOf(int index) const { return index / GetPageCellCount(); }  // from 0
  bool IsNear(int index) const { return std::abs(PageOf(index) - near_page_) <= 1; }
  Own<BaseRender> MakeCell(int index);
  void Dress(BaseRender& cell) const;
  void ShowNear();
  void OnPage(int page);
  template <class F>
  void ForEach(F call) const;

  Ref<XPageView> grid;
  GridConfig config_;
  std::vector<Own<BaseRender>> cells;  // by index; none: not needed yet
  std::vector<Point> pos_list;         // on each page
  std::vector<CellSkin> skin_style;
  Value data_list = Value::NewTable();
  Weak<BaseRender> cur_cell;
  Weak<RadioButton> radio_btn;
  Fn<void(const Args&)> select_callback, page_change_callback;
  int page_index = 1, near_page_ = 0;
  std::optional<int> max_open_index;
  bool is_multi_select = false, ignore_data_ = false;
};

template <class T>
void BaseGrid::SetDataList(const std::vector<T>& items) {
  Value list = Value::NewTable();
  for (size_t i = 0; i < items.size(); ++i) list.Set(i, items[i]);
  SetDataList(list);
}
