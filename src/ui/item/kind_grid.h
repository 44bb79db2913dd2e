// A grid of items, followed by free cells, with a tab for each kind of item: bags, storages.
//
//   struct StorageCell : OwnCell {
//     StorageCell() : OwnCell(GRID_TYPE_STORAGE, EquipTip::FROM_STORAGE_ON_BAG_STORAGE) {}
//     void DoDoubleClick() override { ... }
//   };
//   stored = New<KindGrid>(this, KindGrid::Config{.tabs = "phStorageTab", .grid = "phStorageGrid",
//                                                 .cell = ClassOf<CellIn<StorageCell>>(), .columns = 5, .items = ..., .free = ...});
#pragma once
#include "ui/grid/grid_scroll.h"
#include "ui/item/item_cell_holders.h"
#include "ui/list/tabbar.h"

template <class T>
struct CellIn : ItemCellWrap {
  RenderClass GetCellRender() const override { return ClassOf<T>(); }
};

struct OwnCell : BaseCell {
  OwnCell(Name grid, EquipTip::FromView from) {
    SetName(grid);
    SetItemTipFrom(from);
    SetDoubleClick(true);
  }
  void OnFlush() override {
    BaseCell::OnFlush();
    SetBindIconVisible(GetItem() && GetItem()->is_bind);
  }
};

class KindGrid : public Object {
 public:
  struct Config {
    const char *tabs, *grid;  // places of the page
    RenderClass cell;
    int columns;
    bool vertical = false;                                // of the tabs
    std::function<std::vector<ItemPtr>(int kind)> items;  // 0: all
    std::function<int()> free;
  };
  KindGrid(Panel* page, Config config);
  void ShowAll() { Show(0); }
  void Show(int kind);
  void Flush(bool to_top = false);
  void Redraw() { grid_->RefreshCurItems(); }
  void JumpToTop() { grid_->JumpToTop(); }

 private:
  Config config_;
  Own<Tabbar> tabs_ = New<Tabbar>();
  Own<GridScroll> grid_;
};
