// Pieces of a line into materials: the player ticks them, reads what they give, and melts them in one go:
//
//   VIEW("ZhenFaResolve", ResolveGridView);
#pragma once
#include <map>

#include "ui/equip/resolve_view.h"
#include "ui/grid/grid_scroll.h"
#include "ui/item/item_cell_holders.h"

// Of rows {vo, ticked}. A press on it ticks, so it opens no tip.
struct ResolveCell : ItemCellWrap {
  void OnFlush() override;

 private:
  Node mark_;
};

class ResolveGridView : public ResolveView {
 protected:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 4}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int index) override;
  void FlushPanel() override;

 private:
  static constexpr size_t kMostAtOnce = 100;
  static constexpr int kColumns = 7;
  void OnClickCell(const Value& item);
  void Tick(const ItemPtr& item, bool ticked);
  void ShowGains();

  std::map<uint64_t, ItemPtr> ticked_;  // by series
  Own<GridScroll> grid_;
};
