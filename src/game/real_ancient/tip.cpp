// The look of worn real-ancient weapons and clothes.
#include "feature.h"
#include "game/real_ancient/real_line.h"
#include "ui/equip/tip_section.h"

static ResPath::Anim GetLook(const TipItem& tip) {
  constexpr int kWeapon = 1, kClothes = 6;
  const Value cfg = RealLine::GetAll()[0].GetCfg();
  // A piece without a stage looks like the first one. Professions count from 1, and from 0 here,
  // to serve as an offset.
  const int stage = tip.item->stage.value_or(1), prof = RoleData::Instance->GetRoleBaseProf() - 1;
  if (tip.cfg->suitId == kWeapon)
    return ResPath::GetWuqiBigAnimPath(int(cfg["weapAppear"][stage].Int()) + prof);
  if (tip.cfg->suitId != kClothes) return {};
  // Clothes have two looks per profession, one for each sex: from 100, profession 2 with sex 1
  // gives 100 + 2 + 1 = 103.
  return ResPath::GetRoleBigAnimPath(int(cfg["clothesAppear"][stage].Int()) + 2 * prof +
                                     RoleData::Instance->GetRoleSex());
}
static const TipLook look{ItemKinds::GetIsRealAncient, &GetLook};
