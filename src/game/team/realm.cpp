// Teams at the local server. The townsfolk accept every invitation, have a team of their own, and invite now and then.
#include <algorithm>
#include <set>

#include "core/game_math.h"
#include "core/require.h"
#include "game/shen_wei/api.h"
#include "game/team/commands.h"
#include "realm/calendar.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

// Seconds between updates of the members, and between invitations by townsfolk.
constexpr double kUpdateInterval = 2, kQuiet = 700;

// A squad is stored under its own id, and its members point back to it by Membership::team. Found,
// Join and Drop change both sides together; a change to one side alone would leave a member whom
// SquadOf can't place.
struct Squad {
  int64_t id = 0, leader = 0;
  std::vector<int64_t> members;
};
// `made` only grows, so the first id is 1, 0 stays free for "no team", and the id of an erased
// squad doesn't come back. A map keeps references to a squad valid while others are added or
// erased.
struct Squads {
  std::map<int64_t, Squad> all;
  int64_t made = 0;
};
struct Membership {
  int64_t team = 0;                  // 0: none
  std::set<int64_t> invited, asked;  // ids of unanswered inviters and applicants
  // `look` starts at 0, so the first update in a team reports the others at once.
  double look = 0, quiet = kQuiet;
};

// `player` only leads to the server's shared squads; `who` is the person looked up. The pointer is
// null without a team, and dies when Drop removes the last member.
Squad* SquadOf(Player& player, Person& who) {
  auto& all = player.server->Get<Squads>().all;
  const auto found = all.find(who.Get<Membership>().team);
  return found == all.end() ? nullptr : &found->second;
}

// --- prayers ---

struct Prayers {
  static constexpr int kEachDay = 3;  // of the first two kinds
  // The third kind starts with one prayer and is not refilled by the day: Update adds to it for
  // time online.
  int level = 0, left[3] = {kEachDay, kEachDay, 1};
  int64_t value = 0, total = 0;
  double online = 0, day = 0;
};
Value PrayCfg() { return Cfg("TeamLigntingCfg"); }

// Prayers of this kind that are left today: none once the value is enough for the top level.
int CountLeft(const Prayers& mine, int kind) {
  // The table counts from 1, so the row at Count() is the last. Kinds count from 1 too, but `left`
  // from 0: kind 3 is left[2].
  const Value levels = PrayCfg()["upLignt"];
  return mine.total < levels[levels.Count()].Int() ? mine.left[kind - 1] : 0;
}

void TellPrayers(Player& player) {
  // The counts go through CountLeft, so at the top level the client is told 0 while `left` keeps
  // its numbers.
  const Prayers& mine = player.Get<Prayers>();
  player.Send(TeamCmd::kPrayers, TeamCmd::Prayers{Char(mine.level),
                                                  Int(mine.value),
                                                  Int(mine.total),
                                                  {Char(CountLeft(mine, 1)), Char(CountLeft(mine, 2)),
                                                   Char(CountLeft(mine, 3))}});
}

void BeginDay(Player& player) {
  Prayers& mine = player.Get<Prayers>();
  // Refilled, not added to: one prayer left over becomes three, not four.
  if (player.Get<ServerCalendar>().IsNewDay(mine.day)) mine.left[0] = mine.left[1] = Prayers::kEachDay;
  TellPrayers(player);
}

void Pray(Player& player, int kind) {
  Prayers& mine = player.Get<Prayers>();
  // The kind comes from the client and must be in range before CountLeft uses it as an index.
  if (kind < 1 || kind > 3 || CountLeft(mine, kind) <= 0) return;
  const Value row = PrayCfg()["lightList"][kind];
  // Paying is the last check because it takes the price; a failed payment leaves the count and the
  // values as they were. A row without a price is free.
  if (row["consume"] && !Pay(player, row["consume"][1])) return;
  --mine.left[kind - 1];
  mine.value += row["addValue"].Int();
  mine.total += row["addValue"].Int();
  TellPrayers(player);
}

void Rise(Player& player) {
  Prayers& mine = player.Get<Prayers>();
  // There is no row after the top level, which ends the climb. The total is compared but not
  // spent, so the thresholds count everything gained so far, and one request raises one level.
  const Value need = PrayCfg()["upLignt"][mine.level + 1];
  if (!need || mine.total < need.Int()) return;
  SetLineAttrs(player, "TeamSworn", Cfg("LightProp")["props"][++mine.level]);
  TellPrayers(player);
}

// --- members ---

TeamCmd::Member Describe(Person& who) {
  TeamCmd::Member member;
  // Assigns only the base part of the member; the fields beyond the brief are filled in below.
  static_cast<MemberBrief&>(member) = who.GetBrief();
  member.maxHP = who.Attr(CREATURE_MAX_HP_L);
  member.curHP = who.Attr(CREATURE_HP_L);
  member.sworn = who.Get<Prayers>().total;
  member.nobility = who.Attr(ACTOR_NOBILITY_LEVEL);
  return member;
}

template <class F>
void Each(Player& player, const Squad& squad, F call) {
  // Goes through a copy of the ids, because `call` may change the squad: Dismiss drops members in
  // this loop, and the last Drop erases the squad itself. Ids that People doesn't find are
  // skipped.
  for (int64_t id : std::vector(squad.members))
    if (Person* who = People::Find(player, id)) call(*who);
}

// Without a squad the message has no members, leader 0 and team 0, which tells the client that it
// has no team.
void TellTeam(Player& asked, Person& whom) {
  const Squad* squad = SquadOf(asked, whom);
  List<TeamCmd::Member> members;
  if (squad) Each(asked, *squad, [&](Person& who) { members.Push(Describe(who)); });
  whom.Send(TeamCmd::kInfo, members, squad ? squad->leader : 0, squad ? squad->id : 0);
}
// Also sets the attributes that the chat, the scene and other players read.
void SetTeam(Person& who, int64_t team) {
  constexpr int kHasOne = 1 << int(SOCIAL_MASK_DEF::TEAM_MEMBER);
  who.Get<Membership>().team = team;
  // Clears the team bit and sets it again if needed, so the other bits of the mask survive.
  who.SetAttr(ACTOR_SOCIAL_MASK, (int(who.Attr(ACTOR_SOCIAL_MASK)) & ~kHasOne) | (team ? kHasOne : 0));
  if (!who.is_townsman) who.SetAttr(ACTOR_TEAM_ID, double(team));
}
// Sends the full list to each member, so a team of ten costs ten messages of ten descriptions.
void TellAll(Player& player, const Squad& squad) {
  Each(player, squad, [&](Person& who) { TellTeam(player, who); });
}

// The leader must have no squad yet, or the old one would go on listing them. Nothing is sent from
// here: callers follow up with TellAll or with Join, which does it.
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
  if (SquadOf(player, who)) return;
  // The notice goes to the acting player, who may be the leader accepting someone and not the one
  // who joins.
  if (squad.members.size() >= TeamCmd::kMostMembers) return Notice(player, "队伍已满");
  squad.members.push_back(who.id);
  // Must come before TellAll, which finds the squad to describe through each member's own
  // Membership.
  SetTeam(who, squad.id);
  TellAll(player, squad);
}

void Drop(Player& player, Person& who) {
  Squad* squad = SquadOf(player, who);
  if (!squad) return;
  // The one who goes is taken out first and told separately, since the loop over the remaining
  // members no longer reaches them.
  SetTeam(who, 0);
  std::erase(squad->members, who.id);
  who.Send(TeamCmd::kLeft, who.id);
  Each(player, *squad, [&](Person& other) { other.Send(TeamCmd::kLeft, who.id); });
  // Erasing destroys `*squad`, so nothing below may run after it.
  if (squad->members.empty()) return void(player.server->Get<Squads>().all.erase(squad->id));
  if (squad->leader != who.id) return;
  const auto next = std::ranges::find_if(  // townsfolk never hand over
      squad->members, [&](int64_t id) { return !People::Find(player, id)->is_townsman; });
  // A player is preferred as the new leader; if only townsfolk remain, the one longest in the list
  // leads.
  squad->leader = next == squad->members.end() ? squad->members.front() : *next;
  Each(player, *squad, [&](Person& other) { other.Send(TeamCmd::kLeader, squad->leader); });
}

// --- requests ---

void Invite(Player& player, const std::string& name) {
  Person* who = People::FindNamed(player, name);
  Person& me = People::Me(player);
  if (!who || who == &me) return;
  if (!who->IsThere()) return Notice(player, who->name + "不在线");
  if (SquadOf(player, *who)) return Notice(player, who->name + "已有队伍");
  // The team is founded before the answer is known, and it stays even if the invitation is
  // refused.
  if (!SquadOf(player, me)) TellAll(player, Found(player, me));
  if (who->is_townsman) return Join(player, *SquadOf(player, me), *who);
  // Remembered so that AnswerInvite can tell a real invitation from a made-up one. Inviting again
  // adds no second entry.
  who->Get<Membership>().invited.insert(me.id);
  who->Send(TeamCmd::kInvited, me.GetBrief());
  Notice(player, "已邀请" + who->name + "加入队伍");
}

// `name` is that of the invitation; the inviter may have another one by now.
void AnswerInvite(Player& player, const std::string& name, bool yes, bool) {
  Person* who = yes ? People::FindNamed(player, name) : People::Find(player, name);
  // erase returns 0 if that person never invited the player, and the answer is then ignored. It
  // also uses the invitation up, whatever the answer is.
  if (!who || !player.Get<Membership>().invited.erase(who->id)) return;
  if (!yes && who->player) Notice(*who->player, player.name + "拒绝了你的组队邀请");
  if (!yes || SquadOf(player, People::Me(player))) return;
  Squad* squad = SquadOf(player, *who);
  // The inviter may have left the team since; a new one is then founded with the inviter as its
  // leader.
  Join(player, squad ? *squad : Found(player, *who), People::Me(player));
}

void Apply(Player& player, const std::string& name) {
  Person* who = People::FindNamed(player, name);
  Squad* squad = who ? SquadOf(player, *who) : nullptr;
  if (!squad || SquadOf(player, People::Me(player))) return;
  if (squad->members.size() >= TeamCmd::kMostMembers) return Notice(player, "队伍已满");
  Person& leader = *People::Find(player, squad->leader);
  // Townsfolk who lead take applicants at once. Other leaders get a request, kept in their own
  // `asked` until AnswerApply.
  if (leader.is_townsman) return Join(player, *squad, People::Me(player));
  leader.Get<Membership>().asked.insert(player.role_id);
  leader.Send(TeamCmd::kApplied, People::Me(player).GetBrief());
  Notice(player, "已申请加入" + leader.name + "的队伍");
}

void AnswerApply(Player& player, int64_t role_id, bool yes) {
  Person* who = People::Find(player, role_id);
  Squad* squad = SquadOf(player, People::Me(player));
  if (!who || !player.Get<Membership>().asked.erase(who->id)) return;
  if (!yes && who->player) Notice(*who->player, player.name + "拒绝了你的入队申请");
  // The lead may have passed on since the application; it is then used up without anyone joining.
  if (yes && squad && squad->leader == player.role_id) Join(player, *squad, *who);
}

// Answers a request about a member that only the leader may make.
template <class F>
auto ByLeader(F call) {
  // Wraps `call` so that it runs only if the asker leads a squad and `who` belongs to that same
  // squad. Other requests are dropped silently.
  return [call](Player& player, Person& who) {
    Squad* squad = SquadOf(player, People::Me(player));
    if (squad && squad->leader == player.role_id && SquadOf(player, who) == squad) call(player, *squad, who);
  };
}

void Dismiss(Player& player) {
  const Squad* squad = SquadOf(player, People::Me(player));
  // When the leader is dropped before others, Drop passes the lead on while the loop continues.
  // The last Drop erases the squad, so `squad` must not be used afterwards.
  if (squad && squad->leader == player.role_id) Each(player, *squad, [&](Person& who) { Drop(player, who); });
}

void TellNearby(Player& player) {
  auto& squads = player.server->Get<Squads>();
  Person *one = People::Find(player, "青衫客"), *other = People::Find(player, "白衣");
  // Founds the team of the townsfolk when no squad exists at all, so that the list has something
  // to show.
  if (squads.all.empty() && one && other) Join(player, Found(player, *one), *other);
  List<Lot<TeamInfo>> teams;
  for (const auto& [id, squad] : squads.all) {
    if (id == player.Get<Membership>().team) continue;
    Lot<TeamInfo> members;
    Each(player, squad, [&](Person& who) {
      members.Push({UChar(who.id == squad.leader), who.name, Short(who.Attr(CREATURE_LEVEL)),
                    UChar(who.Attr(ACTOR_PROF)), Short(0), UChar(who.Attr(ACTOR_SEX)), UChar(who.IsThere()),
                    RoleId(who.id)});
    });
    teams.Push(members);
  }
  player.Send(TeamCmd::kNearby, teams);
}

void ThrowDice(Player& player) {
  // Rolled once at the server, so all members see the same points. Without a team the roll is told
  // to nobody.
  const int points = GameMath::Rand(1, 100);
  if (const Squad* squad = SquadOf(player, People::Me(player)))
    Each(player, *squad, [&](Person& who) { who.Send(TeamCmd::kDice, points, player.name); });
}

// --- updates ---

// Members see each other's life and place.
void TellOthers(Player& player, const Squad& squad) {
  Each(player, squad, [&](Person& who) {
    // Townsfolk have no player and are left out, as is the player. Only `player` is told here;
    // other members learn the same in their own updates.
    if (!who.player || who.player == &player) return;
    player.Send(TeamCmd::kMember, Describe(who));
    const Spot& at = who.Get<Spot>();
    player.Send(TeamCmd::kPlace, who.id, at.scene_id, at.at.x, at.at.y, 0);
  });
}

void Update(Player& player, double elapsed) {
  Membership& mine = player.Get<Membership>();
  Squad* squad = SquadOf(player, People::Me(player));
  // The countdown runs only with a squad, since && stops before the subtraction.
  if (squad && (mine.look -= elapsed) <= 0) {
    mine.look = kUpdateInterval;
    TellOthers(player, *squad);
  }
  Prayers& prayers = player.Get<Prayers>();
  const Value online = PrayCfg()["lightList"][3];
  // The clock restarts at 0 after each full span, even when the count is already at its cap.
  // Nothing is sent: the client asks again by itself, see TeamCC::CheckTimer.
  if ((prayers.online += elapsed) >= online["perSec"].Num()) {
    prayers.online = 0;
    prayers.left[2] = std::min(prayers.left[2] + 1, int(PrayCfg()["maxTimes"].Int()));
  }
  // In a squad the quiet time stands still. Otherwise one townsman at most invites when it runs
  // out, the first whose invitation isn't still open.
  if (squad || (mine.quiet -= elapsed) > 0) return;
  mine.quiet = kQuiet;
  for (Person* who : People::All(player))
    if (who->is_townsman && mine.invited.insert(who->id).second)
      return player.Send(TeamCmd::kInvited, who->GetBrief());
}

// Sends the unanswered applications, or without a team the invitations.
void Enter(Player& player) {
  const Membership& mine = player.Get<Membership>();
  const Squad* squad = SquadOf(player, People::Me(player));
  // Applications concern only the leader, so other members are sent nothing on entering.
  if (squad && squad->leader != player.role_id) return;
  for (const int64_t id : squad ? mine.asked : mine.invited)
    if (Person* who = People::Find(player, id); who && (!squad || !SquadOf(player, *who)))
      player.Send(squad ? TeamCmd::kApplied : TeamCmd::kInvited, who->GetBrief());
}

// An offline member stays in the team: it may only have lost the connection.
void Leave(Player& player) {
  if (const Squad* squad = SquadOf(player, People::Me(player)))
    Each(player, *squad, [&](Person& who) {
      // The squad itself isn't changed; the others just mark the member as offline.
      if (who.player != &player) who.Send(TeamCmd::kOffline, player.role_id);
    });
}

const Answers answers =
    Answers()
        .AllowEmpty("Team#Apply")
        .AllowEmpty("Team#Invite")
        .AllowEmpty("Team#Chat")
        .On(TeamCmd::kInvite, &Invite)
        .On(TeamCmd::kLeave, [](Player& player) { Drop(player, People::Me(player)); })
        .On(TeamCmd::kApply, &Apply)
        .On(TeamCmd::kSetLeader, ByLeader([](Player& player, Squad& squad, Person& who) {
              // Sends the whole list instead of kLeader; the client takes the new leader from it.
              squad.leader = who.id;
              TellAll(player, squad);
            }))
        .On(TeamCmd::kExpel, ByLeader([](Player& player, Squad&, Person& who) { Drop(player, who); }))
        .On(TeamCmd::kDismiss, &Dismiss)
        .On(TeamCmd::kAnswerApply, &AnswerApply)
        .On(TeamCmd::kAnswerInvite, &AnswerInvite)
        .On(TeamCmd::kFound,
            [](Player& player) {
              if (!SquadOf(player, People::Me(player))) TellAll(player, Found(player, People::Me(player)));
            })
        .On(TeamCmd::kAskNearby, &TellNearby)
        .On(TeamCmd::kAsk, [](Player& player) { TellTeam(player, People::Me(player)); })
        .On(TeamCmd::kPray, &Pray)
        .On(TeamCmd::kRaise, &Rise)
        .On(TeamCmd::kAskPrayers, &TellPrayers)
        .On(TeamCmd::kThrowDice, &ThrowDice)
        .On(TeamCmd::kFollowCall, [](Player&, int, int) {})  // townsfolk don't call
        .Day(&BeginDay)
        .Enter(&Enter)
        .Leave(&Leave)
        .Update(&Update);

// Drop and Apply use what People::Find returns for a member without a check, so a deleted person
// must leave the squad.
const WorldEvents news = WorldEvents().Deleted(&Drop);

const ShenWeiMeasure prestige{ShenWeiQuest::Sworn,
                              [](Player& player, int64_t) { return player.Get<Prayers>().level; }};

}  // namespace
