// What infusion adds to a piece that is worn: it belongs to the slot.
#include "game/zhuling/zhuling_cc.h"
#include "ui/equip/suit.h"
#include "ui/equip/tip_section.h"

static const TipSection infusion{
    24, ItemKinds::IsBaseEquipType, [](TipText& tip) {
      const auto slot = tip.GetSlot();
      if (!slot || !ZhuLingCC::Instance || !ZhuLingCC::IsGoodEnough(*slot, tip.item)) return;
      const int level = ZhuLingCC::Instance->GetVo(*slot, tip.IsOther());
      if (!level) return;
      tip.Title(L("ZhuLing.Tip6"), WordColor(ZhuLingCC::GetLvColor(level), ZhuLingCC::FormatLv(level)))
          .Line(
              Stars(GlobalFunc::GetStageStar(level, false, ZhuLingCC::StarCount).star, ZhuLingCC::StarCount))
          .Attrs(ZhuLingCC::GetAttrCfg(*slot, level));
    }};
