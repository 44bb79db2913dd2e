// What the sword and the robe of the ascended look like when they are worn.
#include "game/fly_up/fly_up_cc.h"
#include "ui/equip/tip_section.h"

static const TipLook look{ItemKinds::GetIsFlyUp, [](const TipItem& tip) -> ResPath::Anim {
                            constexpr int kSword = 1, kRobe = 6;
                            const Value models = Cfg("FeiShengEquipCfg")["models"];
                            const int pos = FlyUpCC::GetSlotById(tip.cfg->id);
                            if (pos == kSword) return ResPath::GetWuqiBigAnimPath(int(models["sword"].Int()));
                            if (pos != kRobe) return {};
                            const int sex = std::max(ItemData::GetItemSex(tip.cfg->id), 0);
                            return ResPath::GetRoleBigAnimPath(int(models["robe"][sex + 1].Int()));
                          }};
