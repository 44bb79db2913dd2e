// The welfare hall at the local server. Roles that start above level 1 have missed two days of the calendar, and some activities.
#include <bit>

#include "core/common_const.h"
#include "core/game_math.h"
#include "core/list.h"
#include "core/open_time.h"
#include "core/require.h"
#include "core/util.h"
#include "game/shen_wei/api.h"
#include "game/welfare/commands.h"
#include "game/welfare/types.h"
#include "game/welfare/update_notice.h"
#include "net/account_commands.h"
#include "realm/activity.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/people.h"
#include "realm/world.h"

using namespace WelfareCmd;

namespace {

// Keeps the welfare records of each player and answers the client's requests about them. The
// tables at the end tie the functions to messages, to the start of a day, to leaving and to the
// passing of time. Functions that tell send the present record; those that claim test it against
// the config first, then change it, give the award and report back. Each kind of award has its own
// record type, reached through the player. Where something costs, payment is the last test, so a
// refused request costs nothing.
int GetLevel(Player& player) { return int(player.attrs[OBJ_ATTR::CREATURE_LEVEL]); }

// --- logging in ---

struct Logins : Claims {};
// A type of its own keeps these claims apart from those in Logins, where number 1 is taken by the
// first day's award.
struct Stars : Claims {};

// Days are counted on the Logins record. The star award, the quest and the public account use the
// same number, so a change here reaches all of them.
int CountLogins(Player& player) { return int(player.Get<Logins>().Count(player, Deed::Login)); }

void TellLogins(Player& player) {
  // The order is part of the message: the client turns these numbers straight into its own states.
  enum { Not, Able, Got };
  const int days = CountLogins(player);
  List<int> states;
  // Raised before use, so the first config row is 1, as on the client. Able says nothing of the
  // level, which the client tests by itself and ClaimLogin tests again.
  int row = 0;
  for (const Value& cfg : Cfg("SevenDayAwardCfg"))
    states.Push(player.Get<Logins>().Has(++row) ? Got : cfg["id"].Int() <= days ? Able : Not);
  player.Send(kLogins, days, states);
}

void ClaimLogin(Player& player, int id) {
  int row = 0;
  // The request names an id, but the claim is recorded under the row number, which is what
  // TellLogins looks up. The new states go out only when the claim succeeds.
  for (const Value& cfg : Cfg("SevenDayAwardCfg"))
    if (++row; cfg["id"].Int() == id &&
               player.Get<Logins>().Claim(
                   player, row, id <= CountLogins(player) && GetLevel(player) >= cfg["needLevel"].Int(),
                   cfg["award"]))
      TellLogins(player);
}

void TellStars(Player& player) { player.Send(kStars, player.Get<Stars>().Has(1)); }

void ClaimStars(Player& player) {
  const Value cfg = Cfg("StarWelfareCfg");
  if (player.Get<Stars>().Claim(player, 1, CountLogins(player) >= cfg["loginDay"].Int(), cfg["StarAwards"]))
    TellStars(player);
}

const ShenWeiMeasure logins{ShenWeiQuest::LoginDays,
                            [](Player& player, int64_t) { return CountLogins(player); }};

// --- time online ---

struct Online : Claims {
  double seconds = 0;  // today
};

void TellOnline(Player& player) {
  const auto& online = player.Get<Online>();
  const size_t count = Cfg("OnlineTimeAward")["allAwards"].Count();
  player.Send(kOnline, WelfareCmd::Online{.seconds = Int(online.seconds),
                                          .claimed = Lot<Char>(online.ListFlags(count))});
}

void BeginOnlineDay(Player& player) {
  auto& online = player.Get<Online>();
  // Only a new day clears the time; coming back on the same day goes on from the seconds already
  // counted.
  if (online.BeginDay(player)) online.seconds = 0;
  TellOnline(player);
}

void ClaimOnline(Player& player, int index) {
  auto& online = player.Get<Online>();
  // One second of grace: an award at 300 seconds is given from 299 on, since the client's timer
  // may be slightly ahead.
  for (const Value& row : Cfg("OnlineTimeAward")["allAwards"])
    if (row["index"].Int() == index)
      online.Claim(player, index, online.seconds + 1 >= row["online"].Num(), row["awards"]);  // clocks differ
  // Sent after a refusal too, which sets the client's count right again.
  TellOnline(player);
}

// --- the calendar ---

struct Signs {
  // Start of the calendar's first day, in seconds; 0 until the first use.
  double begun = 0;
  int month = 0;                  // as long as the table
  // Bit 0 stands for day or row 1. With 32 bits, neither table may have more than 32 rows.
  uint32_t days = 0, totals = 0;  // a bit for each that was signed, or claimed
  int GetTotal() const { return std::popcount(days); }
};

bool IsBeginner(Player& player) { return player.server->Get<NewRoles>().level == 1; }

// Returns the day within the current round of the calendar, from 1 up to its length. It also
// clears the marks when a new round begins, so callers use it before they read days or totals.
int GetSignDay(Player& player) {
  const int missed = IsBeginner(player) ? 0 : 2;
  auto& signs = player.Get<Signs>();
  const auto& calendar = player.Get<ServerCalendar>();
  // At least 1, as an empty table would otherwise mean a division by zero below.
  const int length = std::max(int(Cfg("EveryDayCheck")["rewardList"][1]["awardLists"].Count()), 1);
  // Set back by the missed days, so such a role begins further on and finds earlier days open for
  // signing at a price.
  if (!signs.begun) signs.begun = calendar.Today() - missed * 86400.;
  // Both count from 0. With a length of 30 and 33 from DaysSince, day is 32 and month is 1, and
  // the result is 32 % 30 + 1 = 3.
  const int day = calendar.DaysSince(signs.begun) - 1, month = day / length;
  // Keeps the start and the new month; the fields not named, days and totals, go back to 0.
  if (month != signs.month) signs = {signs.begun, month};
  return day % length + 1;
}

void TellSigns(Player& player) {
  const int today = GetSignDay(player);
  const auto& signs = player.Get<Signs>();
  player.Send(kSigns, signs.totals, signs.days, signs.GetTotal(), today);
}

void Sign(Player& player, int day) {
  const int today = GetSignDay(player);
  auto& signs = player.Get<Signs>();
  const Value cfg = Cfg("EveryDayCheck"), row = cfg["rewardList"][1]["awardLists"][day];
  const int tier = GetDoublingTier(row);
  // A copy, because doubling the count in place would change the config's own row.
  Value award = row["reward"].Copy();
  if (tier && player.attrs[OBJ_ATTR::ACTOR_NOBILITY_LEVEL] >= tier)
    award.Set("count", 2 * award["count"].Int());
  // The range is tested before the shift, which needs a number from 0 to 31. The bag is tested
  // before any payment.
  if (day < 1 || day > today || signs.days >> (day - 1) & 1 || !HasRoom(player, award)) return;
  // Today is free, and an earlier day costs supplementConsume.
  if (day < today && !Pay(player, cfg["supplementConsume"])) return;
  // Day 3 sets bit 2, which adds 4 to the number.
  signs.days |= 1u << (day - 1);
  Give(player, award);
  player.Send(kSigned, day, signs.GetTotal());
}

void ClaimTotal(Player& player, int row) {
  auto& signs = player.Get<Signs>();
  const Value cfg = Cfg("EveryDayCheck")["AccumulatedDaysAward"][row];
  // A row that isn't in the config ends here, before its number is used for a shift.
  if (!cfg || signs.totals >> (row - 1) & 1 || signs.GetTotal() < cfg["days"].Int() ||
      !HasRoom(player, cfg["reward"]))
    return;
  signs.totals |= 1u << (row - 1);
  GiveReward(player, cfg["reward"]);
  player.Send(kTotals, signs.totals);
}

// --- missed activities ---

struct Missed : Claims {
  List<int> left;  // by activity
};

Value GetActivities() { return Cfg("FindResourceCfg")["resourceList"]; }
bool CanJoin(Player& player, const Value& activity) {
  return GetLevel(player) >= Cfg("GameCond")[activity["cond"].Str()]["RoleLevel"].Int();
}

// A row either names a timed activity, whose deed is looked up, or gives its deed directly.
std::string GetDeed(const Value& row) {
  return row["activity"] ? TimedActivity::GetDeed(int(row["activity"].Int())) : row["deed"].Str();
}

void TellMissed(Player& player) {
  List<WelfareCmd::Missed> all;
  // The id is narrowed to UChar and the count to Short, so config values have to fit these types.
  for (const Value& row : GetActivities())
    all.Push({UChar(row["nId"].Int()), Short(player.Get<Missed>().left[row["nId"].Int()])});
  player.Send(kMissed, all);
}

void CountMissed(Player& player) {
  constexpr int kDays = 3;  // most missed days that count
  constexpr double kDay = 86400;
  auto& missed = player.Get<Missed>();
  // Read before the day moves on below, as the loop has to recognise the last day.
  const double last = missed.day, today = player.Get<ServerCalendar>().Today();
  // At most kDays back: after five days away the loop starts three days ago. The last day itself
  // is then not among them, so all three count in full.
  const double first = last                 ? std::max(last, today - kDays * kDay)
                       : IsBeginner(player) ? today
                                            : today - kDay;  // a new role has missed yesterday
  if (player.Get<ServerCalendar>().IsNewDay(missed.day)) {
    for (const Value& row : GetActivities()) {
      // Days passed below the required level add nothing, and what was left before stays.
      if (!CanJoin(player, row)) continue;
      const int64_t id = row["nId"].Int(), times = row["times"].Int();
      // An activity without weekdays in the config counts on every day.
      const Value weeks = Cfg("StdActivityCfg")[row["activity"]]["tOpenTime"]["weeks"];
      int64_t left = missed.left[id];
      // Today isn't over and is left out. The last day counts only what wasn't done: with 2 times
      // a day, last two days ago and 1 done then, this adds 1 + 2 = 3.
      for (double day = first; day < today; day += kDay)
        if (!weeks || OpenTime::IsOn(weeks, day))
          left += day == last ? std::max<int64_t>(times - missed.Count(player, GetDeed(row)), 0) : times;
      // The limit covers what was left from before as well: 2 times a day never grow beyond 6.
      missed.left.Set(id, int(std::min(left, times * kDays)));
    }
    // Comes after the loop, which still needs the deeds counted for the last day.
    missed.Begin(player);
  }
  TellMissed(player);
}

// An id asks for one time of that activity, and id 0 for all that is left of every activity the
// player can join. The awards and the price are summed up first, and nothing in the record changes
// until the price is paid.
void FindBack(Player& player, int kind, int id) {
  auto& missed = player.Get<Missed>();
  Value awards = Value::NewTable();
  std::vector<std::pair<int64_t, int>> found;  // activity, times
  int64_t sum = 0;
  for (const Value& row : GetActivities()) {
    const int64_t row_id = row["nId"].Int();
    const int times = id ? std::min(missed.left[row_id], 1) : missed.left[row_id];
    const Value band = FoundBack::GetBand(row, GetLevel(player));
    if ((id && id != row_id) || times <= 0 || !CanJoin(player, row) || !band) continue;
    sum += FoundBack::GetPrice(band, kind, times)["count"].Int();
    for (Value award : band["awards"]) {
      // Copied, since the count is set and the config's award must keep its own.
      award = award.Copy();
      award.Set("count", times * FoundBack::GetCount(award, kind));
      awards.Push(award);
    }
    found.emplace_back(row_id, times);
  }
  // The type depends on the kind alone, which is why the prices of several activities can be added
  // up.
  const Value price{{"type", FoundBack::GetPrice({}, kind)["type"]}, {"count", sum}};
  if (found.empty() || !HasRoom(player, awards) || !Pay(player, price)) return;
  // Only what was paid for is taken off, so the rest can still be found later.
  for (const auto& [activity, times] : found) missed.left.Set(activity, missed.left[activity] - times);
  GiveReward(player, awards);
  TellMissed(player);
}

// --- five treasures, for roles in their first days ---

struct Treasure {
  int free = 0, paid = 0;
  bool is_over = false;
  List<int> drawn;
  double day = 0;
};

void TellTreasure(Player& player) {
  constexpr int kMost = 127;  // a message holds no more
  const auto& treasure = player.Get<Treasure>();
  // Only the number sent is cut: 130 free draws go out as 127, and the record keeps 130.
  player.Send(kTreasure, std::min(treasure.free, kMost), treasure.paid, treasure.drawn);
}

void BeginTreasureDay(Player& player) {
  auto& treasure = player.Get<Treasure>();
  if (player.Get<ServerCalendar>().IsNewDay(treasure.day) && !treasure.is_over) {
    // Free draws add up from day to day, while paid ones start again at the daily number. After
    // the award has been claimed neither is given any more.
    treasure.free += int(Cfg("FiveDayJuBaoCfg")["free"].Int());
    treasure.paid = int(Cfg("FiveDayJuBaoCfg")["paid"].Int());
  }
  TellTreasure(player);
}

void DrawTreasure(Player& player, int kind, int64_t index) {
  const bool is_free = kind == 1;
  auto& treasure = player.Get<Treasure>();
  // A reference, so the decrease below reaches the counter of the right kind.
  int& left = is_free ? treasure.free : treasure.paid;
  const Value cfg = Cfg("FiveDayJuBaoCfg"), pool = cfg[is_free ? "freeLibs" : "zsLibs"];
  // A free draw ignores the index from the client and takes a random one from its pool. A paid
  // draw keeps the client's choice, which therefore has to be in the pool.
  if (is_free) index = pool[GameMath::Rand(1, int(pool.Count()))].Int();
  if (left > 0 && IsInTable(index, pool) && treasure.drawn.Count() < kTreasures &&
      (is_free || Pay(player, cfg["consume"][1]))) {
    --left;
    treasure.drawn.Push(int(index));
  }
  TellTreasure(player);
}

void ClaimTreasure(Player& player) {
  auto& treasure = player.Get<Treasure>();
  Value awards = Value::NewTable();
  for (int index : treasure.drawn) awards.Push(Cfg("FiveDayJuBaoCfg")["JuBaoLibs"][index]);
  if (treasure.drawn.Count() < kTreasures || !HasRoom(player, awards)) return;
  // Clears the draws and both counters before anything is given. The day is kept, and is_over
  // stops BeginTreasureDay from handing out new draws.
  treasure = {.is_over = true, .day = treasure.day};
  GiveReward(player, awards);
  TellItems(player, awards);  // a notice names them, as the page closes after its award
  TellTreasure(player);
}

// --- notices ---

struct Updates : Claims {
  int64_t version = 0;
};
struct Merger : Claims {};

void TellUpdates(Player& player) {
  player.Send(kNoticeOpen, true);
  player.Send(kNotice, player.Get<Updates>().version);
}

void ClaimUpdate(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  const int day = calendar.merges ? calendar.GetMergedDays() : calendar.GetOpenDays();
  const Value awards = GetUpdateNotice(calendar.merges, day)["awards"];
  const int64_t version = Cfg("UpdateNoticeCfg")["version"].Int();
  auto& updates = player.Get<Updates>();
  // Each version gives its award once: with 7 claimed, a config at 7 refuses and one at 8 accepts.
  if (updates.version >= version || !HasRoom(player, awards)) return;
  updates.version = version;
  GiveReward(player, awards);
  player.Send(kNotice, version);
}

void TellMerger(Player& player) {
  constexpr int kDays = 7;
  const auto& calendar = player.Get<ServerCalendar>();
  // Nothing is sent at a server without a merge, nor after the seventh day from it.
  if (calendar.merges && calendar.GetMergedDays() <= kDays) player.Send(kMerger, player.Get<Merger>().Has(1));
}

void ClaimMerger(Player& player) {
  const bool is_merged = player.Get<ServerCalendar>().merges > 0;
  if (player.Get<Merger>().Claim(player, 1, is_merged, Cfg("CombineServerPredCfg")["awards"]))
    player.Send(kMerger, true);
}

// --- codes ---

struct Codes {
  // Stored without spaces and in capitals, as TakeCode makes them, so another spelling of the same
  // code counts as used.
  std::set<std::string> used;
};

// The state of the award for the public account, also for quests. It opens on the second login day.
void TellFollowing(Player& player) {
  const bool is_used = player.Get<Codes>().used.contains(Cfg("CdKeyCfg")["publicCode"].Str());
  // A used code is reported on any day; otherwise silence until the second login day.
  if (!is_used && CountLogins(player) < 2) return;
  player.Send(AccountCmd::kFollowing, is_used ? AccountCmd::Got : AccountCmd::Waits);
}

void TakeCode(Player& player, std::string code) {
  // The letter is taken as unsigned because isspace and toupper aren't defined for negative
  // values. " ab 12" becomes "AB12".
  std::erase_if(code, [](unsigned char letter) { return std::isspace(letter); });
  for (char& letter : code) letter = char(std::toupper(uint8_t(letter)));
  const Value awards = Cfg("CdKeyCfg")["codes"][code];
  auto& used = player.Get<Codes>().used;
  if (!awards) return Notice(player, "激活码不存在");
  if (used.contains(code)) return Notice(player, "该激活码已经使用过");
  // Tested before the code is marked as used, so a full bag doesn't cost the player the code.
  if (!HasRoom(player, awards)) return;
  used.insert(code);
  GiveReward(player, awards);
  Notice(player, "兑换成功，礼包已放入背包");
  // The code may have been the one for the public account, whose state changes with it.
  TellFollowing(player);
}

// --- time offline, and all answers ---

struct Away {
  double since = 0;
};

void TellAway(Player& player) {
  auto& away = player.Get<Away>();
  // The exchange clears the time, so each absence is reported once. A role that has never left has
  // 0 here and gets no message.
  if (const double since = std::exchange(away.since, 0))
    player.Send(kAway, player.Get<ServerCalendar>().Now() - since);
}

const Answers online =
    Answers()
        .Day(&BeginOnlineDay)
        .Update([](Player& player, double elapsed) { player.Get<Online>().seconds += elapsed; })
        .On(kClaimOnline, &ClaimOnline)
        .On(kAskOnline, &TellOnline);

const Answers daily =
    Answers()
        .Day([](Player& player) {
          TellAway(player);
          TellSigns(player);
          CountMissed(player);
          TellMerger(player);
          TellFollowing(player);
        })
        .Leave([](Player& player) { player.Get<Away>().since = player.Get<ServerCalendar>().Now(); })
        .On(kUseCode, &TakeCode)
        .On(kClaimLogin, &ClaimLogin)
        .On(kAskLogins, &TellLogins)
        .On(kClaimTotal, &ClaimTotal)
        .On(kSign, &Sign)
        .On(kFindBack, &FindBack)
        .On(kClaimMerger, &ClaimMerger)
        .Sample("WelfareGain", "param", {{"award", {{"type", 0}, {"id", 408}, {"count", 1}}}});

const Answers others = Answers()
                           .Day([](Player& player) {
                             BeginTreasureDay(player);
                             TellUpdates(player);
                             TellStars(player);
                           })
                           .On(kDrawTreasure, &DrawTreasure)
                           .On(kClaimTreasure, &ClaimTreasure)
                           .On(kClaimNotice, &ClaimUpdate)
                           .On(kClaimStars, &ClaimStars);

}  // namespace
