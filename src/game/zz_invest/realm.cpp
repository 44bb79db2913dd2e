// Supreme investments at the server. A plan goes on by a day at each midnight, and ends with the award of its last one.
#include "core/require.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"

namespace {

struct Plan {
  int day = 0;  // 0: not bought
  double claimed = 0;
};
struct Plans {
  std::map<int, Plan> all;
  double day = 0;
};

Value PlanRow(int plan) { return Cfg("ZhizunInvestConfig")["investLists"][plan]; }
Value AwardsOf(Player& player, int plan) {
  return CombineRow(player, PlanRow(plan)["allAwards"])["awardLists"];
}

void TellPlans(Player& player) {
  auto& plans = player.Get<Plans>();
  const bool is_new_day = player.Get<ServerCalendar>().IsNewDay(plans.day);
  Body all{UChar(int(plans.all.size()))};
  for (auto& [number, plan] : plans.all) {
    if (is_new_day) plan.day = std::min(plan.day + 1, int(AwardsOf(player, number).Count()));
    all.Add(UChar(number));
    all.Add(UChar(plan.day));
    all.Add(UChar(plan.claimed == plans.day));
  }
  player.Send(212, Char(0));
  player.Send(211, all);
}

void SellPlan(Player& player, int money, int type) {
  for (int number = 1; const Value row = PlanRow(number); ++number)
    if (row["drawType"].Int() == type && row["needZs"].Int() == int64_t(money) * COMMON_CONSTS::RMB_DIAMOND &&
        !player.Get<Plans>().all.contains(number)) {
      player.Get<Plans>().all[number] = {.day = 1};
      return player.Send(209, UChar(number), UChar(1));
    }
}

void ClaimPlan(Player& player, MsgReader& in) {
  const int number = in.UChar();
  auto& all = player.Get<Plans>().all;
  const auto found = all.find(number);
  const double today = player.Get<ServerCalendar>().Today();
  if (found == all.end() || found->second.claimed == today) return;
  const int day = found->second.day;
  const Value awards = AwardsOf(player, number);
  GiveReward(player, awards[day]["awards"]);
  found->second.claimed = today;
  if (day == int(awards.Count())) all.erase(found);
  player.Send(210, UChar(number), UChar(day));
}

const Answers plans = Answers(ProtocolIDConst::Misc2).Day(&TellPlans).Paid(&SellPlan).On(168, &ClaimPlan);

}  // namespace
