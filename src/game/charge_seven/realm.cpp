// The gifts of the seven days at the server. A payment names no gift, only its price and that it is for one of today's.
#include "core/list.h"
#include "core/require.h"
#include "realm/calendar.h"
#include "realm/charge.h"

namespace {

struct SevenGifts {
  double day = 0;
  List<int> states;  // 1: paid, 2: claimed
};

int DayOf(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  return calendar.DaysSince(calendar.opened);
}
Value TodayGifts(Player& player) {
  for (const Value& row : Cfg("SevenDrawCfg"))
    if (row["nOpenDay"].Int() == DayOf(player)) return row;
  return {};
}

void TellGifts(Player& player) {
  auto& gifts = player.Get<SevenGifts>();
  const double today = player.Get<ServerCalendar>().Today();
  if (std::exchange(gifts.day, today) != today) gifts.states.Clear();
  const int count = int(TodayGifts(player)["DwarList"].Count());
  Body states{UChar(DayOf(player)), UChar(count)};
  for (int tier = 1; tier <= count; ++tier) states.Add(UChar(gifts.states[tier]));
  player.Send(110, states);
}

void SellGift(Player& player, int money, int type) {
  const Value row = TodayGifts(player);
  if (!row || row["nDrawType"].Int() != type) return;
  int tier = 0;
  for (const Value& gift : row["DwarList"])
    if (++tier; gift["needDrawZs"].Int() == int64_t(money) * COMMON_CONSTS::RMB_DIAMOND &&
                !player.Get<SevenGifts>().states[tier])
      player.Get<SevenGifts>().states.Set(tier, 1);
  TellGifts(player);
}

void ClaimGift(Player& player, MsgReader& in) {
  const int tier = in.UChar();
  auto& states = player.Get<SevenGifts>().states;
  if (states[tier] != 1) return;
  states.Set(tier, 2);
  GiveReward(player, TodayGifts(player)["DwarList"][tier]["awards"]);
  TellGifts(player);
}

const Answers gifts =
    Answers(ProtocolIDConst::Misc2).Day(&TellGifts).Paid(&SellGift).On(100, &ClaimGift);

}  // namespace
