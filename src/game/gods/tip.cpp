// The rank that a medal requires.
#include "game/gods/fengshen_cc.h"
#include "ui/equip/tip_section.h"

static const TipSection needed_rank{
    -7, {ItemKinds::itMedal, {ItemKinds::itGossip, ItemKinds::itFantian}}, [](TipText& tip) {
      // A medal without this limit gets no line. Otherwise the colour tells whether the rank
      // suffices; rank 3 meets a need of 3.
      if (const auto needs = tip.cfg->GetLimit(ItemKinds::ucFengShenLevel))
        tip.Line(WordColor(GlobalFunc::GetColorStr(FengShenCC::GetAttrLevel() >= *needs),
                           L("FengShen.Tip1", {*needs})));
    }};
