// The second event for returning players at the local server: a week each month, for every role.
#include "core/require.h"
#include "game/back2/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"

using enum OBJ_ATTR::Key;

using namespace Back2Cmd;

namespace {

// Empty types of their own, so that Get returns separate claims for each kind of award.
struct DayGift : Claims {};
struct Levels : Claims {};
struct Vips : Claims {};
struct ChargeDays : Claims {};

// With a persistDay of 7, days 1 to 7 stay as they are and day 8 becomes 0, which the claims below
// read as false.
int GetDay(Player& player) {  // 0: it is over
  const int day = Monthly(14)(player.Get<ServerCalendar>());
  return day <= Cfg("VolverBigGiftsConfig")["persistDay"].Int() ? day : 0;
}
// BeginWeek compares this time to tell one event from the next, so it has to be the same on all
// days of one run.
double GetStart(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  return calendar.StartOf(Monthly(14)(calendar));
}
// Outside the week the amount is 0, by which the client no longer takes the role for a returning
// player.
int64_t GetHistory(Player& player) {
  return GetDay(player) ? Cfg("VolverBigGiftsConfig")["historyCharge"].Int() : 0;
}

// Counts the days since the start with enough recharged, capped at the length of the event: 9 days
// with a persistDay of 7 give 7.
int CountDays(Player& player) {
  const int days =
      player.Get<Charge>().CountDays(Cfg("VolverLianChongCfg")["needZs"].Int(), GetStart(player));
  return std::min(days, int(Cfg("VolverBigGiftsConfig")["persistDay"].Int()));
}

// The length of the list carries the number of counted days, and its values tell which were
// claimed.
void TellDays(Player& player) {
  player.Send(kCharged, player.Get<ChargeDays>().ListFlags(size_t(CountDays(player))));
}

// One second early, as at midnight the client would still count day 0.
void TellGift(Player& player) {
  player.Send(kGift, int64_t(GetStart(player)) - 1, player.Get<DayGift>().Has(1));
}

template <class T>
void BeginWeek(Player& player) {
  auto& claims = player.Get<T>();
  // Stores the new start and compares the one before it, so the claims begin anew on the first day
  // of a run and are kept on its other days.
  if (std::exchange(claims.day, GetStart(player)) != GetStart(player)) claims.Begin(player);
}

// The claims are reset before they are sent, or the client would get the flags of the day or run
// before.
void BeginDay(Player& player) {
  player.Get<DayGift>().BeginDay(player);
  BeginWeek<Levels>(player);
  BeginWeek<Vips>(player);
  player.Send(kHistory, GetHistory(player));
  player.Send(kLevels.claimed, player.Get<Levels>().bits);
  player.Send(kVips.claimed, player.Get<Vips>().bits);
  TellGift(player);
}

void ClaimGift(Player& player) {
  const Value awards = Cfg("VolverBigGiftsConfig")["everyAwards"][GetDay(player)];
  // The gift uses slot 1 every day, which works because BeginDay renews the claims; TellGift reads
  // the same slot. The client is told only after a claim that succeeded.
  if (player.Get<DayGift>().Claim(player, 1, true, awards)) TellGift(player);
}

// Claims the row with that index, of the list for what was recharged before.
template <class T>
void ClaimLevel(Player& player, int index, const char* table, const char* list, const char* need,
                OBJ_ATTR::Key level, const LevelCommands& commands) {
  Value rows;
  // The tier is picked as in the client's GetCfg, from the same table, so a claimed index means
  // the same row at both ends.
  for (const Value& tier : Cfg(table))
    if (tier["volverPay"].Int() <= GetHistory(player)) rows = tier[list];
  // Claim stands last in the condition because it has effects: it must be reached only for the row
  // with the sent index, and only during the week.
  for (const Value& row : rows)
    if (row["index"].Int() == index && GetDay(player) &&
        player.Get<T>().Claim(player, index, player.attrs[level] >= double(row[need].Int(1)), row["awards"]))
      player.Send(commands.claimed, player.Get<T>().bits);
}

void ClaimDay(Player& player, int day) {
  const Value rows = CombineRow(player, Cfg("VolverLianChongCfg")["awardLists"]);
  // A day has to be counted already: after two days of recharging, a claim for day 3 is refused.
  for (const Value& row : rows["allDay"])
    if (row["nDay"].Int() == day &&
        player.Get<ChargeDays>().Claim(player, day, GetDay(player) && day <= CountDays(player),
                                       row["awards"]))
      TellDays(player);
}

const Answers answers = Answers()
                            .Day(&BeginDay)
                            .On(kLevels.claim,
                                [](Player& player, int index) {
                                  ClaimLevel<Levels>(player, index, "LevelVolverConfig", "zsLvAwards", "zsLv",
                                                     ACTOR_CIRCLE, kLevels);
                                })
                            .On(kClaimGift, &ClaimGift)
                            .On(kVips.claim, [](Player& player, int index) {
                              ClaimLevel<Vips>(player, index, "VolverVipConfig", "reachVipAwards", "vipLv",
                                               ACTOR_VIP_GRADE, kVips);
                            });
// The recharge days have their own set, as their messages go by Activity2. Their claims are
// renewed before the list is sent, and a payment sends it again at once, since it can add a day.
const Answers days = Answers()
                         .Day([](Player& player) {
                           BeginWeek<ChargeDays>(player);
                           TellDays(player);
                         })
                         .Paid([](Player& player, int, int) { TellDays(player); })
                         .On(kClaimDay, &ClaimDay);

}  // namespace
