// The investment at the local server: bought once, an award on each of its days.
#include "core/common_const.h"
#include "core/require.h"
#include "game/sz_invest/commands.h"
#include "realm/charge.h"
#include "realm/sale.h"

namespace {

struct Plan : Investment {};

Value GetDays() { return Cfg("GodEquipInvestCfg")["allDay"]; }

void TellDay(Player& player) {
  Plan& plan = player.Get<Plan>();
  plan.Renew(player, GetDays().Count());
  player.Send(SZInvestCmd::kDay, plan.day, plan.claimed != 0);
}

const Sale sale{[](Player& player, int money, int type) {
  const Value cfg = Cfg("GodEquipInvestCfg");
  int& day = player.Get<Plan>().day;
  // A set day means the plan is bought already. The price is kept in diamonds, so money is
  // multiplied by RMB_DIAMOND first, in 64 bits so that a large sum doesn't overflow int.
  if (day || cfg["drawType"].Int() != type ||
      cfg["drawZuanShi"].Int() != int64_t(money) * COMMON_CONSTS::RMB_DIAMOND)
    return false;
  day = 1;
  return TellDay(player), true;
}};

const Answers investment = Answers().Day(&TellDay).On(SZInvestCmd::kClaim, [](Player& player) {
  Plan& plan = player.Get<Plan>();
  // The award follows a successful Claim only; the day is told either way, so a refused client
  // gets the current state too.
  if (plan.Claim(player)) GiveReward(player, GetDays()[plan.day]["awards"]);
  TellDay(player);
});

}  // namespace
