// All roles of the local server, online or not, and the townsfolk, whom the server plays.
//
//   if (Person* who = People::Find(player, name)) who->Send(kSaid, player.name, text);
//   for (Player* other : People::Others(player)) other->Send(kSaid, player.name, text);
//   People::Find(player, role_id)->Get<Mails>().push_back(mail);  // even if offline
//   if (squad.IsFull()) return Notice(player, "队伍已满");
#pragma once
#include "net/common_reader.h"
#include "realm/answers.h"

struct Person {
  int64_t id = 0;
  std::string name, guild;
  Player* player = nullptr;  // null if offline, and for townsfolk
  bool is_townsman = false;  // always online; played by the server
  bool is_made_up = false;   // for a match: only found by its id
  std::shared_ptr<Memory> memory = std::make_shared<Memory>();
  std::map<int, double> attrs;  // by OBJ_ATTR; while offline, as when it left

  bool IsThere() const { return player || is_townsman; }
  double Attr(int key) const;
  void SetAttr(int key, double value);  // even if offline
  int GetPosition() const;              // SOCIAL_MASK_DEF in its guild; 0: none
  MemberBrief GetBrief() const;         // as teams and guilds send it
  // Player::Send, if it is online.
  template <class... A>
  void Send(const A&... message) const {
    if (player) player->Send(message...);
  }
  // A feature's data about this role, the same as player->Get<T>().
  template <class T>
  T& Get() {
    return memory->Get<T>();
  }
};

namespace People {
Person& Me(Player& player);
Person* Find(Server& server, int64_t id);  // null: not found
Person* Find(Server& server, const std::string& name);
Person* FindNamed(Player& player, const std::string& name);   // tells the player if there is none
std::vector<Player*> InGame(Server& server);                  // all online players
std::vector<Player*> Others(Player& player);                  // without this one
std::vector<Person*> All(Server& server);                     // also offline ones and townsfolk
std::vector<Person*> InGuild(Server& server, int64_t guild);  // by ACTOR_GUILD_ID, the leader first
bool IsName(const std::string& name);                         // allowed for a role or a guild
Person& Add(Server& server, int server_id, const std::string& name);
void Remove(Server& server, int64_t id);
}  // namespace People

void Notice(Player& player, const std::string& text);  // short notice, such as why something is refused
void Warn(Player& player, const std::string& text);    // in the middle of the screen; "": hides the last one
