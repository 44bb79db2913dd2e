// Pages for upgrades, which find their line by their own records. Those of a SlotLine (slot_line.h) are one line of code each:
//
//   VIEW("KillDragon#Mix", Mix1Page);
//   VIEW("KillDragonSuit", SlotSuitView);
#pragma once
#include "ui/equip/slot_line.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/widget/role_display.h"

// The slots around the role, and beside it the upgrade of the selected one.
class RoleMixPage : public CompoundSubPage {
 protected:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 10}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;
  virtual std::string GetSuitView() const { return ""; }
  virtual Value GetRules() const { return {}; }  // nil: no button for them

 private:
  Own<RoleDisplay> role_;
};

// For a SlotLine; `desc` in its table has the rules.
class Mix1Page : public RoleMixPage {
  std::string GetSuitView() const override;
  Value GetRules() const override;
};

// For worn pieces that are upgraded in their slots. For an empty slot, the button opens the page that exchanges first pieces for material
// (RecipeChain::offer).
class WornMixPage : public RoleMixPage {
 public:
  WornMixPage(const char* suit_view, const char* exchange) : suit_view_(suit_view), exchange_(exchange) {}

 private:
  std::string GetSuitView() const override { return suit_view_; }
  void LoadCallBack(int index, int loaded_times) override;
  void OnChoose(const Upgrade& up) override;
  const char *suit_view_, *exchange_;
};

// The same if the first piece must be found: the button shows ways to get it.
class FoundMixPage : public RoleMixPage {
 protected:
  void LoadCallBack(int index, int loaded_times) override;
  void OnChoose(const Upgrade& up) override;

 private:
  std::string makes_;  // text of the button for a worn piece
};

// A list of pieces in exchange for materials, with their attributes. OfTable describes the line of such a page by a table with rows
// {nItemId, consume}, and `sex` if only one sex can wear the piece.
class OffersPage : public CompoundSubPage {
 public:
  static UpgradeLine::Config OfTable(Name table, std::function<void(int item_id)> send);

 private:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 11}}; }
};

class SlotSuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value& param) const override;
};
