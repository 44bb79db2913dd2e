// Friends, foes and the black list at the local server. The townsfolk accept every friendship, and offer theirs now and then.
#include <set>

#include "game/friendship/types.h"
#include "net/common_reader.h"
#include "realm/calendar.h"
#include "realm/outfit.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

enum Relation { Friends, Foes, Unheard, kRelations };
constexpr double kQuiet = 400;  // seconds between two townsfolk who ask

struct Relations {
  std::set<int64_t> with[kRelations], asked;  // by role; `asked`: who waits for this one's answer
  double quiet = kQuiet;
  bool was_here = false;
  double left = 0;  // when the role went
};

int KindsOf(const Relations& relations, const Person& who) {
  int kinds = 0;
  for (int kind = 0; kind < kRelations; ++kind) kinds |= relations.with[kind].contains(who.id) << kind;
  return kinds;
}

// Both lists tell the same, but not in the same order.
void TellAll(Player& player) {
  const double now = player.Get<ServerCalendar>().Now();
  Body list;
  int count = 0;
  for (Person* who : People::All(player)) {
    const int kinds = KindsOf(player.Get<Relations>(), *who);
    if (!kinds) continue;
    ++count;
    list.Add(Body(UChar(kinds), Int(who->id), UChar(who->IsThere()), Str(who->name),
                  Int(who->Attr(ACTOR_PROF)), Int(who->Attr(CREATURE_LEVEL)), Int(0),
                  Short(who->Attr(ACTOR_CIRCLE)), Int(who->Attr(ACTOR_SEX)), Str(who->guild), Int(0),
                  Int(who->IsThere() ? 0 : now - who->Get<Relations>().left), UChar(0),
                  UChar(who->Attr(ACTOR_VIP_GRADE)), UChar(who->Get<SwornTo>().role != 0), UInt(0),
                  UChar(who->Attr(ACTOR_NOBILITY_LEVEL))));
  }
  player.Send(3, Int(count), list);
}

void Tell(Person& whom, Relation kind, const Person& who, bool added) {
  const Body about(Str(who.name), Int(who.Attr(CREATURE_LEVEL)), Int(who.Attr(ACTOR_PROF)), Int(0),
                   Short(who.Attr(ACTOR_CIRCLE)), Int(who.Attr(ACTOR_SEX)), Str(who.guild), Int(0),
                   UChar(who.Attr(ACTOR_VIP_GRADE)), UInt(0), UChar(who.Attr(ACTOR_NOBILITY_LEVEL)));
  whom.Send(2, UChar(!added), UChar(kind), RoleId(who.id), UChar(who.IsThere()), added ? about : Body());
}

void Relate(Person& one, Relation kind, Person& other) {
  if (one.Get<Relations>().with[kind].insert(other.id).second) Tell(one, kind, other, true);
}
void Part(Person& one, Relation kind, Person& other) {
  if (one.Get<Relations>().with[kind].erase(other.id)) Tell(one, kind, other, false);
}

void Befriend(Person& one, Person& other) {
  for (auto [who, whom] : {std::pair(&one, &other), std::pair(&other, &one)}) {
    Relate(*who, Friends, *whom);
    who->Get<Relations>().asked.erase(whom->id);
  }
  if (one.player) Notice(*one.player, "你与" + other.name + "成为了好友");
  if (other.player) Notice(*other.player, "你与" + one.name + "成为了好友");
}

void Ask(const Person& who, Person& whom) {
  if (!whom.player || whom.Get<Relations>().with[Unheard].contains(who.id)) return;
  whom.Get<Relations>().asked.insert(who.id);
  whom.player->Send(1, UChar(0), RoleId(who.id), Str(who.name), Int(who.Attr(ACTOR_BATTLE_POWER)),
                    Short(who.Attr(CREATURE_LEVEL)), UChar(who.Attr(ACTOR_PROF)), UChar(who.Attr(ACTOR_SEX)),
                    Str(who.guild), Short(who.Attr(ACTOR_CIRCLE)));
}

void AddOrDelete(Player& player, MsgReader& in) {
  const bool deletes = in.UChar();
  const int kind = in.UChar();
  const int64_t role_id = in.Read<RoleId>();
  const std::string name = in.Str();
  Person& me = People::Me(player);
  Person* who = role_id ? People::Find(player, role_id) : People::FindNamed(player, name);
  if (!who || kind >= kRelations) return;
  if (who == &me) return Notice(player, "不能添加自己");
  if (deletes) {
    Part(me, Relation(kind), *who);
    if (kind == Friends) Part(*who, Friends, me);
  } else if (kind != Friends) {
    Relate(me, Relation(kind), *who);  // a friend who isn't heard for a while stays one
  } else if (me.Get<Relations>().with[Friends].contains(who->id)) {
    Notice(player, "你们已经是好友了");
  } else if (!who->IsThere()) {
    Notice(player, who->name + "不在线");
  } else {
    Part(me, Unheard, *who);
    if (who->is_townsman) return Befriend(me, *who);
    Ask(me, *who);
    Notice(player, "已向" + who->name + "发出好友申请");
  }
}

void Answer(Player& player, MsgReader& in) {
  const bool yes = in.UChar();
  in.UChar();
  Person* who = People::Find(player, int64_t(in.Read<RoleId>()));
  if (who && player.Get<Relations>().asked.erase(who->id) && yes) Befriend(People::Me(player), *who);
}

// Those who know the player see who comes and goes.
void TellFriends(Player& player, bool is_there) {
  const Person& me = People::Me(player);
  for (Player* other : People::Others(player)) {
    if (const int kinds = KindsOf(other->Get<Relations>(), me))
      other->Send(8, Int(1), UChar(kinds), RoleId(me.id), Str(me.name), Int(me.Attr(ACTOR_PROF)),
                  Int(me.Attr(CREATURE_LEVEL)), Int(0), Short(me.Attr(ACTOR_CIRCLE)), Int(me.Attr(ACTOR_SEX)),
                  Str(me.guild), UChar(is_there), Int(0), Int(0), UChar(0), UChar(me.Attr(ACTOR_VIP_GRADE)),
                  UInt(0), UChar(me.Attr(ACTOR_NOBILITY_LEVEL)));
  }
}

void Live(Player& player, double elapsed) {
  Relations& mine = player.Get<Relations>();
  if ((mine.quiet -= elapsed) > 0) return;
  mine.quiet = kQuiet;
  if (!mine.asked.empty()) return;  // one waits already
  for (Person* who : People::All(player))
    if (who->is_townsman && !mine.with[Friends].contains(who->id) && !mine.asked.contains(who->id))
      return Ask(*who, People::Me(player));
}

// A new role knows somebody already, who has written, and somebody else would like to.
void Enter(Player& player) {
  Person *old = People::Find(player, "青衫客"), *fresh = People::Find(player, "紫烟");
  if (old && fresh && !std::exchange(player.Get<Relations>().was_here, true)) {
    Relate(People::Me(player), Friends, *old);
    Relate(*old, Friends, People::Me(player));
    const ServerTime now(int64_t(player.Get<ServerCalendar>().Now()));
    player.Send(9, Int(1), Int(old->id), Str(old->name), now, Int(old->Attr(CREATURE_LEVEL)),
                Int(old->Attr(ACTOR_SEX)), Int(old->Attr(ACTOR_PROF)), Str("少侠，改日一起组队闯荡山谷！"),
                Int(0), UChar(0), UChar(0));
    if (!player.server->Get<Outfit>().is_worn)
      Ask(*fresh, People::Me(player));  // who comes to play has enough to look at
  }
  for (const int64_t id : std::set(player.Get<Relations>().asked))  // and still wait for an answer
    if (const Person* who = People::Find(player, id)) Ask(*who, People::Me(player));
  TellFriends(player, true);
}

// Who has killed the player is a foe, unless both came for that.
const WorldNews news = WorldNews(ProtocolIDConst::Friend).Died([](Player& player, const std::string& killer) {
  Person* who = player.Get<Spot>().match ? nullptr : People::Find(player, killer);
  if (who && who->id != player.role_id) Relate(People::Me(player), Foes, *who);
});

const Answers answers = Answers(ProtocolIDConst::Friend)
                            .On(1, &AddOrDelete)
                            .On(2, &Answer)
                            .On(3, [](Player& player, MsgReader&) { TellAll(player); })
                            .On(5, [](Player&, MsgReader&) {})  // nobody knows where foes are
                            .Enter(&Enter)
                            .Leave([](Player& player) {
                              player.Get<Relations>().left = player.Get<ServerCalendar>().Now();
                              TellFriends(player, false);
                            })
                            .Live(&Live);

}  // namespace
