// What the role wears of the equipment of gods, by its slots.
#include "core/require.h"
#include "realm/forge.h"

using enum ItemKinds::ItemType;

namespace {

Body Describe(int slot, const ItemPtr& item) {
  return Body(Char(slot), Int(item ? int(item->item_id) : 0), Char(item ? int(item->is_bind) : 0), UChar(0),
              UChar(0));
}

// The slots of a type are those from its first one on.
bool Takes(int slot, int type) {
  // clang-format off
  constexpr int kSlots[] = {
      itGodWeapon, itGodDress, itGodHelmet, itGodNecklace, itGodBracelet, itGodBracelet, itGodRing, itGodRing,
      itGodGirdle, itGodShoes, itMedal, itGossip, itQuankun, itLinglong, itXiuluo, itHundun, itFantian,
      itGodHuangGuan, itGodJinZan, itGodChop, itGodDrum, itGodCloak,
      itTuLongEquipWeapon, itTuLongEquipDress, itTuLongEquipHelmet, itTuLongEquipNecklace, itTuLongEquipBracelet,
      itTuLongEquipBracelet, itTuLongEquipRing, itTuLongEquipRing, itTuLongEquipGirdle, itTuLongEquipShoes,
      itGodHat, itGodShield, itDragonHeart, itDragonSoul};
  // clang-format on
  return slot < int(std::size(kSlots)) && kSlots[slot] == type;
}

void Put(Player& player, int slot, const ItemPtr& item) {
  auto& items = player.Get<Worn>().gods;
  if (const ItemPtr before = std::exchange(items[slot], item)) PutIn(player, before, 1);
  player.Send(4, Describe(slot, item));
  Value attrs = Value::NewTable();
  for (const auto& [place, worn] : items)
    if (worn) AddAttrs(attrs, ItemRow(worn->item_id)["staitcAttrs"]);
  Gives(player, "Ancient", attrs);
}

const Answers answers =
    Answers(ProtocolIDConst::Ancient)
        .Enter([](Player& player) {
          const auto& items = player.Get<Worn>().gods;
          Body list(Char(int(items.size())));
          for (const auto& [slot, item] : items) list.Add(Describe(slot, item));
          player.Send(5, list);
        })
        .On(5,
            [](Player& player, MsgReader& in) {
              const int slot = in.UChar();
              const ItemPtr item = FindItem(player, in.Read<Series>());
              if (!item || !Takes(slot, item->type)) return;
              TakeOut(player, item->series);
              Put(player, slot, item);
            })
        .On(6,
            [](Player& player, MsgReader& in) {
              if (HasRoom(player, {{"count", 1}})) Put(player, in.UChar(), nullptr);
            })
        .News("AncientChoose", "param", {{"slot", 0}, {"page", "Role#RoleInfoList#ChuanShi"}});

}  // namespace
