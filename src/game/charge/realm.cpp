// Awards for recharging at the local server. Every day has its own tiers. For the grades of merged servers only days since the merge count.
#include "core/bit.h"
#include "core/growth.h"
#include "core/require.h"
#include "game/charge/commands.h"
#include "game/charge/types.h"
#include "realm/calendar.h"
#include "realm/charge.h"

namespace {

using Claimed = std::set<std::pair<int, int>>;  // grade, day
// One player's claims, with the day and merge they belong to. BeginDay clears today when the day
// changes, and TellMerged clears merged and further when the merge changes; first and days are
// kept.
struct Rewards {
  double day = 0;
  uint32_t today = 0;  // bits of the tiers that were claimed
  Value tiers;         // of that day
  uint32_t first = 0;  // the same for the first recharges
  Claimed days, merged, further;
  double merge = 0;  // the merge to which the last two belong
};

// Takes the same three inputs as the client's GetDayCfg, so both start from the same tiers before
// the client filters them by channel.
Value TodayTiers(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  return GetChargeTiers(calendar.GetOpenDays(), calendar.merges, calendar.GetMergedDays());
}

// Gives the awards of the last day's tiers that were reached, but not claimed.
void BeginDay(Player& player) {
  auto& rewards = player.Get<Rewards>();
  // The amount must be looked up before IsNewDay gets rewards.day, as nothing else here moves that
  // field on to the new day.
  const int64_t paid = player.Get<Charge>().days[rewards.day];
  if (!player.Get<ServerCalendar>().IsNewDay(rewards.day)) return;
  // Uses the tiers stored on that day, because TodayTiers already answers for the new one. With
  // unclaimed tiers at 60 and 300 and 100 paid, only the first is given. A new player has no
  // stored tiers and gets nothing.
  for (const Value& tier : rewards.tiers)
    if (!HasBit(rewards.today, int(tier["index"].Int())) && paid >= tier["money"].Int())
      GiveReward(player, tier["awards"]);
  rewards.today = 0;
  rewards.tiers = TodayTiers(player);
}

void TellToday(Player& player) {
  // The day is begun first, so that yesterday's claimed bits aren't sent as today's.
  BeginDay(player);
  const auto& rewards = player.Get<Rewards>();
  constexpr int kChannel = 1;
  player.Send(ChargeCmd::kToday, rewards.today, player.Get<Charge>().Today(player), kChannel);
}

void TellFirst(Player& player) {
  // Moves the claimed bits up by 8, where OnFirstState looks for them, and leaves the low bits for
  // the tiers reached. With tier 1 claimed and two tiers reached, 256 + 3 = 259 is sent.
  uint32_t flags = player.Get<Rewards>().first << 8;
  int tier = 0;
  // The total of all payments counts here, not the amount of today. Prices are in RMB and are
  // multiplied to compare them with diamonds.
  for (const Value& row : Cfg("ActivityGiftConfig")["firstDrawGift"])
    flags = bit::_setBitValue(
        flags, ++tier, player.Get<Charge>().total >= row["drawRmb"].Int() * COMMON_CONSTS::RMB_DIAMOND);
  player.Send(ChargeCmd::kFirst, flags);
}

// A tier must exist today, be unclaimed and be paid for. The bit is set along with the gift, so a
// repeated request gives nothing. The state is sent in either case, which also corrects a client
// that asked wrongly.
void ClaimToday(Player& player, int index) {
  auto& claimed = player.Get<Rewards>().today;
  for (const Value& tier : TodayTiers(player))
    if (tier["index"].Int() == index && !HasBit(claimed, index) &&
        player.Get<Charge>().Today(player) >= tier["money"].Int()) {
      claimed = bit::_setBitValue(claimed, index, true);
      GiveReward(player, tier["awards"]);
    }
  TellToday(player);
}

void ClaimFirst(Player& player, int tier) {
  const Value row = Cfg("ActivityGiftConfig")["firstDrawGift"][tier];
  auto& claimed = player.Get<Rewards>().first;
  // A tier that isn't in the table has no row and falls through to the plain answer.
  if (row && !HasBit(claimed, tier) &&
      player.Get<Charge>().total >= row["drawRmb"].Int() * COMMON_CONSTS::RMB_DIAMOND) {
    claimed = bit::_setBitValue(claimed, tier, true);
    GiveReward(player, row["award"]);
  }
  TellFirst(player);
}

// --- grades by days ---

struct Grades {
  Value rows;
  double since;  // only days from then on count
  // Points to one of the sets in Rewards, so the same counting and claiming serves all three kinds
  // of grades without mixing their claims.
  Claimed Rewards::*claimed;

  // Limited to the days that have awards: 9 counted days with 7 award lists give 7. Claim relies
  // on this limit to refuse a day without a list.
  int Days(Player& player, int grade) const {
    return std::min(player.Get<Charge>().CountDays(rows[grade]["needZs"].Int(), since),
                    int(rows[grade]["awardLists"].Count()));
  }
  bool Claim(Player& player, int grade, int day) const {
    if (day < 1 || day > Days(player, grade)) return false;
    // The insertion is test and mark in one: a pair that is already there gives false, and the
    // method returns before any reward.
    if (!(player.Get<Rewards>().*claimed).insert({grade, day}).second) return false;
    GiveReward(player, rows[grade]["awardLists"][day]["awards"]);
    return true;
  }
};

// Starts at 0, so no day is left out, and uses variant 1, the same index that TellUsual sends to
// the client.
Grades Usual() { return {Cfg("ContinuityRechargeCfg")["combineList"][1]["gradeList"], 0, &Rewards::days}; }
Grades Merged(Player& player) {
  return {Cfg("CombinContiDrawCfg")["drawList"], player.Get<ServerCalendar>().merged, &Rewards::merged};
}
Grades Further(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  return {GetFurtherGrades(calendar.merges), calendar.merged, &Rewards::further};
}

// Extra awards of further grades, from some merge on.
Value GetMore(Player& player, int grade, int day) {
  const Value cfg = Cfg("CombineContiTicketAwardCfg");
  const auto& calendar = player.Get<ServerCalendar>();
  // Pairs compare merges first and days only when these are equal. If the start is merge 3, day 5,
  // then merge 3, day 4 is too early, while merge 4, day 1 is already late enough.
  const std::pair<int64_t, int64_t> now(calendar.merges, calendar.GetMergedDays()),
      first(cfg["combineTimes"].Int(), cfg["combineDay"].Int());
  return now < first ? Value() : cfg["allGrade"][grade + kFirstMergedGrades]["awardLists"][day]["awards"];
}

void TellUsual(Player& player) {
  const Grades grades = Usual();
  List<ChargeDaysCmd::Grade> all;
  for (int grade = 1; grade <= int(grades.rows.Count()); ++grade) {
    all.Push({.index = Char(1)});
    // One entry is sent for each day reached, 1 if claimed and 0 if not, so the client gets the
    // number of days from the length.
    for (int day = 1; day <= grades.Days(player, grade); ++day)
      all.At(grade).days.Push(Char(player.Get<Rewards>().days.contains({grade, day})));
  }
  player.Send(ChargeDaysCmd::kAll, all);
}

void TellMerged(Player& player) {
  auto& rewards = player.Get<Rewards>();
  const double merge = player.Get<ServerCalendar>().merged;
  // Stores the current merge and compares the previous one in a single step. The claims have to be
  // emptied before the messages are built, or days claimed after an earlier merge would appear as
  // claimed again.
  if (std::exchange(rewards.merge, merge) != merge) rewards.merged = rewards.further = {};
  const Grades grades = Merged(player), further = Further(player);
  CombineDaysCmd::Grades all;
  for (int grade = 1; grade <= int(grades.rows.Count()); ++grade) {
    all.Push({});
    for (int day = 1; day <= grades.Days(player, grade); ++day)
      all.At(grade).Push(Char(rewards.merged.contains({grade, day})));
  }
  player.Send(CombineDaysCmd::kFirst, all);

  // The field is a UChar, so the number of merges is held at 255 instead of wrapping round.
  player.Send(CombineDaysCmd::kFurtherOpen, std::min(player.Get<ServerCalendar>().merges, 255));
  List<CombineDaysCmd::Days> more;
  for (int grade = 1; grade <= int(further.rows.Count()); ++grade) {
    const int days = further.Days(player, grade);
    int bits = 0;
    // Day 1 is shifted by 1, which leaves the lowest bit free as the client expects. Claims on
    // days 1 and 3 give 2 + 8 = 10.
    for (int day = 1; day <= days; ++day) bits |= rewards.further.contains({grade, day}) << day;
    more.Push({UShort(days), UShort(bits)});
  }
  player.Send(CombineDaysCmd::kFurther, more);
}

// A payment changes both today's amount and the total, so both states are sent again.
const Answers today = Answers()
                          .Day(&TellToday)
                          .Paid([](Player& player, int, int) {
                            TellToday(player);
                            TellFirst(player);
                          })
                          .On(ChargeCmd::kClaimToday, &ClaimToday)
                          .On(ChargeCmd::kAskToday, &TellToday)
                          .On(ChargeCmd::kAskFirst, &TellFirst)
                          .On(ChargeCmd::kClaimFirst, &ClaimFirst);

const Answers usual = Answers()
                          .Day(&TellUsual)
                          .Paid([](Player& player, int, int) { TellUsual(player); })
                          .On(ChargeDaysCmd::kClaim, [](Player& player, int grade, int day) {
                            // The client is told of a single day only after a successful claim; a
                            // refused one gets no answer.
                            if (Usual().Claim(player, grade, day))
                              player.Send(ChargeDaysCmd::kClaimed, grade, day);
                          });

const Answers merged = Answers()
                           .Day(&TellMerged)
                           .Paid([](Player& player, int, int) { TellMerged(player); })
                           .On(CombineDaysCmd::kClaimFirst,
                               [](Player& player, int grade, int day) {
                                 if (Merged(player).Claim(player, grade, day))
                                   player.Send(CombineDaysCmd::kFirstClaimed, grade, day);
                               })
                           .On(CombineDaysCmd::kClaimFurther, [](Player& player, int grade, int day) {
                             // Extras follow only a successful claim, so asking twice can't give
                             // them twice. The whole state is then sent again, which includes the
                             // new bit.
                             if (!Further(player).Claim(player, grade, day)) return;
                             GiveReward(player, GetMore(player, grade, day));
                             TellMerged(player);
                           });

}  // namespace
