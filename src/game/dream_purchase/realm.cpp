/*
 * Plays the server's part for the packs: a payment buys a pack, a claim gives its awards, and
 * after both, as on a new day, the client is told the marks. Packs go by their place in the list
 * from GetDreamPacks, as on the client.
 */
#include "core/require.h"
#include "game/dream_purchase/commands.h"
#include "game/dream_purchase/types.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/sale.h"

namespace {

struct DreamPacks : Packs {};

Value GetPacks(Player& player, Name table) {
  const auto& calendar = player.Get<ServerCalendar>();
  return GetDreamPacks(Cfg(table), calendar.merges, calendar.GetMergedDays());
}

void TellPacks(Player& player) {
  auto& packs = player.Get<DreamPacks>();
  // Comes before GetMarks, so the marks sent belong to the current day.
  packs.BeginDay(player, "award");
  player.Send(DreamPurchaseCmd::kPacks, packs.GetMarks());
}

const Sale sale{[](Player& player, int money, int type) {
  // Clients on iOS pay other prices for the same packs.
  for (Name table : {"TreasureHuntDirectPurchaseCfg", "IosTreasureHuntDirectPurchaseCfg"})
    if (Cfg(table)["RechargeType"].Int() == type &&
        player.Get<DreamPacks>().Buy(GetPacks(player, table), "Recharge", money))
      return TellPacks(player), true;
  // Neither table has this type together with a pack that can be bought for this money.
  return false;
}};

const Answers packs = Answers().Day(&TellPacks).On(DreamPurchaseCmd::kClaim, [](Player& player, int pack) {
  // The claim must succeed before anything is given, or a second press would give the awards
  // again.
  if (!player.Get<DreamPacks>().Claim(pack)) return;
  GiveReward(player, GetPacks(player, "TreasureHuntDirectPurchaseCfg")[pack]["award"]);
  TellPacks(player);
});

}  // namespace
