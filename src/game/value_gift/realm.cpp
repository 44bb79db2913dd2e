// The two offers of the day at the local server, which draws the reductions.
#include "core/game_math.h"
#include "core/require.h"
#include "game/value_gift/commands.h"
#include "game/value_gift/types.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"

namespace {

// Lists by offer, from 1, which hold for one day only. A reduction of 0 means that it was not
// drawn yet.
struct ValueGifts {
  double day = 0;
  List<int> reduced, bought;
};

Value TodayOffers(Player& player) {
  return GetValueGifts(player.Get<ServerCalendar>().GetOpenDays())["buyAwards"];
}

void TellOffers(Player& player) {
  auto& gifts = player.Get<ValueGifts>();
  const double today = player.Get<ServerCalendar>().Today();
  // On another day the old reductions and purchases are dropped together before the offers are
  // sent.
  if (gifts.day != today) gifts = {.day = today};
  const Value offers = TodayOffers(player);
  List<ValueGiftCmd::Gift> all;
  for (int offer = 1; offer <= int(offers.Count()); ++offer) {
    // The percentage is divided first and then doubled: 264 off 880 is 30, sent as 60. The divisor
    // is at least 1, so a missing price does not divide by zero.
    const int reduced = gifts.reduced[offer];
    all.Push({UChar(gifts.bought[offer]), UInt(reduced),
              UChar(reduced * 100 / std::max<int64_t>(offers[offer]["needZx"].Int(), 1) * 2)});
  }
  player.Send(ValueGiftCmd::kAll, all);
}

void DrawOrBuy(Player& player, int offer, int operation) {
  auto& gifts = player.Get<ValueGifts>();
  const Value row = TodayOffers(player)[offer];
  const int64_t price = row["needZx"].Int();
  // A second draw changes nothing, so a reduction cannot be drawn again. To buy, Pay comes last in
  // its condition, so nothing is taken for an offer not drawn or already bought.
  if (row && operation == 1 && !gifts.reduced[offer]) {
    // For a price of 880, a roll of 30 takes off 264.
    gifts.reduced.Set(offer, int(price * GameMath::Rand(10, 49) / 100));
  } else if (row && operation == 2 && gifts.reduced[offer] && !gifts.bought[offer] &&
             Pay(player, {{"type", tagAwardType::qatBindZS}, {"count", price - gifts.reduced[offer]}})) {
    gifts.bought.Set(offer, 1);
    GiveReward(player, row["awards"]);
  }
  // Sent after a refused request too, so the client gets the current state in any case.
  TellOffers(player);
}

const Answers offers =
    Answers().Day(&TellOffers).On(ValueGiftCmd::kAsk, &TellOffers).On(ValueGiftCmd::kDrawOrBuy, &DrawOrBuy);

}  // namespace
