// Guilds at the local server. Members have the id and the name of their guild (People::InGuild); the rest is here. The guild of the
// townsfolk accepts every role, and one of the other townsfolk applies to each new guild.
#include "core/require.h"
#include "game/guild/commands.h"
#include "game/guild/guild_msg.h"
#include "game/guild/types.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/guild_names.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

// Plain numbers, as positions are compared with GetPosition and also used as bit numbers in
// Appoint.
constexpr int kMember = int(SOCIAL_MASK_DEF::GUILD_COMMON), kLeader = int(SOCIAL_MASK_DEF::GUILD_LEADER);

struct Guild {
  std::vector<ItemPtr> store;
  std::set<int64_t> asked;  // role ids of open applications
};
struct Guilds {
  // Guild 1 is there from the start and made begins at 1, so the first guild founded by a player
  // gets 2. The counter only grows, so the id of a guild that is gone is not given out again.
  std::map<int64_t, Guild> all{{1, {}}};  // 1: of the townsfolk
  int64_t made = 1;
};
// Whether a member is in the game and since when he is, or is not. The member list and the rule
// for impeaching both use it.
struct Presence {
  bool is_there = false;
  double since = 0;  // when the member came or went
};

int64_t GuildOf(const Person& who) { return int64_t(who.Attr(ACTOR_GUILD_ID)); }
// An unknown id would add an empty guild to the map, so callers first make sure that the guild has
// members.
Guild& GetGuild(Player& player, int64_t guild) { return player.server->Get<Guilds>().all[guild]; }

// Builds one message for everybody and sends it to the members who are in the game. It keeps the
// order of People::InGuild, whose first member is treated as the leader all through this code.
void TellMembers(Player& player, int64_t guild) {
  SCGuildMembers news;
  const auto members = People::InGuild(player, guild);
  for (Person* who : members) {
    const Presence& presence = who->Get<Presence>();
    GuildMember member{who->GetBrief()};
    member.position = who->GetPosition();
    // Townsfolk have no player who comes and goes, so they count as online at all times.
    member.is_online = who->is_townsman || presence.is_there;
    member.login_time = int64_t(presence.since);
    news.members.push_back(member);
  }
  for (Person* who : members)
    if (who->Get<Presence>().is_there) who->Send(news);
}

void TellOwn(Player& player) {
  // Does nothing for a role without a guild, whose id is 0.
  if (const int64_t guild = GuildOf(People::Me(player))) TellMembers(player, guild);
}

void TellStore(Player& player, int64_t guild) {
  SCGuildStore news;
  // The whole store is sent after each change, not just the item that moved.
  news.items = GetGuild(player, guild).store;
  for (Person* who : People::InGuild(player, guild)) who->Send(news);
}

// --- members ---

void Appoint(Person& who, int position) {
  // Covers the bits 1 to kLeader. Were kLeader 5, this would be 64 - 2 = 62, binary 111110.
  constexpr int kPositions = (2 << kLeader) - 2;  // bits of positions; the mask has others, too
  const int others = int(who.Attr(ACTOR_SOCIAL_MASK)) & ~kPositions;
  // Replaces the old position and keeps the other bits. Position 0 sets no bit, which leaves the
  // person without a position.
  who.SetAttr(ACTOR_SOCIAL_MASK, others | (position ? 1 << position : 0));
}

// The one place where somebody enters or leaves a guild; leaving is guild 0 with an empty name and
// position 0. The position is set before the guild id, so whatever reacts to the new id finds the
// right position.
void Settle(Player& player, Person& who, int64_t guild, const std::string& name, int position) {
  who.guild = name;
  Appoint(who, position);
  who.SetAttr(ACTOR_GUILD_ID, double(guild));
  if (guild && who.player) WorldEvents::TellDid(*who.player, "guild", 0, 1);
  ShowNames(player, who);
}

void Join(Player& player, Person& who, int64_t guild) {
  const auto members = People::InGuild(player, guild);
  // A guild without members does not exist, and nobody is moved out of another guild.
  if (members.empty() || GuildOf(who)) return;
  // The notice goes to the player who acts: the applicant himself, or the leader who accepts him.
  if (members.size() >= GuildLimits::kMembers) return Notice(player, "行会已满员");
  Settle(player, who, guild, members[0]->guild, kMember);
  TellMembers(player, guild);
  TellStore(player, guild);
}

void Ask(Player& player, const Person& who, int64_t guild) {
  SCGuildApply request;
  static_cast<MemberBrief&>(request) = who.GetBrief();
  // A set, so asking twice leaves one open application.
  GetGuild(player, guild).asked.insert(who.id);
  // Needs a guild with at least one member, the first being the leader.
  People::InGuild(player, guild)[0]->Send(request);
}

// If the leader has left, the next in rank leads, but one of the townsfolk only if no player is there: they never hand over. The leader gets
// the open applications.
void FollowLeader(Player& player, int64_t guild) {
  auto members = People::InGuild(player, guild);
  if (members.empty()) return;
  if (members[0]->GetPosition() != kLeader) {
    // Players go before townsfolk, and within each group the order of rank stays. From a townsman
    // as vice leader, an elite player and a common player, the elite player becomes the leader.
    std::ranges::stable_partition(members, [](const Person* who) { return !who->is_townsman; });
    Appoint(*members[0], kLeader);
  }
  // The set is emptied before the loop, because Ask puts ids into it again. Applicants who are
  // gone or have found another guild drop out here. A townsman as leader accepts the rest at once.
  for (int64_t id : std::exchange(GetGuild(player, guild).asked, {}))
    if (Person* who = People::Find(player, id); who && !GuildOf(*who))
      members[0]->is_townsman ? Join(player, *who, guild) : Ask(player, *who, guild);
}

// The last member has to empty the store before he leaves.
void Drop(Player& player, Person& who) {
  const int64_t guild = GuildOf(who);
  const bool is_last = People::InGuild(player, guild).size() == 1;
  if (is_last && !GetGuild(player, guild).store.empty())
    return Notice(player, "行会仓库中还有物品，请先取出");
  // Settle empties the name, which the notices below still need.
  const std::string name = who.guild;
  Settle(player, who, 0, "", 0);
  // Only for someone put out by another player; who leaves by himself needs no notice.
  if (who.player && who.player != &player) Notice(*who.player, "你已被请出" + name);
  // With the last member the guild goes too, together with its open applications.
  if (is_last) {
    player.server->Get<Guilds>().all.erase(guild);
    return WorldEvents::TellRenamed(player, {name, "", true});  // a new guild of this name inherits nothing
  }
  // The one who left may have been the leader, so this comes before the list is sent, which then
  // shows the new positions.
  FollowLeader(player, guild);
  TellMembers(player, guild);
}

// --- requests ---

void TellList(Player& player) {
  SCGuildList news;
  for (auto& [id, guild] : player.server->Get<Guilds>().all) {
    const auto members = People::InGuild(player, id);
    // A guild nobody is in, as guild 1 may be without townsfolk, has no name or leader to show.
    if (members.empty()) continue;
    GuildBrief brief;
    brief.id = id;
    brief.name = members[0]->guild;
    brief.leader = members[0]->name;
    brief.count = members.size();
    // Depends on who asks, so the list is built for each player separately.
    brief.asked = guild.asked.contains(player.role_id);
    news.guilds.push_back(brief);
  }
  player.Send(news);
}

void Found(Player& player, const std::string& name) {
  Person& me = People::Me(player);
  const auto people = People::All(player);
  if (GuildOf(me) || !People::IsName(name)) return;
  if (GuildNames::IsTaken(player, name)) return Notice(player, "已有同名的行会");
  // Counted up only after all checks, so a refused name uses no id.
  const int64_t guild = ++player.server->Get<Guilds>().made;
  Settle(player, me, guild, name, kLeader);
  TellMembers(player, guild);
  TellStore(player, guild);
  const auto lonely =
      std::ranges::find_if(people, [](const Person* who) { return who->is_townsman && !GuildOf(*who); });
  // If all townsfolk have a guild, nobody applies.
  if (lonely != people.end()) Ask(player, **lonely, guild);
}

void Apply(Player& player, int64_t guild) {
  Person& me = People::Me(player);
  const auto members = People::InGuild(player, guild);
  if (members.empty() || GuildOf(me)) return;
  // No application is kept here: Join lets the role in directly, or tells it that the guild is
  // full.
  if (members[0]->is_townsman) return Join(player, me, guild);
  Ask(player, me, guild);
  Notice(player, "已申请加入" + members[0]->guild);
  // Sends the list again, so that the button of this guild shows the open application.
  TellList(player);
}

void Answer(Player& player, int64_t role_id, bool yes) {
  Person& me = People::Me(player);
  Person* who = People::Find(player, role_id);
  // The order matters: erase comes last and removes the application only if a leader answers. It
  // returns 0 if there is none, so each application is answered once and nobody gets in without
  // asking.
  if (!who || me.GetPosition() != kLeader || !GetGuild(player, GuildOf(me)).asked.erase(who->id)) return;
  if (!yes && who->player) {
    Notice(*who->player, me.guild + "拒绝了你的入会申请");
    TellList(*who->player);  // he may apply again
  }
  if (!yes) return;
  // The applicant may have joined another guild while he waited. His application is already
  // removed by then.
  if (GuildOf(*who)) return Notice(player, who->name + "已经有行会了");
  Join(player, *who, GuildOf(me));
}

// Members can only leave; all else is up to the leader.
void SetPosition(Player& player, int64_t role_id, int position) {
  Person& me = People::Me(player);
  Person* who = People::Find(player, role_id);
  // Both have to be in the same guild, and there is no position above the leader's.
  if (!GuildOf(me) || !who || GuildOf(*who) != GuildOf(me) || position > kLeader) return;
  // For oneself only position 0 goes through, for others only the leader may act. A common member
  // who sends his own id with 0 passes and is dropped; with another id he is stopped.
  if (who == &me ? position : me.GetPosition() != kLeader) return;
  if (!position) return Drop(player, *who);
  // The old leader steps down before the new one is appointed, so there are never two.
  if (position == kLeader) Appoint(me, kMember);
  Appoint(*who, position);
  // The leader is already in place; this passes the open applications on to him.
  if (position == kLeader) FollowLeader(player, GuildOf(me));
  TellMembers(player, GuildOf(me));
}

void Impeach(Player& player) {
  Person& me = People::Me(player);
  if (!GuildOf(me)) return;
  Person& leader = *People::InGuild(player, GuildOf(me))[0];
  const Value rules = Cfg("GuildConfig")["global"];
  // In seconds, from the moment the leader went. The value means absence only together with the
  // check that he is not there.
  const double away = player.Get<ServerCalendar>().Now() - leader.Get<Presence>().since;
  // Paying is the last condition, as it takes the price: if any earlier one fails, nothing is
  // charged.
  if (&leader == &me || leader.IsThere() || away < rules["needLeftTime"].Num() ||
      !Pay(player, {{"type", tagAwardType::qatBindZS}, {"count", rules["ImpeachNeedZx"]}}))
    return;
  Appoint(leader, kMember);
  Appoint(me, kLeader);
  // Hands the open applications to the new leader, before everyone gets the changed list.
  FollowLeader(player, GuildOf(me));
  TellMembers(player, GuildOf(me));
}

// --- its store ---

ItemPtr TakeFrom(std::vector<ItemPtr>& store, const Series& series) {
  const auto at = std::ranges::find(store, series, &ItemDataWrapper::series);
  if (at == store.end()) return nullptr;  // another member was faster
  // Copied before erase, which makes the iterator invalid.
  const ItemPtr item = *at;
  store.erase(at);
  return item;
}

void Put(Player& player, const Series& series) {
  const int64_t guild = GuildOf(People::Me(player));
  const ItemPtr item = FindItem(player, series);
  if (!guild || !item) return;
  auto& store = GetGuild(player, guild).store;
  // All refusals come before TakeOut, so a refused item stays in the bag.
  if (item->is_bind) return Notice(player, "绑定的物品不能放入行会仓库");
  if (store.size() >= GuildLimits::kStore) return Notice(player, "行会仓库已满");
  store.push_back(TakeOut(player, item->series));
  TellStore(player, guild);
}

void Take(Player& player, const Series& series) {
  const int64_t guild = GuildOf(People::Me(player));
  const Bag& bag = player.Get<Bag>();
  if (!guild) return;
  // Checked before the item leaves the store, as it would have no place otherwise. With 40 cells,
  // 39 items pass and 40 do not.
  if (int(bag.items.size()) >= bag.cells) return Notice(player, "背包已满");
  // If the item is no longer there, nothing is given and no news is sent.
  if (const ItemPtr item = TakeFrom(GetGuild(player, guild).store, series)) {
    PutIn(player, item, 1);
    TellStore(player, guild);
  }
}

void Destroy(Player& player, const Series& series) {
  const Person& me = People::Me(player);
  // TakeFrom runs only if the role is the leader. The item it returns is kept nowhere, which is
  // what destroys it.
  if (me.GetPosition() == kLeader && TakeFrom(GetGuild(player, GuildOf(me)).store, series))
    TellStore(player, GuildOf(me));
}

// --- events ---

void ComeOrGo(Player& player, bool is_there) {
  const int64_t guild = GuildOf(People::Me(player));
  // Set first and also without a guild, since TellMembers reads it: a member who goes is shown as
  // offline and gets no message himself.
  player.Get<Presence>() = {is_there, player.Get<ServerCalendar>().Now()};
  if (!guild) return;
  if (is_there) WorldEvents::TellDid(player, "guild", 0, 1);  // maybe accepted while it was offline
  // Brings a leader who comes back the applications made in the meantime, and fills an empty
  // leadership before the list is sent.
  if (is_there) FollowLeader(player, guild);
  if (is_there) TellStore(player, guild);
  TellMembers(player, guild);
}

// Ties each command of GuildCmd to its function, and coming and going to ComeOrGo.
const Answers answers = Answers()
                            .AllowEmpty("Guild#Total#Chat")
                            .AllowEmpty("Guild#Total#Apply")
                            .Enter([](Player& player) { ComeOrGo(player, true); })
                            .Leave([](Player& player) { ComeOrGo(player, false); })
                            .On(GuildCmd::kAskList, &TellList)
                            .On(GuildCmd::kFound, &Found)
                            .On(GuildCmd::kApply, &Apply)
                            .On(GuildCmd::kAnswer, &Answer)
                            .On(GuildCmd::kSetPosition, &SetPosition)
                            .On(GuildCmd::kImpeach, &Impeach)
                            .On(GuildCmd::kPutIn, &Put)
                            .On(GuildCmd::kTakeOut, &Take)
                            .On(GuildCmd::kDestroy, &Destroy);

// Boss kills bring merits for the guild's shop, and members see each other's names and levels.
const WorldEvents members_news = WorldEvents()
                                     .Killed([](Player& player, const Kill& kill) {
                                       // Only bosses count, and a role without a guild gets no
                                       // merits.
                                       if (!kill.is_boss || !GuildOf(People::Me(player))) return;
                                       Give(player, {{"type", tagAwardType::qatHonorVaule},
                                                     {"count", Cfg("GuildConfig")["global"]["merit"]}});
                                     })
                                     .Did([](Player& player, const std::string& deed, int, int) {
                                       // Level and circle are shown in the member list, so a
                                       // change of either sends it again.
                                       if (deed == "level" || deed == "circle") TellOwn(player);
                                     })
                                     .Renamed([](Player& player, const NewName&) { TellOwn(player); })
                                     .Deleted([](Player& player, Person& who) {
                                       const int64_t guild = GuildOf(who);
                                       if (!guild) return;
                                       // Drop refuses the last member while the store has items,
                                       // which would leave a deleted role in its guild. So the
                                       // store is cleared first.
                                       if (People::InGuild(player, guild).size() == 1)
                                         GetGuild(player, guild).store.clear();  // nobody is left to empty it
                                       Drop(player, who);
                                     });

}  // namespace
