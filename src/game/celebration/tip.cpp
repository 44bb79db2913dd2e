/*
 * Chooses a tip's source text by whether the celebration is open: the offering, or else gold.
 */
#include "game/celebration/api.h"
#include "game/feature.h"
#include "ui/equip/tip_section.h"

static const TipDesc proof{"yong_zhe_zheng_ming", [](const TipItem&) {
                             return L(Celebration::isOpen() ? "Celebration.Offering" : "Celebration.Gold");
                           }};
