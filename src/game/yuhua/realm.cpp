// Feathers at the local server.
#include "core/require.h"
#include "game/yuhua/commands.h"
#include "realm/forge.h"
#include "realm/people.h"

namespace {

using YuHuaCmd::kOfGrade, YuHuaCmd::kSlots;
// Each slot has its stars and activated nodes, both starting at 0. The list counts from 1 like the
// messages.
struct Feathers {
  struct Slot {
    int stars = 0, nodes = 0;
  };
  List<Slot> slots = List<Slot>(kSlots);
};

Value CfgOf(int slot) {
  return Require("scripts/config/server/config/SubSystem/YuHuaConfig/AllYuHua/YuHua" +
                 std::to_string(slot))[1];
}

// The grade of a place counts whatever piece is worn there.
void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  for (int slot = 1; slot <= kSlots; ++slot) {
    const auto [stars, nodes] = player.Get<Feathers>().slots[slot];
    const Value cfg = CfgOf(slot);
    // Just the row reached is added, for stars and for nodes, not the rows before it.
    AddAttrs(attrs, cfg["AllLevel"][stars]["props"]);
    AddAttrs(attrs, cfg["Activation"][nodes]["props"]);
    // Looks at the last twelve nodes only, so a newer grade of a place replaces the older one.
    // With 14 nodes these are 3 to 14: node 14 gives grade 2, as (14 + 11) / 12, and node 12 grade
    // 1. Nodes without nPos add nothing here.
    for (int node = std::max(nodes - kOfGrade + 1, 1); node <= nodes; ++node)
      if (const Value pos = cfg["Activation"][node]["nPos"])
        AddAttrs(attrs, cfg["addEquipProp"][pos][(node + kOfGrade - 1) / kOfGrade]["props"]);
  }
  SetLineAttrs(player, "YuHua", attrs);
}

List<YuHuaCmd::Slot> Describe(const Feathers& feathers) {
  List<YuHuaCmd::Slot> slots;
  for (const auto& [stars, nodes] : feathers.slots) slots.Push({Short(stars), Char(nodes)});
  return slots;
}

void AddStar(Player& player, int slot) {
  if (slot < 1 || slot > kSlots) return;
  Feathers::Slot& mine = player.Get<Feathers>().slots.At(slot);
  // After the last star there is no next row, and nothing is paid. Pay comes before the count is
  // raised, so a failed payment changes nothing.
  const Value next = CfgOf(slot)["AllLevel"][mine.stars + 1];
  if (!next || !Pay(player, next["consume"])) return;
  player.Send(YuHuaCmd::kStars, slot, ++mine.stars);
  TellGains(player);
}

void Activate(Player& player, int slot, int node) {
  if (slot < 1 || slot > kSlots) return;
  Feathers::Slot& mine = player.Get<Feathers>().slots.At(slot);
  const Value row = CfgOf(slot)["Activation"][node];
  // Only the node right after the last one is accepted: with 5 activated, that is 6. The same
  // message sent twice fails the second time, as the count has moved on.
  if (!row || node != mine.nodes + 1 || mine.stars < row["needLev"].Int()) return;
  player.Send(YuHuaCmd::kNodes, slot, ++mine.nodes);
  TellGains(player);
}

void Compound(Player& player, int group, int entry, int count) {
  const Value cfg = Cfg("YuHuaCfg")["combinLists"][group], row = cfg["lists"][entry];
  const Value made{{"id", row["nItemId"]}, {"count", count}};
  // The row is tested first, since the slot comes from it. Room is checked before Pay, so nothing
  // is taken for pieces that don't fit.
  if (!row || count < 1 || player.Get<Feathers>().slots[row["slot"].Int()].stars < cfg["needLevel"].Int() ||
      !HasRoom(player, made))
    return;
  if (!Pay(player, Value::List({{{"id", row["signItemId"]}, {"count", row["needSignCount"].Int() * count}},
                                {{"id", row["needItemId"]}, {"count", row["needCount"].Int() * count}}})))
    return;
  Give(player, made);
  player.Send(YuHuaCmd::kMixed);
}

void Browse(Player& player, Person& who) {
  Feathers& feathers = who.Get<Feathers>();
  // Townsmen get 20 stars and 14 nodes in every slot, so the place of node 14 is shown at grade 2.
  if (who.is_townsman) feathers.slots = List<Feathers::Slot>(kSlots, {20, 14});
  player.Send(YuHuaCmd::kBrowsed, who.id, Describe(feathers));
}

const Answers answers = Answers()
                            .Enter([](Player& player) {
                              player.Send(YuHuaCmd::kAll, Describe(player.Get<Feathers>()));
                              TellGains(player);
                            })
                            .On(YuHuaCmd::kAddStar, &AddStar)
                            .On(YuHuaCmd::kActivate, &Activate)
                            .On(YuHuaCmd::kMix, &Compound)
                            .On(YuHuaCmd::kBrowse, &Browse)
                            .Sample("YuHuaActive", "param", {{"slot", 1}, {"node", 1}})
                            .Sample("YuHuaActive2", "param", {{"slot", 3}, {"node", 2}});

}  // namespace
