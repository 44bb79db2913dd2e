// The attributes that infusion of the slot gives, in the tip of the worn piece.
#include "game/zhuling/zhuling_cc.h"
#include "ui/equip/tip_section.h"

static const TipSection infusion{
    24, ItemKinds::IsBaseEquipType, [](TipText& tip) {
      const auto slot = tip.GetSlot();
      if (!slot || !ZhuLingCC::Instance) return;
      const ZhuLingCC& cc = *ZhuLingCC::Instance;
      const int level = cc.line->IsGood(*slot, tip.item) ? cc.GetVo(*slot, tip.IsOther()) : 0;
      if (!level) return;
      const auto [stage, star] = GlobalFunc::GetStageStar(level, false, ZhuLingCC::StarCount);
      tip.Title(L("ZhuLing.Tip6"), WordColor(ZhuLingCC::GetLvColor(level), ZhuLingCC::FormatLv(level, false)))
          .Line(Stars(star, ZhuLingCC::StarCount, stage))
          .Attrs(cc.line->GetLevelCfg(*slot, level)["props"]);
    }};
