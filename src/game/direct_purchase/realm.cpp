// The packs of the day at the server. The first is free.
#include "core/require.h"
#include "realm/calendar.h"
#include "realm/charge.h"

namespace {

struct DirectPacks : Packs {};

// Clients of one kind pay other prices for the same packs, and say so by the type of the payment.
Value TodayPacks(Player& player, int type = 0) {
  const Value other = Cfg("IosLimitTimeDirectCfg"),
              cfg = other["RechargeType"].Int() == type ? other : Cfg("LimitTimeDirectPurchaseCfg");
  if (type && cfg["RechargeType"].Int() != type) return {};
  const auto& calendar = player.Get<ServerCalendar>();
  const Value today = cfg["Reward"][calendar.GetOpenDays() - cfg["OpenServerDay"].Int() + 1];
  return today ? today : cfg["Reward"][1];
}

void TellPacks(Player& player) {
  auto& packs = player.Get<DirectPacks>();
  packs.BeginDay(player, "Reward");
  if (!packs.states[1]) packs.states.Set(1, Packs::Paid);
  player.Send(216, Int(int(packs.GetBits(Packs::Paid))), Int(int(packs.GetBits(Packs::Claimed))));
}

const Answers packs =
    Answers(ProtocolIDConst::Misc)
        .Day(&TellPacks)
        .Paid([](Player& player, int money, int type) {
          if (type && player.Get<DirectPacks>().Buy(TodayPacks(player, type), "Recharge", money))
            TellPacks(player);
        })
        .On(216, [](Player& player, MsgReader& in) {
          const int pack = in.UChar();
          if (!player.Get<DirectPacks>().Claim(pack)) return;
          GiveReward(player, TodayPacks(player)[pack]["Reward"]);
          TellPacks(player);
        });

}  // namespace
