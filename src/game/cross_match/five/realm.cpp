// Battles of five against five at the local server, in the first half of each hour. A team waits for another one, then both are called.
// Made-up fighters replace those who don't come.
#include <list>
#include <set>

#include "core/growth.h"
#include "core/open_time.h"
#include "core/require.h"
#include "game/cross_match/five/commands.h"
#include "game/cross_match/team/commands.h"
#include "game/cross_match/team/squads.h"
#include "game/cross_match/team/types.h"
#include "realm/arena.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/dungeon.h"
#include "realm/forge.h"

using enum OBJ_ATTR::Key;
using namespace BattleCmd;

namespace {

constexpr int kFive = 5;

Value GetCfg() { return Cfg("Cross5V5BattleCfg"); }

// --- waiting and called teams ---

struct Waiting {
  // Role id of the first member. The entry stands for the whole team, whoever asked for the match.
  int64_t leader = 0;  // of the team
  double seconds = 0;
};
struct Called {
  // Role ids by side. There is a single side when no other team was found in time.
  std::vector<std::vector<int64_t>> camps;
  std::set<int64_t> came;
  double left = 20;  // seconds until the fight begins without the others
};
// Shared by all players of the server, so the stock of a stage shrinks with anyone's claim.
struct Battles {
  std::list<Waiting> waiting;
  std::list<Called> called;
  std::map<int, int> given;  // claimed awards by stage
};

const ArenaSquad* SquadOf(Server& server, int64_t id) { return ArenaSquad::Find(server, id, kFive); }

bool IsOpen(Player& player) {
  const double now = player.Get<ServerCalendar>().Now();
  for (const Value& hours : GetCfg()["openInfo"]["stage"])
    if (OpenTime::IsWithin(hours, now)) return true;
  return false;
}

// The pointer leads into the list and is good until Advance removes the call.
Called* FindCall(Player& player) {
  for (Called& called : player.server->Get<Battles>().called)
    for (const auto& camp : called.camps)
      if (std::ranges::find(camp, player.role_id) != camp.end()) return &called;
  return nullptr;
}

// A call or a wait counts before the hours, so a team already waiting or called goes on when they
// end. Someone without a team still gets CanMatch during the hours, and Match then ignores the
// request.
State GetState(Player& player) {
  if (FindCall(player)) return CanEnter;
  if (const ArenaSquad* squad = SquadOf(player, player.role_id))
    for (const Waiting& waiting : player.server->Get<Battles>().waiting)
      if (waiting.leader == squad->members[0]) return Matching;
  return IsOpen(player) ? CanMatch : Closed;
}

// --- states, sent to clients on change ---

struct Told {
  // No real value is -1, so the first Tell sends everything.
  int is_open = -1, state = -1, level = -1, rate = -1;
};

void Tell(Player& player) {
  Told& told = player.Get<Told>();
  const ArenaSquad* squad = SquadOf(player, player.role_id);
  // During a fight the state told last is kept, so no new one goes out until the player has left
  // the arena.
  const int is_open = IsOpen(player), state = Arena::Of(player) ? told.state : GetState(player);
  if (std::exchange(told.is_open, is_open) != is_open) player.Send(kOpen, is_open);
  if (std::exchange(told.state, state) != state) player.Send(kState, state);

  const int level = squad ? squad->level : 0;
  // Whole percent, rounded down: 2 won of 3 give 66. Without a fight the rate is 0, which also
  // avoids dividing by zero.
  const int rate = squad && squad->fought ? squad->won * 100 / squad->fought : 0;
  // True for any change of level, also a drop to 0 when the player leaves the team, so the
  // attributes are set again then too. It is taken in a statement of its own because both
  // exchanges must run, even if the first already shows a change.
  const bool has_risen = std::exchange(told.level, level) != level;
  if (std::exchange(told.rate, rate) == rate && !has_risen) return;
  player.Send(ArenaTeamCmd::kLevel, level, rate);
  if (has_risen) SetLineAttrs(player, "Cross5V5", GetReached(GetCfg()["propLists"], level)["props"]);
}

// --- awards ---

struct StageClaims : Claims {};
struct Day {
  Claims claims;
  std::map<int, int> done;  // by the type of the target
};
// The numbers are those of "type" in tagetLists and the keys of Day::done.
enum Target { Fights = 1, Wins, Kills };

Value GetAwards(Player& player, const Value& row) {
  return GetMergeAwards(row["awardList"], player.Get<ServerCalendar>().merges);
}

int GetStock(Player& player, int stage) {
  return int(Cfg("RealmArenas")["stock"][stage].Int()) - player.server->Get<Battles>().given[stage];
}

// Capped at the target: 8 fights for a target of 5 count as 5. The comparison with the value in
// ClaimDay still holds.
int GetDone(Person& who, const Value& target) {
  return int(std::min(int64_t(who.Get<Day>().done[int(target["type"].Int())]), target["value"].Int()));
}

void TellStages(Player& player) {
  Lot<StageAward> awards;
  // Stages count from 1, and their place in the list is all that tells the client which is which.
  for (int stage = 1; stage <= int(GetCfg()["duanAwards"].Count()); ++stage)
    awards.Push({player.Get<StageClaims>().Has(stage), UChar(GetStock(player, stage))});
  player.Send(kStages, awards);
}

void BeginDay(Player& player) {
  Day& day = player.Get<Day>();
  // Progress is cleared together with the claims when a new day has begun. The list is sent in
  // either case.
  if (day.claims.BeginDay(player)) day.done.clear();
  Lot<DayAward> awards;
  const Value targets = GetCfg()["tagetLists"];
  for (int i = 1; i <= int(targets.Count()); ++i)
    awards.Push({UChar(GetDone(People::Me(player), targets[i])), day.claims.Has(i)});
  player.Send(kDays, awards);
}

void ClaimStage(Player& player, int stage) {
  const ArenaSquad* squad = SquadOf(player, player.role_id);
  // The stock is tested before the claim and reduced after it. With a stock of 10 and 3 given, a
  // successful claim makes it 4 given and answers with 6, while a failed one changes nothing.
  const bool is_reached =
      squad && FiveLevel::Of(squad->level).HasReached(stage) && GetStock(player, stage) > 0;
  if (!player.Get<StageClaims>().Claim(player, stage, is_reached,
                                       GetAwards(player, GetCfg()["duanAwards"][stage])))
    return;
  ++player.server->Get<Battles>().given[stage];
  player.Send(kStageClaimed, stage, GetStock(player, stage));
}

void ClaimDay(Player& player, int row) {
  const Value target = GetCfg()["tagetLists"][row];
  // The row comes from the client, so one that isn't in the config yields no target and can't be
  // claimed.
  const bool is_reached = target && GetDone(People::Me(player), target) >= target["value"].Int();
  if (player.Get<Day>().claims.Claim(player, row, is_reached, GetAwards(player, target)))
    player.Send(kDayClaimed, row);
}

void Count(Person& who, Target type, int times) {
  who.Get<Day>().done[type] += times;
  // Rows of other types are counted too, since the client knows a target by its place in the whole
  // list. Several rows may share a type, and each is reported.
  int row = 0;
  for (const Value& target : GetCfg()["tagetLists"])
    if (++row; target["type"].Int() == type) who.Send(kDone, row, GetDone(who, target));
}

// --- the fight ---

const Arena::Fighter* FindFirst(const Arena::Match& match) {
  // Among equals the earlier fighter is taken, so a tie gives one name.
  const auto first = std::ranges::max_element(match.fighters, {}, &Arena::Fighter::kills);
  // Nobody leads while there are no kills, and callers then send a blank name and 0.
  return first == match.fighters.end() || !first->kills ? nullptr : &*first;
}

void TellScore(Player& player, const Arena::Match& match) {
  const Arena::Match::Side side = match.GetSide(player.role_id);
  const Arena::Fighter* first = FindFirst(match);
  player.Send(kScore, side.mine, side.other, first ? first->name : "", first ? first->kills : 0);
}

// Each team on the winning side rises by a star.
void Settle(Server& server, const Arena::Match& match) {
  // A set, so a team with five fighters rises once and not five times. Those who left don't count,
  // but one who stayed is enough for the team.
  std::set<ArenaSquad*> winners;
  for (const Arena::Fighter& fighter : match.fighters)
    if (fighter.camp == match.Winner() && !fighter.has_left)
      winners.insert(ArenaSquad::Find(server, fighter.id, kFive));
  for (ArenaSquad* squad : winners) {
    // Fighters without a team of five, such as made-up ones, put a null entry into the set.
    if (!squad) continue;
    // At the top the level stays, but the victory still counts for the rate.
    squad->level = std::min(squad->level + 1, FiveLevel::kTop);
    ++squad->won;
  }
}

void TellPhase(Player& player, const Arena::Match& match) {
  if (match.state != Arena::Match::End)
    return player.Send(match.state == Arena::Match::Ready ? kReady : kFight, std::ceil(match.left));
  const Arena::Fighter* first = FindFirst(match);
  const ArenaSquad* squad = SquadOf(player, player.role_id);
  player.Send(kEnd, match.GetSide(player.role_id).result, first ? first->name : "", squad ? squad->level : 0);
}

void GivePrize(Person& who, const Arena::Match& match) {
  // Expects somebody who is in the match, as the result of Find is used without a test.
  const Arena::Fighter& fighter = *match.Find(who.id);
  if (fighter.has_left) return;
  const bool has_won = match.Winner() == fighter.camp;
  Arena::Award(who, GetCfg()[has_won ? "winAwards" : "lostAwards"]);
  // Compares addresses, so just the one fighter chosen by FindFirst gets the extra award, even in
  // a tie.
  if (FindFirst(match) == &fighter) Arena::Award(who, GetCfg()["killTopAwards"]);
  Count(who, Fights, 1);
  // A defeat adds 0 but still sends the progress.
  Count(who, Wins, has_won);
  Count(who, Kills, fighter.kills);
}

std::vector<Arena::Rival> GetRivals(Player&) {
  std::vector<Arena::Rival> rivals;
  for (const Value& row : Cfg("RealmArenas")["rivals"])
    rivals.push_back({row["name"].Str(), int(row["job"].Int())});
  return rivals;
}

const Arena& GetArena() {
  // Built at the first call and then kept, so the config is read when an arena is first needed.
  static const Arena battle = [] {
    return Arena({.fuben_id = int(GetCfg()["nFbId"].Int()),
                  .scene_id = int(GetCfg()["nSceneId"].Int()),
                  .camps = {{18, 26}, {34, 26}},
                  .size = kFive,
                  .fight = 120,
                  .end = 12,
                  .rivals = &GetRivals})
        .Phase(&TellPhase)
        .Scored(&TellScore)
        .Decided(&Settle)
        .Ended(&GivePrize);
  }();
  return battle;
}

// --- matching and entry ---

bool WaitsForOthers(Server& server, const Called& match) {
  // Members who are offline or unknown aren't waited for, so a fight isn't held up for somebody
  // who can't come.
  auto is_away = [&](int64_t id) {
    const Person* who = People::Find(server, id);
    return who && who->player && !match.came.contains(id);
  };
  return std::ranges::any_of(match.camps,
                             [&](const auto& camp) { return std::ranges::any_of(camp, is_away); });
}

void Match(Player& player) {
  const ArenaSquad* squad = SquadOf(player, player.role_id);
  // Any member may ask. Once the team is in the list its state is Matching, which keeps it from
  // being entered twice.
  if (squad && GetState(player) == CanMatch)
    player.server->Get<Battles>().waiting.push_back({squad->members[0]});
}

void Enter(Player& player) {
  Called* called = FindCall(player);
  if (!called || player.attrs[ACTOR_CIRCLE] < GetCfg()["needCircle"].Num() || !CanEnterDungeon(player))
    return;
  // Entering again does no harm, as ids are kept in a set. The fight itself starts in Advance.
  called->came.insert(player.role_id);
  if (WaitsForOthers(player, *called)) Notice(player, "请稍候，其他选手正在赶来");
}

// Fighters who haven't come are left out, except for townsfolk.
void Begin(Server& server, Called& called) {
  // When nobody came there is no fight, and the call is dropped without counting for the teams.
  if (called.came.empty()) return;
  for (auto& camp : called.camps) {
    std::erase_if(camp, [&](int64_t id) {
      const Person* who = People::Find(server, id);
      return !who || !(who->is_townsman || called.came.contains(id));
    });
    // Collected after the absent are removed, so a team with nobody left doesn't have the fight
    // counted. The set counts each team once.
    std::set<ArenaSquad*> squads;
    for (int64_t id : camp) squads.insert(ArenaSquad::Find(server, id, kFive));
    for (ArenaSquad* squad : squads)
      if (squad) ++squad->fought;
  }
  GetArena().Begin(server, called.camps);
}

void Advance(Server& server, double elapsed) {
  constexpr double kMaxWait = 5;  // seconds of waiting for another team
  // The names are bound to the members of Battles in their order of declaration.
  auto& [waiting, called, given] = server.Get<Battles>();
  // Drops teams that broke up or changed their leader. This must come before the pairing, which
  // uses the result of SquadOf without a test.
  std::erase_if(waiting, [&](const Waiting& team) {
    const ArenaSquad* squad = SquadOf(server, team.leader);
    return !squad || squad->members[0] != team.leader;
  });
  for (Waiting& team : waiting) team.seconds += elapsed;
  // Teams pair up in order of arrival. Of three, the first two are called at once and the third
  // stays until another comes or it has waited 5 seconds, when it is called alone.
  while (waiting.size() > 1 || (!waiting.empty() && waiting.front().seconds >= kMaxWait)) {
    Called& both = called.emplace_back();
    for (; !waiting.empty() && both.camps.size() < 2; waiting.pop_front())
      both.camps.push_back(SquadOf(server, waiting.front().leader)->members);
  }
  std::erase_if(called, [&](Called& match) {
    // The time runs down on each pass, whoever is missing. The fight begins when nobody is awaited
    // any more or the 20 seconds are over.
    if ((match.left -= elapsed) > 0 && WaitsForOthers(server, match)) return false;
    Begin(server, match);
    return true;
  });
}

const Answers answers = Answers()
                            .Enter([](Player& player) {
                              // A client that has just entered knows nothing, so values told
                              // earlier are forgotten and Tell sends them all again.
                              player.Get<Told>() = {};
                              Tell(player);
                              TellStages(player);
                            })
                            .Day(&BeginDay)
                            .UpdateAll(&Advance)
                            .Update([](Player& player, double) { Tell(player); })
                            .On(kMatch, &Match)
                            .On(kEnter, &Enter)
                            .On(kClaimStage, &ClaimStage)
                            .On(kClaimDay, &ClaimDay);

}  // namespace
