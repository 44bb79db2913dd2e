// The slots of a line around the role that wears them, with its name, its guild and the line's suit: a page of the role's
// window. Most are one line of code, and their line names them as its page:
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
  // On the left or the right of the role, the lowest first. What doesn't show yet leaves no gap.
  virtual std::vector<EquipView::Slot> GetBeside(bool right) const { return {}; }
  virtual std::vector<EquipView::Slot> GetBelow() const { return {}; }  // two at most, smaller ones
  virtual bool Shows(const EquipView::Slot& slot) const;                // else once its line is open

  struct Wearer {
    std::string name, guild;
    RoleLook look;
  };
  virtual Wearer GetWearer() const;  // else the player's role

 private:
  struct Group {
    std::vector<EquipView::Slot> slots;
    std::vector<int> places;
  };
  std::vector<Group> GetMore() const;  // than the usual ones
  void PlaceMore();
  Own<RoleDisplay> role_, weapon_;  // the weapon reaches over the slots
};

// The slots that everybody has, with seals and rings beside the role, and the gods' weapon and dress below it. Their lines name
// the pages above this one, which hand on their news.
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
