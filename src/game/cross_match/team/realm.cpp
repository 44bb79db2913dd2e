// Teams of both arenas at the local server. Some townsfolk have a team with a free place, others ask to join teams.
#include <list>

#include "core/require.h"
#include "game/cross_match/team/commands.h"
#include "game/cross_match/team/squads.h"
#include "game/cross_match/team/types.h"
#include "realm/bag.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;
using namespace ArenaTeamCmd;

namespace {

// Handlers take the index of an entry in kArenas as template argument, so that plain function
// pointers know their arena.
struct ArenaKind {
  int size;
  const Numbers& numbers;
  const char* cfg;
  const char* price;  // field with the price of a team
  bool IsOfThree() const { return size == 3; }
};
constexpr ArenaKind kArenas[] = {{3, kThree, "Cross3V3BattleCfg", "createNeedZs"},
                                 {5, kFive, "Cross5V5BattleCfg", "needZs"}};

// Lists, as references and pointers to a squad must stay valid while other teams are added or
// removed. The index follows kArenas: of[0] holds teams of three, of[1] teams of five.
struct Squads {
  std::list<ArenaSquad> of[2];
};
struct TownsfolkTimers {          // townsfolk in the team of a leader
  double next = 5, leaves = 900;  // seconds until one asks to join; until one leaves
};

// The address of `arena` gives the index, so it must be an element of kArenas itself, never a
// copy. An empty list is filled with a team of two whenever both people are found, also after the
// last team has gone.
std::list<ArenaSquad>& AllOf(Server& server, const ArenaKind& arena) {
  auto& all = server.Get<Squads>().of[&arena - kArenas];
  Person *one = People::Find(server, "青衫客"), *other = People::Find(server, "白衣");
  if (all.empty() && one && other)
    all.push_back({.size = arena.size,
                   .members = {one->id, other->id},
                   .point = 150,
                   .level = 12,
                   .won = 6,
                   .fought = 10});
  return all;
}
const ArenaKind& ArenaOf(int size) { return kArenas[size == kArenas[1].size]; }

// A role is in at most one team of each arena, as Create and Join check this first, so the first
// match is the only one.
ArenaSquad* SquadOf(Server& server, const ArenaKind& arena, int64_t id) {
  for (ArenaSquad& squad : AllOf(server, arena))
    if (std::ranges::find(squad.members, id) != squad.members.end()) return &squad;
  return nullptr;
}

// Whole percent, rounded down: 2 of 3 fights won give 66. A team without fights has 0, which also
// avoids a division by zero.
int GetRate(const ArenaSquad& squad) { return squad.fought ? squad.won * 100 / squad.fought : 0; }

// --- messages to clients ---

template <class One>
Lot<One> ListMembers(Server& server, const ArenaSquad* squad) {
  Lot<One> members;
  // Without a team the list stays empty, and ArenaTeam::HasTeam goes by an empty list of members.
  for (int64_t id : squad ? squad->members : std::vector<int64_t>()) {
    const Person* who = People::Find(server, id);
    if (!who) continue;
    One member;
    // The first one listed is marked as leader, which relies on the order in `members`.
    member.leads = !members.Count();
    member.role_id = id;
    member.name = who->name;
    member.body = who->Attr(ENTITY_MODEL_ID);
    member.weapon = who->Attr(ACTOR_WEAPON_APPEARANCE);
    member.prof = who->Attr(ACTOR_PROF);
    member.sex = who->Attr(ACTOR_SEX);
    if constexpr (std::is_same_v<One, MemberOfThree>)
      member.points = squad->point;
    else
      member.is_online = who->IsThere();
    members.Push(member);
  }
  return members;
}

// The arenas have messages of different shape. That of five also carries the level, 0 without a
// team.
void TellTeam(Server& server, const ArenaKind& arena, const Person& whom, const ArenaSquad* squad) {
  if (arena.IsOfThree())
    whom.Send(kMembersOfThree, ListMembers<MemberOfThree>(server, squad));
  else
    whom.Send(kMembersOfFive, squad ? squad->level : 0, ListMembers<MemberOfFive>(server, squad));
}

template <int kArena>
void TellAll(Player& player) {
  // The type of the count must be that of the message: Short for teams of three, Int for teams of
  // five.
  std::conditional_t<kArena == 0, Lot<TeamOfThree, Short>, Lot<TeamOfFive, Int>> teams;
  for (const ArenaSquad& squad : AllOf(player, kArenas[kArena])) {
    const Person* leader = People::Find(player, squad.members[0]);
    if (!leader) continue;
    const Team team{RoleId(leader->id), leader->name, UChar(squad.members.size())};
    if constexpr (kArena == 0)
      teams.Push({team, UInt(squad.point)});
    else
      teams.Push({team, UChar(squad.level), UChar(GetRate(squad))});
  }
  if constexpr (kArena == 0)
    player.Send(kTeamsOfThree, teams);
  else
    player.Send(kTeamsOfFive, teams);
}

Applicant Describe(const ArenaKind& arena, const ArenaSquad& squad, const Person& who) {
  return {RoleId(who.id), who.name, UChar(who.Attr(ACTOR_PROF)), UChar(who.Attr(ACTOR_SEX)),
          UInt(arena.IsOfThree() ? squad.point : int64_t(who.Attr(ACTOR_BATTLE_POWER)))};
}

// Members who do not lead get an empty list, and ids that no longer belong to a person are left
// out.
void TellApplies(Player& player, const ArenaKind& arena) {
  const ArenaSquad* squad = SquadOf(player, arena, player.role_id);
  Lot<Applicant, UShort> applies;
  if (squad && squad->members[0] == player.role_id)
    for (int64_t id : squad->asked)
      if (const Person* who = People::Find(player, id)) applies.Push(Describe(arena, *squad, *who));
  player.Send(arena.numbers.applicants, squad && squad->takes_all, applies);
}

// --- members ---

void Join(Server& server, ArenaSquad& squad, Person& who) {
  const ArenaKind& arena = ArenaOf(squad.size);
  // Checked here for every way into a team, as a request may be answered when the team is already
  // full or the applicant has joined another. Nothing happens then.
  if (int(squad.members.size()) >= GetMostMembers(squad.size) || SquadOf(server, arena, who.id)) return;
  squad.members.push_back(who.id);
  // Whoever has a team asks no longer, so the requests to all teams of this arena lapse, including
  // the one to this team.
  for (ArenaSquad& other : AllOf(server, arena)) std::erase(other.asked, who.id);
  squad.Tell(server);
}

// Without the leader, the next member leads, and players before townsfolk, who never hand over.
void Drop(Server& server, ArenaSquad& squad, int64_t id) {
  const ArenaKind& arena = ArenaOf(squad.size);
  // Read before the erase, which changes who is first. If leader 1 leaves {1, 2, 3} and 2 is of
  // the townsfolk, the order becomes {3, 2}.
  const bool has_led = squad.members[0] == id;
  std::erase(squad.members, id);
  if (has_led)
    std::ranges::stable_partition(squad.members,
                                  [&](int64_t member) { return !People::Find(server, member)->is_townsman; });
  // Tell no longer reaches the one who left, so they are told here. The empty list replaces the
  // requests that a former leader has received.
  if (const Person* who = People::Find(server, id)) {
    who->Send(arena.numbers.left);
    who->Send(arena.numbers.applicants, false, Lot<Applicant, UShort>());
  }
  if (!squad.members.empty()) return squad.Tell(server);
  // Compared by address, as `squad` is an element of this list. It is destroyed here, so callers
  // must not use it after dropping the last member.
  AllOf(server, arena).remove_if([&](const ArenaSquad& other) { return &other == &squad; });
}

// Joins at once where no player has to decide. Otherwise the request is stored and the leader
// told, but only the first time: repeated requests change nothing.
void Ask(Server& server, ArenaSquad& squad, Person& who) {
  const ArenaKind& arena = ArenaOf(squad.size);
  const Person* leader = People::Find(server, squad.members[0]);
  if (!leader || squad.takes_all || leader->is_townsman) return Join(server, squad, who);
  if (std::ranges::find(squad.asked, who.id) != squad.asked.end()) return;
  squad.asked.push_back(who.id);
  leader->Send(arena.numbers.applied, Describe(arena, squad, who));
}

// --- requests ---

template <int kArena>
void Create(Player& player) {
  const ArenaKind& arena = kArenas[kArena];
  if (SquadOf(player, arena, player.role_id)) return;
  // Paid after the check for a team and before founding, so that a player with a team pays nothing
  // and a failed payment founds nothing.
  if (!Pay(player, {{"type", tagAwardType::qatBindZS}, {"count", Cfg(arena.cfg)[arena.price]}})) return;
  AllOf(player, arena).push_back({.size = arena.size, .members = {player.role_id}});
  SquadOf(player, arena, player.role_id)->Tell(player);
}

template <int kArena>
void AskToJoin(Player& player, int64_t leader) {
  const ArenaKind& arena = kArenas[kArena];
  // The id of any member finds the team, not just that of its leader.
  ArenaSquad* squad = SquadOf(player, arena, leader);
  if (!squad || SquadOf(player, arena, player.role_id)) return;
  // Join would refuse silently; here the player learns the reason, and no request is stored.
  if (int(squad->members.size()) >= GetMostMembers(squad->size)) return Notice(player, "该战队人数已满");
  Ask(player, *squad, People::Me(player));
}

// Makes a handler for requests that only the leader may send.
template <int kArena, class... F>
auto ByLeader(void (*call)(Player& player, ArenaSquad& squad, F... fields)) {
  // The team is looked up for each request, so `call` gets a team that the sender leads at that
  // moment. Requests from others are dropped without a reply.
  return [call](Player& player, F... fields) {
    ArenaSquad* squad = SquadOf(player, kArenas[kArena], player.role_id);
    if (squad && squad->members[0] == player.role_id) call(player, *squad, fields...);
  };
}

// Each answer removes the request, but only 1 lets the applicant in. Someone who has not asked
// cannot be added, as the erase then returns 0.
void AnswerOfThree(Player& player, ArenaSquad& squad, int64_t id, int answer) {
  constexpr int kYes = 1;
  Person* who = People::Find(player, id);
  if (who && std::erase(squad.asked, id) && answer == kYes) Join(player, squad, *who);
}
// Its message has the answer before the id, the reverse of that for three.
void AnswerOfFive(Player& player, ArenaSquad& squad, int answer, int64_t id) {
  AnswerOfThree(player, squad, id, answer);
}

void Dismiss(Player& player, ArenaSquad& squad) {
  // Runs over a copy, since each Drop erases from squad.members and the last one destroys the
  // squad.
  for (const std::vector<int64_t> all = squad.members; int64_t id : all) Drop(player, squad, id);
}

void TakeAll(Player& player, ArenaSquad& squad, bool takes_all) {
  squad.takes_all = takes_all;
  if (!takes_all) return;
  // Emptied first, as Join erases from `asked` during the loop. With one free place and two
  // requests, the older one gets it and the other lapses.
  for (int64_t id : std::exchange(squad.asked, {}))
    if (Person* who = People::Find(player, id)) Join(player, squad, *who);
  TellApplies(player, ArenaOf(squad.size));
}

// The leader cannot expel themselves, and Drop must not tell someone outside the team that they
// have left.
void Kick(Player& player, ArenaSquad& squad, int64_t id) {
  if (id != player.role_id && std::ranges::find(squad.members, id) != squad.members.end())
    Drop(player, squad, id);
}

// Open to the leader too; Drop then finds the next one.
template <int kArena>
void Exit(Player& player) {
  if (ArenaSquad* squad = SquadOf(player, kArenas[kArena], player.role_id))
    Drop(player, *squad, player.role_id);
}

// From time to time, one of the townsfolk asks to join the player's team, or leaves it.
void Update(Player& player, double elapsed) {
  // The first request comes after 5 seconds, the default of the type, and later ones 20 seconds
  // apart.
  constexpr TownsfolkTimers kUsual{.next = 20};
  TownsfolkTimers& timers = player.Get<TownsfolkTimers>();
  const bool is_next = (timers.next -= elapsed) <= 0, leaves = (timers.leaves -= elapsed) <= 0;
  if (is_next) timers.next = kUsual.next;
  if (leaves) timers.leaves = kUsual.leaves;
  for (const ArenaKind& arena : kArenas) {
    ArenaSquad* squad = is_next || leaves ? SquadOf(player, arena, player.role_id) : nullptr;
    if (!squad || squad->members[0] != player.role_id) continue;
    for (Person* who : People::All(player)) {
      if (!who->is_townsman) continue;
      const ArenaSquad* theirs = SquadOf(player, arena, who->id);
      // Leaving goes first: if both timers run out in the same step, nobody asks to join. Either
      // way, at most one of the townsfolk acts per arena and step.
      if (leaves && theirs == squad) {
        Drop(player, *squad, who->id);
        break;
      }
      const bool has_room = int(squad->members.size()) < GetMostMembers(squad->size);
      // While any request waits for an answer, no further townsfolk ask.
      if (!leaves && !theirs && squad->asked.empty() && has_room) {
        Ask(player, *squad, *who);
        break;
      }
    }
  }
}

template <int kArena>
void TellMine(Player& player) {
  const ArenaKind& arena = kArenas[kArena];
  TellTeam(player, arena, People::Me(player), SquadOf(player, arena, player.role_id));
}

template <int kArena>
Answers AnswerAll() {
  const Numbers& numbers = kArenas[kArena].numbers;
  return Answers()
      .On(numbers.found, &Create<kArena>)
      .On(numbers.ask_members, &TellMine<kArena>)
      .On(numbers.ask_teams, &TellAll<kArena>)
      .On(numbers.ask_applicants, [](Player& player) { TellApplies(player, kArenas[kArena]); })
      .On(numbers.join, &AskToJoin<kArena>)
      .On(numbers.expel, ByLeader<kArena>(&Kick))
      .On(numbers.take_all, ByLeader<kArena>(&TakeAll))
      .On(numbers.dismiss, ByLeader<kArena>(&Dismiss))
      .On(numbers.exit, &Exit<kArena>);
}
// The answers to requests are added separately, since their fields differ in order between the
// arenas.
const Answers three = AnswerAll<0>().On(kAnswerThree, ByLeader<0>(&AnswerOfThree));
const Answers five = AnswerAll<1>().On(kAnswerFive, ByLeader<1>(&AnswerOfFive));

const Answers answers = Answers()
                            .AllowEmpty("CrossMatch3V3#Team#MyTeam")  // until the player founds one
                            .AllowEmpty("Cross5V5#Team#MyTeam")
                            .AllowEmpty("CrossMatchTeamApply")
                            .AllowEmpty("Cross5V5TeamApply")
                            .Update(&Update);

// Deleted people leave their teams in both arenas, so that no team keeps the id of someone who is
// gone.
const WorldEvents news = WorldEvents().Deleted([](Player& player, Person& who) {
  for (const ArenaKind& arena : kArenas)
    if (ArenaSquad* squad = SquadOf(player, arena, who.id)) Drop(player, *squad, who.id);
});

}  // namespace

ArenaSquad* ArenaSquad::Find(Server& server, int64_t role_id, int size) {
  return SquadOf(server, ArenaOf(size), role_id);
}

// The pointers lead into the stored list and hold until their team is removed.
std::vector<ArenaSquad*> ArenaSquad::All(Server& server, int size) {
  std::vector<ArenaSquad*> all;
  for (ArenaSquad& squad : AllOf(server, ArenaOf(size))) all.push_back(&squad);
  return all;
}

void ArenaSquad::Tell(Server& server) const {
  for (int64_t id : members)
    if (const Person* who = People::Find(server, id)) TellTeam(server, ArenaOf(size), *who, this);
}
