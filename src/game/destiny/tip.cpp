// The mark of a beast, which a piece of usual equipment may carry: it has attributes of its own, and the beast's level raises those
// of the piece.
#include "game/destiny/destiny_cc.h"
#include "game/destiny/types.h"
#include "game/role/api.h"
#include "ui/equip/tip_section.h"

namespace {

constexpr std::string_view kColors[] = {COLORSTR::WHITE_1, COLORSTR::DESTINY_QL, COLORSTR::DESTINY_BH,
                                        COLORSTR::DESTINY_ZQ, COLORSTR::DESTINY_XW};
int GetBeast(const TipItem& tip) { return tip.item->destiny <= DestinyCC::Max ? int(tip.item->destiny) : 0; }

const TipSection beast{
    -7, ItemKinds::IsBaseEquipType, [](TipText& tip) {
      if (!tip.item->Exists() || tip.from == EquipTip::FROM_BROWSE_BEAUTY) return;
      const int slot = GetBeast(tip);
      tip.Line(L("Destiny.Of", {kColors[slot], slot ? DestinyCC::GetName(slot) : L("Common.No")}));
    }};

// Beside each raised attribute of the section above. In a comparison there is no room for the beast's name.
const TipSection added{2, ItemKinds::IsBaseEquipType, [](TipText& tip) {
                         const int slot = GetBeast(tip),
                                   rate = slot ? DestinyCC::Instance->GetSlotAddRate(slot) : 0;
                         if (!rate) return;
                         const Value gains = ItemData::GetStaitcAttrs(tip.cfg, tip.GetJob()).Copy();
                         for (Value attr : gains)
                           attr.Set("value", Destiny::GetMarked(attr["value"].Num(), rate));
                         const std::string name = tip.worn ? "" : DestinyCC::GetName(slot);
                         size_t row = 0;
                         for (const Value& gain : RoleApi::FormatAttrOfJob(gains, tip.GetJob())) {
                           std::string value = gain["value_str"].Str();
                           if (value.starts_with('+')) value.erase(0, 1);  // the text has one
                           tip.More(row++, WordColor(kColors[slot], L("Destiny.Added", {name, value})));
                         }
                       }};

const TipSection mark{22, ItemKinds::IsBaseEquipType, [](TipText& tip) {
                        const int slot = GetBeast(tip);
                        if (!slot) return;
                        bool has_title = false;
                        for (int id : {tip.item->destiny_att1, tip.item->destiny_att2}) {
                          const Value attr = DestinyCC::GetEquipRandomAttr(slot, id);
                          if (!attr) continue;
                          if (!std::exchange(has_title, true))
                            tip.Title(L("Destiny.Mark"),
                                      WordColor(kColors[slot], "（" + DestinyCC::GetName(slot) + "）"));
                          tip.Attrs(Value::List({attr})).More(L("Destiny.Star", {attr["nStar"]}));
                        }
                      }};

}  // namespace
