// Pages of what is raised, which find their line by their own records. Those of a SlotLine (slot_line.h) are one line of code each:
//
//   VIEW("KillDragon#Mix", Mix1Page);
//   VIEW("KillDragonSuit", SlotSuitView);
#pragma once
#include "ui/equip/slot_line.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/widget/role_display.h"

// The slots around the role, and beside it the work on one of them.
class RoleMixPage : public CompoundSubPage {
 protected:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 10}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;
  virtual std::string GetSuitView() const { return ""; }
  virtual std::string GetRules() const { return ""; }  // none: no button asks for them

 private:
  Own<RoleDisplay> role_;
};

// Of a SlotLine; `desc` of its table has the rules.
class Mix1Page : public RoleMixPage {
  std::string GetSuitView() const override;
  std::string GetRules() const override;
};

// Of worn pieces that become better ones where they are. The first one for an empty slot can be had for material
// (RecipeChain::offer).
class WornMixPage : public RoleMixPage {
 public:
  explicit WornMixPage(const char* suit_view) : suit_view_(suit_view) {}

 private:
  std::string GetSuitView() const override { return suit_view_; }
  void OnChoose(const Upgrade& up) override;
  const char* suit_view_;
};

// The same where the first one for an empty slot has to be found: the button leads there.
class FoundMixPage : public RoleMixPage {
 protected:
  void LoadCallBack(int index, int loaded_times) override;
  void OnChoose(const Upgrade& up) override;
  virtual int GetSlot(const Upgrade& up) const { return up.slot; }  // as its line of equipment counts

 private:
  std::string makes_;  // what the button says of a worn piece
};

// What can be had for material, in a list, with what it gives. OfTable describes the line of such a page: the rows of the table are
// {nItemId, consume}, some with the `sex` that they are for.
class OffersPage : public CompoundSubPage {
 public:
  static UpgradeLine::Config OfTable(Name table, std::function<void(int item_id)> send);

 private:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 11}}; }
};

class SlotSuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value& param) const override;
};
