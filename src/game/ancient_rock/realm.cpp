// Stones in the equipment of gods at the local server.
#include "core/growth.h"
#include "core/require.h"
#include "game/ancient_rock/commands.h"
#include "game/ancient_rock/types.h"
#include "realm/forge.h"

namespace {

Value GetCfg() { return Cfg("GodEquipStoneCfg"); }

// Rebuilds the total from the worn map on every call, so it must run after the map has its final
// state.
void TellGains(Player& player) {
  Value sum = Value::NewTable();
  const auto& worn = player.Get<Rocks>().worn;
  for (int piece = 1; piece <= int(GetCfg()["showPos"].Count()); ++piece) {
    Value attrs = Value::NewTable();
    // 99 merely starts the minimum: stages 3, 2, 4 and 3 give 2, so the weakest stone decides the
    // suit.
    int64_t lowest = 99;
    for (int pos = 1; pos <= RockHole::kHoles; ++pos) {
      const auto found = worn.find(RockHole{piece, pos}.GetSlot());
      const Value row = found == worn.end() ? Value() : ItemRow(found->second);
      AddAttrs(attrs, GetItemAttrs(row));
      lowest = std::min(lowest, row["stype"].Int());
    }
    const Value suit = GetReached(GetCfg()["suitLists"], lowest);
    // A rate of 10 counts the stones at 110 percent; the suit's own props get no such bonus.
    AddAttrs(sum, attrs, 100 + suit["addPropRate"].Num());
    if (suit) AddAttrs(sum, suit["props"]);
  }
  SetLineAttrs(player, "AncientRock", sum);
}

void Put(Player& player, RockHole hole, int item_id) {
  int& worn = player.Get<Rocks>().worn[hole.GetSlot()];
  // Replacing 499 by 500 stores 500 and gives one 499 back. A hole that was empty reads as 0 here,
  // so nothing is given.
  if (const int before = std::exchange(worn, item_id)) Give(player, {{"id", before}, {"count", 1}});
  // The lookup above made an entry even for an empty hole. kTakeOut relies on the map holding
  // filled holes alone.
  if (!item_id) player.Get<Rocks>().worn.erase(hole.GetSlot());
  player.Send(AncientRockCmd::kOne, hole.piece, AncientRockCmd::Stone{Char(hole.pos), Short(item_id)});
  TellGains(player);
}

void Dress(Player& player, int piece, int pos, const Series& series) {
  const ItemPtr stone = FindItem(player, series);
  const Value slot = GetCfg()["showPos"][piece];
  if (!stone || !slot || !ItemKinds::GetIsAncientRock(stone->type)) return;
  const auto& gods = player.Get<Worn>().gods;
  const auto wearer = gods.find(int(slot.Int()));
  const int grade = wearer == gods.end() ? 0 : StageOf(wearer->second);
  // A stone fits just the place of its suitId. If openHole asks for 3, a grade of 2 is refused; a
  // missing entry asks for 99.
  if (ItemRow(stone->item_id)["suitId"].Int() != pos || grade < GetCfg()["openHole"][pos].Int(99)) return;
  ChangeCount(player, stone, stone->num - 1);
  Put(player, {piece, pos}, int(stone->item_id));
}

// Pay runs once the id has matched, and the first row paid ends the loop, so a request makes at
// most one stone.
void Mix(Player& player, const Series& series) {
  const ItemPtr stone = FindItem(player, series);
  if (!stone) return;
  for (const Value& row : GetCfg()["combinLists"])
    if (row["needItemId"].Int() == stone->item_id &&
        Pay(player, {{"type", 0}, {"id", row["needItemId"]}, {"count", row["needCount"]}})) {
      Give(player, {{"id", row["nItemId"]}, {"count", 1}});
      return player.Send(AncientRockCmd::kMixed);
    }
}

const Answers answers =
    Answers()
        .Enter([](Player& player) {
          const auto& worn = player.Get<Rocks>().worn;
          const int pieces = int(GetCfg()["showPos"].Count());
          List<Lot<AncientRockCmd::Stone>> all;
          for (int piece = 1; piece <= pieces; ++piece)
            for (int pos = 1; pos <= RockHole::kHoles; ++pos) {
              // Empty holes are sent too, with id 0. Piece 2, place 3 is looked up as slot 7.
              const auto found = worn.find(RockHole{piece, pos}.GetSlot());
              all.At(piece).Push({Char(pos), Short(found == worn.end() ? 0 : found->second)});
            }
          player.Send(AncientRockCmd::kAll, all);
        })
        .On(AncientRockCmd::kPutIn, &Dress)
        .On(AncientRockCmd::kTakeOut,
            [](Player& player, int piece, int pos) {
              // Put returns the stone to the bag, so without room for it the stone stays in its
              // hole.
              const auto& worn = player.Get<Rocks>().worn;
              if (worn.contains(RockHole{piece, pos}.GetSlot()) && HasRoom(player, {{"count", 1}}))
                Put(player, {piece, pos}, 0);
            })
        .On(AncientRockCmd::kMix, &Mix)
        .Sample("AncientRockChoose", "param", {{"slot", 1}, {"page", "AncientRock#Rock"}});

}  // namespace
