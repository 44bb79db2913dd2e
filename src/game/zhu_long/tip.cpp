// The casting level of a piece, and the bonuses of its suit.
#include "game/zhu_long/zhu_long_cc.h"
#include "ui/equip/tip_section.h"

// Adds nothing for a piece at level 0 or one that has no place in a part. Otherwise it shows the
// attributes of the level and then the suit row for it.
static const TipSection cast_pieces{
    20,
    {{ItemKinds::itGossip, ItemKinds::itFantian},
     {ItemKinds::itFateItem1, ItemKinds::itFateGodItem4},
     ItemKinds::itWingVice,
     ItemKinds::itWingGod,
     ItemKinds::itSamsara},
    [](TipText& tip) {
      const int level = tip.item->zhuLongLv;
      const auto at = ZhuLongCC::GetSlotByItem(*tip.cfg);
      if (!level || !at || !ZhuLongCC::Instance) return;
      tip.Title(L("ZhuLong.Attr"), WordColor(COLORSTR::GREEN, L("ZhuLong.Level", {level})))
          .Attrs(ZhuLongCC::GetLvCfg(at->type, at->place, level)["props"]);
      // For another player's piece the suit counts that player's worn pieces and levels, not one's
      // own.
      const Suit suit = ZhuLongCC::Instance->GetSuit(at->type, at->GetGroup(), tip.IsOther());
      if (const auto row = suit.GetOfLevel(level)) tip.Draw(*row);
    }};
