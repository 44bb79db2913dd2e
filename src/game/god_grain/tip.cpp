// The further attributes of a grain.
#include "game/god_grain/god_grain_cc.h"
#include "ui/equip/tip_section.h"

static const TipSection extra{22, ItemKinds::GetIsGodGrain, [](TipText& tip) {
                                if (tip.item->attr.empty()) return;
                                tip.Title(L("GodGrain.Extra")).Line(GodGrainCC::GetExtraLines(tip.item));
                              }};
