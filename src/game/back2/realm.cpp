// Gifts for players who return, at the server, where everybody counts as one of them for a week each month.
#include "core/require.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kMore = ProtocolIDConst::Activity2;

struct DayGift : Claims {};
struct Levels : Claims {};
struct Vips : Claims {};
struct ChargeDays : Claims {};

int GetDay(Player& player) {  // 0: it is over
  const int day = Monthly(14)(player.Get<ServerCalendar>());
  return day <= Cfg("VolverBigGiftsConfig")["persistDay"].Int() ? day : 0;
}
double GetStart(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  return calendar.StartOf(Monthly(14)(calendar));
}
int64_t GetHistory(Player& player) {
  return GetDay(player) ? Cfg("VolverBigGiftsConfig")["historyCharge"].Int() : 0;
}

int CountDays(Player& player) {
  const int days =
      player.Get<Charge>().CountDays(Cfg("VolverLianChongCfg")["needZs"].Int(), GetStart(player));
  return std::min(days, int(Cfg("VolverBigGiftsConfig")["persistDay"].Int()));
}

void TellDays(Player& player) {
  player.Send(52, player.Get<ChargeDays>().GetFlags(size_t(CountDays(player))));
}

// The first day begins a second before midnight: clients count those that have begun.
void TellGift(Player& player) {
  player.Send(105, ServerTime(int64_t(GetStart(player)) - 1), UChar(player.Get<DayGift>().Has(1)));
}

template <class T>
void BeginWeek(Player& player) {
  auto& claims = player.Get<T>();
  if (std::exchange(claims.day, GetStart(player)) != GetStart(player)) claims.Begin(player);
}

void BeginDay(Player& player) {
  player.Get<DayGift>().BeginDay(player);
  BeginWeek<Levels>(player);
  BeginWeek<Vips>(player);
  player.Send(103, UInt(GetHistory(player)));
  player.Send(104, UInt(player.Get<Levels>().bits));
  player.Send(106, UInt(player.Get<Vips>().bits));
  TellGift(player);
}

void ClaimGift(Player& player, MsgReader&) {
  const Value awards = Cfg("VolverBigGiftsConfig")["everyAwards"][GetDay(player)];
  if (player.Get<DayGift>().Claim(player, 1, true, awards)) TellGift(player);
}

// For a level: the row of that index in the richest list that was reached.
template <class T>
void ClaimLevel(Player& player, int index, const char* table, const char* list, const char* need,
                OBJ_ATTR::Key level, int answer) {
  Value rows;
  for (const Value& tier : Cfg(table))
    if (tier["volverPay"].Int() <= GetHistory(player)) rows = tier[list];
  for (const Value& row : rows)
    if (row["index"].Int() == index && GetDay(player) &&
        player.Get<T>().Claim(player, index, player.attrs[level] >= double(row[need].Int(1)), row["awards"]))
      player.Send(answer, UInt(player.Get<T>().bits));
}

void ClaimDay(Player& player, MsgReader& in) {
  const int day = in.Char();
  const Value rows = CombineRow(player, Cfg("VolverLianChongCfg")["awardLists"]);
  for (const Value& row : rows["allDay"])
    if (row["nDay"].Int() == day &&
        player.Get<ChargeDays>().Claim(player, day, GetDay(player) && day <= CountDays(player),
                                       row["awards"]))
      TellDays(player);
}

const Answers answers = Answers(ProtocolIDConst::Activity)
                            .Day(&BeginDay)
                            .On(59,
                                [](Player& player, MsgReader& in) {
                                  ClaimLevel<Levels>(player, in.Char(), "LevelVolverConfig", "zsLvAwards",
                                                     "zsLv", ACTOR_CIRCLE, 104);
                                })
                            .On(60, &ClaimGift)
                            .On(61, [](Player& player, MsgReader& in) {
                              ClaimLevel<Vips>(player, in.Char(), "VolverVipConfig", "reachVipAwards",
                                               "vipLv", ACTOR_VIP_GRADE, 106);
                            });
const Answers days = Answers(kMore)
                         .Day([](Player& player) {
                           BeginWeek<ChargeDays>(player);
                           TellDays(player);
                         })
                         .Paid([](Player& player, int, int) { TellDays(player); })
                         .On(33, &ClaimDay);

}  // namespace
