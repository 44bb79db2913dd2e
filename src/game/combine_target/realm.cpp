// Goals of a merged server at the local server.
#include "core/list.h"
#include "core/require.h"
#include "game/combine_target/api.h"
#include "game/combine_target/commands.h"
#include "game/shen_wei/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"

namespace {

// The base part notices a new merge through BeginMerge, while the claimed bits lie separately in
// days, so that goal 1 of one day doesn't mark goal 1 of another.
struct Goals : Claims {
  std::map<int, Claims> days;
  List<int64_t> told;  // last progress sent, by day
};

Value GetDay(Player& player, int day) {
  return CombineRow(player, Cfg("CombineServerTargetCfg")["everyDayCfg"])["everyDayTarget"][day];
}
// Stops at persistDay: with a limit of 7, the twelfth day after the merge still counts as 7.
int GetToday(Player& player) {
  return std::min(player.Get<ServerCalendar>().GetMergedDays(),
                  int(Cfg("CombineServerTargetCfg")["persistDay"].Int()));
}

void Tell(Player& player, int day) {
  // The day may come from the client through kAsk, so days outside the event get no answer.
  if (day < 1 || day > GetToday(player)) return;
  Goals& goals = player.Get<Goals>();
  // Noted before sending, so the next Update finds no difference and doesn't send it again.
  goals.told.Set(day, CombineTarget::Measure(player, day));
  player.Send(CombineTargetCmd::kDay, goals.told[day], goals.days[day].bits, day);
}

void Claim(Player& player, int goal, int day) {
  // Goal and day come from the client. A goal beyond the list gives an empty row and fails the
  // first condition, before its count is read.
  const Value row = GetDay(player, day)["condList"][goal];
  const bool is_reached = row && IsOpenDay(player, "CondCombineTarget") && day <= GetToday(player) &&
                          CombineTarget::Measure(player, day) >= row["count"].Int();
  // Only a successful claim is answered; the answer carries the new mask, which turns the client's
  // row to GOT.
  if (is_reached && player.Get<Goals>().days[day].Claim(player, goal, true, row["awards"])) Tell(player, day);
}

const Answers answers = Answers()
                            .Day([](Player& player) {
                              Goals& goals = player.Get<Goals>();
                              // Marks of the previous merge are dropped before today is told, else
                              // the client would get them as claims of the new one.
                              if (goals.BeginMerge(player)) goals.days.clear();
                              Tell(player, GetToday(player));
                            })
                            .Update([](Player& player, double) {
                              // Past days stay open, so their progress is compared too, and only
                              // days that changed are sent.
                              for (int day = 1; day <= GetToday(player); ++day)
                                if (player.Get<Goals>().told[day] != CombineTarget::Measure(player, day))
                                  Tell(player, day);
                            })
                            .On(CombineTargetCmd::kClaim, &Claim)
                            .On(CombineTargetCmd::kAsk, &Tell);

}  // namespace

int64_t CombineTarget::Measure(Player& player, int day) {
  // A day without an nId measures the role's level.
  return ShenWeiMeasure::Get(player, int(GetDay(player, day)["nId"].Int(ShenWeiQuest::Level)));
}
