// Equipment of the usual slots at the local server, and handed-down equipment.
#include "core/attribute_type.h"
#include "core/require.h"
#include "game/equip/types.h"
#include "net/messages/system_7.h"
#include "realm/bag.h"
#include "realm/forge.h"
#include "realm/lack.h"
#include "realm/outfit.h"
#include "realm/people.h"
#include "realm/world.h"

namespace {

// Both hands of a type get neighbouring keys: type 3 is at 6 with `hand_pos` 0 and at 7 with 1.
// TellLooks counts on this when it looks up `type * 2`.
int PlaceOf(const ItemPtr& item) { return item->type * 2 + item->hand_pos; }

// The two pieces of a pair give further attributes.
void AddPairs(const std::map<int, ItemPtr>& worn, Value& attrs) {
  // Two copies of one id, one in either hand, count as 2, so that a role can have the same pair
  // twice.
  auto count = [&](const Value& item_id) {
    return std::count_if(worn.begin(), worn.end(),
                         [&](const auto& place) { return place.second->item_id == item_id.Int(); });
  };
  // The rarer of the two pieces decides how often `props` are added: two of the first and one of
  // the second make one pair, two of both make two. A level with either piece missing adds
  // nothing.
  for (int suit : kPairSuits)
    for (const Value& level : Require("scripts/config/server/config/SubSystem/EquipSuit/suit/suit" +
                                      std::to_string(suit))[1]["allLev"])
      for (auto pairs = std::min(count(level["needItem"][1]), count(level["needItem"][2])); pairs > 0;
           --pairs)
        AddAttrs(attrs, level["props"]);
}

// Better weapons and armour look different: each stage has ids of its own, beside those of the bare role.
void TellLooks(Player& player) {
  using enum OBJ_ATTR::Key;
  constexpr int kStage = 24;  // ids per stage, for all classes and both sexes
  const auto& worn = player.Get<Worn>().items;
  auto show = [&](int type, int key) {
    // Only the key of `hand_pos` 0 is looked up; an empty place gives stage 0, the bare look.
    const auto found = worn.find(type * 2);
    const int stage = found == worn.end() ? 0 : int(ItemRow(found->second->item_id)["stype"].Int());
    // The remainder takes off the stage shown before, so repeated calls don't add up: look 29 with
    // a piece of stage 2 becomes 29 % 24 = 5, then 5 + 48 = 53.
    WearLook(player, key, int(player.attrs[key]) % kStage + kStage * stage);
  };
  show(ItemKinds::itWeapon, ACTOR_WEAPON_APPEARANCE);
  show(ItemKinds::itDress, ENTITY_MODEL_ID);
}

// Sums up the worn pieces from an empty table instead of adding a difference, so a piece that was
// taken off leaves nothing behind. Call it after `Worn` has its final state, since the attributes,
// the looks and the reported count are read from there.
void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  for (const auto& [place, item] : player.Get<Worn>().items)
    AddAttrs(attrs, GetItemAttrs(ItemRow(item->item_id)));
  AddPairs(player.Get<Worn>().items, attrs);
  SetLineAttrs(player, "Equip", attrs);
  OnWear::Tell(player);
  TellLooks(player);
  WorldEvents::TellDid(player, "wear", 0, int(player.Get<Worn>().items.size()));
}

constexpr int kNoFly = 1;  // BagData::AddReason

void TellOff(Player& player, const ItemPtr& item) {
  SCTakeOffOneEquip off;
  off.series = item->series;
  player.Send(off);
}

void FitOut(Player& player, CSFitOutEquip& request) {
  const ItemPtr item = FindItem(player, request.series);
  // The series comes from the client: an unknown piece, or one of another kind of equipment, is
  // ignored without an answer.
  if (!item || !ItemKinds::IsBaseEquipType(item->type)) return;
  // This check comes before the bag or the worn pieces are touched, so a refusal leaves both as
  // they were.
  if (const std::string lack = GetLack(player, item->item_id); !lack.empty()) return Notice(player, lack);
  const bool two_hands = item->type == ItemKinds::itBracelet || item->type == ItemKinds::itRing;
  TakeOut(player, item->series);
  // The seat matters only for bracelets and rings. Other types go to position 0 whatever was
  // requested, or one role could wear two weapons.
  item->hand_pos = two_hands && request.seat ? 1 : 0;
  // PlaceOf reads `hand_pos`, so the hand must be set by now. `before` is null if the place was
  // empty.
  const ItemPtr before = std::exchange(player.Get<Worn>().items[PlaceOf(item)], item);
  if (before) TellOff(player, before);
  SCOneEquip on;
  on.equip = std::make_shared<ItemDataWrapper>(*item);
  player.Send(on);
  if (before) PutIn(player, before, kNoFly);  // last, or the client would offer it for the empty slot
  TellGains(player);
}

// A new role starts with equipment of its level. Its pieces have marks, like those from bosses, or else each of these would be better. Only
// armour has marks of life: a better weapon or jewel should not cost any. At level 1 the role gets its equipment from quests.
void Dress(Player& player) {
  constexpr int kBeast = 4;
  const int level = int(player.attrs[OBJ_ATTR::CREATURE_LEVEL]);
  // The mark is set before the other conditions are looked at: a role that first enters at level 1
  // gets no outfit later either, even when it comes back at level 50.
  const bool was_here = std::exchange(player.Get<Outfit>().is_worn, true);
  if (was_here || !player.server->Get<Outfit>().is_worn || level <= 1) return;
  auto& worn = player.Get<Worn>().items;
  worn = MakeOutfit(player, People::Me(player), GetUsualGrade(level));
  if (HasOpened(player, "Destiny"))
    for (const auto& [place, item] : worn) {
      // The first attribute of the piece decides: pieces that begin with life get the marks 1 and
      // 2, the others 3 and 4.
      const bool has_life =
          GetItemAttrs(ItemRow(item->item_id))[1]["type"].Int() == GAME_ATTRIBUTE_TYPE::MAX_HP_ADD;
      item->destiny = kBeast;
      item->destiny_att1 = has_life ? 1 : 3;
      item->destiny_att2 = item->destiny_att1 + 1;
    }
  TellGains(player);
}

// --- handed-down equipment ---

struct HandedDown {
  // The index is the slot less one; the tables count slots from 1.
  int levels[kHandedDown] = {};
};

void GiveHandedDown(Player& player) {
  Value attrs = Value::NewTable();
  for (int slot = 0; slot < kHandedDown; ++slot) {
    const Value row = GetHandedDown(slot + 1)[player.Get<HandedDown>().levels[slot]];
    // Each value is rounded down by itself before the sum: 15 with a rate of 0.1 gives 16.5 and
    // counts as 16.
    for (const Value& attr : row["props"])
      AddAttrs(attrs, Value::List({{{"type", attr["type"]},
                                    {"value", std::floor(attr["value"].Num() * GetHandedDownFactor(row))}}}));
  }
  SetLineAttrs(player, "ChuanShi", attrs);
}

void TellHandedDown(Player& player) {
  SCChanShiInfo info;
  for (int level : player.Get<HandedDown>().levels) info.equip_list.push_back({UShort(level)});
  player.Send(info);
  GiveHandedDown(player);
}

const Answers answers =
    Answers()
        .On([](Player& player, CSGetOwnEquipInfo&) {
          SCEquipList list;
          for (const auto& [place, item] : player.Get<Worn>().items)
            list.equip_list.push_back(std::make_shared<ItemDataWrapper>(*item));
          player.Send(list);
        })
        .On(&FitOut)
        .On([](Player& player, CSTakeOffEquip& request) {
          // This is a copy of the map, because the loop erases from the original while it still
          // uses `place` and `item`.
          const auto worn = player.Get<Worn>().items;
          // Room is checked before anything is taken off, since the piece needs a place in the
          // bag.
          if (!HasRoom(player, {{"count", 1}})) return;
          for (const auto& [place, item] : worn)
            if (item->series == request.series) {
              player.Get<Worn>().items.erase(place);
              TellOff(player, item);
              PutIn(player, item, kNoFly);
            }
          TellGains(player);
        })
        .Enter([](Player& player) {
          // Entering sends no list of worn pieces; the client gets that by asking with
          // CSGetOwnEquipInfo.
          Dress(player);
          TellHandedDown(player);
        })
        .On([](Player& player, CSChuanShiOptReq& request) {
          if (request.slot >= kHandedDown) return;
          int& level = player.Get<HandedDown>().levels[request.slot];
          // The message counts slots from 0, the tables from 1: slot 2 of the request reads the
          // table `pos3`.
          const int slot = int(request.slot) + 1;
          // Pay stands last because it takes the price: at the highest level the request ends
          // before anything is spent.
          if (level >= int(GetHandedDown(slot).Count()) || !Pay(player, GetHandedDownPrice(slot, level)))
            return;
          SCChuanShiUpResult result;
          result.slot = request.slot;
          // `level` refers to the stored value, so this raises the role's level and fills the
          // answer in one step. GiveHandedDown below then reads the new level.
          result.level = ++level;
          player.Send(result);
          GiveHandedDown(player);
        })
        .Sample("RoleEquipChange", "param", {{"slot", 2}, {"page", "Role#RoleInfoList#Intro"}});

}  // namespace
