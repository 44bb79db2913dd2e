// Runes at the local server.
#include "core/attribute_type.h"
#include "core/require.h"
#include "game/rune/commands.h"
#include "game/rune/types.h"
#include "realm/forge.h"

namespace {

using RuneCmd::kSlots;
struct Runes {
  // A slot that has no entry and one that holds 0 both count as empty. Reading with [] adds the
  // missing entry as 0.
  std::map<int, int> worn;  // items by slot
};

// Scans the rows of one slot and gives the first whose field equals the item, or an empty value
// when none does.
Value RowOf(int slot, const char* field, int item_id) {
  for (const Value& row : Cfg("RuneConfig")["allPos"][slot])
    if (row[field].Int() == item_id) return row;
  return {};
}

void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  std::vector<int64_t> stages;
  for (auto [slot, item_id] : player.Get<Runes>().worn) {
    const Value row = ItemRow(item_id);
    stages.push_back(row["stype"].Int());
    AddAttrs(attrs, GetItemAttrs(row));
  }
  // In each tier the last row that is met wins, so the rows must rise by stage. With stages 3, 3
  // and 2, a row for three runes of stage 2 is met, and one for three of stage 3 is not, as only
  // two reach it.
  for (const char* tier : {"ThreeSuits", "FiveSuits", "EightSuits"}) {
    Value counts;
    for (const Value& row : Cfg("RuneConfig")[tier])
      if (std::ranges::count_if(stages, [&](int64_t stage) { return stage >= row["needLev"].Int(); }) >=
          row["needNum"].Int())
        counts = row;
    if (counts)
      attrs.Push({{"type", GAME_ATTRIBUTE_TYPE::CONNECT_DAMAGE_POWER}, {"value", counts["addValue"]}});
  }
  SetLineAttrs(player, "Rune", attrs);
}

// Wear, TakeOff and Raise all end here. The slot is stored first because TellGains reads it back;
// an item of 0 empties the slot.
void Put(Player& player, int slot, int item_id) {
  player.Get<Runes>().worn[slot] = item_id;
  player.Send(RuneCmd::kOne, slot, item_id);
  TellGains(player);
}

void Wear(Player& player, const Series& series, int slot) {
  const ItemPtr item = FindItem(player, series);
  // The rune's own suitId must equal the slot that the client names, so a rune can't land in
  // another slot.
  if (!item || !ItemKinds::GetIsRune(item->type) || ItemRow(item->item_id)["suitId"].Int() != slot) return;
  TakeOut(player, series);
  if (const int before = player.Get<Runes>().worn[slot]) PutIn(player, MakeItem(player, before), 1);
  Put(player, slot, int(item->item_id));
}

// Nothing happens when the slot is empty or the bag has no room. The rune is made anew from its
// id, the only thing a slot remembers.
void TakeOff(Player& player, int slot) {
  const int worn = player.Get<Runes>().worn[slot];
  if (!worn || !HasRoom(player, {{"count", 1}})) return;
  PutIn(player, MakeItem(player, worn), 1);
  Put(player, slot, 0);
}

void Raise(Player& player, int slot) {
  const int worn = player.Get<Runes>().worn[slot];
  const Value next = worn ? RowOf(slot, "needTakeOnItem", worn) : Value();
  const bool may = HasRuneLevel(next["needHeroLev"], int(player.attrs[OBJ_ATTR::CREATURE_LEVEL]),
                                int(player.attrs[OBJ_ATTR::ACTOR_CIRCLE]));
  const Value price = GetRunePrice(next["consume"], int(player.attrs[OBJ_ATTR::ACTOR_SEX]));
  // Pay stands last in the condition, so nothing is charged when there is no next rune or the
  // level is too low.
  if (next && may && Pay(player, price)) Put(player, slot, int(next["itemId"].Int()));
}

void Melt(Player& player, const List<Series>& items) {
  for (const Series& series : items) {
    const ItemPtr item = FindItem(player, series);
    if (!item || !ItemKinds::GetIsRune(item->type)) continue;
    const Value row = ItemRow(item->item_id),
                yield = GetRuneYield(int(row["suitId"].Int()), int(row["stype"].Int()));
    // The yield is looked up before the rune is used up, so a rune without one stays in the bag
    // and the rest of the list goes on.
    if (!yield) continue;
    ChangeCount(player, item, 0);
    Give(player, yield);
  }
}

const Answers answers = Answers()
                            .Enter([](Player& player) {
                              List<int> runes;
                              // Empty slots are sent as 0 and not skipped, since the place in the
                              // list is the slot. A lone rune in slot 3 gives two zeros, its id
                              // and five more zeros.
                              for (int slot = 1; slot <= kSlots; ++slot)
                                runes.Push(player.Get<Runes>().worn[slot]);
                              player.Send(RuneCmd::kAll, runes);
                            })
                            .On(RuneCmd::kWear, &Wear)
                            .On(RuneCmd::kTakeOff, &TakeOff)
                            .On(RuneCmd::kRaise, &Raise)
                            .On(RuneCmd::kMelt, &Melt)
                            .Sample("RuneChoose", "param", {{"slot", 1}, {"page", "Pet#Rune"}})
                            .Sample("RuneTip", "param", {48});

}  // namespace
