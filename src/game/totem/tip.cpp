// Supreme attributes of totems stand apart.
#include "feature.h"
#include "game/totem/totem_cc.h"
#include "ui/equip/tip_section.h"

static const TipBase base{ItemKinds::GetIsTotem,
                          [](const TipItem& tip) { return TotemCC::GetEquipAttrCfg1(*tip.cfg); }};
static const TipSection supreme{
    2, ItemKinds::GetIsTotem, [](TipText& tip) {
      tip.Title(L("Totem.Supreme")).Attrs(TotemCC::GetSupremeAttrCfg(*tip.cfg), COLORSTR::RED);
    }};
