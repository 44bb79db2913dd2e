// Teams at the local server. The townsfolk join whoever asks, have a team of their own, and invite now and then.
#include <algorithm>
#include <set>

#include "core/game_math.h"
#include "core/require.h"
#include "game/shen_wei/api.h"
#include "realm/calendar.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr size_t kMostMembers = 10;
constexpr double kLook = 2,
                 kQuiet = 700;  // seconds between two looks at the others, and two townsfolk who invite

struct Squad {
  int64_t id = 0, leader = 0;
  std::vector<int64_t> members;
};
struct Squads {
  std::map<int64_t, Squad> all;
  int64_t made = 0;
};
struct Membership {
  int64_t team = 0;                  // 0: none
  std::set<int64_t> invited, asked;  // who waits for this one's answer
  double look = 0, quiet = kQuiet;
};

Squad* SquadOf(Player& player, Person& who) {
  auto& all = player.server->Get<Squads>().all;
  const auto found = all.find(who.Get<Membership>().team);
  return found == all.end() ? nullptr : &found->second;
}

// --- prayers ---

struct Prayers {
  static constexpr int kEachDay = 3;  // of the first two kinds
  int level = 0, left[3] = {kEachDay, kEachDay, 1};
  int64_t value = 0, total = 0;
  double online = 0, day = 0;
};
Value PrayCfg() { return Cfg("TeamLigntingCfg"); }

void TellPrayers(Player& player) {
  const Prayers& mine = player.Get<Prayers>();
  player.Send(15, Char(mine.level), Int(mine.value), Int(mine.total), Char(mine.left[0]), Char(mine.left[1]),
              Char(mine.left[2]));
}

void BeginDay(Player& player) {
  Prayers& mine = player.Get<Prayers>();
  if (player.Get<ServerCalendar>().IsNewDay(mine.day)) mine.left[0] = mine.left[1] = Prayers::kEachDay;
  TellPrayers(player);
}

void Pray(Player& player, MsgReader& in) {
  Prayers& mine = player.Get<Prayers>();
  const int kind = in.UChar();
  if (kind < 1 || kind > 3 || mine.left[kind - 1] <= 0) return;
  const Value row = PrayCfg()["lightList"][kind];
  if (row["consume"] && !Pay(player, row["consume"])) return;
  --mine.left[kind - 1];
  mine.value += row["addValue"].Int();
  mine.total += row["addValue"].Int();
  TellPrayers(player);
}

void Rise(Player& player, MsgReader&) {
  Prayers& mine = player.Get<Prayers>();
  const Value need = PrayCfg()["upLignt"][mine.level + 1];
  if (!need || mine.total < need.Int()) return;
  Gives(player, "TeamSworn", Cfg("LightProp")["props"][++mine.level]);
  TellPrayers(player);
}

// --- who belongs to whom ---

Body Member(Person& who) {
  return Body(who.GetBrief(), UInt(who.Attr(CREATURE_MAX_HP_L)), UInt(who.Attr(CREATURE_HP_L)), UInt(0),
              UInt(0), UInt(who.Get<Prayers>().total), Char(0), UChar(0));
}

template <class F>
void Each(Player& player, const Squad& squad, F call) {
  for (int64_t id : std::vector(squad.members))
    if (Person* who = People::Find(player, id)) call(*who);
}

void TellTeam(Player& asked, Person& whom) {
  const Squad* squad = SquadOf(asked, whom);
  Body members;
  if (squad) Each(asked, *squad, [&](Person& who) { members.Add(Member(who)); });
  whom.Send(1, Char(squad ? squad->members.size() : 0), members, Int(squad ? squad->leader : 0),
            Int(squad ? squad->id : 0));
}
// The chat and the scene ask the role itself, and others see that it has one.
void SetTeam(Person& who, int64_t team) {
  constexpr int kHasOne = 1 << int(SOCIAL_MASK_DEF::TEAM_MEMBER);
  who.Get<Membership>().team = team;
  who.SetAttr(ACTOR_SOCIAL_MASK, (int(who.Attr(ACTOR_SOCIAL_MASK)) & ~kHasOne) | (team ? kHasOne : 0));
  if (who.player) who.player->SetAttr(ACTOR_TEAM_ID, double(team));
}
void TellAll(Player& player, const Squad& squad) {
  Each(player, squad, [&](Person& who) { TellTeam(player, who); });
}

Squad& Found(Player& player, Person& leader) {
  Squads& squads = player.server->Get<Squads>();
  Squad& squad = squads.all[++squads.made];
  squad.id = squads.made;
  SetTeam(leader, squad.id);
  squad.leader = leader.id;
  squad.members = {leader.id};
  return squad;
}

void Join(Player& player, Squad& squad, Person& who) {
  if (SquadOf(player, who) || squad.members.size() >= kMostMembers) return;
  squad.members.push_back(who.id);
  SetTeam(who, squad.id);
  TellAll(player, squad);
}

void Drop(Player& player, Person& who) {
  Squad* squad = SquadOf(player, who);
  if (!squad) return;
  SetTeam(who, 0);
  std::erase(squad->members, who.id);
  who.Send(3, UInt(who.id));
  Each(player, *squad, [&](Person& other) { other.Send(3, UInt(who.id)); });
  if (squad->members.empty()) return void(player.server->Get<Squads>().all.erase(squad->id));
  if (squad->leader != who.id) return;
  squad->leader = squad->members.front();
  Each(player, *squad, [&](Person& other) { other.Send(4, UInt(squad->leader)); });
}

// --- what players ask ---

void Invite(Player& player, MsgReader& in) {
  Person* who = People::FindNamed(player, in.Str());
  Person& me = People::Me(player);
  if (!who || who == &me) return;
  if (!who->IsThere()) return Notice(player, who->name + "不在线");
  if (SquadOf(player, *who)) return Notice(player, who->name + "已有队伍");
  if (!SquadOf(player, me)) TellAll(player, Found(player, me));
  if (who->is_townsman) return Join(player, *SquadOf(player, me), *who);
  who->Get<Membership>().invited.insert(me.id);
  who->Send(10, me.GetBrief());
  Notice(player, "已邀请" + who->name + "加入队伍");
}

void AnswerInvite(Player& player, MsgReader& in) {
  Person* who = People::Find(player, in.Str());
  const bool yes = in.UChar();
  if (!who || !player.Get<Membership>().invited.erase(who->id) || !yes || SquadOf(player, People::Me(player)))
    return;
  Squad* squad = SquadOf(player, *who);
  Join(player, squad ? *squad : Found(player, *who), People::Me(player));
}

void Apply(Player& player, MsgReader& in) {
  Person* who = People::Find(player, in.Str());
  Squad* squad = who ? SquadOf(player, *who) : nullptr;
  if (!squad || SquadOf(player, People::Me(player))) return;
  if (squad->members.size() >= kMostMembers) return Notice(player, "队伍已满");
  Person& leader = *People::Find(player, squad->leader);
  if (leader.is_townsman) return Join(player, *squad, People::Me(player));
  leader.Get<Membership>().asked.insert(player.role_id);
  leader.Send(9, People::Me(player).GetBrief());
  Notice(player, "已申请加入" + leader.name + "的队伍");
}

void AnswerApply(Player& player, MsgReader& in) {
  Person* who = People::Find(player, in.UInt());
  Squad* squad = SquadOf(player, People::Me(player));
  if (who && player.Get<Membership>().asked.erase(who->id) && in.UChar() && squad &&
      squad->leader == player.role_id)
    Join(player, *squad, *who);
}

// What only a leader may do, with a member.
template <class F>
auto ByLeader(F call) {
  return [call](Player& player, MsgReader& in) {
    Squad* squad = SquadOf(player, People::Me(player));
    Person* who = in.Left() ? People::Find(player, in.UInt()) : &People::Me(player);
    if (squad && squad->leader == player.role_id && who && SquadOf(player, *who) == squad)
      call(player, *squad, *who);
  };
}

void TellNearby(Player& player, MsgReader&) {
  auto& squads = player.server->Get<Squads>();
  Person *one = People::Find(player, "青衫客"), *other = People::Find(player, "白衣");
  if (squads.all.empty() && one && other) Join(player, Found(player, *one), *other);
  Body teams;
  int count = 0;
  for (const auto& [id, squad] : squads.all) {
    if (id == player.Get<Membership>().team) continue;
    ++count;
    teams.Add(UChar(squad.members.size()));
    Each(player, squad, [&](Person& who) {
      teams.Add(Body(UChar(who.id == squad.leader), Str(who.name), Short(who.Attr(CREATURE_LEVEL)),
                     UChar(who.Attr(ACTOR_PROF)), Short(0), UChar(who.Attr(ACTOR_SEX)), UChar(who.IsThere()),
                     UInt(who.id)));
    });
  }
  player.Send(14, Short(count), teams);
}

void ThrowDice(Player& player, MsgReader&) {
  const int points = GameMath::Rand(1, 100);
  if (const Squad* squad = SquadOf(player, People::Me(player)))
    Each(player, *squad, [&](Person& who) { who.Send(17, Char(points), Str(player.name)); });
}

// --- what happens ---

// Members see each other's life and place.
void TellOthers(Player& player, const Squad& squad) {
  Each(player, squad, [&](Person& who) {
    if (!who.player || who.player == &player) return;
    player.Send(2, Member(who));
    const Spot& at = who.Get<Spot>();
    player.Send(12, Int(who.id), Int(at.scene_id), UShort(at.at.x), UShort(at.at.y), UChar(0));
  });
}

void Live(Player& player, double elapsed) {
  Membership& mine = player.Get<Membership>();
  Squad* squad = SquadOf(player, People::Me(player));
  if (squad && (mine.look -= elapsed) <= 0) {
    mine.look = kLook;
    TellOthers(player, *squad);
  }
  Prayers& prayers = player.Get<Prayers>();
  const Value online = PrayCfg()["lightList"][3];
  if ((prayers.online += elapsed) >= online["perSec"].Num()) {
    prayers.online = 0;
    prayers.left[2] = std::min(prayers.left[2] + 1, int(PrayCfg()["maxTimes"].Int()));
  }
  if (squad || (mine.quiet -= elapsed) > 0) return;
  mine.quiet = kQuiet;
  for (Person* who : People::All(player))
    if (who->is_townsman && mine.invited.insert(who->id).second) return player.Send(10, who->GetBrief());
}

// Who still waits for an answer.
void Enter(Player& player) {
  const Membership& mine = player.Get<Membership>();
  const Squad* squad = SquadOf(player, People::Me(player));
  for (const int64_t id : squad ? mine.asked : mine.invited)
    if (Person* who = People::Find(player, id); who && (!squad || !SquadOf(player, *who)))
      player.Send(squad ? 9 : 10, who->GetBrief());
}

// Who is away stays in the team, for a link may break.
void Leave(Player& player) {
  if (const Squad* squad = SquadOf(player, People::Me(player)))
    Each(player, *squad, [&](Person& who) {
      if (who.player != &player) who.Send(7, UInt(player.role_id));
    });
}

const Answers answers = Answers(ProtocolIDConst::Team)
                            .Empty("Team#Apply")
                            .Empty("Team#Invite")
                            .Empty("Team#Chat")
                            .On(1, &Invite)
                            .On(2, [](Player& player, MsgReader&) { Drop(player, People::Me(player)); })
                            .On(3, &Apply)
                            .On(4, ByLeader([](Player& player, Squad& squad, Person& who) {
                                  squad.leader = who.id;
                                  TellAll(player, squad);
                                }))
                            .On(5, ByLeader([](Player& player, Squad&, Person& who) { Drop(player, who); }))
                            .On(9, ByLeader([](Player& player, Squad& squad, Person&) {
                                  Each(player, squad, [&](Person& who) { Drop(player, who); });
                                }))
                            .On(10, &AnswerApply)
                            .On(11, &AnswerInvite)
                            .On(13,
                                [](Player& player, MsgReader&) {
                                  if (!SquadOf(player, People::Me(player)))
                                    TellAll(player, Found(player, People::Me(player)));
                                })
                            .On(14, &TellNearby)
                            .On(15, [](Player& player, MsgReader&) { TellTeam(player, People::Me(player)); })
                            .On(16, &Pray)
                            .On(17, &Rise)
                            .On(18, [](Player& player, MsgReader&) { TellPrayers(player); })
                            .On(19, &ThrowDice)
                            .On(20, [](Player&, MsgReader&) {})  // nobody calls
                            .Day(&BeginDay)
                            .Enter(&Enter)
                            .Leave(&Leave)
                            .Live(&Live);

const ShenWeiMeasure prestige{ShenWeiQuest::Sworn,
                              [](Player& player, int64_t) { return player.Get<Prayers>().level; }};

}  // namespace
