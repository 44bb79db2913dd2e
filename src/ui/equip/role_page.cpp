/*
 * Arranges the slots of a line around the figure of the role and keeps figure, names and suit
 * button current. GetMore pairs the extra slots with their placeholders; GetPlaces adds them to
 * the slots of the base page, and PlaceMore looks up their cells and moves them. Changes of look,
 * name or guild run FlushPanel, which goes through all of this again.
 */
#include "ui/equip/role_page.h"

#include "game/role/api.h"
#include "ui/runtime/game_cond_mgr.h"

void RolePage::LoadCallBack(int index, int loaded_times) {
  LinePage::LoadCallBack(index, loaded_times);
  using enum RoleDisplay::Part;
  role_ = New<RoleDisplay>(this, "phRole", RoleDisplay::Parts{Circle, Wings, Body, Hoop});
  weapon_ = New<RoleDisplay>(this, "phRole", RoleDisplay::Parts{Weapon}, 110);
  using enum OBJ_ATTR::Key;
  OnRoleAttr({ENTITY_MODEL_ID, ACTOR_WEAPON_APPEARANCE, ACTOR_WING_APPEARANCE, ACTOR_ZHENFA_APPEARANCE,
              ACTOR_HOOP_APPEARANCE},
             ON(FlushPanel));
  for (int key : {RoleApi::NAME, RoleApi::GUILD_NAME}) Bind(RoleApi::AttrEvent(key), ON(FlushPanel));
}

RolePage::Wearer RolePage::GetWearer() const {
  return {RoleApi::GetRoleName(), RoleApi::GetGuildName(), RoleLook::Mine()};
}

std::vector<RolePage::Group> RolePage::GetMore() const {
  // The numbers belong to the phPos placeholders. A group must not show more slots than it has
  // numbers, since PlaceMore uses one for each visible slot.
  std::vector<Group> groups{{GetBeside(false), {13, 12, 11, 17, 19}},
                            {GetBeside(true), {16, 15, 14, 18, 20}},
                            {GetBelow(), {21, 22}}};
  // Shows and the cell lookup use the line, so slots whose line wasn't found have to go before
  // either is called.
  for (Group& group : groups)  // leaves out slots without a line
    std::erase_if(group.slots, [](const EquipView::Slot& slot) { return !slot.line; });
  return groups;
}

std::vector<EquipView::Slot> RolePage::GetPlaces() const {
  std::vector<EquipView::Slot> places = LinePage::GetPlaces();
  for (const Group& group : GetMore()) places.insert(places.end(), group.slots.begin(), group.slots.end());
  return places;
}

bool RolePage::Shows(const EquipView::Slot& slot) const {
  const Name cond = slot.line->GetConfig().cond;
  // A line without a condition is always shown.
  return !cond || GameCondMgr::Instance->GetValue(cond);
}

void RolePage::PlaceMore() {
  for (const Group& group : GetMore()) {
    // Moves on only for visible slots. If the first of three slots on the left is hidden, the
    // second takes place 13 and the third 12.
    auto place = group.places.begin();
    for (const EquipView::Slot& slot : group.slots) {
      EquipSlotCell* cell = equip->GetCell(slot.line, slot.slot);
      // Hidden slots keep their cells, so a later flush can show them once the condition holds.
      cell->SetVisible(Shows(slot));
      if (!Shows(slot)) continue;
      const Placeholder& at = Ph({"phPos", *place++});
      cell->SetPosition(at.x, at.y);
      // Scales by width alone: a placeholder 60 wide and a cell 80 wide give 0.75.
      cell->SetScale(at.w / cell->GetView()->getContentSize().width);
    }
  }
}

void RolePage::FlushPanel() {
  LinePage::FlushPanel();
  PlaceMore();
  const Wearer wearer = GetWearer();
  N("labName").SetText(wearer.name);
  N("labGuild").SetText(wearer.guild);
  const std::string& suit = line->GetConfig().suit;
  // The empty check comes first, so ViewKey only gets a real key. The button also stays hidden if
  // no view class is registered for the suit.
  N("btnSuit").SetVisible(!suit.empty() && ViewClass::Has(ViewKey(suit)->mod_path));
  role_->Show(wearer.look);
  weapon_->Show(wearer.look);
}
