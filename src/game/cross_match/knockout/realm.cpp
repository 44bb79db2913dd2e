// The knock-out at the local server. Its 64 teams include all those of players; the others are made up. Matches that players enter or watch
// are fought, power and luck decide the rest. Two of three rounds win a match.
#include <set>

#include "game/cross_match/knockout/commands.h"
#include "game/cross_match/race/calendar.h"
#include "game/cross_match/race/commands.h"
#include "game/cross_match/team/squads.h"
#include "net/role_body.h"
#include "realm/activity.h"
#include "realm/arena.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/dungeon.h"
#include "realm/fights.h"

using enum OBJ_ATTR::Key;
using namespace KnockoutCmd;

namespace {

// Stages count down from kFirst to 1, the final, and 0 means that no knock-out is on. Stage s has
// 2^(s - 1) matches: 32 in stage 6, one in stage 1. So kTeams must be 2^kFirst.
constexpr int kFirst = 6, kRounds = 3, kSize = 3;
constexpr size_t kTeams = 64;
constexpr double kGather = 30;  // seconds until a match begins without missing players
// Between kGather and kLatest a match that hasn't begun can still start, and then at once with
// whoever enters, as WaitsForOthers no longer holds it back.
constexpr double kLatest = 75;  // seconds after which it can't begin any more

// The first member's id stands for the team in messages, in praise and in the search for its
// squad, so the list must never be empty.
struct Team {
  std::vector<int64_t> members;  // the leader first
  int64_t praised = 0;
};
// The teams are indices into Bracket::teams, so they hold only until the next draw. Side 0 is the
// left team and also camp 0 in the arena, and won uses the same order.
struct Duel {
  size_t teams[2] = {};
  int won[2] = {};  // rounds
  int begun = 0;    // the round fought last
  // True from Start until Record takes the result or MoveTo goes on to another round. Together
  // with begun it tells a match being fought from one already fought in this round.
  bool runs = false;
  int CountRounds() const { return won[0] + won[1]; }
  // Two rounds win, as kRounds / 2 is 1: 2 to 0 gives 1, 1 to 2 gives 2, and 1 to 1 gives 0, still
  // open.
  int GetResult() const { return won[0] > kRounds / 2 ? 1 : won[1] > kRounds / 2 ? 2 : 0; }
};
struct Bracket {
  RaceStage now;
  double since = 0;  // seconds since the round began
  std::vector<Team> teams;
  // The map is sorted by stage, so a walk through it meets the final first. GetPlace relies on
  // this. Stage 0 may get an entry by a lookup, but it has no matches.
  std::map<int, std::vector<Duel>> stages;
  std::set<int64_t> ready;  // roles that want to fight in this round
  // From name to role id. Draw leaves it alone, so the same made-up people return in each bracket.
  std::map<std::string, int64_t> made_up;
};

Value GetCfg() { return Cfg("Cross3V3BattleCfg"); }
Value GetRules() { return Cfg("RealmArenas"); }
// Some numbers of merges have their own awards.
Value GetPraiseAwards(Server& server) {
  const Value rows = Cfg("Praise3V3BattleCfg")["awardLists"], fits = CombineRow(server, rows);
  return fits ? fits : rows[1];
}
Bracket& Get(Server& server) { return server.Get<Bracket>(); }

// --- teams ---

// The current members, as teams of players may change.
std::vector<int64_t> GetMembers(Server& server, const Team& team) {
  // The squad is looked up by the stored leader. Made-up teams have none and use the stored list,
  // as does a team whose squad can't be found any more.
  const ArenaSquad* squad = ArenaSquad::Find(server, team.members[0], kSize);
  std::vector<int64_t> members = squad ? squad->members : team.members;
  // Roles that don't exist any more are dropped, so callers may use the result of People::Find for
  // these ids without a check.
  std::erase_if(members, [&](int64_t id) { return !People::Find(server, id); });
  return members;
}
std::string GetName(Server& server, const Team& team) {
  const Person* who = People::Find(server, team.members[0]);
  return who ? who->name : "";
}

// Searches the current members of all teams, so a player who joined a squad lately is found too.
// The pointer leads into Bracket::teams, and callers compare it by address. It holds until the
// next draw.
const Team* FindTeam(Server& server, int64_t role_id) {
  for (const Team& team : Get(server).teams)
    if (const auto members = GetMembers(server, team); std::ranges::find(members, role_id) != members.end())
      return &team;
  return nullptr;
}

double GetPower(Server& server, const Team& team) {
  double power = 0;
  for (int64_t id : GetMembers(server, team)) power += People::Find(server, id)->Attr(ACTOR_BATTLE_POWER);
  // Luck is drawn anew at each call, so each round can end differently. A team of power 1000000
  // counts as 600000 to 1400000, and one with less than 3/7 of the other's power can't win.
  return power * std::uniform_real_distribution(0.6, 1.4)(server.GetRandom());
}

// Returns a made-up person for brackets, who is created once and kept.
int64_t MakeUp(Server& server, const std::string& name, int prof, double power) {
  constexpr int kServer = 4001;
  // A new name gets an entry of 0, and the reference lets the last line store the id in it. For a
  // known name the first person is returned, and other values for prof or power are ignored.
  int64_t& id = Get(server).made_up[name];
  if (id) return id;
  Person& who = People::Add(server, kServer, name);
  who.is_townsman = who.is_made_up = true;
  who.attrs = {{ENTITY_ID, who.id},
               {ENTITY_MODEL_ID, GetRoleBody(prof, prof % 2)},
               {ACTOR_WEAPON_APPEARANCE, prof},
               {ACTOR_PROF, prof},
               {ACTOR_SEX, prof % 2},
               {ACTOR_BATTLE_POWER, power}};
  return id = who.id;
}

// Order matters here: Draw cuts the list at 64, so the named teams of the rules come in before
// those put together from lists of names.
void AddMadeUp(Server& server, std::vector<Team>& teams) {
  for (const Value& row : GetRules()["teams"]) {  // teams of the point race
    int prof = int(row["prof"].Int());
    Team team{{MakeUp(server, row["name"].Str(), prof, row["power"].Num())}};
    // Mates go on through the three values of prof from the leader's: a leader with 2 gets mates
    // with 3 and 1.
    for (const Value& mate : row["mates"])
      team.members.push_back(MakeUp(server, mate.Str(), prof = prof % 3 + 1, row["power"].Num()));
    teams.push_back(team);
  }
  constexpr double kPower = 900000;
  const Value names = GetRules()["names"];
  Team team;
  for (const Value& given : names[2])
    for (const Value& family : names[1]) {
      const int prof = int(team.members.size()) + 1;
      team.members.push_back(MakeUp(server, family.Str() + given.Str(), prof, kPower));
      // Each three people in a row form a team with prof 1, 2 and 3. The exchange hands the team
      // over and leaves an empty one for the next. One or two people left at the end are dropped.
      if (team.members.size() == kSize) teams.push_back(std::exchange(team, {}));
    }
}

// --- the bracket ---

void Draw(Server& server) {
  Bracket& bracket = Get(server);
  auto& random = server.GetRandom();
  bracket.now = {.stage = kFirst};
  // The old matches must go together with the old teams, as their indices would point to other
  // teams.
  bracket.stages.clear();
  std::vector<Team>& teams = bracket.teams;
  teams.clear();
  // Teams of players come first, so the cut to 64 below takes away made-up ones before them.
  for (const ArenaSquad* squad : ArenaSquad::All(server, kSize)) teams.push_back({squad->members});
  AddMadeUp(server, teams);
  // The rules must supply enough names for 64 teams. Otherwise this would add teams without
  // members, while other methods read the first member without a check.
  teams.resize(kTeams);
  // Shuffled only after the cut, so the order above decides who takes part but not who meets whom.
  std::ranges::shuffle(teams, random);
  constexpr int kPraised = 20;  // the most at the start
  for (Team& team : teams) team.praised = int64_t(random() % kPraised);
  // Neighbours meet: teams 0 and 1, 2 and 3, and so on up to 62 and 63.
  for (size_t i = 0; i < kTeams; i += 2) bracket.stages[kFirst].push_back({{i, i + 1}});
}

// Decides rounds that nobody has fought.
void PlayOut(Server& server, Duel& duel, int rounds) {
  const std::vector<Team>& teams = Get(server).teams;
  while (!duel.GetResult() && duel.CountRounds() < rounds)
    ++duel.won[GetPower(server, teams[duel.teams[0]]) < GetPower(server, teams[duel.teams[1]])];
}

// Gives the best place of those who went out in the same stage: 2 for the loser of the final, 3
// for losers in stage 2, and 33 for those in stage 6. It finds the last stage that the team
// reached, so it is only final after the last match.
int GetPlace(const Bracket& bracket, const Team& team) {
  for (const auto& [stage, duels] : bracket.stages)  // the final first
    for (const Duel& duel : duels)
      for (int side : {0, 1})
        if (&bracket.teams[duel.teams[side]] == &team)
          return duel.GetResult() == side + 1 ? 1 : (1 << (stage - 1)) + 1;
  return 0;
}

std::vector<const Team*> GetPraised(const Bracket& bracket) {
  std::vector<const Team*> teams;
  for (const Team& team : bracket.teams) teams.push_back(&team);
  // Teams with equal praise keep the order of the bracket, so their ranks don't change between two
  // requests.
  std::ranges::stable_sort(teams, std::greater(), &Team::praised);
  return teams;
}

void GivePrizes(Server& server) {
  const Bracket& bracket = Get(server);
  const std::vector<const Team*> praised = GetPraised(bracket);
  for (Person* who : People::All(server)) {
    // Made-up people get nothing, and players without a team in the bracket are passed over. Both
    // awards go by the team, one for its place and one for its rank in praise.
    const Team* team = who->is_townsman ? nullptr : FindTeam(server, who->id);
    if (!team) continue;
    Arena::Award(*who, GetRankAwards(GetCfg()["rankAwards"], GetPlace(bracket, *team)));
    const int rank = int(std::ranges::find(praised, team) - praised.begin()) + 1;
    Arena::Award(*who, GetRankAwards(GetPraiseAwards(server)["rankAwards"], rank));
  }
}

void EndStage(Server& server) {
  Bracket& bracket = Get(server);
  std::vector<size_t> winners;
  for (Duel& duel : bracket.stages[bracket.now.stage]) {
    // Decides all open rounds first, so that GetResult is 1 or 2 below and not 0, which would give
    // an index below zero.
    PlayOut(server, duel, kRounds);
    winners.push_back(duel.teams[duel.GetResult() - 1]);
  }
  // The stage must go down before the winners are paired, as the new matches go to the stage that
  // is now current. After the final there is one winner and no pair, and the stage becomes 0.
  bracket.now = {.stage = bracket.now.stage - 1};
  for (size_t i = 0; i + 1 < winners.size(); i += 2)
    bracket.stages[bracket.now.stage].push_back({{winners[i], winners[i + 1]}});
}

// Teams founded during the knock-out replace made-up ones, so that nobody waits for the next bracket.
void LetIn(Server& server) {
  Bracket& bracket = Get(server);
  for (const ArenaSquad* squad : ArenaSquad::All(server, kSize)) {
    // A squad stays out if even one member already belongs to a team of the bracket, so that
    // FindTeam has one answer for each role.
    if (std::ranges::any_of(squad->members, [&](int64_t id) { return FindTeam(server, id); })) continue;
    for (const Duel& duel : bracket.stages[bracket.now.stage]) {
      Team& team = bracket.teams[duel.teams[0]];
      // Only the left team of each match is considered. It must be made up, and its match neither
      // decided nor being fought.
      if (duel.GetResult() || duel.runs || ArenaSquad::Find(server, team.members[0], kSize)) continue;
      // The new team takes the place and the index of the old one, so it also takes over rounds
      // already won or lost in this match. Its praise starts at 0.
      team = {squad->members};
      break;
    }
  }
}

// --- messages to clients ---

void TellStage(Player& player, int stage) {
  const Bracket& bracket = Get(player);
  Lot<KnockoutCmd::Duel> told;
  // The stage comes from the client, so it is only looked up. For an unknown stage or one not yet
  // drawn the answer is an empty list.
  if (const auto found = bracket.stages.find(stage); found != bracket.stages.end())
    for (const Duel& duel : found->second) {
      const Team &left = bracket.teams[duel.teams[0]], &right = bracket.teams[duel.teams[1]];
      told.Push({GetName(player, left), GetName(player, right), Char(duel.GetResult()),
                 RoleId(left.members[0]), RoleId(right.members[0])});
    }
  player.Send(kStage, stage, told);
}

Lot<Head> ListMembers(Player& player, const Team& team) {
  Lot<Head> list;
  for (int64_t id : GetMembers(player, team)) {
    const Person& who = *People::Find(player, id);
    list.Push({UChar(who.Attr(ACTOR_PROF)), UChar(who.Attr(ACTOR_SEX)), who.name});
  }
  return list;
}

struct OwnDuel {
  Duel* duel = nullptr;  // null: the team is out
  int side = 0;
};
OwnDuel FindDuel(Server& server, int64_t role_id) {
  Bracket& bracket = Get(server);
  // Outside a knock-out the team is null, which equals no address below, so the result is empty.
  const Team* team = bracket.now.stage ? FindTeam(server, role_id) : nullptr;
  for (Duel& duel : bracket.stages[bracket.now.stage])
    for (int side : {0, 1})
      if (team == &bracket.teams[duel.teams[side]]) return {&duel, side};
  return {};
}

struct Announced {  // the current round, to a role
  // Starts as true so that nothing is sent before the player is in the game. Entering clears it,
  // and the next update then calls Announce.
  bool is_told = true;
};

void Announce(Player& player) {
  const Bracket& bracket = Get(player);
  player.Get<Announced>().is_told = true;
  player.Send(kNow, bracket.now.stage, bracket.now.round);
  // When no knock-out is on, the final is sent instead, as it holds the champion of the last one.
  TellStage(player, bracket.now.stage ? bracket.now.stage : 1);
  const auto [duel, side] = FindDuel(player, player.role_id);
  // The call lasts only as long as the gathering: 12.4 seconds into the round, 17.6 are left and
  // 18 are sent. A player who enters the game later gets the shorter time.
  const double left = kGather - bracket.since;
  // No call goes to a team that is out or whose match is won, while no round is on, or when the
  // match of this round has already begun.
  if (!duel || duel->GetResult() || !bracket.now.round || duel->begun == bracket.now.round || left <= 0)
    return;
  player.Send(kCalled, std::ceil(left), ListMembers(player, bracket.teams[duel->teams[side]]),
              ListMembers(player, bracket.teams[duel->teams[1 - side]]));
}

// Brings the bracket to the stage and round of the calendar, however many were skipped. From stage
// 6 to 4 it ends two stages. On a fresh server at stage 3 it draws 64 teams and ends three stages
// to get there.
void MoveTo(Server& server, RaceStage next) {
  Bracket& bracket = Get(server);
  // A higher stage than the current one can only belong to the next knock-out. Then the old
  // bracket is first played to its end, down to 0.
  const bool was_on = bracket.now.stage, is_another = next.stage > bracket.now.stage;
  while (bracket.now.stage > (is_another ? 0 : next.stage)) EndStage(server);
  // Must come before Draw, which clears the teams that the prizes go by. A bracket that is drawn
  // and played out only to catch up gives none, as was_on is false then.
  if (was_on && !bracket.now.stage) GivePrizes(server);
  if (bracket.teams.empty() || is_another) Draw(server);
  while (bracket.now.stage > next.stage) EndStage(server);  // stages that are already over
  bracket.now = next;
  bracket.since = 0;
  bracket.ready.clear();
  for (Duel& duel : bracket.stages[next.stage]) {
    duel.runs = false;  // its match belongs to an earlier round
    // All rounds before the new one must be decided. When round 3 begins at 1 to 0, the missing
    // second round is decided here, be it a draw or a match that nobody came to.
    PlayOut(server, duel, next.round - 1);
  }
  if (next.stage) LetIn(server);
  // Comes last, so that clients hear of the decided rounds and of the teams let in.
  for (Player* player : People::InGame(server)) Announce(*player);
}

// --- a match ---

int64_t GetHonor(const Arena::Match& match, const Arena::Fighter& fighter) {
  // Whoever left early gets nothing, even if the team wins. A draw has no winning camp, so
  // fighters of both sides get the amount for a defeat.
  return fighter.has_left ? 0
                          : GetRules()["raceHonor"][match.Winner() == fighter.camp ? "win" : "lose"].Int();
}

// Lists the fighters as seen from one side, for the score during a match or for its result.
// Watchers have a camp below 0 and are left out.
template <bool kHasEnded>
Lot<Fighter<kHasEnded>> ListFighters(const Arena::Match& match, const Arena::Match::Side& side) {
  Lot<Fighter<kHasEnded>> list;
  for (const Arena::Fighter& who : match.fighters)
    if (who.camp >= 0)
      list.Push({.is_own = who.camp == side.camp,
                 .name = who.name,
                 .prof = UChar(who.prof),
                 .kills = UShort(who.kills),
                 .gathered = UShort(who.gathered),
                 .points = UInt(who.points),
                 .honor = UShort(GetHonor(match, who)),
                 .stays = !who.has_left,
                 .kills_most = match.IsBest(who, &Arena::Fighter::kills),
                 .gathers_most = match.IsBest(who, &Arena::Fighter::gathered)});
  return list;
}

// After a draw, power and luck decide.
void Record(Server& server, const Arena::Match& match) {
  for (const Arena::Fighter& fighter : match.fighters) {
    Duel* duel = fighter.camp < 0 ? nullptr : FindDuel(server, fighter.id).duel;
    if (!duel) continue;
    // The exchange lets a match count only once, and not at all if MoveTo has cleared the flag
    // because its round is over. A draw adds no win and is left to PlayOut when the next round
    // begins.
    if (std::exchange(duel->runs, false) && !duel->GetResult() && match.Winner() >= 0)
      ++duel->won[match.Winner()];
    return;
  }
}

void TellPhase(Player& player, const Arena::Match& match) {
  // Watchers are told of their role before the phase itself, and this again at each phase.
  if (match.Find(player.role_id)->camp < 0) player.Send(kWatches);
  if (match.state != Arena::Match::End)
    return player.Send(match.state == Arena::Match::Ready ? kReady : kFight, std::ceil(match.left));
  const Arena::Match::Side side = match.GetSide(player.role_id);
  player.Send(kEnd, side.result, side.mine, side.other, ListFighters<true>(match, side));
}

void TellScore(Player& player, const Arena::Match& match) {
  const Arena::Match::Side side = match.GetSide(player.role_id);
  player.Send(kScore, side.mine, side.other);
}

std::vector<Arena::Rival> GetRivals(Player&) {
  std::vector<Arena::Rival> rivals;
  // One rival for each family name, from which the arena fills the places of missing fighters.
  for (const Value& family : GetRules()["names"][1]) rivals.push_back({family.Str() + "客"});
  return rivals;
}

const Arena& GetArena() {
  // Built at the first call and then kept, so the scene and the points are read from the
  // configuration only once.
  static const Arena arena = [] {
    const Value cfg = GetCfg();
    return Arena({.fuben_id = RaceCmd::kFuben,
                  .scene_id = int(cfg["nSceneId"].Int()),
                  .camps = {{22, 26}, {30, 26}},
                  .size = kSize,
                  .kill_points = int(cfg["killAddPoint"].Int()),
                  .gather_points = int(cfg["GrathPoint"].Int()),
                  .rivals = &GetRivals})
        .Phase(&TellPhase)
        .Scored(&TellScore)
        .Decided(&Record)
        .Ended([](Person& who, const Arena::Match& match) {
          who.SetAttr(ACTOR_CROSS_HONOR,
                      who.Attr(ACTOR_CROSS_HONOR) + double(GetHonor(match, *match.Find(who.id))));
        });
  }();
  return arena;
}

// Starts with the players who have come. The arena replaces missing ones.
void Start(Server& server, Duel& duel) {
  const Bracket& bracket = Get(server);
  std::vector<std::vector<int64_t>> camps(2);
  // Made-up members always take part, players only if they have entered in this round. The order
  // of the sides must stay, as Record takes the camp for the side that won.
  for (size_t side : {0, 1})
    for (int64_t id : GetMembers(server, bracket.teams[duel.teams[side]]))
      if (People::Find(server, id)->is_townsman || bracket.ready.contains(id)) camps[side].push_back(id);
  duel.runs = true;
  // Stays set after the fight, so the same round can't be started a second time.
  duel.begun = bracket.now.round;
  GetArena().Begin(server, camps);
}

bool WaitsForOthers(Server& server, const Duel& duel) {
  const Bracket& bracket = Get(server);
  if (bracket.since >= kGather) return false;
  for (size_t team : duel.teams)
    for (int64_t id : GetMembers(server, bracket.teams[team]))
      if (People::Find(server, id)->player && !bracket.ready.contains(id)) return true;
  return false;
}

void Enter(Player& player) {
  Bracket& bracket = Get(player);
  Duel* duel = FindDuel(player, player.role_id).duel;
  if (!duel || duel->GetResult() || !bracket.now.round) return Notice(player, "你的战队当前没有比赛");
  if (duel->begun == bracket.now.round || bracket.since > kLatest)
    return Notice(player, "本局已经开始，请等待下一局");
  if (!CanEnterDungeon(player)) return;
  // Only after all checks, as a role in this set is taken into the fight by Start.
  bracket.ready.insert(player.role_id);
  // The last of the expected players starts the match at once. If somebody stays away, Update
  // starts it when the time to gather is over.
  WaitsForOthers(player, *duel) ? Notice(player, "请稍候，其他选手正在赶来") : Start(player, *duel);
}

void Watch(Player& player, int place) {
  constexpr int kSemiFinal = 2;
  Bracket& bracket = Get(player);
  // A negative place becomes a huge number here, so the check against the number of matches
  // refuses it too.
  const size_t index = size_t(place);
  std::vector<Duel>& duels = bracket.stages[bracket.now.stage];
  if (!bracket.now.round || bracket.now.stage > kSemiFinal || index < 1 || index > duels.size())
    return Notice(player, "当前没有可以观看的比赛");
  Duel& duel = duels[index - 1];
  if (duel.GetResult()) return Notice(player, "这场比赛已经分出胜负");
  // A match that isn't running has either been fought in this round or comes too late to begin.
  if (!duel.runs && (duel.begun == bracket.now.round || bracket.since > kLatest))
    return Notice(player, "本局已经结束，请等待下一局");
  if (!duel.runs && WaitsForOthers(player, duel)) return Notice(player, "比赛即将开始，请稍候");
  if (Arena::Of(player) || !CanEnterDungeon(player, false)) return Notice(player, "现在无法前往");
  const Value price{{"type", tagAwardType::qatBindZS}, {"count", GetCfg()["watchNeedZs"]}};
  // Payment comes after all refusals, so that nobody pays for a notice.
  if (!Pay(player, price)) return;
  // A match without players isn't started by anyone else, so the first to watch it sets it going.
  if (!duel.runs) Start(player, duel);
  for (size_t team : duel.teams)
    for (int64_t id : GetMembers(player, bracket.teams[team]))
      if (GetArena().Watch(player, id)) return;
  Give(player, price);
}

void Update(Server& server, double elapsed) {
  Bracket& bracket = Get(server);
  const RaceStage now = RaceTime::Find(server.Get<ServerCalendar>().Now());
  // The empty list makes the first update draw a bracket even if no knock-out is on, so that there
  // is one to show.
  if (bracket.teams.empty() || now != bracket.now) return MoveTo(server, now);
  const double before = std::exchange(bracket.since, bracket.since + elapsed);
  // Lets through only the one update in which the time passes kGather: from 29.9 to 30.1 seconds,
  // but not from 30.1 to 30.3.
  if (before >= kGather || bracket.since < kGather) return;
  // Several roles of one match can be ready. The first one starts it, and begun then stops the
  // others from starting it again. Matches without a ready player are left to PlayOut.
  for (int64_t id : bracket.ready)
    if (Duel* duel = FindDuel(server, id).duel;
        duel && duel->begun != bracket.now.round && !duel->GetResult())
      Start(server, *duel);
}

// --- praise ---

struct Praise {  // that a role gives
  double day = 0;
  // Left and today together are the praises granted today, which LetPraise holds against the daily
  // limit. The total goes on over the days.
  int left = 0, today = 0, total = 0;
  double next = 0;  // seconds until one more
};

void TellPraise(Player& player) {
  constexpr int kMost = 255;  // that fits into the message
  const Praise& praise = player.Get<Praise>();
  player.Send(kPraise, praise.left, praise.today, std::min(praise.total, kMost),
              std::max(std::ceil(praise.next), 0.));
}

void TellFinal(Player& player) {
  const Bracket& bracket = Get(player);
  const auto final = bracket.stages.find(1);
  Lot<Finalist> teams;
  // Before the final is drawn an empty list is sent, so the client still gets an answer.
  if (final != bracket.stages.end() && !final->second.empty())
    for (size_t i : final->second[0].teams)
      teams.Push({RoleId(bracket.teams[i].members[0]), UInt(bracket.teams[i].praised)});
  player.Send(kFinalists, teams);
}

void TellPraised(Player& player) {
  constexpr size_t kShown = 32;
  const std::vector<const Team*> teams = GetPraised(Get(player));
  // A player without a team searches for null, which isn't in the list, and gets rank 0. The rank
  // counts among all teams, so it can be 40 although only 32 are listed.
  const auto own = std::ranges::find(teams, FindTeam(player, player.role_id));
  Lot<Praised, UShort> first;
  for (size_t i = 0; i < std::min(teams.size(), kShown); ++i)
    first.Push({RoleId(teams[i]->members[0]), GetName(player, *teams[i]), UInt(teams[i]->praised)});
  player.Send(kPraised, own == teams.end() ? 0 : own - teams.begin() + 1,
              own == teams.end() ? 0 : (*own)->praised, first);
}

void GivePraise(Player& player, int64_t team_id) {
  const Value cfg = Cfg("Praise3V3BattleCfg"), awards = GetPraiseAwards(player);
  Praise& praise = player.Get<Praise>();
  std::vector<Team>& teams = Get(player).teams;
  const auto team = std::ranges::find(teams, team_id, [](const Team& one) { return one.members[0]; });
  // A praise is dropped without a message if the team isn't in the bracket, perhaps because a new
  // one has been drawn, or if the player has none left.
  if (team == teams.end() || praise.left <= 0) return;
  ++team->praised;
  --praise.left;
  ++praise.today;
  Give(player, awards["praiseAwards"]);
  // Compares for equality, so this award comes once, with the praise that reaches the number, and
  // not again with later ones.
  if (++praise.total == cfg["awardTimes"].Int()) Give(player, awards["mailAwards"]);
  TellPraise(player);
  // Everybody in the game gets the new numbers, as the praise of the finalists shows on each
  // client's page.
  for (Player* one : People::InGame(player)) {
    TellFinal(*one);
    one->Send(kPraiseGiven);
  }
}

// Gives the player one more praise from time to time, up to the daily limit.
void LetPraise(Player& player, double elapsed) {
  const Value cfg = Cfg("Praise3V3BattleCfg");
  Praise& praise = player.Get<Praise>();
  // At the daily limit the first condition already returns, so the wait doesn't run down. If the
  // limit were 5, a player with 2 left and 3 given would get no more today.
  if (praise.left + praise.today >= cfg["maxTimes"].Int() || (praise.next -= elapsed) > 0) return;
  ++praise.left;
  // After the last praise of the day the wait is 0, which tells the client that no more is coming.
  praise.next = praise.left + praise.today < cfg["maxTimes"].Int() ? GetRules()["praiseSeconds"].Num() : 0;
  TellPraise(player);
}

void BeginDay(Player& player) {
  constexpr int kAtOnce = 3;
  Praise& praise = player.Get<Praise>();
  if (player.Get<ServerCalendar>().IsNewDay(praise.day)) {
    // Sets the number and doesn't add to it, so praises left over from the day before are lost.
    praise.left = kAtOnce;
    praise.today = 0;
    praise.next = GetRules()["praiseSeconds"].Num();
  }
  TellPraise(player);
}

Value MakeHead(int job, const char* name) { return {{"job", job}, {"sex", job % 2}, {"name", name}}; }

const Answers answers =
    Answers()
        .UpdateAll(&Update)
        .Update([](Player& player, double elapsed) {
          // Announces on the first update after entering and not in the handler for entering
          // itself, which only clears the flag.
          if (!player.Get<Announced>().is_told) Announce(player);
          LetPraise(player, elapsed);
        })
        .Enter([](Player& player) { player.Get<Announced>().is_told = false; })  // also after a lost link
        .Day(&BeginDay)
        .On(kEnter, &Enter)
        .On(kAskFighters,
            [](Player& player) {
              const Arena::Match* match = Arena::Of(player);
              // Only somebody who fights or watches in the match gets an answer, as the sides are
              // told from that role's point of view.
              if (!match || !match->Find(player.role_id)) return;
              const Arena::Match::Side side = match->GetSide(player.role_id);
              player.Send(kFighters, side.mine, side.other, ListFighters<false>(*match, side));
            })
        .On(kAskStage, &TellStage)
        .On(kWatch, &Watch)
        .On(kGivePraise, &GivePraise)
        .On(kAskPraised, &TellPraised)
        .On(kAskPraise, &TellPraise)
        .On(kAskFinalists, &TellFinal)
        .Sample("Cross3V3RaceStartView", "info",
                {{"my", Value::List({MakeHead(1, "剑客"), MakeHead(2, "紫烟"), MakeHead(3, "过客")})},
                 {"other", Value::List({MakeHead(3, "玄机道人"), MakeHead(1, "清虚"), MakeHead(2, "无尘")})}})
        .Sample("Cross3V3Result", "result",
                {{"rows", Value::List({{{"isOur", true},
                                        {"name", "剑客"},
                                        {"job", 1},
                                        {"isKill", true},
                                        {"killCount", 3},
                                        {"collectCount", 1},
                                        {"point", 35},
                                        {"honor", 50}},
                                       {{"name", "玄机道人"},
                                        {"job", 3},
                                        {"killCount", 1},
                                        {"isCollect", true},
                                        {"collectCount", 2},
                                        {"point", 20},
                                        {"honor", 10},
                                        {"isDeserter", true}}})}});

}  // namespace
