// Tip of a surprise box: its rows of awards, in green up to its luck.
#include "core/time_util.h"
#include "feature.h"
#include "game/all_welfare/types.h"
#include "ui/equip/tip_section.h"

static const TipSection surprise{
    70, ItemKinds::GetIsSurpriseBox, [](TipText& tip) {
      const Value all = GetSurprises(GetSurpriseBox(tip.cfg->id));
      // The whole duration is shown while the item has no use_time of its own yet.
      if (tip.cfg->time && !tip.item->use_time)
        tip.Line(L("Tip.TimeWhole", {TimeUtil::FormatSecond2Str(tip.cfg->time, false)}));
      // With 7 tiers and luck 2, 5 are left; at full luck the line is omitted.
      const int luck = tip.item->lucky_value, left = int(all.Count()) - luck;
      if (left > 0) tip.Line(L("AllWelfare.Tip7", {left}));
      int row = 0;
      for (const Value& tier : all) {
        std::string awards;
        for (const Value& award : tier["awards"])
          awards += (awards.empty() ? "" : "、") + ItemData::GetItemName(int(award["id"].Int())) + "*" +
                    award["count"].Str();
        // Rows count from 1 like luck, so with luck 2 rows 1 and 2 are green and row 3 is gray.
        const bool reached = ++row <= luck;
        tip.Line(WordColor(reached ? COLORSTR::GREEN : COLORSTR::GRAY, L("AllWelfare.Tip6", {row, awards})));
      }
    }};
