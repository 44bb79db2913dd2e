#include "ui/equip/role_page.h"

#include "game/role/api.h"

void RolePage::LoadCallBack(int index, int loaded_times) {
  LinePage::LoadCallBack(index, loaded_times);
  using enum RoleDisplay::Part;
  role = New<RoleDisplay>(this, "phRole", RoleDisplay::Parts{Circle, Wings, Body, Hoop});
  weapon = New<RoleDisplay>(this, "phRole", RoleDisplay::Parts{Weapon}, 110);
  using enum OBJ_ATTR::Key;
  OnRoleAttr({ENTITY_MODEL_ID, ACTOR_WEAPON_APPEARANCE, ACTOR_WING_APPEARANCE, ACTOR_ZHENFA_APPEARANCE,
              ACTOR_HOOP_APPEARANCE},
             ON(FlushPanel));
  for (int key : {RoleApi::NAME, RoleApi::GUILD_NAME}) Bind(RoleApi::AttrEvent(key), ON(FlushPanel));
}

RolePage::Wearer RolePage::GetWearer() const {
  return {RoleApi::GetRoleName(), RoleApi::GetGuildName(), RoleLook::Mine()};
}

std::vector<EquipView::Slot> RolePage::GetPlaces() const {
  std::vector<EquipView::Slot> places = LinePage::GetPlaces();
  for (bool right : {false, true})
    for (const EquipView::Slot& slot : GetBeside(right))
      if (slot.line) places.push_back(slot);  // else nobody has built it
  return places;
}

void RolePage::PlaceBeside() {
  constexpr int kColumns[][5] = {{13, 12, 11, 17, 19}, {16, 15, 14, 18, 20}};
  for (bool right : {false, true}) {
    const int* place = kColumns[right];
    for (const EquipView::Slot& slot : GetBeside(right)) {
      if (!slot.line) continue;
      EquipSlotCell* cell = equip->GetCell(slot.line, slot.slot);
      cell->SetVisible(Shows(slot));
      if (!Shows(slot)) continue;
      const Placeholder& at = Ph({"phPos", *place++});
      cell->SetPosition(at.x, at.y);
    }
  }
}

void RolePage::FlushPanel() {
  LinePage::FlushPanel();
  PlaceBeside();
  const Wearer wearer = GetWearer();
  N("labName").SetText(wearer.name);
  N("labGuild").SetText(wearer.guild);
  const std::string& suit = line->GetConfig().suit;
  N("btnSuit").SetVisible(!suit.empty() && ViewClass::Has(ViewKey(suit)->mod_path));
  role->Show(wearer.look);
  weapon->Show(wearer.look);
}
