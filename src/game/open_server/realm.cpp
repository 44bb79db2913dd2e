// The carnival at the local server: awards for recharging and for deeds.
#include "core/list.h"
#include "core/require.h"
#include "game/open_server/commands.h"
#include "game/open_server/types.h"
#include "game/shen_wei/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

using namespace OpenServerCmd;

namespace {

// Keeps each role's progress in the carnival and answers its claims. The sections share one
// pattern: a Tell function sends the claimed tiers, in places with the progress, and a Claim
// function works out from the server's own counts whether a tier is reached, passes that to
// Claims::Claim and tells the client anew only if it succeeds. The Answers objects tie these
// functions to events such as payments and to the client's requests. Where awards come in
// editions, the Tell function also stores the current edition, on which later claims rely.
int Today(Player& player) { return player.Get<ServerCalendar>().GetOpenDays(); }
// Open days count from 1, so day 1 gives the opening time itself and day 3 gives 172800 seconds
// later.
double StartOf(Player& player, int64_t open_day) {
  return player.Get<ServerCalendar>().opened + double(open_day - 1) * 86400;
}

// --- recharged since the server opened ---

struct ChargeTotal : Claims {};

void TellTotal(Player& player) {
  // The claims hold tier i in bit i, while this message begins with tier 1 in bit 0: tiers 1 and 3
  // are 10 here and go out as 5.
  const uint32_t got = player.Get<ChargeTotal>().bits >> 1;  // tier i is bit i-1
  player.Send(kTotal, player.Get<Charge>().total, got);
}

void ClaimTotal(Player& player, int tier) {
  const Value row = Cfg("server/config/activity/QiRiLeiChongActivityCfg")["recharge"][tier];
  const bool is_reached =
      IsOpenDay(player, "CondId1010") && player.Get<Charge>().total >= row["nNeedZs"].Int();
  if (player.Get<ChargeTotal>().Claim(player, tier, is_reached, row["awards"])) TellTotal(player);
}

// A payment changes the total that the client shows, so it is sent again at once and not just on
// entering.
const Answers total = Answers()
                          .Enter(&TellTotal)
                          .Paid([](Player& player, int, int) { TellTotal(player); })
                          .On(kClaimTotal, &ClaimTotal);

// --- recharged and spent on one day ---

struct Rebate : Claims {};

void TellRebate(Player& player) {
  auto& rebate = player.Get<Rebate>();
  // BeginDay must come before ListFlags, because these tiers belong to one day and the list should
  // be that of the current one.
  rebate.BeginDay(player);
  player.Send(kRebate, rebate.ListFlags(Cfg("PerDayRebateCfg")["allGrade"].Count()));
}

void ClaimRebate(Player& player, int tier) {
  const Value row = Cfg("PerDayRebateCfg")["allGrade"][tier];
  // Only diamonds both recharged and spent today count, hence the smaller sum: 500 recharged and
  // 300 spent reach a tier of 300, but not one of 500.
  const int64_t least = std::min(player.Get<Charge>().Today(player), GetSpentToday(player));
  const bool is_reached = IsOpenDay(player, "CondOSRebate") && least >= row["nZuanShi"].Int();
  if (player.Get<Rebate>().Claim(player, tier, is_reached, row["awards"])) TellRebate(player);
}

const Answers rebate = Answers().Day(&TellRebate).On(kClaimRebate, &ClaimRebate);

// --- recharged on several days ---

struct Series : Claims {};

// Counts the days with a recharge of at least needZs, beginning with the first day of the event's
// range, so earlier recharges do not help.
int CountSeries(Player& player) {
  const int64_t first = GlobalTable("GameCond")["CondOSSeriesCharge"]["OpenServerRange"][1].Int();
  return player.Get<Charge>().CountDays(Cfg("EvenDrawGiftCfg")["needZs"].Int(), StartOf(player, first));
}

void TellSeries(Player& player) {
  if (!IsOpenDay(player, "CondOSSeriesCharge")) return;
  // Goes out before the counts: the client takes this message as the sign that the event is open.
  // Outside the range neither is sent.
  player.Send(kSeriesOpen);
  player.Send(kSeries, CountSeries(player),
              player.Get<Series>().ListFlags(Cfg("EvenDrawGiftCfg")["allGrade"].Count()));
}

void ClaimSeries(Player& player, int row) {
  const Value cfg = Cfg("EvenDrawGiftCfg")["allGrade"][row];
  const bool is_reached =
      IsOpenDay(player, "CondOSSeriesCharge") && CountSeries(player) >= cfg["needDay"].Int();
  if (player.Get<Series>().Claim(player, row, is_reached, cfg["awards"])) TellSeries(player);
}

// The claims are kept by tier, and within a tier by row. They have a meaning only together with
// the edition, since the next edition uses the same numbers for other awards.
struct Succession {
  int edition = 0;  // 0: none is open
  std::map<int, Claims> tiers;
};

// Reads the stored edition, not the one of today, so TellSuccession must have run before.
Value GetEdition(Player& player) {
  return Cfg("ContiDrawAwardsCfg")["allGrade"][player.Get<Succession>().edition];
}

// Gives the number of the first edition whose range holds today, both ends included, or 0 if there
// is none. With ranges of 1 to 7 and 8 to 14, day 8 gives 2 and day 15 gives 0.
int FindEdition(Player& player, const Value& editions) {
  int number = 0;
  for (const Value& edition : editions) {
    ++number;
    if (edition["dayRang"][1].Int() <= Today(player) && Today(player) <= edition["dayRang"][2].Int())
      return number;
  }
  return 0;
}

// Each tier asks for its own daily amount; the days are counted from the start of the edition, so
// that recharges during an earlier one do not carry over.
int CountDays(Player& player, int tier) {
  const Value edition = GetEdition(player);
  return player.Get<Charge>().CountDays(edition["allGrade"][tier]["needZs"].Int(),
                                        StartOf(player, edition["dayRang"][1].Int()));
}

void TellSuccession(Player& player) {
  auto& succession = player.Get<Succession>();
  const int edition = FindEdition(player, Cfg("ContiDrawAwardsCfg")["allGrade"]);
  // Stores the new edition and compares the old one in one step. Without the clearing, claims from
  // the last edition would mark rows of the new one as taken.
  if (std::exchange(succession.edition, edition) != edition) succession.tiers.clear();
  player.Send(kEdition, edition);
  // Without an edition there are no tiers to list; the client has already been sent the 0.
  if (!edition) return;
  const Value tiers = GetEdition(player)["allGrade"];
  List<DaysOfTier> all;
  for (int tier = 1; tier <= int(tiers.Count()); ++tier)
    all.Push({Char(CountDays(player, tier)),
              Flags(succession.tiers[tier].ListFlags(tiers[tier]["awardLists"].Count()))});
  player.Send(kSuccession, all);
}

void ClaimSuccession(Player& player, int tier, int row) {
  const Value cfg = GetEdition(player)["allGrade"][tier]["awardLists"][row];
  // The row is tested first, so that nothing is counted for a row that the edition does not have.
  const bool is_reached = cfg && CountDays(player, tier) >= cfg["needDay"].Int();
  if (player.Get<Succession>().tiers[tier].Claim(player, row, is_reached, cfg["awards"]))
    TellSuccession(player);
}

const Answers days = Answers()
                         .Day([](Player& player) { TellSeries(player), TellSuccession(player); })
                         .Paid([](Player& player, int, int) { TellSeries(player), TellSuccession(player); })
                         .On(kClaimSeries, &ClaimSeries)
                         .On(kClaimSuccession, &ClaimSuccession);

// --- points of a day: ten for each killed boss, and the stamina spent in the god domain ---

constexpr const char* kStamina = "stamina";  // a deed

struct Crusade : Claims {
  // Three killed bosses give 30 points.
  int64_t GetPoints(Player& player) const { return 10 * Count(player, Deed::Boss); }
};
struct Consume : Claims {
  double stamina = 0;  // of the role, at the last update
  int64_t GetPoints(Player& player) const { return Count(player, kStamina); }
};

template <class Event>
int64_t CountPoints(Player& player) {
  // The cap also holds for claims, as ClaimPoints uses the same count: 3277 bosses would be 32770
  // points and count as 32767.
  constexpr int64_t kMost = 32767;  // limit of the message's field
  return std::min(player.Get<Event>().GetPoints(player), kMost);
}

// Only a fall of the attribute is spending. From 100 to 70 counts 30; a rise from 70 to 120 counts
// nothing, but is stored, so that the next fall is measured from 120.
void CountStamina(Player& player, double) {
  const double now = player.attrs[ACTOR_DOMINION_POWER],
               before = std::exchange(player.Get<Consume>().stamina, now);
  if (now < before) CountDeeds(player, kStamina, int64_t(before - now));
}

template <class Event>
void TellPoints(Player& player, const PointsNews& command) {
  player.Get<Event>().BeginDay(player);
  player.Send(command, CountPoints<Event>(player), player.Get<Event>().bits);
}

int GetSet(Player& player) { return GetSpendingSet(Today(player)); }
// The first day on sale is openServerDay itself, and there is one day for each set of rewards:
// with openServerDay 3 and five sets it is open on days 3 to 7.
bool IsConsumeOpen(Player& player) {
  const Value cfg = Cfg("XiaoHaoSongLiCfg");
  const int64_t day = Today(player) - cfg["openServerDay"].Int() + 1;
  return day >= 1 && day <= int64_t(cfg["consumeReward"].Count());
}

void TellFights(Player& player) {
  TellPoints<Crusade>(player, kCrusade);
  TellPoints<Consume>(player, kConsume);
}

// The caller picks the rows and says whether the event is open, since one event has a single list
// and the other a list for each set.
template <class Event>
void ClaimPoints(Player& player, int tier, const Value& rows, bool is_open) {
  const bool is_reached = is_open && CountPoints<Event>(player) >= rows[tier]["consumeNum"].Int();
  if (player.Get<Event>().Claim(player, tier, is_reached, rows[tier]["awards"])) TellFights(player);
}

const Answers fights =
    Answers()
        .Day([](Player& player) {
          TellFights(player);
          player.Send(kConsumeOpen, IsConsumeOpen(player));
        })
        .Update(&CountStamina)
        .On(kClaimCrusade,
            [](Player& player, int tier) {
              ClaimPoints<Crusade>(player, tier, Cfg("TaoFaYouLiCfg")["consumeReward"],
                                   IsOpenDay(player, "CondOSCrusade"));
            })
        .On(kClaimConsume, [](Player& player, int tier, int set) {
          if (set != GetSet(player)) return;  // a request from yesterday
          ClaimPoints<Consume>(player, tier, Cfg("XiaoHaoSongLiCfg")["consumeReward"][GetSet(player)],
                               IsConsumeOpen(player));
        });
// Points change when a boss is killed or when CountStamina reports spent stamina; other deeds
// would send the same numbers again.
const WorldEvents hunts = WorldEvents().Did([](Player& player, const std::string& deed, int, int) {
  if (deed == Deed::Boss || deed == kStamina) TellFights(player);
});

// --- worn equipment ---

struct HolyStars : Claims {};
struct GodPieces : Claims {
  // The edition to which the claimed bits belong; when TellPieces finds another one, it drops
  // them.
  int edition = 0;
};

void TellStars(Player& player) {
  player.Send(kStars, player.Get<HolyStars>().ListFlags(Cfg("WhiteOpenActivityCfg")["allGrade"].Count()));
}

void ClaimStars(Player& player, int tier) {
  const Value row = Cfg("WhiteOpenActivityCfg")["allGrade"][tier];
  const bool is_reached = IsOpenDay(player, "CondOSWhite") &&
                          ShenWeiMeasure::Get(player, ShenWeiQuest::HolyStars) >= row["needStar"].Int();
  if (player.Get<HolyStars>().Claim(player, tier, is_reached, row["awards"])) TellStars(player);
}

void TellPieces(Player& player) {
  auto& pieces = player.Get<GodPieces>();
  const Value editions = Cfg("GodStruckCfg")["allActivity"];
  const int edition = FindEdition(player, editions);
  if (std::exchange(pieces.edition, edition) != edition) pieces.bits = 0;
  player.Send(kPieces, pieces.ListFlags(editions[edition]["allGrade"].Count()));
}

void ClaimPieces(Player& player, int tier) {
  auto& pieces = player.Get<GodPieces>();
  const Value edition = Cfg("GodStruckCfg")["allActivity"][pieces.edition], row = edition["allGrade"][tier];
  // Types count from 1 and follow each other from DragonGodPieces on: type 1 is that line itself,
  // type 3 is two lines further.
  const int line = ShenWeiQuest::DragonGodPieces + int(edition["type"].Int()) - 1;
  const bool is_reached =
      row && ShenWeiMeasure::Get(player, line, row["nLevel"].Int()) >= row["nCount"].Int();
  // The notice is for a real row whose pieces are still lacking; an unknown row goes on to Claim
  // as not reached.
  if (row && !is_reached) return Notice(player, "穿戴的神装还不够");
  if (pieces.Claim(player, tier, is_reached, row["awards"])) TellPieces(player);
}

const Answers worn = Answers()
                         .Day([](Player& player) { TellStars(player), TellPieces(player); })
                         .On(kClaimStars, &ClaimStars)
                         .On(kClaimPieces, &ClaimPieces);

// --- gifts for logins ---

struct Logins : Claims {
  uint32_t days = 0;  // day d is bit d
};

void TellLogins(Player& player) {
  if (!IsOpenDay(player, "CondId110")) return;
  auto& logins = player.Get<Logins>();
  // The day is recorded here and not by a claim, so a day without a login leaves its bit unset.
  logins.days |= 1u << Today(player);
  player.Send(kLogins, logins.days, logins.bits);
}

void ClaimLogin(Player& player, int day) {
  auto& logins = player.Get<Logins>();
  const Value cfg = Cfg("LoginGiftsCfg");
  if (player.attrs[CREATURE_LEVEL] < cfg["levelLimit"].Num())
    return Notice(player, cfg["levelLimit"].Str() + "级后方可领取");
  // The test of day < 32 stands before the shift, because shifting a 32-bit value by 32 or more is
  // undefined. With logins on days 1 and 3 (10), day 3 gives 1 and day 2 gives 0, so a missed day
  // cannot be claimed, but an earlier one with a login can.
  const bool is_reached = IsOpenDay(player, "CondId110") && day < 32 && logins.days >> day & 1;
  if (logins.Claim(player, day, is_reached, cfg["rewards"][day])) TellLogins(player);
}

const Answers logins = Answers().Day(&TellLogins).On(kClaimLogin, &ClaimLogin);

}  // namespace
