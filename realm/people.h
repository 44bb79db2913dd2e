// Everybody who has a role at the local server, and the townsfolk, whom the server plays.
//
//   if (Person* who = People::Find(player, name)) who->Send(kSaid, player.name, text);
//   for (Player* other : People::Others(player)) other->Send(kSaid, player.name, text);
//   People::Find(player, role_id)->Get<Mails>().push_back(mail);  // it may be away
//   if (squad.IsFull()) return Notice(player, "队伍已满");
#pragma once
#include "net/common_reader.h"
#include "realm/answers.h"

struct Person {
  int64_t id = 0;
  std::string name, guild;
  Player* player = nullptr;  // while it is in the game, so none for townsfolk
  bool is_townsman = false;  // always there; does what the server makes of it
  bool is_made_up = false;   // for a match: there only for who asks for it by its id
  std::shared_ptr<Memory> memory = std::make_shared<Memory>();
  std::map<int, double> attrs;  // by OBJ_ATTR, as they were when it left

  bool IsThere() const { return player || is_townsman; }
  double Attr(int key) const;
  void SetAttr(int key, double value);  // also while it is away
  int GetPosition() const;              // in its guild, a SOCIAL_MASK_DEF; 0: it has none
  MemberBrief GetBrief() const;         // as its team and its guild are told of it
  // Player::Send; nobody hears it when it is away.
  template <class... A>
  void Send(const A&... message) const {
    if (player) player->Send(message...);
  }
  // What a feature keeps of it, the same as player->Get<T>().
  template <class T>
  T& Get() {
    return memory->Get<T>();
  }
};

// The first argument is whoever asks: people know those of their own server.
namespace People {
Person& Me(Player& player);
Person* Find(Player& player, int64_t id);  // none: nobody is called so
Person* Find(Player& player, const std::string& name);
Person* FindNamed(Player& player, const std::string& name);   // the player reads it when there is none
std::vector<Player*> InGame(Player& player);                  // all who are, this one too
std::vector<Player*> Others(Player& player);                  // the same without this one
std::vector<Person*> All(Player& player);                     // also those who are away, and the townsfolk
std::vector<Person*> InGuild(Player& player, int64_t guild);  // of an ACTOR_GUILD_ID, the leader first
bool IsName(const std::string& name);                         // that a role or a guild may have
bool IsFirst(Player& player);  // of all who are in the game: in Answers::Live, for what happens once for all
Person& Add(Player& player, int server_id, const std::string& name);
void Remove(Player& player, int64_t id);
}  // namespace People

void Notice(Player& player, const std::string& text);  // that it reads at once: why something can't be
void Warn(Player& player, const std::string& text);    // across the screen: it has to do something
