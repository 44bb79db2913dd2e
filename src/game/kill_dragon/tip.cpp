// Slaying dragons in the tip of a worn piece, and the use of drawings.
#include "game/equip/api.h"
#include "game/kill_dragon/kill_dragon_cc.h"
#include "game/kill_dragon/types.h"
#include "ui/equip/tip_section.h"

namespace {

const TipSection slain{3, ItemKinds::IsBaseEquipType, [](TipText& tip) {
                         if (KillDragonCC::Instance)
                           KillDragonCC::Instance->line->AddToTip(tip, L("KillDragon.Attr"));
                       }};

// The kind of equipment that a drawing shows is its suitId.
const TipSection drawing{4, ItemKinds::GetIsDragonMaterial, [](TipText& tip) {
                           if (KillDragonCC::Instance)
                             KillDragonCC::Instance->line->AddSuitToTip(
                                 tip, EquipApi::GetEquipSlotByType(tip.cfg->suitId, 0), tip.cfg->stype);
                         }};

// Weapons and dresses look different once they have slain a dragon. The table names the models of the first profession.
ResPath::Anim GetLook(int type, int level) {
  const RoleData& role = *RoleData::Instance;
  const bool is_dress = type == ItemKinds::itDress;
  const Value row = kSlainTable.GetLevel(EquipApi::GetEquipSlotByType(type, 0), level);
  const int prof = role.GetRoleBaseProf() - 1,
            model = int(row[is_dress && role.GetRoleSex() ? "nWomanModelId" : "nModelId"].Int());
  if (!model) return {};
  return is_dress ? ResPath::GetRoleBigAnimPath(model + 2 * prof) : ResPath::GetWuqiBigAnimPath(model + prof);
}

const TipLook piece_look{{ItemKinds::itWeapon, ItemKinds::itDress},
                         [](const TipItem& tip) { return GetLook(tip.cfg->type, tip.item->killDragon); }};
const TipLook drawing_look{ItemKinds::GetIsDragonMaterial,
                           [](const TipItem& tip) { return GetLook(tip.cfg->suitId, tip.cfg->stype); }};

}  // namespace
