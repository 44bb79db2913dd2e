// Breaks and promotes of wings at the local server.
#include "core/require.h"
#include "game/wing/types.h"
#include "game/wing_promote/commands.h"
#include "realm/forge.h"

namespace {

constexpr int kBreak = WingUses::Break, kPromote = WingUses::Promote;

void Tell(Player& player) {
  const List<int>& times = player.Get<WingUses>().times;
  player.Send(WingPromoteCmd::kUsed, times[kBreak], times[kPromote]);
  Value attrs = Value::NewTable();
  // A row of the break table already holds the total for that many breaks, while a promote pill
  // gives its attributes once per use: 10 each makes 30 after three.
  AddAttrs(attrs, WingUses::GetCfg()["BreakPorps"][times[kBreak]]["props"]);
  for (const Value& attr : GetItemAttrs(ItemRow(WingUses::GetPill(kPromote))))
    attrs.Push({{"type", attr["type"]}, {"value", attr["value"].Num() * times[kPromote]}});
  SetLineAttrs(player, "WingPromote", attrs);
  TellWingGains(player);
}

void Use(Player& player, int kind) {
  // Must precede the indexing below, as kind comes straight from the message.
  if (kind != kBreak && kind != kPromote) return;
  List<int>& times = player.Get<WingUses>().times;
  const int use = times[kind] + 1;
  const Value price = WingUses::GetPrice(kind, use);
  // The limit is checked before Pay, so a refused use costs nothing. Breaks made so far count
  // towards it.
  if (use > WingUses::GetLimit(kind, int(player.attrs[OBJ_ATTR::ACTOR_SWING_LEVEL]), times[kBreak])) return;
  if (!price || !Pay(player, price)) return;
  times.Set(kind, use);
  Tell(player);
}

const Answers answers = Answers().Enter(&Tell).On(WingPromoteCmd::kUse, &Use);

}  // namespace
