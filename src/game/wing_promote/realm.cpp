// Breaks and promotes of wings at the server.
#include "core/growth.h"
#include "core/require.h"
#include "game/wing/types.h"
#include "realm/forge.h"

namespace {

constexpr int kBreak = WingUses::Break, kPromote = WingUses::Promote;

void Tell(Player& player) {
  const List<int>& times = player.Get<WingUses>().times;
  player.Send(14, Short(times[kBreak]), Short(times[kPromote]));
  const Value cfg = Cfg("SwingLevelConfig");
  Value attrs = Value::NewTable();
  AddAttrs(attrs, GrownLevel(cfg["BreakPorps"], times[kBreak])["props"]);
  for (const Value& attr : ItemRow(int(cfg["certItemId"].Int()))["staitcAttrs"])
    attrs.Push({{"type", attr["type"]}, {"value", attr["value"].Num() * times[kPromote]}});
  Gives(player, "WingPromote", attrs);
  TellWingGains(player);
}

void Use(Player& player, MsgReader& in) {
  constexpr int kFirst = 5;
  const int kind = in.UChar();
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

const Answers answers = Answers(ProtocolIDConst::Wing).Enter(&Tell).On(12, &Use);

}  // namespace
