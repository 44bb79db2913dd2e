// Supreme investments at the local server. Each ends with the award of its last day, and is for sale again.
#include "core/common_const.h"
#include "core/require.h"
#include "game/zz_invest/commands.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/sale.h"

namespace {

struct Plans {
  std::map<int, Investment> all;
};

// Plans are numbered from 1, and SellPlan takes a missing row as the end of the list.
Value PlanRow(int plan) { return Cfg("ZhizunInvestConfig")["investLists"][plan]; }
Value AwardsOf(Player& player, int plan) {
  return CombineRow(player, PlanRow(plan)["allAwards"])["awardLists"];
}

void TellPlans(Player& player) {
  auto& plans = player.Get<Plans>();
  List<ZZInvestCmd::Plan> all;
  for (auto& [number, plan] : plans.all) {
    // Brings the day up to date before it is copied into the message. The number of awards is
    // passed as the length of the plan.
    plan.Renew(player, AwardsOf(player, number).Count());
    all.Push({UChar(number), UChar(plan.day), plan.claimed != 0});
  }
  player.Send(ZZInvestCmd::kState, 0);
  player.Send(ZZInvestCmd::kPlans, all);
}

bool SellPlan(Player& player, int money, int type) {
  // A payment is matched by type and by its price in diamonds. Plans already owned are skipped, so
  // a second plan with the same price can still be found.
  for (int number = 1; const Value row = PlanRow(number); ++number)
    if (row["drawType"].Int() == type && row["needZs"].Int() == int64_t(money) * COMMON_CONSTS::RMB_DIAMOND &&
        !player.Get<Plans>().all.contains(number)) {
      player.Get<Plans>().all[number] = {.day = 1};
      return player.Send(ZZInvestCmd::kBought, number, 1), true;
    }
  // Nothing was sold, as no free plan fits the payment.
  return false;
}

void ClaimPlan(Player& player, int number) {
  auto& all = player.Get<Plans>().all;
  const auto found = all.find(number);
  if (found == all.end() || !found->second.Claim(player)) return;
  // Copied because erasing the plan below invalidates found, and the reply still needs the day.
  const int day = found->second.day;
  const Value awards = AwardsOf(player, number);
  GiveReward(player, awards[day]["awards"]);
  // With its last award given, the plan is forgotten, which lets SellPlan sell it again.
  if (day == int(awards.Count())) all.erase(found);
  player.Send(ZZInvestCmd::kClaimed, number, day);
}

const Sale sale{&SellPlan};
const Answers plans = Answers().Day(&TellPlans).On(ZZInvestCmd::kClaim, &ClaimPlan);

}  // namespace
