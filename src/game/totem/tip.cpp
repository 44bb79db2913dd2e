// Tips list the supreme attributes of totems apart.
#include "feature.h"
#include "game/totem/totem_cc.h"
#include "ui/equip/tip_section.h"

// The last three attributes are left to the section below, so none is listed twice.
static const TipBase base{ItemKinds::GetIsTotem, [](const TipItem& tip) {
                            return TotemCC::GetEquipAttrCfg1(tip.cfg, tip.GetJob());
                          }};
static const TipSection supreme{
    2, ItemKinds::GetIsTotem, [](TipText& tip) {
      tip.Title(L("Totem.Supreme")).Attrs(TotemCC::GetSupremeAttrCfg(tip.cfg, tip.GetJob()), COLORSTR::RED);
    }};

// Below the suit: the percentage by which it strengthens its four totems.
static const TipSection rate{
    100, ItemKinds::GetIsTotem, [](TipText& tip) {
      const EquipLine* line = tip.GetLine();
      if (!line) return;
      const int grade = line->GetLevel(tip.item);
      for (const Suit& suit : line->GetConfig().suits) {
        // Of the two suits only the one that holds this totem's place gets a line, and only if it
        // has a row for the grade.
        const auto row = suit.GetOfLevel(grade);
        if (!row || !std::ranges::count(suit.slots, tip.cfg->stype)) continue;
        // From ten-thousandths to percent: 500 becomes 5.
        const double more = suit.rows()[grade]["addRate"].Num() / 100;
        tip.Line(WordColor(row->IsDone() ? COLORSTR::TU1 : COLORSTR::GRAY, L("Totem.Rate", {more})));
      }
    }};
