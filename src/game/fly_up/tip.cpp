// Pictures of ascension pieces in tips: sword and robe are worn by the role, the others are shown alone.
#include "game/fly_up/fly_up_cc.h"
#include "game/role/api.h"
#include "ui/equip/tip_section.h"

static const TipLook look{
    ItemKinds::GetIsFlyUp, [](const TipItem& tip) -> ResPath::Anim {
      const int pos = FlyUpCC::GetSlotById(tip.cfg->id), stage = tip.item->stage.value_or(1);
      const int own = RoleApi::GetRoleSex();  // the other sex may have a robe of its own
      const int sex = FlyUpCC::GetPosEquip(pos, own) == tip.cfg->id ? own : 1 - own;
      const int model = FlyUpCC::GetModel(pos, sex, stage);
      return !pos                     ? ResPath::Anim()
             : !model                 ? FlyUpCC::GetAnim(FlyUpPiece::GetIcon(tip.cfg->id, stage))
             : pos == FlyUpCC::kSword ? ResPath::GetWuqiBigAnimPath(model)
                                      : ResPath::GetRoleBigAnimPath(model);
    }};
