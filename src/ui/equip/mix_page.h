// Raising the ten usual slots: they stand around the role, and beside it the work on one of them. A feature says what that is with an
// UpgradeLine, which names the page among its views:
//
//   class KillDragonMixPage : public Mix1Page {
//     std::string GetSuitView() const override { return "KillDragonSuit"; }
//   };
#pragma once
#include "ui/equip/suit.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/widget/role_display.h"

class Mix1Page : public CompoundSubPage {
 protected:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 9}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;
  virtual std::string GetSuitView() const = 0;  // that btnSuit opens
  virtual std::string GetRules() const = 0;

 private:
  Own<RoleDisplay> role;
};

// The suits of such a line stand in its table: suitList = {{title, posList = {0, 1}, levels, props}}, see core/growth.h. A level
// counts as the worn pieces carry it: &ItemDataWrapper::killDragon.
Suit SlotSuit(const Value& suit, int ItemDataWrapper::*level,
              std::function<std::string(const ItemPtr& piece)> name, bool of_other = false);
// The suit that a slot, from 0, belongs to; nothing: to none.
Value FindSlotSuit(const Value& table, int slot);
