// Blessed equipment at the local server.
#include "core/require.h"
#include "game/pray_equip/commands.h"
#include "realm/worn_pieces.h"

namespace {

using PrayEquipCmd::kPlaces;
struct Blessed {
  WornPieces<int> worn;
};

// Writes all lines anew after a change. An empty place gets an empty table, which replaces what a
// removed piece gave: without a piece at place 3, "PrayEquip3" holds nothing.
void TellGains(Player& player) {
  const auto& worn = player.Get<Blessed>().worn;
  // A line for each place tells the bosses whether the role needs a piece for it.
  for (int place = 1; place <= kPlaces; ++place) {
    const ItemPtr item = worn.At(place);
    SetLineAttrs(player, "PrayEquip" + std::to_string(place),
                 item ? GetItemAttrs(ItemRow(item->item_id)) : Value::NewTable());
  }
  // With four pieces the line of the set is empty and the passive below has rate 0. The fifth
  // piece switches both on.
  const bool is_whole = worn.size() == kPlaces;
  SetLineAttrs(player, "PrayEquip", is_whole ? Cfg("PrayerSuitConfig")["props"] : Value::NewTable());
  player.Get<Passives>().of_line["PrayEquip"] = {
      {.on = Passive::Struck, .rate = is_whole ? 100. : 0, .heals = 20, .pause = 60, .below = 30}};
}

void Wear(Player& player, const Series& series) {
  // An unknown series or an item of another type is dropped without an answer.
  const ItemPtr item = FindItem(player, series);
  if (!item || item->type != ItemKinds::itPrayEquip) return;
  // The place comes from the item's own row, as the message names just the item.
  const int place = int(ItemRow(item->item_id)["suitId"].Int());
  player.Get<Blessed>().worn.Wear(player, place, item);
  player.Send(PrayEquipCmd::kOne, place, item->item_id);
  TellGains(player);
}

void TakeOff(Player& player, int place) {
  // If nothing was taken off, the client isn't told and the attributes stay. Otherwise item 0
  // tells it that the slot is now empty.
  if (!player.Get<Blessed>().worn.TakeOff(player, place)) return;
  player.Send(PrayEquipCmd::kOne, place, 0);
  TellGains(player);
}

const Answers answers = Answers()
                            .Enter([](Player& player) {
                              // The client gets its worn pieces in one message, and the attribute
                              // lines are then set from the same pieces.
                              List<PrayEquipCmd::Piece> pieces;
                              for (const auto& [place, item] : player.Get<Blessed>().worn)
                                pieces.Push({UChar(place), UInt(item->item_id)});
                              player.Send(PrayEquipCmd::kAll, pieces);
                              TellGains(player);
                            })
                            .On(PrayEquipCmd::kWear, &Wear)
                            .On(PrayEquipCmd::kTakeOff, &TakeOff)
                            .Sample("PrayEquipChoose", "param", {{"slot", 1}, {"page", "Active#PrayEquip"}});

}  // namespace
