// The gifts for a first recharge at the local server. After all tiers were claimed the other offer begins,
// with one gift a day.
#include "core/require.h"
#include "game/first_charge_gift/commands.h"
#include "realm/calendar.h"
#include "realm/charge.h"

namespace {

struct FirstGifts {
  List<int> tiers;     // 1: claimed
  int day = 0;         // of the daily gifts; 0: not open yet
  double claimed = 0;  // the day on which its last gift was claimed
};

Value Gifts() { return Cfg("ActivityGiftConfig"); }

bool IsClaimed(Player& player) {
  const auto& gifts = player.Get<FirstGifts>();
  return gifts.claimed == player.Get<ServerCalendar>().Today() ||
         gifts.day > int(Gifts()["awardLists"].Count());
}

void TellTiers(Player& player) {
  player.Send(FirstChargeGiftCmd::kTiers,
              player.Get<FirstGifts>().tiers.First(Gifts()["firstAwards"].Count()));
}

void TellDays(Player& player) {
  const auto& gifts = player.Get<FirstGifts>();
  player.Send(FirstChargeGiftCmd::kHasDays, gifts.day > 0);
  player.Send(FirstChargeGiftCmd::kDay, gifts.day, IsClaimed(player));
}

// The day of a gift ends at midnight, once it was claimed.
void BeginDay(Player& player) {
  auto& gifts = player.Get<FirstGifts>();
  const size_t tiers = Gifts()["firstAwards"].Count();
  const bool has_all = std::ranges::count(gifts.tiers, 1) == std::ptrdiff_t(tiers);
  if (!gifts.day && has_all)
    gifts.day = 1;
  else if (gifts.claimed && gifts.claimed != player.Get<ServerCalendar>().Today())
    ++gifts.day, gifts.claimed = 0;
  TellDays(player);
}

void ClaimTier(Player& player, int tier) {
  auto& gifts = player.Get<FirstGifts>();
  const Value row = Gifts()["firstAwards"][tier];
  if (!row || gifts.tiers[tier] || player.Get<Charge>().total < row["payMinYb"].Int()) return;
  gifts.tiers.Set(tier, 1);
  GiveReward(player, row["showAward"]);
  TellTiers(player);
  BeginDay(player);  // the last tier opens the other offer
}

void ClaimDay(Player& player) {
  auto& gifts = player.Get<FirstGifts>();
  if (!gifts.day || IsClaimed(player) || player.Get<Charge>().total < Gifts()["needDrawZs"].Int()) return;
  gifts.claimed = player.Get<ServerCalendar>().Today();
  GiveReward(player, Gifts()["awardLists"][gifts.day]["award"]);
  TellDays(player);
}

const Answers tiers =
    Answers()
        .Day([](Player& player) {
          TellTiers(player);
          const auto& calendar = player.Get<ServerCalendar>();
          player.Send(FirstChargeGiftCmd::kLeft, int(calendar.Today() + 86400 - calendar.Now()));
        })
        .On(FirstChargeGiftCmd::kClaim, &ClaimTier);
const Answers days = Answers().Day(&BeginDay).On(FirstChargeGiftCmd::kClaimDay, &ClaimDay);

}  // namespace
