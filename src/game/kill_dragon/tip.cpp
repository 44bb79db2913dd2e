// Slaying dragons in the tip of a worn piece, and the use of drawings.
#include "game/equip/api.h"
#include "game/kill_dragon/kill_dragon_cc.h"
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

// Weapons and dresses have another look once they have slain a dragon.
ResPath::Anim GetLook(int type, bool has_slain) {
  const RoleData& role = *RoleData::Instance;
  const Value models = Cfg("KillDragonCfg")["models"];
  if (!has_slain) return {};
  if (type == ItemKinds::itWeapon)
    return ResPath::GetWuqiBigAnimPath(int(models["arms"][role.GetRoleBaseProf()].Int()));
  return ResPath::GetRoleBigAnimPath(
      int(models["dresses"][role.GetRoleBaseProf()][role.GetRoleSex() + 1].Int()));
}

const TipLook piece_look{{ItemKinds::itWeapon, ItemKinds::itDress},
                         [](const TipItem& tip) { return GetLook(tip.cfg->type, tip.item->killDragon > 0); }};
const TipLook drawing_look{ItemKinds::GetIsDragonMaterial, [](const TipItem& tip) {
                             return GetLook(tip.cfg->suitId, tip.cfg->suitId <= ItemKinds::itDress);
                           }};

}  // namespace
