// The bonuses for several runes of a stage.
#include "game/rune/rune_cc.h"
#include "ui/equip/tip_section.h"

// The section appears only if the stage has a row for its set; without a rune controller there is
// nothing to count, so it is left out.
static const TipSection suit{43, ItemKinds::GetIsRune, [](TipText& tip) {
                               const int stage = tip.cfg->stype;
                               if (!RuneCC::Instance || RuneCC::GetSuitCfg(stage).empty()) return;
                               tip.Title(RuneCC::Instance->GetSuitTitle(stage));
                               tip.Line(RuneCC::Instance->GetSuitDesc(stage));
                             }};
