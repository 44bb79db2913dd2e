// The level of the spirit that a piece needs.
#include "game/yuanshen/yuanshen_cc.h"
#include "ui/equip/tip_section.h"

static const TipSection need{
    -7, ItemKinds::GetIsYuanShen, [](TipText& tip) {
      // A piece without this limit counts as 0 and gets no line.
      const int level = tip.cfg->GetLimit(ItemKinds::ucYuanShen).value_or(0);
      if (level <= 0) return;
      const auto [stage, star] = GlobalFunc::GetStageStar(level);
      // Both sides count levels through all stages: stage 3 with 4 levels is 24. The suitId serves
      // as the position.
      const bool reached = YuanShenCC::Instance->GetSlotLv(tip.cfg->suitId) >= level;
      tip.Line(WordColor(reached ? COLORSTR::WHITE_1 : COLORSTR::RED,
                         L("YuanShen.Tip7", {YuanShenCC::GetPositionName(tip.cfg->suitId),
                                             YuanShenCC::GetStageName(stage), star})));
    }};
