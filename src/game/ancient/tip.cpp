// Tips of the equipment of gods: the effects of its slot.
#include "game/ancient/ancient_cc.h"
#include "ui/equip/tip_section.h"

static const TipSection slot{
    11, ItemKinds::GetIsAncientBaseType, [](TipText& tip) {
      const EquipLine* line = tip.GetLine();
      const std::vector<int> slots = line ? line->GetSlots(*tip.cfg) : std::vector<int>();
      if (slots.empty()) return;
      // Without a slot of its own, the tip takes the first one that the item fits. The grade is at
      // least 1, so a stype of 0 reads the first row.
      const int place = tip.GetSlot().value_or(slots[0]), grade = std::max(tip.cfg->stype, 1);
      const Value cfg = AncientCC::GetAncientCfg(place), skill = cfg["skilLev"][grade];
      if (!cfg) return;
      // nAddPropRate is a fraction: 0.05 is shown as +5%.
      tip.Title(L("Ancient.Special"))
          .Line(cfg["attrDesc"].Str() +
                WordColor(COLORSTR::GREEN,
                          "+" + Value(100 * cfg["allLev"][grade]["nAddPropRate"].Num()).Str() + "%"));
      // A grade may have no skill; the tip then ends with the percentage.
      if (skill)
        tip.Skill({skill["name"].Str(), skill["desc"].Str(),
                   ResPath::GetAncientIcon("skill_" + std::to_string(place)), grade});
    }};
