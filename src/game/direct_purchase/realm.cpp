// The packs of the day at the local server. The first is free.
#include "core/require.h"
#include "game/direct_purchase/commands.h"
#include "game/direct_purchase/types.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/sale.h"

namespace {

struct DirectPacks : Packs {};

// Clients on iOS pay other prices for the same packs. The type of the payment tells them apart.
Value TodayPacks(Player& player, int type = 0) {
  const Value other = Cfg("IosLimitTimeDirectCfg"),
              cfg = other["RechargeType"].Int() == type ? other : Cfg("LimitTimeDirectPurchaseCfg");
  if (type && cfg["RechargeType"].Int() != type) return {};
  return GetDirectPacks(cfg, player.Get<ServerCalendar>().GetOpenDays());
}

void TellPacks(Player& player) {
  auto& packs = player.Get<DirectPacks>();
  packs.BeginDay(player, "Reward");
  if (!packs.states[1]) packs.states.Set(1, Packs::Paid);
  player.Send(DirectPurchaseCmd::kPacks, packs.GetMarks());
}

const Sale sale{[](Player& player, int money, int type) {
  if (!player.Get<DirectPacks>().Buy(TodayPacks(player, type), "Recharge", money)) return false;
  return TellPacks(player), true;
}};

const Answers packs = Answers().Day(&TellPacks).On(DirectPurchaseCmd::kClaim, [](Player& player, int pack) {
  if (!player.Get<DirectPacks>().Claim(pack)) return;
  GiveReward(player, TodayPacks(player)[pack]["Reward"]);
  TellPacks(player);
});

}  // namespace
