// The grade that feathers have given to a piece.
#include "game/yuhua/yuhua_cc.h"
#include "ui/equip/tip_section.h"

static const TipSection feathers{
    19,
    {{ItemKinds::itGossip, ItemKinds::itFantian},
     {ItemKinds::itFateItem1, ItemKinds::itFateItem4},
     ItemKinds::itWingVice},
    [](TipText& tip) {
      // The grade is the one that YuHuaCC::Mark writes into a worn piece. At 0, or where the place
      // has no attributes for that grade, the tip gets no section.
      const int grade = tip.item->yuhua;
      const auto [slot, pos] = YuHuaCC::GetPlace(*tip.cfg);
      const Value attrs = YuHuaCC::GetDressingAttr(slot, pos, grade);
      if (!grade || !attrs) return;
      tip.Title(L("YuHua.Attr"), "（" + YuHuaCC::GetGradeName(grade) + "）").Attrs(attrs);
    }};
