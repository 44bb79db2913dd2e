// Tips of ring wraiths: attributes, their rings, and the skill of both lines.
#include "game/ring_wraith/ring_wraith_cc.h"
#include "ui/equip/tip_section.h"

// An item without a level shows the attributes of level 1, since that is the first row with gains.
static const TipBase base{ItemKinds::GetIsRingWraith, [](const TipItem& tip) {
                            return RingWraithCC::GetLvCfg(tip.cfg->suitId,
                                                          std::max(int(tip.item->fuseLv), 1))["props"];
                          }};
static const TipSection section{
    60, ItemKinds::GetIsRingWraith, [](TipText& tip) {
      const int line = tip.cfg->suitId, level = int(tip.item->fuseLv);
      tip.Title(L("RingWraith.Rings"));
      for (const Value& part : RingWraithCC::GetParts(line)) tip.Line(part["name"].Str());
      tip.Line(RingWraithCC::GetSkill(line, level));
      // The stage comes from this item's own level and is at least 1, so an unraised wraith shows
      // the first row. GetSuit counts the browsed role's lines if the tip is for another player.
      const int stage = std::max(GlobalFunc::GetStageStar(level).stage, 1);
      if (const auto row = RingWraithCC::Instance->GetSuit(tip.IsOther()).GetOfLevel(stage)) tip.Draw(*row);
    }};
