#include "game/celebration/api.h"
#include "game/feature.h"
#include "ui/equip/tip_section.h"

static const TipDesc proof{ItemKinds::GetIsPacket, [](const TipItem& tip) {
                             if (tip.cfg->id != Cfg("CLIENT_GAME_GLOBAL_CFG")["yong_zhe_zheng_ming"].Int())
                               return ItemData::GetItemDesc(tip.cfg->id);
                             return L(Celebration::isOpen() ? "Celebration.Offering" : "Celebration.Gold");
                           }};
