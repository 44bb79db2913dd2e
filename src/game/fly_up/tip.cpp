// What the sword and the robe of the ascended look like when they are worn.
#include "game/fly_up/fly_up_cc.h"
#include "ui/equip/tip_section.h"

static const TipLook look{ItemKinds::GetIsFlyUp, [](const TipItem& tip) -> ResPath::Anim {
                            const int pos = FlyUpCC::GetSlotById(tip.cfg->id);
                            const int model = FlyUpCC::GetModel(pos, ItemData::GetItemSex(tip.cfg->id));
                            return !model                   ? ResPath::Anim()
                                   : pos == FlyUpCC::kSword ? ResPath::GetWuqiBigAnimPath(model)
                                                            : ResPath::GetRoleBigAnimPath(model);
                          }};
