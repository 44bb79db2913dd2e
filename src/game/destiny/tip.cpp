// The mark of a beast, which a piece of usual equipment may carry: it has attributes of its own, and the beast's level raises those
// of the piece.
#include "game/destiny/destiny_cc.h"
#include "ui/equip/tip_section.h"

static const TipSection mark{
    22, ItemKinds::IsBaseEquipType, [](TipText& tip) {
      const int slot = tip.item->destiny;
      if (slot < DestinyCC::Dragon || slot > DestinyCC::Max) return;
      constexpr std::string_view kColors[] = {COLORSTR::DESTINY_QL, COLORSTR::DESTINY_BH,
                                              COLORSTR::DESTINY_ZQ, COLORSTR::DESTINY_XW};
      bool has_title = false;
      for (int id : {tip.item->destiny_att1, tip.item->destiny_att2}) {
        const Value attr = DestinyCC::GetEquipRandomAttr(slot, id);
        if (!attr) continue;
        if (!std::exchange(has_title, true))
          tip.Title(L("Destiny.Mark"), WordColor(kColors[slot - 1], "（" + DestinyCC::GetName(slot) + "）"));
        tip.Attrs(Value::List({attr}));
        tip.More(L("Destiny.Star", {attr["nStar"]}));
      }
      const int rate = DestinyCC::Instance->GetSlotAddRate(slot);
      if (!rate) return;
      const Value added = ItemData::GetStaitcAttrs(tip.cfg, tip.GetJob()).Copy();
      for (Value attr : added) attr.Set("value", std::ceil(attr["value"].Num() * (rate / 100.)));
      tip.Title(L("Destiny.Added", {DestinyCC::GetName(slot)}), WordColor(kColors[slot - 1], L("Destiny.AddRate", {rate})))
          .Attrs(added);
    }};
