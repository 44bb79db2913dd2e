// What rebirth has made of a worn piece.
#include "game/dragon_equip/dragon_equip_cc.h"
#include "ui/equip/tip_section.h"

static const TipSection reborn{5, ItemKinds::IsBaseEquipType, [](TipText& tip) {
                                 if (DragonEquipCC::Instance)
                                   DragonEquipCC::Instance->line->Tell(tip, L("DragonEquip.Attr"));
                               }};
