// What the role wears in its usual slots.
#include "core/require.h"
#include "net/messages/system_7.h"
#include "realm/forge.h"

namespace {

struct Worn {
  std::map<int, ItemPtr> items;  // by type and hand
};
int PlaceOf(const ItemPtr& item) { return item->type * 2 + item->hand_pos; }

void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  for (const auto& [place, item] : player.Get<Worn>().items)
    for (const Value& attr : ItemRow(item->item_id)["staitcAttrs"]) attrs.Push(attr);
  Gives(player, "Equip", attrs);
}

void TakeOff(Player& player, ItemPtr item) {  // the one that is erased may be the last to hold it
  player.Get<Worn>().items.erase(PlaceOf(item));
  SCTakeOffOneEquip off;
  off.series = item->series;
  player.Send(off);
  PutIn(player, item, 1);
}

bool CanWear(Player& player, const ItemPtr& item) {
  using enum OBJ_ATTR::Key;
  for (const Value& cond : ItemRow(item->item_id)["conds"]) {
    const double value = cond["value"].Num();
    switch (cond["cond"].Int()) {
      case ItemKinds::ucLevel:
        if (player.attrs[CREATURE_LEVEL] < value) return false;
        break;
      case ItemKinds::ucJob:
        if (value && int(player.attrs[ACTOR_PROF]) % 10 != value) return false;
        break;
      case ItemKinds::ucMinCircle:
        if (player.attrs[ACTOR_CIRCLE] < value) return false;
        break;
    }
  }
  return true;
}

void FitOut(Player& player, CSFitOutEquip& request) {
  const ItemPtr item = FindItem(player, request.series);
  if (!item || !ItemKinds::IsBaseEquipType(item->type) || !CanWear(player, item)) return;
  const bool two_hands = item->type == ItemKinds::itBracelet || item->type == ItemKinds::itRing;
  TakeOut(player, item->series);
  item->hand_pos = two_hands && request.seat ? 1 : 0;
  auto& worn = player.Get<Worn>().items;
  if (const auto before = worn.find(PlaceOf(item)); before != worn.end()) TakeOff(player, before->second);
  worn[PlaceOf(item)] = item;
  SCOneEquip on;
  on.equip = std::make_shared<ItemDataWrapper>(*item);
  player.Send(on);
  TellGains(player);
}

const Answers answers = Answers(ProtocolIDConst::Equip)
                            .On([](Player& player, CSGetOwnEquipInfo&) {
                              SCEquipList list;
                              for (const auto& [place, item] : player.Get<Worn>().items)
                                list.equip_list.push_back(std::make_shared<ItemDataWrapper>(*item));
                              player.Send(list);
                            })
                            .On(&FitOut)
                            .On([](Player& player, CSTakeOffEquip& request) {
                              const auto worn = player.Get<Worn>().items;
                              if (!HasRoom(player, {{"count", 1}})) return;
                              for (const auto& [place, item] : worn)
                                if (item->series == request.series) TakeOff(player, item);
                              TellGains(player);
                            });

}  // namespace
