// The gifts of the seven days at the server. A payment names no gift, only its price and that it is for one of today's.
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
  player.Send(ChargeSevenCmd::kGifts, std::min(DayOf(player), 255),  // later ones have none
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
