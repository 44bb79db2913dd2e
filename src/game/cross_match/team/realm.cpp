// Teams of both arenas at the local server. The townsfolk have one with room in it, and two of them look for another.
#include <list>

#include "core/require.h"
#include "game/cross_match/team/squads.h"
#include "realm/bag.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kThree = 3, kFive = 5;

// What an arena calls its messages, and what it asks for a team.
struct ArenaKind {
  int size;
  int team, all, apply, apply_list, exit;
  const char* cfg;
  const char* price;
};
constexpr ArenaKind kArenas[] = {{kThree, 31, 32, 33, 34, 35, "Cross3V3BattleCfg", "createNeedZs"},
                                 {kFive, 101, 102, 104, 105, 103, "Cross5V5BattleCfg", "needZs"}};

struct Squads {
  std::list<ArenaSquad> of[2];
};
struct Company {                  // of a leader, for that of townsfolk
  double next = 5, leaves = 900;  // seconds until one asks to join, and until one goes
};

std::list<ArenaSquad>& AllOf(Player& player, const ArenaKind& arena) {
  auto& all = player.server->Get<Squads>().of[&arena - kArenas];
  Person *one = People::Find(player, "青衫客"), *other = People::Find(player, "白衣");
  if (all.empty() && one && other)
    all.push_back({.size = arena.size,
                   .members = {one->id, other->id},
                   .point = 150,
                   .level = 12,
                   .won = 6,
                   .fought = 10});
  return all;
}
const ArenaKind& ArenaOf(const ArenaSquad& squad) { return kArenas[squad.size == kFive]; }

ArenaSquad* SquadOf(Player& player, const ArenaKind& arena, int64_t id) {
  for (ArenaSquad& squad : AllOf(player, arena))
    if (std::ranges::find(squad.members, id) != squad.members.end()) return &squad;
  return nullptr;
}

int GetRate(const ArenaSquad& squad) { return squad.fought ? squad.won * 100 / squad.fought : 0; }

// --- what clients are told ---

void TellTeam(Player& anyone, const ArenaKind& arena, const Person& whom, const ArenaSquad* squad) {
  Body members;
  int count = 0;
  for (int64_t id : squad ? squad->members : std::vector<int64_t>()) {
    const Person* who = People::Find(anyone, id);
    if (!who) continue;
    const bool leads = count++ == 0;
    const Body look(UInt(who->Attr(ENTITY_MODEL_ID)), UInt(who->Attr(ACTOR_WEAPON_APPEARANCE)));
    const Body kind(UChar(int(who->Attr(ACTOR_PROF))), UChar(int(who->Attr(ACTOR_SEX))));
    if (arena.size == kThree)
      members.Add(UChar(leads), UInt(id), Str(who->name), look, kind, Int(squad->point));
    else
      members.Add(UInt(id), UChar(leads), Str(who->name), kind, UChar(who->IsThere()), look);
  }
  if (arena.size == kThree)
    whom.Send(arena.team, UChar(count), members);
  else
    whom.Send(arena.team, UChar(squad ? squad->level : 0), UChar(count), members);
}

void TellAll(Player& player, const ArenaKind& arena) {
  Body teams;
  int count = 0;
  for (const ArenaSquad& squad : AllOf(player, arena)) {
    const Person* leader = People::Find(player, squad.members[0]);
    if (!leader) continue;
    ++count;
    teams.Add(UInt(leader->id), Str(leader->name), UChar(squad.members.size()));
    arena.size == kThree ? teams.Add(UInt(squad.point))
                         : teams.Add(UChar(squad.level), UChar(GetRate(squad)));
  }
  arena.size == kThree ? player.Send(arena.all, Short(count), teams)
                       : player.Send(arena.all, Int(count), teams);
}

Body Describe(const ArenaKind& arena, const ArenaSquad& squad, const Person& who) {
  return Body(UInt(who.id), Str(who.name), UChar(int(who.Attr(ACTOR_PROF))), UChar(int(who.Attr(ACTOR_SEX))),
              UInt(arena.size == kThree ? squad.point : int64_t(who.Attr(ACTOR_BATTLE_POWER))));
}

void TellApplies(Player& player, const ArenaKind& arena) {
  const ArenaSquad* squad = SquadOf(player, arena, player.role_id);
  Body applies;
  int count = 0;
  if (squad && squad->members[0] == player.role_id)
    for (int64_t id : squad->asked)
      if (const Person* who = People::Find(player, id)) ++count, applies.Add(Describe(arena, *squad, *who));
  player.Send(arena.apply_list, Char(squad && squad->takes_all), UShort(count), applies);
}

// --- who belongs to whom ---

void Join(Player& anyone, ArenaSquad& squad, Person& who) {
  const ArenaKind& arena = ArenaOf(squad);
  if (int(squad.members.size()) >= squad.size || SquadOf(anyone, arena, who.id)) return;
  squad.members.push_back(who.id);
  for (ArenaSquad& other : AllOf(anyone, arena)) std::erase(other.asked, who.id);
  squad.Tell(anyone);
}

// The next in the list leads when the leader has gone.
void Drop(Player& anyone, ArenaSquad& squad, int64_t id) {
  const ArenaKind& arena = ArenaOf(squad);
  std::erase(squad.members, id);
  if (const Person* who = People::Find(anyone, id)) who->Send(arena.exit);
  if (!squad.members.empty()) return squad.Tell(anyone);
  AllOf(anyone, arena).remove_if([&](const ArenaSquad& other) { return &other == &squad; });
}

void Ask(Player& anyone, ArenaSquad& squad, Person& who) {
  const ArenaKind& arena = ArenaOf(squad);
  const Person* leader = People::Find(anyone, squad.members[0]);
  if (!leader || squad.takes_all || leader->is_townsman) return Join(anyone, squad, who);
  if (std::ranges::find(squad.asked, who.id) != squad.asked.end()) return;
  squad.asked.push_back(who.id);
  leader->Send(arena.apply, Describe(arena, squad, who));
}

// --- what players ask ---

template <int kArena>
void Create(Player& player, MsgReader&) {
  const ArenaKind& arena = kArenas[kArena];
  if (SquadOf(player, arena, player.role_id)) return;
  if (!Pay(player, {{"type", tagAwardType::qatBindZS}, {"count", Cfg(arena.cfg)[arena.price]}})) return;
  AllOf(player, arena).push_back({.size = arena.size, .members = {player.role_id}});
  SquadOf(player, arena, player.role_id)->Tell(player);
}

template <int kArena>
void AskToJoin(Player& player, MsgReader& in) {
  const ArenaKind& arena = kArenas[kArena];
  ArenaSquad* squad = SquadOf(player, arena, in.UInt());
  if (!squad || SquadOf(player, arena, player.role_id)) return;
  if (int(squad->members.size()) >= squad->size) return Notice(player, "该战队人数已满");
  Ask(player, *squad, People::Me(player));
}

// What only the leader may.
template <int kArena, class F>
auto ByLeader(F call) {
  return [call](Player& player, MsgReader& in) {
    ArenaSquad* squad = SquadOf(player, kArenas[kArena], player.role_id);
    if (squad && squad->members[0] == player.role_id) call(player, *squad, in);
  };
}

void Answer(Player& player, ArenaSquad& squad, int64_t id, int answer) {
  constexpr int kYes = 1;
  Person* who = People::Find(player, id);
  if (who && std::erase(squad.asked, id) && answer == kYes) Join(player, squad, *who);
}

void Dismiss(Player& player, ArenaSquad& squad, MsgReader&) {
  for (const std::vector<int64_t> all = squad.members; int64_t id : all) Drop(player, squad, id);
}

void TakeAll(Player& player, ArenaSquad& squad, MsgReader& in) {
  squad.takes_all = in.Char() == 1;
  if (!squad.takes_all) return;
  for (int64_t id : std::exchange(squad.asked, {}))
    if (Person* who = People::Find(player, id)) Join(player, squad, *who);
  TellApplies(player, ArenaOf(squad));
}

void Kick(Player& player, ArenaSquad& squad, MsgReader& in) {
  const int64_t id = in.UInt();
  if (id != player.role_id && std::ranges::find(squad.members, id) != squad.members.end())
    Drop(player, squad, id);
}

template <int kArena>
void Exit(Player& player, MsgReader&) {
  if (ArenaSquad* squad = SquadOf(player, kArenas[kArena], player.role_id))
    Drop(player, *squad, player.role_id);
}

// Now and then somebody wants to join a team with room in it; whoever has stayed long looks for another.
void Live(Player& player, double elapsed) {
  constexpr Company kUsual{.next = 20};
  Company& company = player.Get<Company>();
  const bool is_next = (company.next -= elapsed) <= 0, leaves = (company.leaves -= elapsed) <= 0;
  if (is_next) company.next = kUsual.next;
  if (leaves) company.leaves = kUsual.leaves;
  for (const ArenaKind& arena : kArenas) {
    ArenaSquad* squad = is_next || leaves ? SquadOf(player, arena, player.role_id) : nullptr;
    if (!squad || squad->members[0] != player.role_id) continue;
    for (Person* who : People::All(player)) {
      if (!who->is_townsman) continue;
      const ArenaSquad* theirs = SquadOf(player, arena, who->id);
      if (leaves && theirs == squad) {
        Drop(player, *squad, who->id);
        break;
      }
      if (!leaves && !theirs && squad->asked.empty() && int(squad->members.size()) < squad->size) {
        Ask(player, *squad, *who);
        break;
      }
    }
  }
}

template <int kArena>
void TellMine(Player& player, MsgReader&) {
  const ArenaKind& arena = kArenas[kArena];
  TellTeam(player, arena, People::Me(player), SquadOf(player, arena, player.role_id));
}

const Answers answers = Answers(ProtocolIDConst::CrossServer)
                            .On(17, &Create<0>)
                            .On(18, [](Player& player, MsgReader&) { TellAll(player, kArenas[0]); })
                            .On(19, &AskToJoin<0>)
                            .On(20, ByLeader<0>([](Player& player, ArenaSquad& squad, MsgReader& in) {
                                  const int64_t id = in.UInt();
                                  Answer(player, squad, id, in.Char());
                                }))
                            .On(21, ByLeader<0>(&TakeAll))
                            .On(22, ByLeader<0>(&Dismiss))
                            .On(23, &TellMine<0>)
                            .On(24, [](Player& player, MsgReader&) { TellApplies(player, kArenas[0]); })
                            .On(25, ByLeader<0>(&Kick))
                            .On(26, &Exit<0>)
                            .On(65, &Create<1>)
                            .On(66, &TellMine<1>)
                            .On(67, [](Player& player, MsgReader&) { TellAll(player, kArenas[1]); })
                            .On(68, ByLeader<1>(&Dismiss))
                            .On(69, &AskToJoin<1>)
                            .On(70, ByLeader<1>([](Player& player, ArenaSquad& squad, MsgReader& in) {
                                  const int answer = in.Char();
                                  Answer(player, squad, in.UInt(), answer);
                                }))
                            .On(71, &Exit<1>)
                            .On(72, ByLeader<1>(&Kick))
                            .On(73, [](Player& player, MsgReader&) { TellApplies(player, kArenas[1]); })
                            .On(74, ByLeader<1>(&TakeAll))
                            .Empty("CrossMatch3V3#Team#MyTeam")  // until the player founds one
                            .Empty("Cross5V5#Team#MyTeam")
                            .Empty("CrossMatchTeamApply")
                            .Empty("Cross5V5TeamApply")
                            .Live(&Live);

}  // namespace

ArenaSquad* ArenaSquad::Find(Player& player, int64_t role_id, int size) {
  return SquadOf(player, kArenas[size == kFive], role_id);
}

std::vector<ArenaSquad*> ArenaSquad::All(Player& player, int size) {
  std::vector<ArenaSquad*> all;
  for (ArenaSquad& squad : AllOf(player, kArenas[size == kFive])) all.push_back(&squad);
  return all;
}

void ArenaSquad::Tell(Player& player) const {
  player.As(ProtocolIDConst::CrossServer, [&] {
    for (int64_t id : members)
      if (const Person* who = People::Find(player, id)) TellTeam(player, ArenaOf(*this), *who, this);
  });
}
