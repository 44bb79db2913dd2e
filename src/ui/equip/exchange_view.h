// Pieces of a line that can be had for materials, in rows with a button each. They are the entries of an UpgradeLine, which
// names this window among its views, so most are one line of code:
//
//   VIEW("RealAncientExchange", ExchangeBaseListView);
//
// btnDo leads to where such pieces are melted: the line of equipment whose EquipLine::Config::exchange this is knows it.
#pragma once
#include "ui/equip/piece_rows.h"
#include "ui/equip/upgrade_line.h"
#include "ui/window/list_window.h"

class ExchangeBaseListView : public ListWindow {
 public:
  // For pages that show them among other things: rows->SetRows(ExchangeBaseListView::GetRows(line->GetNext(1), ...)).
  static std::vector<PieceRow> GetRows(const std::vector<Upgrade>& list,
                                       const std::function<void(const Upgrade& up)>& exchange);

 protected:
  void Init() override;
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 7}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;

  void ShowRows(std::vector<PieceRow> list);

  // For what is no UpgradeLine.
  virtual std::vector<Upgrade> GetList() const;
  virtual void DoExchange(const Upgrade& up);

  UpgradeLine* line = nullptr;
  Own<PieceRows> rows;
};
