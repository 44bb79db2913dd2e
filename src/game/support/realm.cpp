// The support ranking at the local server, among players and townsfolk. When it has ended, the best find the scrolls of their titles in the
// bag.
#include <algorithm>

#include "core/require.h"
#include "game/support/commands.h"
#include "game/support/types.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/drops.h"
#include "realm/people.h"

using namespace SupportCmd;
using namespace SupportRanking;

namespace {

using enum SupportRanking::Type;
constexpr const char* kCond = "CondSupport";

// BeginDay replaces the whole record when another event starts, so nothing is carried over from an
// earlier one.
struct Support {
  double start = 0;      // of the event that this belongs to; 0: none
  bool is_paid = false;  // titles were given
  Claims deeds;
  List<int64_t> values = List<int64_t>(kTypes);  // by type, as others see them while the role is away
};

struct Place {
  std::string name;
  int64_t value;
  bool is_me;
};

// The moment at which the event's first day begins, in seconds; it also identifies the event in
// Support::start. A first day of 9 gives the opening time plus 8 * 86400.
double GetStart(Player& player) {
  return player.Get<ServerCalendar>().opened +
         (Cfg("GameCond")[kCond]["OpenServerRange"][1].Int() - 1) * 86400.;
}

// The amount of a townsman, which grows each day.
int64_t GetTownsman(int type, int place, int64_t day) {
  constexpr int64_t kEachDay[] = {0, 40, 1, 3, 25};
  if (type == Back) return std::max<int64_t>(day - 1, 1);  // below players who log in daily
  // On day 1 the townsman at place 0 has 40 * 5 / 3 = 66 diamonds and the one at place 4 has 40 /
  // 3 = 13. The lower bound of 1 keeps every townsman ranked, as GetRanking drops zeros.
  return std::max<int64_t>(kEachDay[type] * day * (5 - place % 5) / 3, 1);
}

std::vector<Place> GetRanking(Player& player, int type) {
  const double start = GetStart(player);
  const Value days = Cfg("GameCond")[kCond]["OpenServerRange"];
  // The day within the event, counted from 1. With a range of 9 to 15, day 9 gives 1 and day 15
  // gives 7; later days stay at 7, so the townsfolk stop growing and the final ranking holds while
  // titles are paid.
  const int64_t day = std::clamp<int64_t>(player.Get<ServerCalendar>().GetOpenDays() - days[1].Int() + 1, 1,
                                          days[2].Int() - days[1].Int() + 1);
  std::vector<Place> ranking;
  int townsfolk = 0;
  for (Person* who : People::All(player)) {
    const auto& support = who->Get<Support>();
    // Amounts of a player whose record belongs to another event count as 0, which leaves that
    // player out.
    const int64_t value = who->is_townsman         ? GetTownsman(type, townsfolk++, day)
                          : support.start == start ? support.values[type]
                                                   : 0;
    if (value > 0) ranking.push_back({who->name, value, who->player == &player});
  }
  // The sort is stable, so equal amounts keep the order of People::All.
  std::ranges::stable_sort(ranking, std::greater(), &Place::value);
  return ranking;
}

int GetRank(Player& player, int type) {  // 0: not ranked
  const auto ranking = GetRanking(player, type);
  const auto me = std::ranges::find(ranking, true, &Place::is_me);
  return me == ranking.end() ? 0 : int(me - ranking.begin()) + 1;
}

void Tell(Player& player, int type) {
  constexpr size_t kMost = 50;
  // The type comes straight from the client's message and is used as an index below.
  if (type < ZS || type > kTypes) return;
  const auto ranking = GetRanking(player, type);
  List<Ranked> best;
  for (const auto& who : ranking)
    if (best.Count() < kMost) best.Push({who.name, Int(who.value)});
  // The own amount goes along separately, because the role may be unranked or below the 50 places
  // that are sent.
  player.Send(kRanking, type, player.Get<Support>().values[type], best);
}

// Only the rank in donated diamonds counts for loot, and outside the event the rank is taken as 0.
void CountLoot(Player& player) {
  const int rank = IsOpenDay(player, kCond) ? GetRank(player, ZS) : 0;
  player.Get<MoreDrops>().percent = int(GetMoreLoot(rank));
}

// Diamonds are missing here because GiveDiamonds adds them directly. Outside the event nothing is
// counted, so the final values stay as they were for PayTitles.
void Count(Player& player) {
  if (!IsOpenDay(player, kCond)) return;
  auto& support = player.Get<Support>();
  support.values.Set(Back, support.deeds.Count(player, Deed::Login));
  support.values.Set(Kill, support.deeds.Count(player, Deed::Boss));
  support.values.Set(Dream, support.deeds.Count(player, Deed::Hunt));
}

void PayTitles(Player& player) {
  auto& support = player.Get<Support>();
  // A start of 0 means that the role never took part.
  if (!support.start || support.is_paid) return;
  Value scrolls = Value::NewTable();
  for (int type = ZS; type <= kTypes; ++type)
    if (WinsTitle(type, support.values[type], GetRank(player, type))) {
      const Value title = Cfg("HeadTitle")[Cfg("SponsorCfg")["SpoTitleId"][type]];
      scrolls.Push({{"type", 0}, {"id", title["nItemId"]}, {"count", 1}});
    }
  if (!HasRoom(player, scrolls)) return;  // tries again at the next login
  // A role without any title is marked as paid too, so its ranks are not looked up again.
  Give(player, scrolls);
  if (!scrolls.Empty()) Notice(player, "助力榜已结束，你获得的称号卷已放入背包");
  support.is_paid = true;  // `values` stay for the rankings of players who log in later
}

// Outside the event this pays what is due; on the first login within it, a fresh record is begun.
// The record must be reset before Count fills it and before CountLoot ranks by it.
void BeginDay(Player& player) {
  auto& support = player.Get<Support>();
  const double start = GetStart(player);
  if (!IsOpenDay(player, kCond)) {
    PayTitles(player);
  } else if (support.start != start) {
    support = {.start = start};
    support.deeds.Begin(player);
  }
  Count(player);
  CountLoot(player);
}

void GiveDiamonds(Player& player, int diamonds) {
  // Spend stands last so that a refused gift costs nothing. A negative amount fails the check
  // against the minimum.
  if (!IsOpenDay(player, kCond) || diamonds < Cfg("SponsorCfg")["minNum"].Int() || !player.Spend(diamonds))
    return;
  auto& values = player.Get<Support>().values;
  values.Set(ZS, values[ZS] + diamonds);
  CountLoot(player);
  // One gift can push others down, so their loot is worked out again as well.
  for (Player* other : People::Others(player)) CountLoot(*other);
  Tell(player, ZS);
}

const Answers answers = Answers().Day(&BeginDay).On(kGive, &GiveDiamonds).On(kAsk, &Tell);
const WorldEvents news =
    WorldEvents().Did([](Player& player, const std::string&, int, int) { Count(player); });

}  // namespace
