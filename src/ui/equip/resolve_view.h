// Base of windows that resolve pieces into materials. EquipLine::Config::resolve names them, so most are one line of code. ResolveGridView
// (resolve_grid_view.h) resolves all ticked pieces, ResolveListView has a button for each piece:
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

  // The largest number of pieces since the window opened. It doesn't shrink while pieces are resolved, so that no button moves.
  size_t KeepRoom(size_t pieces) { return most_ = std::max(most_, pieces); }

  // Pieces in the bag that give materials, of all lines that name this window.
  virtual std::vector<ItemPtr> GetResolveList() const;
  virtual Value GetGains(const ItemPtr& item) const;
  virtual void SendResolve(const std::vector<Series>& items);

  // Asks the player first if the piece was upgraded.
  void AskFirst(const ItemPtr& item, std::function<void()> go);

 private:
  Own<Alert> alert_;
  size_t most_ = 0;
};

// btnDo opens the window with such pieces in exchange for materials, EquipLine::Config::exchange.
class ResolveListView : public ResolveView {
 protected:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 6}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;

 private:
  Own<PieceRows> rows_;
  bool slides_ = false;  // a resolved piece is sliding out of the list
};
