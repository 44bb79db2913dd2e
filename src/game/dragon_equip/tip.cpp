// What rebirth has made of a worn piece.
#include "game/dragon_equip/dragon_equip_cc.h"
#include "ui/equip/tip_section.h"

static const TipSection reborn{
    5, ItemKinds::IsBaseEquipType, [](TipText& tip) {
      const int level = tip.item->dragonReborn;
      const auto slot = tip.GetSlot();
      if (!level || !slot) return;
      tip.Title(L("DragonEquip.Attr")).Attrs(DragonEquipCC::GetMixCfg(*slot, level)["props"]);
      const auto suit = DragonEquipCC::GetSuit(*slot, tip.IsOther());
      if (const auto row = suit ? suit->GetOfLevel(level) : std::nullopt) tip.Draw(*row);
    }};
