// Breaks and promotes of wings at the local server.
#include "core/growth.h"
#include "core/require.h"
#include "game/wing/types.h"
#include "game/wing_promote/commands.h"
#include "realm/forge.h"

namespace {

constexpr int kBreak = WingUses::Break, kPromote = WingUses::Promote;

void Tell(Player& player) {
  const List<int>& times = player.Get<WingUses>().times;
  player.Send(WingPromoteCmd::kUsed, times[kBreak], times[kPromote]);
  const Value cfg = Cfg("SwingLevelConfig");
  Value attrs = Value::NewTable();
  AddAttrs(attrs, GrownLevel(cfg["BreakPorps"], times[kBreak])["props"]);
  for (const Value& attr : ItemRow(int(cfg["certItemId"].Int()))["staitcAttrs"])
    attrs.Push({{"type", attr["type"]}, {"value", attr["value"].Num() * times[kPromote]}});
  Gives(player, "WingPromote", attrs);
  TellWingGains(player);
}

void Use(Player& player, int kind) {
  constexpr int kFirst = 5;
  if (kind != kBreak && kind != kPromote) return;
  const Value cfg = Cfg("SwingLevelConfig");
  List<int>& times = player.Get<WingUses>().times;
  const double limit = kind == kBreak ? player.attrs[OBJ_ATTR::ACTOR_SWING_LEVEL]
                                      : times[kBreak] * cfg["perUseTimes"].Num() + kFirst;
  const int use = times[kind] + 1;
  if (use > limit) return;
  for (const Value& row : cfg[kind == kBreak ? "useBreakDan" : "useCertDan"]) {
    if (use < row["useTimes"][1].Int() || use > row["useTimes"][2].Int()) continue;
    const Value item = cfg[kind == kBreak ? "breakItemId" : "certItemId"];
    if (!Pay(player, {{"type", 0}, {"id", item}, {"count", row["needCount"]}})) return;
    times.Set(kind, use);
    return Tell(player);
  }
}

const Answers answers = Answers().Enter(&Tell).On(WingPromoteCmd::kUse, &Use);

}  // namespace
