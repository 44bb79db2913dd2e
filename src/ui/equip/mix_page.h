// The pages of a SlotLine (slot_line.h), which find it by their own records. Most are one line of code each:
//
//   VIEW("scripts/game/kill_dragon/kill_dragon_mix_page", Mix1Page);
//   VIEW("scripts/game/kill_dragon/kill_dragon_suit_view", SlotSuitView);
#pragma once
#include "ui/equip/slot_line.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/widget/role_display.h"

// The slots around the role, and beside it the work on one of them. `desc` of the line's table has the rules.
class Mix1Page : public CompoundSubPage {
 protected:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 10}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;

 private:
  Own<RoleDisplay> role;
};

class SlotSuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value& param) const override;
  int GetPosRowCount() const override { return 2; }
};
