// What equipment of the gods looks like when it is worn.
#include "ui/equip/tip_section.h"
#include "ui/widget/role_display.h"

namespace {

using Kinds = ItemKinds;

// With a look for each stage.
TipLook::Call ByStage(ResPath::EffectKind anim) {
  return [anim](const TipItem& tip) { return anim(tip.cfg->stype); };
}

// Arms and clothes are drawn for each class, men and women: as the role would wear them.
int AsOwn(int model, int worn) {
  constexpr int kClasses = 24;
  return model / kClasses * kClasses + worn % kClasses;
}

const TipLook looks[] = {
    {{Kinds::itGodHuangGuan}, ByStage(ResPath::GetGodHuangGuanAnim)},
    {{Kinds::itGodJinZan}, ByStage(ResPath::GetGodJinZanAnim)},
    {{Kinds::itGodCloak}, ByStage(ResPath::GetGodCloakAnim)},
    {{Kinds::itGodDrum}, ByStage(ResPath::GetGodDrumAnim)},
    {{Kinds::itGodHat}, ByStage(ResPath::GetGodHatAnim)},
    {{Kinds::itGodShield}, ByStage(ResPath::GetGodShieldAnim)},
    {{Kinds::itDragonSoul}, [](const TipItem& tip) { return ResPath::GetDragonSoulAnim(tip.cfg->stype); }},
    {{Kinds::itDragonHeart}, [](const TipItem& tip) { return ResPath::GetDragonHeartAnim(tip.cfg->stype); }},
    {Kinds::GetIsAncientWeapon,
     [](const TipItem& tip) {
       return ResPath::GetWuqiBigAnimPath(AsOwn(tip.cfg->shape, RoleLook::Mine().weapon));
     }},
    {Kinds::GetIsAncientDress,
     [](const TipItem& tip) {
       return ResPath::GetRoleBigAnimPath(AsOwn(tip.cfg->shape, RoleLook::Mine().body));
     }},
    {Kinds::GetIsHolySoul, ByStage(ResPath::GetHolySoulAnimPath)},
    {Kinds::GetIsTotem, ByStage(ResPath::GetTotemAnimPath)},
};

}  // namespace
