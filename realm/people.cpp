#include "realm/people.h"

#include "net/messages/system_9.h"

using enum OBJ_ATTR::Key;

namespace {

struct Everybody {
  std::map<int64_t, Person> all;
  int made = 0;
  Person nobody;  // who plays without a role, as tests do: others never find them

  Everybody() {
    int id = 900;
    const struct {
      const char *name, *guild;
      int look;
    } townsfolk[] = {
        {"青衫客", "听雨阁", 1}, {"白衣", "听雨阁", 2}, {"紫烟", "", 3}, {"过客", "", 4}, {"独行侠", "", 3}};
    for (const auto& who : townsfolk) {
      Person& person = all[++id];
      person.id = id;
      person.name = who.name;
      person.guild = who.guild;
      person.is_townsman = true;
      person.attrs = {{ENTITY_ID, id},
                      {ENTITY_MODEL_ID, who.look},
                      {ACTOR_WEAPON_APPEARANCE, who.look},
                      {ACTOR_PROF, 1 + (who.look - 1) % 3},
                      {ACTOR_SEX, who.look % 2},
                      {CREATURE_LEVEL, 100},
                      {ACTOR_CIRCLE, 4},
                      {ACTOR_BATTLE_POWER, 900000},
                      {ACTOR_SWING_LEVEL, 10 * who.look},
                      {ACTOR_WING_APPEARANCE, who.look},
                      {CREATURE_HP_L, 20000},
                      {CREATURE_MAX_HP_L, 20000}};
    }
  }
};

}  // namespace

double Person::Attr(int key) const {
  const auto& now = player ? player->attrs : attrs;
  const auto found = now.find(key);
  return found == now.end() ? 0 : found->second;
}

Person& People::Me(Player& player) { return *Find(player, player.role_id); }

Person* People::Find(Player& player, int64_t id) {
  Everybody& everybody = player.server->Get<Everybody>();
  if (!id && !player.role_id) {
    everybody.nobody.memory = player.role;
    everybody.nobody.player = &player;
    return &everybody.nobody;
  }
  const auto found = everybody.all.find(id);
  return found == everybody.all.end() ? nullptr : &found->second;
}

Person* People::Find(Player& player, const std::string& name) {
  for (Person* who : All(player))
    if (who->name == name) return who;
  return nullptr;
}

Person* People::FindNamed(Player& player, const std::string& name) {
  Person* who = Find(player, name);
  if (!who) Notice(player, "没有名叫“" + name + "”的玩家");
  return who;
}

std::vector<Player*> People::Others(Player& player) {
  std::vector<Player*> others;
  for (Person* who : All(player))
    if (who->player && who->player != &player) others.push_back(who->player);
  return others;
}

bool People::IsFirst(Player& player) {
  return std::ranges::none_of(Others(player), [&](Player* who) { return who->role_id < player.role_id; });
}

std::vector<Person*> People::All(Player& player) {
  std::vector<Person*> all;
  for (auto& [id, who] : player.server->Get<Everybody>().all) all.push_back(&who);
  return all;
}

Person& People::Add(Player& player, int server_id, const std::string& name) {
  Everybody& everybody = player.server->Get<Everybody>();
  const int64_t id = int64_t(server_id) << 20 | ++everybody.made;
  Person& who = everybody.all[id];
  who.id = id;
  who.name = name;
  return who;
}

void People::Remove(Player& player, int64_t id) { player.server->Get<Everybody>().all.erase(id); }

void Notice(Player& player, const std::string& text) {
  SCSystemMsg news;
  news.tips_type = tagTipmsgType::ttFlyTip;
  news.content = text;
  player.Send(news);
}
