/*
 * Keeps every person in one map by id, held in the server's memory: townsfolk made at the start,
 * and roles that are added and removed later. Lookups by name, guild or presence all filter the
 * list that All gives, while a lookup by id reads the map itself. A Person reads and writes the
 * live attributes while its player is set, and its own stored ones otherwise. Notices to a player
 * are sent from here too.
 */
#include "realm/people.h"

#include "engine/text/utf8.h"
#include "net/messages/system_9.h"
#include "realm/refusal.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

struct Everybody {
  // A std::map, as callers hold pointers to its entries: adding others doesn't move them.
  std::map<int64_t, Person> all;
  std::map<std::string, int64_t> renamed;  // ids by earlier names, which old chat lines still have
  int made = 0;
  Person nobody;  // for players without a role, as in tests: others never find them

  Everybody() {
    // Townsfolk get 901 and up, below the ids that Add makes for server 1 and later.
    int id = 900;
    constexpr int kLeader = 1 << int(SOCIAL_MASK_DEF::GUILD_LEADER),
                  kElder = 1 << int(SOCIAL_MASK_DEF::GUILD_ELDERS);
    constexpr int kLevel = 150, kCircle = 11, kPower = 3000000;  // as after some days in the game
    const struct {
      const char *name, *guild;
      int look, mask;
    } townsfolk[] = {{"青衫客", "听雨阁", 1, kLeader},
                     {"白衣", "听雨阁", 2, kElder},
                     {"紫烟", "", 3, 0},
                     {"过客", "", 4, 0},
                     {"独行侠", "", 3, 0}};
    for (const auto& who : townsfolk) {
      Person& person = all[++id];
      person.id = id;
      person.name = who.name;
      person.guild = who.guild;
      person.is_townsman = true;
      // All looks derive from one number: look 4 gives profession 1, sex 0 and swing level 80.
      person.attrs = {{ENTITY_ID, id},
                      {ENTITY_MODEL_ID, who.look},
                      {ACTOR_WEAPON_APPEARANCE, who.look},
                      {ACTOR_PROF, 1 + (who.look - 1) % 3},
                      {ACTOR_SEX, who.look % 2},
                      {CREATURE_LEVEL, kLevel},
                      {ACTOR_CIRCLE, kCircle},
                      {ACTOR_GUILD_ID, person.guild.empty() ? 0 : 1},
                      {ACTOR_SOCIAL_MASK, who.mask},
                      {ACTOR_BATTLE_POWER, kPower},
                      {ACTOR_SWING_LEVEL, 40 + 10 * who.look},
                      {ACTOR_WING_APPEARANCE, who.look},
                      {CREATURE_HP_L, 20000},
                      {CREATURE_MAX_HP_L, 20000}};
    }
  }
};

}  // namespace

// An attribute that was never set reads as 0.
double Person::Attr(int key) const {
  const auto& now = player ? player->attrs : attrs;
  const auto found = now.find(key);
  return found == now.end() ? 0 : found->second;
}

void Person::SetAttr(int key, double value) {
  player ? player->SetAttr(key, value) : void(attrs[key] = value);
}

// Goes down from the leader's bit to the highest one set, so a person with several positions has
// the top one. Bit 0 isn't tested: 0 is what remains when no other is set.
int Person::GetPosition() const {
  int position = int(SOCIAL_MASK_DEF::GUILD_LEADER);
  while (position && !(int64_t(Attr(ACTOR_SOCIAL_MASK)) >> position & 1)) --position;
  return position;
}

MemberBrief Person::GetBrief() const {
  MemberBrief brief;
  brief.role_id = id;
  brief.name = name;
  brief.level = Attr(CREATURE_LEVEL);
  brief.prof = Attr(ACTOR_PROF);
  brief.sex = Attr(ACTOR_SEX);
  brief.guild_name = guild;
  brief.is_online = IsThere();
  brief.capacity = Attr(ACTOR_BATTLE_POWER);
  brief.circle = Attr(ACTOR_CIRCLE);
  return brief;
}

// A player with a role id must have its entry in the map already. Those without one share a single
// Person, which each call binds to its caller, so don't keep that reference.
Person& People::Me(Player& player) {
  if (player.role_id) return *Find(player, player.role_id);
  Person& nobody = player.server->Get<Everybody>().nobody;
  nobody.memory = player.role;
  nobody.player = &player;
  return nobody;
}

Person* People::Find(Server& server, int64_t id) {
  Everybody& everybody = server.Get<Everybody>();
  const auto found = everybody.all.find(id);
  return found == everybody.all.end() ? nullptr : &found->second;
}

// Made-up persons are left out, unlike in the search by id.
Person* People::Find(Server& server, const std::string& name) {
  for (Person* who : All(server))
    if (who->name == name) return who;
  return nullptr;
}

// Present names go first, so whoever now bears a name is found before the one who gave it up. A
// renamed role that was since removed also ends in the notice.
Person* People::FindNamed(Player& player, const std::string& name) {
  Person* who = Find(player, name);
  const auto& renamed = player.server->Get<Everybody>().renamed;
  if (!who && renamed.contains(name)) who = Find(player, renamed.at(name));
  if (!who) Notice(player, name.empty() ? "请输入玩家名字" : "没有名叫“" + name + "”的玩家");
  return who;
}

std::vector<Player*> People::InGame(Server& server) {
  std::vector<Player*> all;
  for (Person* who : All(server))
    if (who->player) all.push_back(who->player);
  return all;
}

std::vector<Player*> People::Others(Player& player) {
  std::vector<Player*> others = InGame(player);
  std::erase(others, &player);
  return others;
}

bool People::IsName(const std::string& name) {
  constexpr int kMostLetters = 14;
  return !name.empty() && utf8FontCount(name) <= kMostLetters && name.find_first_of("\\*{} ") == name.npos;
}

std::vector<Person*> People::All(Server& server) {
  std::vector<Person*> all;
  for (auto& [id, who] : server.Get<Everybody>().all)
    if (!who.is_made_up) all.push_back(&who);
  return all;
}

// Guild 0 gives an empty list; otherwise all who have no guild would pass as members of one.
// Members of equal position stay in the order of their ids.
std::vector<Person*> People::InGuild(Server& server, int64_t guild) {
  std::vector<Person*> members = All(server);
  std::erase_if(members, [=](Person* who) { return !guild || int64_t(who->Attr(ACTOR_GUILD_ID)) != guild; });
  std::ranges::stable_sort(members, std::greater(), &Person::GetPosition);
  return members;
}

Person& People::Add(Server& server, int server_id, const std::string& name) {
  Everybody& everybody = server.Get<Everybody>();
  // The server stands above the low 20 bits, the counter in them: the third role made, on server
  // 2, gets 2097155. The counter is shared by all servers and doesn't go back on Remove, so ids
  // aren't given twice.
  const int64_t id = int64_t(server_id) << 20 | ++everybody.made;
  Person& who = everybody.all[id];
  who.id = id;
  who.name = name;
  return who;
}

// If several roles gave up the same name, the last one keeps the entry.
static const WorldEvents news = WorldEvents().Renamed([](Player& player, const NewName& name) {
  if (!name.is_guild) player.server->Get<Everybody>().renamed[name.before] = player.role_id;
});

// Ends the life of the Person: pointers to it from Find or All must not be used afterwards.
void People::Remove(Server& server, int64_t id) { server.Get<Everybody>().all.erase(id); }

static void Tell(Player& player, const std::string& text, int place) {
  SCSystemMsg news;
  news.tips_type = place;
  news.content = text;
  player.Send(news);
}

// Unlike Warn, it also marks the request's refusal as told.
void Notice(Player& player, const std::string& text) {
  player.Get<Refusal>().is_told = true;
  Tell(player, text, tagTipmsgType::ttFlyTip);
}

void Warn(Player& player, const std::string& text) { Tell(player, text, tagTipmsgType::ttScreenCenter); }
