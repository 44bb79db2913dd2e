// Attributes from strengthening. The level belongs to the slot, so only worn pieces have them.
#include "game/equipment/qianghua_data.h"
#include "ui/equip/tip_section.h"

static const TipSection strength{
    15, ItemKinds::IsBaseEquipType, [](TipText& tip) {
      const auto slot = tip.GetSlot();
      if (!slot) return;
      const int level =
          tip.IsOther() ? int(tip.item->strengthen_level) : QianghuaCtrl::Instance->GetLevel(*slot + 1);
      if (level)
        tip.Title(L("Equipment.StrengthAttr", {QianghuaCtrl::FormatLevStr(level)}))
            .Attrs(QianghuaCtrl::GetStrengthenAttrCfg(*slot + 1, level));
    }};
