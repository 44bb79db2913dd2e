// Runes at the server.
#include "core/attribute_type.h"
#include "core/require.h"
#include "realm/forge.h"

namespace {

constexpr int kSlots = 8;
struct Runes {
  std::map<int, int> worn;  // items by slot
};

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
    AddAttrs(attrs, row["staitcAttrs"]);
  }
  for (const char* tier : {"ThreeSuits", "FiveSuits", "EightSuits"}) {
    Value counts;
    for (const Value& row : Cfg("RuneConfig")[tier])
      if (std::ranges::count_if(stages, [&](int64_t stage) { return stage >= row["needLev"].Int(); }) >=
          row["needNum"].Int())
        counts = row;
    if (counts)
      attrs.Push({{"type", GAME_ATTRIBUTE_TYPE::CONNECT_DAMAGE_POWER}, {"value", counts["addValue"]}});
  }
  Gives(player, "Rune", attrs);
}

void Put(Player& player, int slot, int item_id) {
  player.Get<Runes>().worn[slot] = item_id;
  player.Send(14, Char(slot), Int(item_id));
  TellGains(player);
}

void Wear(Player& player, MsgReader& in) {
  const Series series = in.Read<Series>();
  const int slot = in.UChar();
  const ItemPtr item = FindItem(player, series);
  if (!item || !ItemKinds::GetIsRune(item->type) || ItemRow(item->item_id)["suitId"].Int() != slot) return;
  TakeOut(player, series);
  if (const int before = player.Get<Runes>().worn[slot]) PutIn(player, MakeItem(player, before), 1);
  Put(player, slot, int(item->item_id));
}

void Raise(Player& player, MsgReader& in) {
  constexpr int kCircle = 2;
  const int slot = in.UChar(), worn = player.Get<Runes>().worn[slot];
  const Value next = worn ? RowOf(slot, "needTakeOnItem", worn) : Value(), need = next["needHeroLev"];
  const double has =
      player.attrs[need[1].Int() == kCircle ? OBJ_ATTR::ACTOR_CIRCLE : OBJ_ATTR::CREATURE_LEVEL];
  if (next && has >= need[2].Num() && Pay(player, next["consume"]))
    Put(player, slot, int(next["itemId"].Int()));
}

void Melt(Player& player, MsgReader& in) {
  for (int count = in.Int(); count > 0; --count) {
    const ItemPtr item = FindItem(player, in.Read<Series>());
    if (!item || !ItemKinds::GetIsRune(item->type)) continue;
    const Value row = ItemRow(item->item_id),
                gains = Cfg("RuneConfig")["decEquip"][row["suitId"]]["stage"][row["stype"]];
    if (gains.Empty()) continue;
    ChangeCount(player, item, 0);
    Give(player, gains);
  }
}

const Answers answers = Answers(ProtocolIDConst::Rune)
                            .Enter([](Player& player) {
                              Body runes{UChar(kSlots)};
                              for (int slot = 1; slot <= kSlots; ++slot)
                                runes.Add(Int(player.Get<Runes>().worn[slot]));
                              player.Send(13, runes);
                            })
                            .On(1, &Wear)
                            .On(9, &Raise)
                            .On(10, &Melt)
                            .News("RuneChoose", "param", {{"slot", 1}, {"page", "Pet#Rune"}})
                            .News("RuneTip", "param", {48});

}  // namespace
