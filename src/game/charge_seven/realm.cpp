// The gifts of the seven days at the server. A payment names no gift, only its price and that it is for one of today's.
#include "core/require.h"
#include "realm/calendar.h"
#include "realm/charge.h"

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
  const int count = int(TodayGifts(player)["DwarList"].Count());
  Body states{UChar(std::min(DayOf(player), 255)), UChar(count)};  // later ones have none
  for (int tier = 1; tier <= count; ++tier) states.Add(UChar(gifts.states[tier]));
  player.Send(110, states);
}

void SellGift(Player& player, int money, int type) {
  const Value today = TodayGifts(player);
  if (today["nDrawType"].Int() == type &&
      player.Get<SevenGifts>().Buy(today["DwarList"], "needDrawZs", money))
    TellGifts(player);
}

void ClaimGift(Player& player, MsgReader& in) {
  const int tier = in.UChar();
  if (!player.Get<SevenGifts>().Claim(tier)) return;
  GiveReward(player, TodayGifts(player)["DwarList"][tier]["awards"]);
  TellGifts(player);
}

const Answers gifts = Answers(ProtocolIDConst::Misc2).Day(&TellGifts).Paid(&SellGift).On(100, &ClaimGift);

}  // namespace
