// Pictures of dragon-slaying pieces beside their tips. Only weapons and dresses differ by stage.
#include "game/tu_long_equip/tu_long_equip_cc.h"
#include "ui/equip/tip_section.h"

static const TipLook look{
    ItemKinds::GetIsAncientRareDragonType, [](const TipItem& tip) {
      const int type = tip.cfg->type, sex = std::max(ItemData::GetItemSex(tip.cfg->id), 0);
      const bool has_stages = !ItemKinds::GetIsAncientRareDragonBanType(type);
      const int kind = type == ItemKinds::itTuLongEquipDress ? 1000 * sex + type : type;
      return ResPath::GetGodDragonAnim(TuLongEquipCC::GetInnerModel(kind, has_stages ? tip.cfg->stype : 1));
    }};
