// The gifts of the first seven days at the local server. A payment doesn't name a gift, only its price and the type of today's gifts.
#include "core/require.h"
#include "game/charge_seven/commands.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/sale.h"

namespace {

struct SevenGifts : Packs {};

int DayOf(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  return calendar.GetOpenDays();
}
Value TodayGifts(Player& player) {
  for (const Value& row : Cfg("SevenDrawCfg"))
    if (row["nOpenDay"].Int() == DayOf(player)) return row;
  return {};
}

void TellGifts(Player& player) {
  auto& gifts = player.Get<SevenGifts>();
  gifts.BeginDay(player);
  player.Send(ChargeSevenCmd::kGifts, std::min(DayOf(player), 255),  // later days have no gifts
              gifts.states.First(TodayGifts(player)["DwarList"].Count()));
}

bool SellGift(Player& player, int money, int type) {
  const Value today = TodayGifts(player);
  if (today["nDrawType"].Int() != type ||
      !player.Get<SevenGifts>().Buy(today["DwarList"], "needDrawZs", money))
    return false;
  return TellGifts(player), true;
}

void ClaimGift(Player& player, int tier) {
  if (!player.Get<SevenGifts>().Claim(tier)) return;
  GiveReward(player, TodayGifts(player)["DwarList"][tier]["awards"]);
  TellGifts(player);
}

const Sale sale{&SellGift};
const Answers gifts = Answers().Day(&TellGifts).On(ChargeSevenCmd::kClaim, &ClaimGift);

}  // namespace
