// The stage of a piece counts for the suit of its treasure.
#include "feature.h"
#include "ui/equip/tip_section.h"

static const TipSection stage{-7, ItemKinds::GetIsFaBaoEquip,
                              [](TipText& tip) { tip.Line(L("FaBao.Stage", {tip.cfg->stype})); }};
