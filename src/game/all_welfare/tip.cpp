// What is in a surprise box: green as far as its lucky value reaches.
#include "feature.h"
#include "game/all_welfare/api.h"
#include "ui/equip/tip_section.h"

static const TipSection surprise{
    70, ItemKinds::GetIsSurpriseBox, [](TipText& tip) {
      int row = 0;
      for (const Value& tier : AllWelfare::GetAllAwards()) {
        std::string awards;
        for (const Value& award : tier["awards"])
          awards += (awards.empty() ? "" : "、") + ItemData::GetItemName(int(award["id"].Int())) + "*" +
                    award["count"].Str();
        const bool reached = ++row <= tip.item->lucky_value;
        tip.Line(WordColor(reached ? COLORSTR::GREEN : COLORSTR::GRAY, L("AllWelfare.Tip6", {row, awards})));
      }
    }};
