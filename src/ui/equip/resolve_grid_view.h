// Resolves pieces into materials: the player ticks them, sees the materials, and resolves all at once:
//
//   VIEW("ZhenFaResolve", ResolveGridView);
#pragma once
#include <map>

#include "ui/equip/resolve_view.h"
#include "ui/grid/grid_scroll.h"
#include "ui/item/item_cell_holders.h"

// Its data is {vo, ticked}. A press ticks the piece instead of opening its tip.
struct ResolveCell : ItemCellWrap {
  void OnFlush() override;
  bool CanSelect() const override { return false; }

 protected:
  void CreateCell() override;

 private:
  Node mark_;
};

// Plays an effect on each ticked piece that is gone. Call it before the grid gets its new rows.
void FlashGone(const GridScroll& grid, const std::map<uint64_t, ItemPtr>& ticked,
               const std::map<uint64_t, ItemPtr>& still);

class ResolveGridView : public ResolveView {
 protected:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 4}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int index) override;
  void FlushPanel() override;
  // Items whose stock is always visible, also without a piece that gives them: ids, or rows {id, type, sex, cond, prefix, split}.
  virtual Value GetMaterials() const { return {}; }

 private:
  static constexpr size_t kMostAtOnce = 100;
  static constexpr int kColumns = 7;
  void OnClickCell(const Value& item);
  void Tick(const ItemPtr& item, bool ticked);
  void ShowGains();

  std::map<uint64_t, ItemPtr> ticked_;  // by series
  Own<GridScroll> grid_;
};
