// Reads the tables of beauties, for client and local server.
#pragma once
#include <algorithm>
#include <set>

#include "core/list.h"
#include "core/require.h"
#include "game/beauty/types.h"
#include "net/common_reader.h"

namespace BeautyLevels {

constexpr int kSlots = 10;  // like the role's, from 0
constexpr int kBracelet = 5, kRing = 6;

inline Value GetCfg(int id) { return BeautyState::GetCfg(id); }
inline int GetCount() { return int(Cfg("BeautyCfg")["BeautyCount"].Int()); }

// {props: of the battle pet, actorProps: of the role, needCoin, needItem, needItemCount}.
inline Value GetLevel(int id, int level) { return GetCfg(id)["allLev"][level]; }

// The item that wins her; 0: only diamonds do.
inline int64_t GetKeepsake(int id) { return GetLevel(id, 1)["needItem"].Int(); }

// The keepsake or diamonds win her, coins raise her. Nil above the top.
inline Value GetPrice(int id, int level) {
  const Value row = GetLevel(id, level);
  if (!row) return {};
  if (level == 1 && GetKeepsake(id))
    return {{"type", 0}, {"id", GetKeepsake(id)}, {"count", row["needItemCount"].Int(1)}};
  return {{"type", level == 1 ? tagAwardType::qatBindZS : tagAwardType::qatBindCoin},
          {"count", row["needCoin"]}};
}

// The gains from smelting an item; nil: it can't be smelted.
inline Value GetSmelt(int64_t item_id) {
  for (const Value& row : Cfg("HeroEquipRecly")["ReclyList"])
    if (row["nItemId"].Int() == item_id) return row["awards"];
  return {};
}

// Number of rows that a group of the exchange shows: one more than the highest row exchanged, and some from the start.
inline int CountOffers(int group, int exchanged) {
  return std::max(exchanged + 1, int(Cfg("HeroEquipRecly")["exchangeDefalut"][group].Int()));
}

// The slot for a kind of equipment. Kinds are numbered like the role's: ItemKinds::itWeapon and so on.
inline int GetSlot(int kind, int hand = 0) {
  return kind - 1 + (kind > kBracelet) + (kind > kRing) + (kind == kBracelet || kind == kRing ? hand : 0);
}
inline int GetHand(int slot) { return slot == GetSlot(kBracelet, 1) || slot == GetSlot(kRing, 1); }

// Two pieces that belong together: {nLev, needItem = {a, b}, props}.
inline Value GetPairs(int suit) {
  const std::string path =
      "scripts/config/server/config/SubSystem/BattlePet/suit/suit" + std::to_string(suit);
  return HasModule(path) ? Require(path)[1]["allLev"] : Value();
}
inline std::set<int> GetSuits() {  // of such pairs
  std::set<int> suits;
  for (const auto& [kind, suit] : Cfg("BeautyCfg")["suitType"].Pairs()) suits.insert(int(suit.Int()));
  return suits;
}
inline Value GetHasSuit(int kind, int item_id) {
  for (const Value& pair : GetPairs(int(Cfg("BeautyCfg")["suitType"][kind].Int())))
    for (const Value& piece : pair["needItem"])
      if (piece.Int() == item_id) return pair;
  return {};
}

// Attributes of the pairs among these worn items. A piece counts in one pair only.
inline Value GetSuitAttr(const std::vector<int>& items) {
  Value sum = Value::NewTable();
  for (int suit : GetSuits())
    for (const Value& pair : GetPairs(suit)) {
      auto count = [&](int piece) { return std::ranges::count(items, pair["needItem"][piece].Int()); };
      for (auto pairs = std::min(count(1), count(2)); pairs > 0; --pairs)
        for (const Value& attr : pair["props"]) sum.Push(attr);
    }
  return sum;
}
// Attributes of the arts, by their levels.
inline Value GetLearntAttrs(const List<int>& learnt) {
  Value sum = Value::NewTable();
  for (int index = 1; index <= int(learnt.Count()); ++index)
    for (const Value& attr : Cfg("BeautyLearnProp")[index]["props"])
      if (learnt[index]) sum.Push({{"type", attr["type"]}, {"value", attr["value"].Int() * learnt[index]}});
  return sum;
}

}  // namespace BeautyLevels
