// Pieces in exchange for materials, in rows with a button each. They are the entries of an UpgradeLine whose `views` name this window, so
// most are one line of code:
//
//   VIEW("RealAncientExchange", ExchangeBaseListView);
//
// btnDo opens the window that resolves such pieces, from the EquipLine whose `exchange` is this window.
#pragma once
#include "ui/equip/piece_rows.h"
#include "ui/equip/upgrade_line.h"
#include "ui/window/list_window.h"

class ExchangeBaseListView : public ListWindow {
 public:
  // For pages that have other things, too: rows->SetRows(ExchangeBaseListView::GetRows(line->GetNext(1), ...)).
  static std::vector<PieceRow> GetRows(const std::vector<Upgrade>& list,
                                       const std::function<void(const Upgrade& up)>& exchange);

 protected:
  void Init() override;
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 7}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;

  void ShowRows(std::vector<PieceRow> list);

  // For entries without an UpgradeLine.
  virtual std::vector<Upgrade> GetList() const;
  virtual void DoExchange(const Upgrade& up);

  UpgradeLine* line = nullptr;
  Own<PieceRows> rows;
};
