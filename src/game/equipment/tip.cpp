// What strengthening adds to a piece that is worn: it belongs to the slot.
#include "game/equipment/qianghua_data.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/tip_section.h"

static const TipSection strength{
    15, ItemKinds::IsBaseEquipType, [](TipText& tip) {
      const EquipLine* line = tip.GetLine();
      if (!line || tip.IsOther()) return;
      for (int slot : line->GetSlots(*tip.cfg)) {
        const int level = QianghuaCtrl::Instance->GetLevel(slot + 1);
        if (line->GetWorn(slot) != tip.item || !level) continue;
        tip.Title(L("Equipment.StrengthAttr", {QianghuaCtrl::FormatLevStr(level)}))
            .Attrs(QianghuaCtrl::GetStrengthenAttrCfg(slot + 1, level));
      }
    }};
