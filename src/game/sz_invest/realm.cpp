// The investment at the server: bought once, an award on each of its days.
#include "core/require.h"
#include "realm/calendar.h"
#include "realm/charge.h"

namespace {

struct Investment {
  double bought = 0;   // the day on which it was
  double claimed = 0;  // the last day on which an award was
};

int DayOf(Player& player) {
  const double bought = player.Get<Investment>().bought;
  const int days = int(Cfg("GodEquipInvestCfg")["allDay"].Count());
  return bought ? std::min(player.Get<ServerCalendar>().DaysSince(bought), days) : 0;
}

bool IsOver(Player& player) {
  const auto& investment = player.Get<Investment>();
  const auto& calendar = player.Get<ServerCalendar>();
  const int days = int(Cfg("GodEquipInvestCfg")["allDay"].Count());
  return investment.claimed == calendar.Today() || calendar.DaysSince(investment.bought) > days;
}

void TellDay(Player& player) {
  player.Send(228, UChar(DayOf(player)), UChar(DayOf(player) && IsOver(player)));
}

const Answers investment =
    Answers(ProtocolIDConst::Misc2)
        .Day(&TellDay)
        .Paid([](Player& player, int money, int type) {
          const Value cfg = Cfg("GodEquipInvestCfg");
          auto& bought = player.Get<Investment>().bought;
          if (bought || cfg["drawType"].Int() != type ||
              cfg["drawZuanShi"].Int() != int64_t(money) * COMMON_CONSTS::RMB_DIAMOND)
            return;
          bought = player.Get<ServerCalendar>().Today();
          TellDay(player);
        })
        .On(182, [](Player& player, MsgReader&) {
          if (!DayOf(player) || IsOver(player)) return;
          player.Get<Investment>().claimed = player.Get<ServerCalendar>().Today();
          GiveReward(player, Cfg("GodEquipInvestCfg")["allDay"][DayOf(player)]["awards"]);
          TellDay(player);
        });

}  // namespace
