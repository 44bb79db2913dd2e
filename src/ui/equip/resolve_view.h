// What windows that melt pieces of a line have in common. The line finds them by EquipLine::Config::resolve, so most are one
// line of code. ResolveGridView (resolve_grid_view.h) melts what is ticked, ResolveListView each piece by a button of its own:
//
//   VIEW("RealAncientResolve", ResolveListView);
#pragma once
#include "ui/equip/equip_line.h"
#include "ui/equip/piece_rows.h"
#include "ui/notice/alert.h"
#include "ui/window/list_window.h"

class ResolveView : public ListWindow {
 protected:
  void OpenCallBack() override { most_ = 0; }

  // The most that it has shown since it opened: it doesn't shrink, and no button moves, while pieces are melted.
  size_t KeepRoom(size_t pieces) { return most_ = std::max(most_, pieces); }

  // What may be melted: of all lines that name this window, whatever has gains.
  virtual std::vector<ItemPtr> GetResolveList() const;
  virtual Value GetGains(const ItemPtr& item) const;
  virtual void SendResolve(const std::vector<Series>& items);

  // A piece that was raised, or that a slot still waits for, isn't lost by a slip of the finger.
  void AskFirst(const ItemPtr& item, std::function<void()> go);

 private:
  Own<Alert> alert_;
  size_t most_ = 0;
};

// btnDo leads to where such pieces can be had, EquipLine::Config::exchange.
class ResolveListView : public ResolveView {
 protected:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 6}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;

 private:
  Own<PieceRows> rows_;
  bool slides_ = false;  // what was melted just now, out of the list
};
