// The pictures beside the tips of the equipment of gods: how it looks when it is worn.
#include "net/role_body.h"
#include "ui/equip/tip_section.h"
#include "ui/widget/role_display.h"

namespace {

using Kinds = ItemKinds;

// With a look for each stage.
TipLook::Call ByStage(ResPath::EffectKind anim) {
  return [anim](const TipItem& tip) { return anim(tip.cfg->stype); };
}

// The variant of `model` that the role would wear.
int AsOwn(int model, int worn) { return model / kClassLooks * kClassLooks + worn % kClassLooks; }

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
