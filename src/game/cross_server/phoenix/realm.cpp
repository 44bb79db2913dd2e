#include "core/require.h"
#include "realm/bag.h"
#include "realm/boss.h"
#include "realm/calendar.h"
#include "realm/drops.h"

namespace {

Value GetCfg() { return Cfg("LuoFengPoCfg"); }

struct Slope {
  int revives = 0, awards = 0;  // of today
  double day = 0;
};
Slope& GetToday(Player& player) {
  Slope& slope = player.Get<Slope>();
  if (player.Get<ServerCalendar>().IsNewDay(slope.day)) slope.revives = slope.awards = 0;
  return slope;
}

void TellTimes(Player& player) {
  const Slope& slope = GetToday(player);
  player.As(ProtocolIDConst::CrossServer, [&] { player.Send(136, Char(slope.revives), Char(slope.awards)); });
}

// Who takes part gets something besides, some times a day.
void OnKilled(Player& player, int, int) {
  Slope& slope = GetToday(player);
  if (slope.awards >= GetCfg()["joinAwardTimes"].Int()) return;
  ++slope.awards;
  PutDown(player, player.Get<Spot>(), GetCfg()["joinAward"]);
  TellTimes(player);
}

const BossLine slope{{.sys_id = ProtocolIDConst::CrossServer,
                      .enter = 91,
                      .enter_form = "",
                      .list = 134,
                      .query = 90,
                      .list_form = "*t_",
                      .update = 135,
                      .update_form = "pt_",
                      .layers = [](Player&) { return Value::List({GetCfg()}); },
                      .takes = [](const Value&, const Value& boss) { return boss["consumes"][1]; },
                      .tombs = true,
                      .killed = &OnKilled}};

void CallBack(Player& player, MsgReader& in) {
  Slope& today = GetToday(player);
  if (player.Get<Spot>().scene_id != GetCfg()["nSceneId"].Int() ||
      today.revives >= GetCfg()["reliveTimes"].Int() ||
      !slope.Revive(player, in.UShort(), GetCfg()["reliveConsumes"]))
    return;
  ++today.revives;
  TellTimes(player);
}

const Answers slope_answers = Answers(ProtocolIDConst::CrossServer).Day(&TellTimes).On(92, &CallBack);

}  // namespace
