// A page of the role's window: the slots of a line around the role, with its name, its guild and the line's suit. EquipLine::Config::page
// names it, so most are one line of code:
//
//   VIEW("Role#RoleInfoList#RealAncient", RolePage);
//
// Slots stand in two columns, from 1 on the upper left; GetSlots names others, GetBeside up to ten more beside the role.
#pragma once
#include "ui/equip/equip_view.h"
#include "ui/widget/role_display.h"

class RolePage : public LinePage {
 protected:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 5}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;
  std::vector<int> GetSlots() const override { return {1, 2, 3, 4, 5, 6, 7, 8, 9, 10}; }
  std::vector<EquipView::Slot> GetPlaces() const override;
  // On the left or the right of the role, the lowest first. Hidden ones leave no gap.
  virtual std::vector<EquipView::Slot> GetBeside(bool right) const { return {}; }
  virtual std::vector<EquipView::Slot> GetBelow() const { return {}; }  // two at most, smaller ones
  virtual bool Shows(const EquipView::Slot& slot) const;                // default: its line is open

  struct Wearer {
    std::string name, guild;
    RoleLook look;
  };
  virtual Wearer GetWearer() const;  // default: the player's role

 private:
  struct Group {
    std::vector<EquipView::Slot> slots;
    std::vector<int> places;
  };
  std::vector<Group> GetMore() const;  // all but the usual slots
  void PlaceMore();
  Own<RoleDisplay> role_, weapon_;  // the weapon is drawn above the slots
};

// The ten usual slots, with seals and rings beside the role. The lines of those have the parent pages as their `page`, which forward
// updates to this one.
template <class Page>
class UsualPage : public Page {
 protected:
  void InitSkin() override {
    Page::InitSkin();
    this->config_tab.push_back({"role_ui_cfg", 5});
  }
  std::vector<int> GetSlots() const override { return {0, 1, 4, 6, 8, 2, 3, 5, 7, 9}; }
  std::vector<EquipView::Slot> GetBeside(bool right) const override {
    const ViewDef* above = this->view_def->parent_def;
    EquipLine *seals = EquipLine::Find(above->GetKeys()),
              *rings = EquipLine::Find(above->parent_def->GetKeys());
    if (right) return {{seals, 16}, {seals, 15}, {seals, 14}, {rings, 5}, {rings, 2}};
    return {{seals, 13}, {seals, 12}, {seals, 11}, {rings, 4}, {rings, 1}};
  }
};
