// Golden equipment at the local server: the pieces, the soul stones in them, and the levels of the slots.
#include "core/format.h"
#include "core/game_math.h"
#include "core/growth.h"
#include "core/require.h"
#include "game/golden_equip/commands.h"
#include "game/golden_equip/types.h"
#include "game/samsara/types.h"
#include "realm/forge.h"
#include "realm/people.h"

using enum ItemKinds::ItemType;

namespace {

using GoldenEquipCmd::kHoles, GoldenEquipCmd::kSlots;

// What the server keeps for a role. A slot missing from worn is empty. Stones and levels are kept
// by slot and not by item, so they stay when a piece is raised, exchanged or taken off.
struct Golden {
  std::map<int, int> worn = {{1, 6501}};                  // items, by slot; every role has the first one
  std::map<std::pair<int, int>, std::vector<int>> souls;  // items, by the kind of piece and its slot
  List<int> levels = List<int>(kSlots);
};
using enum SoulStoneCmd::PieceType;

// Slots count from 1 and the tables' names from 0: slot 1 reads EquipSlot0StrongAttrsCfg.
Value Levels(const char* name, int slot) {
  return Require("scripts/config/server/config/equipSynthesis/" + Format(name, {slot - 1}))[1];
}
int StageOf(int item_id) { return int(ItemRow(item_id)["stype"].Int()); }

}  // namespace

// Builds the whole sum anew from pieces, slot levels, stones, suits and the lowest level, and sets
// it under the name of the role's page. Nothing is added to an earlier sum, so whatever changes a
// Golden must call this afterwards.
void TellGoldenGains(Player& player) {
  const Golden& golden = player.Get<Golden>();
  const Value cfg = Cfg("GoldenEquipSystemCfg");
  Value attrs = Value::NewTable();
  for (const auto& [slot, item_id] : golden.worn) {
    AddAttrs(attrs, GetItemAttrs(ItemRow(item_id)));
    // The loop goes over worn pieces only, so the level of an empty slot gives nothing here,
    // though it is kept.
    AddAttrs(attrs, Levels("GoldEquipStrongAttrs/EquipSlot%dStrongAttrsCfg", slot)[golden.levels[slot]]);
  }
  for (const auto& [piece, stones] : golden.souls) {  // they count while their piece is worn
    const auto& [type, slot] = piece;
    if (type == OfSamsara ? !IsSamsaraWorn(player, slot) : !golden.worn.contains(slot)) continue;
    for (int item_id : stones) AddAttrs(attrs, GetItemAttrs(ItemRow(item_id)));
  }
  // A suit is worth its lowest stage, and an empty slot counts as 0. Stages 4, 4 and 2 take
  // rows[2]; with one of the slots empty it is rows[0].
  auto add_suit = [&](const Value& slots, const Value& rows) {
    int lowest = 99;
    for (const Value& slot : slots) {
      const auto found = golden.worn.find(int(slot.Int()));
      lowest = std::min(lowest, found == golden.worn.end() ? 0 : StageOf(found->second));
    }
    AddAttrs(attrs, rows[lowest]["property"]);
    return lowest;
  };
  // The suit of all slots also leaves its lowest stage in AllLevels; for the two halves the result
  // is dropped.
  player.Get<AllLevels>().of_line["GoldenEquip"][{}] = add_suit(cfg["allPos"], cfg["skillSuits"]);
  for (const char* half : {"attackSuits", "defenseSuits"}) add_suit(cfg[half]["pos"], cfg[half]["suits"]);
  // Every slot counts here, worn or not: nine slots at level 5 and one at 3 make 3.
  int weakest = 99;
  for (int level : golden.levels) weakest = std::min(weakest, level);
  AddAttrs(attrs, GetReached(Cfg("GoldEquipStronogCfg")["strongSuitAttrs"], weakest)["props"]);
  SetLineAttrs(player, "Role#RoleInfoList#GoldenEquip", attrs);
}

namespace {

// --- the pieces ---

bool Takes(int slot, int type) { return slot >= 1 && slot <= kSlots && GoldenEquipCmd::kTypes[slot] == type; }

// The one way by which a player's worn piece changes. It stores the item, or removes the slot for
// 0, then tells the client, then counts the gains, which need the new state.
void Put(Player& player, int slot, int item_id) {
  auto& worn = player.Get<Golden>().worn;
  if (item_id)
    worn[slot] = item_id;
  else
    worn.erase(slot);
  player.Send(GoldenEquipCmd::kOne, slot, item_id);
  TellGoldenGains(player);
}

void Wear(Player& player, const Series& series, int slot) {
  const ItemPtr item = FindItem(player, series);
  // A series that is not found and a slot for another type of item both end here, before anything
  // has moved.
  if (!item || !Takes(slot, item->type)) return;
  // The new piece leaves the bag before the old one goes in. That is why an exchange does not ask
  // for room, as TakeOff does.
  TakeOut(player, series);
  const auto& worn = player.Get<Golden>().worn;
  if (const auto before = worn.find(slot); before != worn.end())
    PutIn(player, MakeItem(player, before->second), 1);
  Put(player, slot, int(item->item_id));
}

void TakeOff(Player& player, int slot) {
  const auto& worn = player.Get<Golden>().worn;
  const auto found = worn.find(slot);
  // Room is asked for first, so with a full bag the piece stays on.
  if (found == worn.end() || !HasRoom(player, {{"count", 1}})) return;
  // This must come before Put, which erases the entry that found points to.
  PutIn(player, MakeItem(player, found->second), 1);
  Put(player, slot, 0);
}

void Raise(Player& player, int slot, int recipe) {
  const auto& worn = player.Get<Golden>().worn;
  const auto found = worn.find(slot);
  const Value row = Cfg("GoldenEquipSystemCfg")["upGrade"][slot][recipe];
  // Pay stands last, so materials are taken only when the slot is filled and the recipe starts
  // from the very item worn there.
  if (found == worn.end() || row["needTakeOnItem"].Int() != found->second || !Pay(player, row["consume"][1]))
    return;
  Put(player, slot, int(row["itemId"].Int()));
}

void Melt(Player& player, const List<Series>& items) {
  for (const Series& series : items) {
    const ItemPtr item = FindItem(player, series);
    if (!item) continue;
    for (const Value& row : Cfg("GoldenEquipSystemCfg")["decEquip"]) {
      // The gains are looked up by stage minus one, so a piece of stage 2 reads entry 1. Where the
      // table has nothing, the piece stays in the bag.
      const Value gains =
          row["itemType"].Int() == item->type ? row["stage"][StageOf(int(item->item_id)) - 1] : Value();
      if (!gains) continue;
      TakeOut(player, item->series);
      Give(player, gains);
    }
  }
}

// --- soul stones ---

void Inlay(Player& player, int type, int slot, int hole, const Series& series) {
  // No stone found means that the hole is to be emptied; otherwise the stone takes the place of
  // whatever is there.
  const ItemPtr stone = FindItem(player, series);
  if (type < OfSamsara || type > OfGolden || hole < 1 || hole > kHoles ||
      (stone && stone->type != itHolySoul))
    return;
  std::vector<int>& stones = player.Get<Golden>().souls[{type, slot}];
  // A new entry starts empty and is filled with zeros up to kHoles. The reference below must be
  // taken after this, as resizing can move the numbers.
  stones.resize(kHoles);
  int& there = stones[size_t(hole) - 1];
  // Taking out needs a stone in the hole and room in the bag for it.
  if (!stone && (!there || !HasRoom(player, {{"count", 1}}))) return;
  if (stone) ChangeCount(player, stone, stone->num - 1);
  // exchange puts the new id in and gives back the old one. If 6601 replaces 6602, the player gets
  // 6602 back; an old 0 gives nothing.
  if (const int before = std::exchange(there, stone ? int(stone->item_id) : 0))
    Give(player, {{"type", 0}, {"id", before}, {"count", 1}}, 1);
  player.Send(SoulStoneCmd::kOne, type, slot, hole, there);
  TellGoldenGains(player);
}

// The key says how the recipe is named: needItemId for the stone put in, nItemId for the one
// wanted. The first matching row is used, and if it cannot be paid for, no answer is sent.
void Mix(Player& player, Name key, int item_id) {
  for (const Value& row : Cfg("GoldenEquipSystemCfg")["shengHunCom"]) {
    if (row[key].Int() != item_id) continue;
    if (!Pay(player, {{"type", 0}, {"id", row["needItemId"]}, {"count", row["needCount"]}})) return;
    Give(player, {{"type", 0}, {"id", row["nItemId"]}, {"count", 1}});
    return player.Send(SoulStoneCmd::kMixed);
  }
}

// --- browsing ---

Golden& GetGolden(Person& who) {
  Golden& golden = who.Get<Golden>();
  // A townsman is dressed on first sight. One worn piece is what a new Golden has, so once all
  // slots are filled this is not done again.
  if (who.is_townsman && golden.worn.size() == 1) {
    const Value first = Cfg("GoldenEquipSystemCfg")["firstItem"];
    // Two above the first id: for the sword 6501 becomes 6503.
    for (int slot = 1; slot <= kSlots; ++slot) golden.worn[slot] = int(first[slot].Int()) + 2;
    golden.souls[{OfGolden, 1}] = {6602, 6601, 0, 0};
    for (int slot = 1; slot <= kSlots; ++slot) golden.levels.Set(slot, 5);
  }
  return golden;
}

// Empty slots are not sent at all; the rest go in the order of their numbers.
List<GoldenEquipCmd::Piece> Pieces(const Golden& golden) {
  List<GoldenEquipCmd::Piece> pieces;
  for (const auto& [slot, item_id] : golden.worn) pieces.Push({UChar(slot), UInt(item_id)});
  return pieces;
}
// Sends the stones of each kept entry, even if its piece is not worn now.
List<SoulStoneCmd::Piece> Souls(const Golden& golden) {
  List<SoulStoneCmd::Piece> pieces;
  for (const auto& [piece, stones] : golden.souls)
    pieces.Push({UChar(piece.first), UChar(piece.second), Lot<UInt>(stones)});
  return pieces;
}

const Answers answers =
    Answers()
        .Enter([](Player& player) {
          player.Send(GoldenEquipCmd::kAll, Pieces(player.Get<Golden>()));
          player.Send(SoulStoneCmd::kAll, Souls(player.Get<Golden>()));
          TellGoldenGains(player);
        })
        .On(GoldenEquipCmd::kWear, &Wear)
        .On(GoldenEquipCmd::kTakeOff, &TakeOff)
        .On(GoldenEquipCmd::kRaise, &Raise)
        .On(GoldenEquipCmd::kMelt, &Melt)
        .On(GoldenEquipCmd::kBrowse,
            [](Player& player, Person& who) {
              player.Send(GoldenEquipCmd::kBrowsed, who.id, Pieces(GetGolden(who)));
            })
        .On(SoulStoneCmd::kMix,
            [](Player& player, const Series& series) {
              if (const ItemPtr stone = FindItem(player, series))
                Mix(player, "needItemId", int(stone->item_id));
            })
        .On(SoulStoneCmd::kMake,
            [](Player& player, int64_t item_id) { Mix(player, "nItemId", int(item_id)); })
        .On(SoulStoneCmd::kInlay, &Inlay)
        .On(SoulStoneCmd::kBrowse,
            [](Player& player, Person& who) {
              player.Send(SoulStoneCmd::kBrowsed, who.id, Souls(GetGolden(who)));
            })
        .Sample("GoldenEquipChoose", "param", {{"slot", 1}, {"page", "Role#RoleInfoList#GoldenEquip"}})
        .Sample("GoldenEquipChooseSoul", "param", {{"type", 2}, {"slot", 1}, {"hole", 1}});

// --- strengthening ---

void Strengthen(Player& player, int slot, bool buys) {
  Golden& golden = player.Get<Golden>();
  const int level = golden.levels[slot] + 1;
  // The level belongs to the slot, yet it can be raised only while something is worn there.
  if (!golden.worn.contains(slot)) return;
  const Value row = Levels("GoldEquipStrongConsume/StrongConsume%d", slot)[level];
  const int64_t diamonds = buys ? Cfg("GoldEquipStronogCfg")["buyItem"]["count"].Int() : 0;
  // Above the top level there is no row, and nothing is paid. The price is taken before the roll,
  // so a failure costs as much as a success.
  if (!row || !Pay(player, row["consume"][1], diamonds)) return;
  // With a rate of 30 a roll of 30 succeeds and 31 fails.
  const bool done = GameMath::Rand(1, 100) <= row["showRate"].Int();
  if (done) golden.levels.Set(slot, level);
  // Sent after a failure too, with the old level and done as false, so that the client can show
  // it.
  player.Send(GoldenStrengthCmd::kRaised, slot, golden.levels[slot], done);
  TellGoldenGains(player);
}

const Answers strengthening =
    Answers()
        .Enter([](Player& player) { player.Send(GoldenStrengthCmd::kAll, player.Get<Golden>().levels); })
        .On(GoldenStrengthCmd::kRaise, &Strengthen)
        .On(GoldenStrengthCmd::kBrowse, [](Player& player, Person& who) {
          player.Send(GoldenStrengthCmd::kBrowsed, who.id, GetGolden(who).levels);
        });

}  // namespace
