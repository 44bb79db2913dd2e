// Tip of a surprise box: its rows of awards, in green up to its luck.
#include "feature.h"
#include "ui/equip/tip_section.h"

static const TipSection surprise{
    70, ItemKinds::GetIsSurpriseBox, [](TipText& tip) {
      Value all;
      for (const Value& box : Cfg("SurpriseBoxCfg"))
        if (box["nItemId"].Int() == tip.cfg->id) all = box["awardLists"];
      const int luck = tip.item->lucky_value, left = int(all.Count()) - luck;
      if (left > 0) tip.Line(L("AllWelfare.Tip7", {left}));
      int row = 0;
      for (const Value& tier : all) {
        std::string awards;
        for (const Value& award : tier["awards"])
          awards += (awards.empty() ? "" : "、") + ItemData::GetItemName(int(award["id"].Int())) + "*" +
                    award["count"].Str();
        const bool reached = ++row <= luck;
        tip.Line(WordColor(reached ? COLORSTR::GREEN : COLORSTR::GRAY, L("AllWelfare.Tip6", {row, awards})));
      }
    }};
