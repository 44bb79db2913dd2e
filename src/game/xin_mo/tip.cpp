// The attributes that essence has added to a piece.
#include "game/xin_mo/xin_mo_cc.h"
#include "ui/equip/tip_section.h"

static const TipSection essence{
    63, ItemKinds::GetIsXinMo, [](TipText& tip) {
      const int cap = XinMoCC::GetCap(tip.item);
      if (!cap) return;
      tip.Title(L("XinMo.Tip3"), " " + std::to_string(tip.item->fuseLv) + "/" + std::to_string(cap));
      if (tip.item->durability) tip.Attrs(XinMoCC::GetJingHuaAttr(tip.item, tip.GetJob()));
    }};
