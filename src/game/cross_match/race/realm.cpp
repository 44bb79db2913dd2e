// The point race at the local server. Power and luck decide a challenge, and the role learns the result in the arena.
#include <random>

#include "core/require.h"
#include "game/cross_match/race/commands.h"
#include "game/cross_match/team/squads.h"
#include "net/role_body.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"
#include "realm/fights.h"
#include "realm/people.h"

using enum OBJ_ATTR::Key;
using namespace RaceCmd;

namespace {

Value GetCfg() { return Cfg("Cross3V3BattleCfg"); }

// Challenge fills standing, fight and prize and sets is_due; Arrive then sends the first two
// inside the arena and hands out the prize outside it. A top_rank of 0 means that no challenge has
// been made yet, and BeginDay leaves it alone.
struct Challenges {  // of a role
  double day = 0;
  int left = 0, bought = 0, top_rank = 0;
  Standing standing;    // sent in the arena
  Fight fight;          // sent in the arena
  Value prize;          // given when the role leaves
  bool is_due = false;  // the result hasn't been sent yet
};

struct Fighter {
  std::string name;
  int prof = 1, sex = 0, body = 0, weapon = 0;
  double power = 0;
};
// point aims at the stored total itself, in Points::of or in an ArenaSquad, so a write through it
// changes the ranking that the next GetRanking builds. GetRank also recognises the own team by
// this address.
struct Entrant {
  int64_t* point;
  std::vector<Fighter> fighters;
};
struct Points {  // of the teams in the table
  std::vector<int64_t> of;
};

Fighter ReadFighter(const Person& who) {
  return {who.name,
          std::max(int(who.Attr(ACTOR_PROF)) % 10, 1),
          int(who.Attr(ACTOR_SEX)),
          int(who.Attr(ENTITY_MODEL_ID)),
          int(who.Attr(ACTOR_WEAPON_APPEARANCE)),
          who.Attr(ACTOR_BATTLE_POWER)};
}

// The best first.
std::vector<Entrant> GetRanking(Player& player) {
  std::vector<Entrant> entries;
  auto& points = player.server->Get<Points>().of;
  const Value rows = Cfg("RealmArenas")["teams"];
  // New rows of the table get their starting points here, and totals already held stay as they
  // are. All are added before the loop below takes addresses, because a growing vector would move
  // its elements.
  for (size_t i = points.size(); i < rows.Count(); ++i) points.push_back(rows[i + 1]["point"].Int());
  size_t next = 0;
  for (const Value& row : rows) {
    Entrant& entry = entries.emplace_back(&points[next++]);
    int prof = int(row["prof"].Int());
    const double power = row["power"].Num();
    auto add = [&](const Value& name) {
      // The row names one profession and each mate takes the next of three: from 2 the team gets
      // 2, 3, 1. Everyone has the power of the row.
      entry.fighters.push_back({name.Str(), prof, prof % 2, GetRoleBody(prof, prof % 2), prof, power});
      prof = prof % 3 + 1;
    };
    add(row["name"]);
    for (const Value& mate : row["mates"]) add(mate);
  }
  for (ArenaSquad* squad : ArenaSquad::All(player, 3)) {
    Entrant& entry = entries.emplace_back(&squad->point);
    for (int64_t id : squad->members)
      if (const Person* who = People::Find(player, id)) entry.fighters.push_back(ReadFighter(*who));
  }
  // TellRanking and DescribeTeam read fighters[0], so a team without anybody to show must go.
  std::erase_if(entries, [](const Entrant& entry) { return entry.fighters.empty(); });
  // With equal points the order of insertion stays, so teams of the table come before squads.
  std::ranges::stable_sort(entries, std::greater(), [](const Entrant& entry) { return *entry.point; });
  return entries;
}

// From 1; 0: the role has no team.
int GetRank(Player& player, const std::vector<Entrant>& ranking) {
  const ArenaSquad* squad = ArenaSquad::Find(player, player.role_id, 3);
  const auto own = std::ranges::find_if(
      ranking, [&](const Entrant& entry) { return squad && entry.point == &squad->point; });
  return own == ranking.end() ? 0 : int(own - ranking.begin()) + 1;
}

// --- messages to clients ---

Team DescribeTeam(const std::vector<Entrant>& ranking, int rank) {
  if (!rank) return {};
  const Entrant& entry = ranking[size_t(rank) - 1];
  const Fighter& leader = entry.fighters[0];
  return {leader.name, UShort(rank), UInt(*entry.point), UInt(leader.body), UInt(leader.weapon)};
}

// The own team and four around it.
void TellRace(Player& player) {
  constexpr int kShown = 5, kAbove = 3;
  // The window starts three ranks above the own one and is pushed back inside the list: of 20
  // teams, rank 10 sees 7 to 11 and rank 20 sees 16 to 20. A role without a team also gets the
  // last five, all among the others, with 0 as its place.
  const std::vector<Entrant> ranking = GetRanking(player);
  const int own = GetRank(player, ranking), last = int(ranking.size()), shown = std::min(kShown, last),
            first = std::clamp((own ? own : last) - kAbove, 1, last - shown + 1);
  Lot<Team, Char> others;
  for (int rank = first; rank < first + shown; ++rank)
    if (rank != own) others.Push(DescribeTeam(ranking, rank));
  player.Send(kNear, own ? own - first + 1 : 0, DescribeTeam(ranking, own), others);
}

void TellCount(Player& player) {
  const Challenges& mine = player.Get<Challenges>();
  player.Send(kCount, mine.left, mine.bought);
}

void TellRanking(Player& player) {
  Lot<Entry, Short> teams;
  for (const Entrant& entry : GetRanking(player))
    teams.Push({entry.fighters[0].name, UChar(entry.fighters.size()), Int(*entry.point)});
  player.Send(kAll, teams);
}

// --- a challenge ---

Fight DescribeFight(Player& player, bool wins, const Entrant& own, const Entrant& other) {
  Fight fight{.is_won = wins};
  auto describe = [](const Fighter& who) {
    return Rival{who.name, {UInt(who.body), UInt(who.weapon), UChar(who.sex), UChar(who.prof)}};
  };
  constexpr int kCriticals = 1500;  // in ten thousand
  // The numbers of all own fighters come from the maximum health of the role that challenges: 6000
  // gives 1000, 750 and 600. Of the rivals only name and looks go out.
  const double hp = player.attrs[CREATURE_MAX_HP_L];
  for (const Fighter& who : own.fighters)
    fight.own.Push({describe(who), UInt(hp), UInt(hp / 6), UInt(hp / 8), UInt(kCriticals), UInt(hp / 10)});
  for (const Fighter& who : other.fighters) fight.others.Push(describe(who));
  return fight;
}

void Challenge(Player& player, int whom) {
  constexpr int64_t kWon = 10, kLost = 2;
  const size_t rank = size_t(whom);
  Challenges& mine = player.Get<Challenges>();
  std::vector<Entrant> ranking = GetRanking(player);
  const size_t own = size_t(GetRank(player, ranking));
  if (!own) return Notice(player, "请先加入一支战队");
  if (mine.left <= 0) return Notice(player, "今日挑战次数已用完");
  if (rank < 1 || rank > ranking.size() || rank == own || !CanEnterDungeon(player)) return;
  if (player.Get<Spot>().fuben_id == kFuben) return;  // a repeated request
  const Entrant &us = ranking[own - 1], &them = ranking[rank - 1];

  // Each side's summed power is scaled by its own factor from 0.7 to 1.3. A team of 1000 can still
  // beat one of 1800, with 1300 against 1260 at the extremes, but not one of 1900, which has at
  // least 1330. Equality goes to the challenger.
  auto fights = [&random = player.Get<Fights>().random](const Entrant& team) {
    double power = 0;
    for (const Fighter& who : team.fighters) power += who.power;
    return power * std::uniform_real_distribution(0.7, 1.3)(random);
  };
  const bool wins = fights(us) >= fights(them);
  mine.fight = DescribeFight(player, wins, us, them);
  // Beating a team higher up takes over its points: 100 against 150 ends as 160 and 100. Otherwise
  // the rival keeps its total, and even a defeat adds 2.
  if (wins && rank < own) std::swap(*us.point, *them.point);
  *us.point += wins ? kWon : kLost;
  --mine.left;
  // ranking is still in the old order, so the new rank needs a fresh one, while own stays the rank
  // from before and gives the change.
  const int now = GetRank(player, GetRanking(player));
  mine.top_rank = mine.top_rank ? std::min(mine.top_rank, now) : now;
  mine.standing = {.rank = UShort(now),
                   .points = UInt(*us.point),
                   .left = UChar(mine.left),
                   .top_rank = UShort(mine.top_rank),
                   .bought = UChar(mine.bought),
                   .change = UShort(std::max(int(own) - now, 0))};
  mine.prize = GetCfg()[wins ? "winAwards" : "lostAwards"];
  // Must be set before EnterDungeon, since Arrive sends the result only while it is due.
  mine.is_due = true;
  ArenaSquad::Find(player, player.role_id, 3)->Tell(player);
  EnterDungeon(player, {.id = kFuben, .seconds = 120});
}

// Both branches use std::exchange, so one challenge shows its result once and pays once, however
// often the role enters a scene.
void Arrive(Player& player) {
  Challenges& mine = player.Get<Challenges>();
  if (player.Get<Spot>().fuben_id != kFuben) {
    mine.is_due = false;
    if (const Value prize = std::exchange(mine.prize, {})) Give(player, prize);
  } else if (std::exchange(mine.is_due, false)) {
    player.Send(kStanding, mine.standing);
    player.Send(kFight, mine.fight);
  }
}

// A role that knows the result but loses the link comes back at home.
void Leave(Player& player) {
  // A result still due keeps the role's spot in the arena, where the next Arrive can send it.
  const Challenges& mine = player.Get<Challenges>();
  if (player.Get<Spot>().fuben_id == kFuben && mine.prize && !mine.is_due)
    player.Get<Spot>() = GetWayOut(*player.role);
}

void Buy(Player& player) {
  Challenges& mine = player.Get<Challenges>();
  if (mine.bought >= GetCfg()["maxBuyTimes"].Int()) return Notice(player, "今日购买次数已用完");
  if (!Pay(player, {{"type", tagAwardType::qatBindZS}, {"count", GetCfg()["needZs"]}})) return;
  ++mine.left;
  ++mine.bought;
  TellCount(player);
}

void BeginDay(Player& player) {
  Challenges& mine = player.Get<Challenges>();
  if (player.Get<ServerCalendar>().IsNewDay(mine.day)) {
    // The number is set, not added, so challenges left over or bought earlier lapse.
    mine.left = int(GetCfg()["maxTimes"].Int());
    mine.bought = 0;
  }
  TellCount(player);
}

const WorldEvents ways = WorldEvents().Entered(&Arrive);
const Answers answers = Answers()
                            .Enter([](Player& player) { player.Send(kOpen, true); })
                            .Day(&BeginDay)
                            .Leave(&Leave)
                            .On(kChallenge, &Challenge)
                            .On(kAskNear, &TellRace)
                            .On(kBuy, &Buy)
                            .On(kAskAll, &TellRanking);

}  // namespace
