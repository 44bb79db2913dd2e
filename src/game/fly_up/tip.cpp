// Pictures of ascension pieces in tips: sword and robe are worn by the role, the others are shown alone.
#include "game/fly_up/fly_up_cc.h"
#include "ui/equip/tip_section.h"

static const TipLook look{
    ItemKinds::GetIsFlyUp, [](const TipItem& tip) -> ResPath::Anim {
      const int pos = FlyUpCC::GetSlotById(tip.cfg->id), stage = tip.item->stage.value_or(1);
      const int model = FlyUpCC::GetModel(pos, ItemData::GetItemSex(tip.cfg->id), stage);
      return !pos                     ? ResPath::Anim()
             : !model                 ? FlyUpCC::GetAnim(FlyUpPiece::GetIcon(tip.cfg->id, stage))
             : pos == FlyUpCC::kSword ? ResPath::GetWuqiBigAnimPath(model)
                                      : ResPath::GetRoleBigAnimPath(model);
    }};
