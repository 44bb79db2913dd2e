// Friends, foes and the black list at the local server. The townsfolk accept every friendship, and offer theirs now and then.
#include <set>

#include "game/chat/types.h"
#include "game/friend/commands.h"
#include "game/friendship/types.h"
#include "realm/calendar.h"
#include "realm/outfit.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

// Each value is an index of `with` and also a bit number in the masks sent to the client, so the
// order is part of the protocol.
enum Relation { Friends, Foes, Unheard, kRelations };
constexpr double kQuiet = 400;  // seconds between two requests by townsfolk

// Kept for each person, townsfolk included. The sets are one-sided: who is in mine need not have
// me in his, except that Befriend() and AddOrDelete() change friendships on both sides.
struct Relations {
  std::set<int64_t> with[kRelations], asked;  // role ids; `asked`: with an open request
  double quiet = kQuiet;
  bool was_here = false;
  double left = 0;  // when the role went
};

// Returns one bit for each list that holds `who`: a friend who is also on the black list gives 1 |
// 4 = 5, a stranger 0.
int KindsOf(const Relations& relations, const Person& who) {
  int kinds = 0;
  for (int kind = 0; kind < kRelations; ++kind) kinds |= relations.with[kind].contains(who.id) << kind;
  return kinds;
}

// Fills the fields that Known, Change and Seen have in common. `is_there` is passed in because a
// role that is just leaving has to be described as gone.
template <class T>
T Describe(const Person& who, bool is_there) {
  T told;
  told.role_id = who.id;
  told.is_online = is_there;
  told.name = who.name;
  told.prof = who.Attr(ACTOR_PROF);
  told.level = who.Attr(CREATURE_LEVEL);
  told.circle = who.Attr(ACTOR_CIRCLE);
  told.sex = who.Attr(ACTOR_SEX);
  told.guild = who.guild;
  told.vip = who.Attr(ACTOR_VIP_GRADE);
  told.nobility = who.Attr(ACTOR_NOBILITY_LEVEL);
  return told;
}

// Sends everybody who is on at least one list, once, with all his kinds in one mask. An empty list
// is sent too.
void TellAll(Player& player) {
  const double now = player.Get<ServerCalendar>().Now();
  List<FriendCmd::Known> all;
  for (Person* who : People::All(player)) {
    const int kinds = KindsOf(player.Get<Relations>(), *who);
    if (!kinds) continue;
    auto told = Describe<FriendCmd::Known>(*who, who->IsThere());
    told.kinds = kinds;
    // Seconds since the other left, from the time that his own Leave handler noted.
    if (!who->IsThere()) told.away = now - who->Get<Relations>().left;
    told.is_sworn = who->Get<SwornTo>().role != 0;
    all.Push(told);
  }
  player.Send(FriendCmd::kAll, all);
}

void Tell(Person& whom, Relation kind, const Person& who, bool added) {
  auto change = Describe<FriendCmd::Change>(who, who.IsThere());
  // The protocol counts the other way: 0 is added, 1 is removed.
  change.operation = !added;
  change.kind = kind;
  whom.Send(FriendCmd::kChanged, change);
}

// One-sided, and silent if the entry exists already: insert() reports whether it was new. Part()
// does the same for removal.
void Relate(Person& one, Relation kind, Person& other) {
  if (one.Get<Relations>().with[kind].insert(other.id).second) Tell(one, kind, other, true);
}
void Part(Person& one, Relation kind, Person& other) {
  if (one.Get<Relations>().with[kind].erase(other.id)) Tell(one, kind, other, false);
}

// Enters the friendship on both sides and drops open requests in both directions, so that two who
// have asked each other are not asked again.
void Befriend(Person& one, Person& other) {
  for (auto [who, whom] : {std::pair(&one, &other), std::pair(&other, &one)}) {
    Relate(*who, Friends, *whom);
    who->Get<Relations>().asked.erase(whom->id);
  }
  if (one.player) Notice(*one.player, "你与" + other.name + "成为了好友");
  if (other.player) Notice(*other.player, "你与" + one.name + "成为了好友");
}

// Does nothing for townsfolk, who have no client, or if the receiver has `who` on the black list.
// Asking twice sends the message again but stores one request, which Enter() relies on.
void Ask(const Person& who, Person& whom) {
  if (!whom.player || whom.Get<Relations>().with[Unheard].contains(who.id)) return;
  whom.Get<Relations>().asked.insert(who.id);
  whom.Send(FriendCmd::kApplied,
            FriendCmd::Applicant{UChar(0), RoleId(who.id), who.name, Int(who.Attr(ACTOR_BATTLE_POWER)),
                                 Short(who.Attr(CREATURE_LEVEL)), UChar(who.Attr(ACTOR_PROF)),
                                 UChar(who.Attr(ACTOR_SEX)), who.guild, Short(who.Attr(ACTOR_CIRCLE))});
}

void AddOrDelete(Player& player, int deletes, int kind, int64_t role_id, const std::string& name, int) {
  Person& me = People::Me(player);
  Person* who = role_id ? People::Find(player, role_id) : People::FindNamed(player, name);
  // `kind` comes from the client and becomes an index of `with`, hence the upper limit.
  if (!who || kind >= kRelations) return;
  if (who == &me) return Notice(player, "不能添加自己");
  if (deletes) {
    Part(me, Relation(kind), *who);
    // A friendship ends for both. Foes and the black list are the role's own affair, and the other
    // side is not told.
    if (kind == Friends) Part(*who, Friends, me);
  } else if (kind != Friends) {
    Relate(me, Relation(kind), *who);  // a friend on the black list stays a friend
  } else if (me.Get<Relations>().with[Friends].contains(who->id)) {
    Notice(player, "你们已经是好友了");
  } else if (!who->IsThere()) {
    Notice(player, who->name + "不在线");
  } else {
    // Asking for friendship takes the other off the role's own black list, once it is clear that
    // he is there and no friend yet.
    Part(me, Unheard, *who);
    if (who->is_townsman) return Befriend(me, *who);
    Ask(me, *who);
    Notice(player, "已向" + who->name + "发出好友申请");
  }
}

void Answer(Player& player, bool yes, int, int64_t role_id) {
  Person* who = People::Find(player, role_id);
  // The order of the conditions matters: the request is used up by a no as well as by a yes, and a
  // yes without an open request makes no friendship.
  if (who && player.Get<Relations>().asked.erase(who->id) && yes) Befriend(People::Me(player), *who);
}

// Tells players with the role on one of their lists that it has come or gone.
void TellFriends(Player& player, bool is_there) {
  // Looks into the lists of the others, not into the player's own: the news goes to those who have
  // him on a list, even if he does not have them.
  const Person& me = People::Me(player);
  for (Player* other : People::Others(player)) {
    if (const int kinds = KindsOf(other->Get<Relations>(), me)) {
      auto told = Describe<FriendCmd::Seen>(me, is_there);
      told.kinds = kinds;
      other->Send(FriendCmd::kNews, List{told});
    }
  }
}

void Update(Player& player, double elapsed) {
  Relations& mine = player.Get<Relations>();
  if ((mine.quiet -= elapsed) > 0) return;
  // The wait starts again even if nobody can ask now. With updates of 0.5 seconds the next attempt
  // comes after 800 of them.
  mine.quiet = kQuiet;
  if (!mine.asked.empty()) return;  // a request is open already
  for (Person* who : People::All(player))
    if (who->is_townsman && !mine.with[Friends].contains(who->id) && !mine.asked.contains(who->id))
      return Ask(*who, People::Me(player));
}

void SendLetters(Player& player) {
  const auto& unheard = player.Get<Relations>().with[Unheard];
  List<FriendCmd::Letter> letters;
  // The exchange empties the box, so letters are sent once. Those from the black list or from
  // people who no longer exist are dropped here for good.
  for (const auto& [from, text, time] : std::exchange(player.Get<LettersLeft>().all, {}))
    if (const Person* who = People::Find(player, from); who && !unheard.contains(from))
      letters.Push({.role_id = RoleId(who->id),
                    .name = who->name,
                    .time = ServerTime(int64_t(time)),
                    .level = Int(who->Attr(CREATURE_LEVEL)),
                    .sex = Int(who->Attr(ACTOR_SEX)),
                    .prof = Int(who->Attr(ACTOR_PROF)),
                    .text = text});
  if (letters.Count()) player.Send(FriendCmd::kLetters, letters);
}

// A new role has a friend who has written a letter, and a request for friendship.
void Enter(Player& player) {
  Person *old = People::Find(player, "青衫客"), *fresh = People::Find(player, "紫烟");
  // The exchange comes last, so `was_here` is set only where both townsfolk exist; otherwise the
  // next entry tries again. The letter below goes out with SendLetters() at the end.
  if (old && fresh && !std::exchange(player.Get<Relations>().was_here, true)) {
    Relate(People::Me(player), Friends, *old);
    Relate(*old, Friends, People::Me(player));
    player.Get<LettersLeft>().all.push_back(
        {old->id, "少侠，山谷里的妖物凶得很，多备些疗伤药。", player.Get<ServerCalendar>().Now()});
    // Not where new roles start equipped, as for players: these have enough to look at.
    if (!player.server->Get<Outfit>().is_worn) Ask(*fresh, People::Me(player));
  }
  // Loops over a copy, as Ask() inserts into the set itself. A request made just above is sent a
  // second time here; the client keeps one entry for each player.
  for (const int64_t id : std::set(player.Get<Relations>().asked))  // requests without an answer
    if (const Person* who = People::Find(player, id)) Ask(*who, People::Me(player));
  SendLetters(player);
  TellFriends(player, true);
}

// The player's killer becomes a foe, except in matches.
const WorldEvents news = WorldEvents()
                             .Died([](Player& player, const std::string& killer) {
                               Person* who =
                                   player.Get<Spot>().match ? nullptr : People::Find(player, killer);
                               // A killer whose name belongs to no person, such as a monster,
                               // leaves `who` null, and so does a match.
                               if (who && who->id != player.role_id) Relate(People::Me(player), Foes, *who);
                             })
                             .Renamed([](Player& player, const NewName&) { TellFriends(player, true); })
                             .Deleted([](Player& player, Person& who) {
                               for (Person* other : People::All(player)) {
                                 other->Get<Relations>().asked.erase(who.id);  // an open one keeps others away
                                 for (Relation kind : {Friends, Foes, Unheard}) Part(*other, kind, who);
                               }
                             });

const Answers answers =
    Answers()
        .On(FriendCmd::kChange, &AddOrDelete)
        .On(FriendCmd::kAnswer, &Answer)
        .On(FriendCmd::kAsk, &TellAll)
        .On(FriendCmd::kTrace, [](Player&, const std::string&) {})  // ignored: places of foes are unknown
        .Enter(&Enter)
        .Leave([](Player& player) {
          // TellAll() counts the time away from this moment. The `false` below is explicit, so the
          // news does not depend on whether the role still counts as present.
          player.Get<Relations>().left = player.Get<ServerCalendar>().Now();
          TellFriends(player, false);
        })
        .Update(&Update);

}  // namespace
