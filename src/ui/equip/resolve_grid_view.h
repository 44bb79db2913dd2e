// Pieces of a line into materials: the player ticks them, reads what they give, and melts them in one go. The line finds it by
// EquipLine::Config::resolve, so most are one line of code:
//
//   VIEW("scripts/game/zhenfa/win/zhenfa_resolve_view", ResolveGridView);
#pragma once
#include <map>

#include "ui/base_view.h"
#include "ui/equip/equip_line.h"
#include "ui/grid/grid_scroll.h"

class ResolveGridView : public BaseView {
 protected:
  void Init() override;
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 4}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int index) override;
  void FlushPanel() override;

  // What may be melted: of all lines that name this window, whatever has gains.
  virtual std::vector<ItemPtr> GetResolveList() const;
  virtual Value GetGains(const ItemPtr& item) const;
  virtual void SendResolve(const std::vector<Series>& items);

 private:
  static constexpr size_t kMostAtOnce = 100;
  void OnClickCell(const Value& item);
  void Tick(const ItemPtr& item, bool ticked);
  void ShowGains();

  std::map<uint64_t, ItemPtr> ticked_;  // by series
  Own<GridScroll> grid;
  Own<Alert> alert;
};
