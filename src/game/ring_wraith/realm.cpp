// Ring wraiths at the server. That of evil is awake from the start.
#include "core/list.h"
#include "core/require.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/rings.h"

namespace {

constexpr int kLines = 2;
struct Wraith {
  bool active = false;
  int level = 0;
};
struct Wraiths {
  List<Wraith> lines{{true, 0}, {}};
};

Value GetCfg(int line) { return Cfg("RingwraithsCfg")["allType"][line]; }

void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  for (int line = 1; line <= kLines; ++line)
    AddAttrs(attrs, GetCfg(line)["allLev"][player.Get<Wraiths>().lines[line].level]["props"]);
  Gives(player, "RingWraith", attrs);
}

Body Describe(const Wraiths& wraiths) {
  Body body{UChar(kLines)};
  for (const Wraith& wraith : wraiths.lines) body.Add(UChar(wraith.active)), body.Add(UChar(wraith.level));
  return body;
}

void Set(Player& player, int line, Wraith wraith) {
  player.Get<Wraiths>().lines.Set(line, wraith);
  player.Send(20, UChar(line), Char(wraith.active), UChar(wraith.level));
  TellGains(player);
}

void Awake(Player& player, MsgReader& in) {
  const int line = in.Char();
  if (line < 1 || line > kLines || player.Get<Wraiths>().lines[line].active) return;
  for (const Value& part : GetCfg(line)["part"])
    if (player.Get<RingStages>()[{int(part["type"].Int()), int(part["slot"].Int())}] <
        Cfg("RingwraithsCfg")["needLev"].Int())
      return;
  Set(player, line, {true, 0});
}

void Raise(Player& player, MsgReader& in) {
  const int line = in.Char();
  if (line < 1 || line > kLines) return;
  const Wraith wraith = player.Get<Wraiths>().lines[line];
  const Value next = GetCfg(line)["allLev"][wraith.level + 1];
  if (wraith.active && next && Pay(player, next["consume"])) Set(player, line, {true, wraith.level + 1});
}

void Browse(Player& player, MsgReader& in) {
  const int64_t role_id = in.UInt();
  if (Person* who = People::Find(player, role_id))
    player.Send(22, UInt(role_id), Describe(who->Get<Wraiths>()));
}

const Answers answers = Answers(ProtocolIDConst::GodFurnace)
                            .Enter([](Player& player) {
                              player.Send(19, Describe(player.Get<Wraiths>()));
                              TellGains(player);
                            })
                            .On(16, &Awake)
                            .On(17, &Raise)
                            .On(18, &Browse);

}  // namespace
