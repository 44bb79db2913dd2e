// The scene of a player's role at the local server, and the events there. Each player has his own monsters and townsfolk. Other players in
// the scene are visible, with their pets and attacks.
//
//   static const WorldEvents drops = WorldEvents()
//       .Killed([](Player& player, Kill& kill) { PutDown(player, kill.at, award); })
//       .Entered([](Player& player) { ShowWhatLies(player, player.Get<Spot>().scene_id); })
//       .Died([](Player& player, const std::string& killer) { TellWays(player, killer); });
//
//   if (Pay(player, price)) Revive(player, player.Get<Spot>());
#pragma once
#include <list>
#include <optional>

#include "engine/map/path_finder.h"
#include "net/entity.h"
#include "realm/answers.h"

struct NewRoles {   // player.server->Get<NewRoles>()
  int level = 100;  // enough to try everything out
};

struct Spot {  // player.Get<Spot>(): the place of the role
  int scene_id = 1;
  Tile at{100, 97};
  int fuben_id = 0;        // 0: none; a role is alone in a dungeon (dungeon.h)
  int match = 0;           // unless it is in a match (arena.h)
  bool is_hidden = false;  // invisible to others
};
inline constexpr Spot kTown;  // default place to return to

void Transfer(Player& player, Spot to);  // at once; also reloads the current scene
Spot GetEntry(int scene_id);             // entry point of the scene
// Revives a dead role with full HP at `at`, or else where WorldEvents::Home says. Does nothing if it is alive.
void Revive(Player& player, std::optional<Spot> at = {});
void TransferAlive(Player& player, Spot to);  // revives it if necessary
bool IsFree(Spot spot);                       // not blocked
Tile FindFree(Spot near);                     // the nearest free tile within ten steps

void AddExp(Player& player, int64_t exp);  // may raise the level
void LevelUp(Player& player);              // raises the level as far as the experience allows; called by Give
void SetLevel(Player& player, int level);  // with its attributes
double GetMaxExp(int level);               // experience for the next level
// `usual` up to level 100, and from there on the same share of the next level.
int GetExpShare(Player& player, int usual);

// --- other players ---

struct MadeUpPlayers {  // fighters of arenas, whom the server plays
  std::vector<Player*> all;
};
std::vector<Player*> Witnesses(Player& player);  // players in the same scene who see the role
// To the player and all witnesses. Only about roles, as other creatures have different ids for each player.
void Show(Player& player, const BaseProtocolStruct& msg);
void Appear(Player& player);  // makes the role and its witnesses visible to each other
void Vanish(Player& player);
struct Person;
// Updates its name and guild for all who see it.
void ShowNames(Player& player, const Person& who);

// --- creatures ---

struct Serves {                  // for creatures that fight for the role
  double power = 0;              // percent of the role's attack; 0: doesn't serve
  double pause = 1.2, next = 0;  // seconds between attacks, and until the next one
  double stuns = 0;              // chance in percent to stun the target
  bool only_helps = false;       // only attacks the role's target
  bool is_led = false;           // moved by its feature, never attacks, such as a cart
};

struct Creature {
  int64_t id = 0;
  EntityType type = EntityType::Monster;
  int kind = 0;  // row of StdMonster or StdNpc; of others: appearance
  std::string name;
  Tile home, at;
  int range = 0;   // tiles that it wanders from `home`
  int step = 600;  // ms per tile
  int dir = 4, level = 1;
  double hp = 1, max_hp = 1, attack = 0, defence = 0;
  int64_t exp = 0;          // for killing it
  double rage = 0;          // damage factor while it rages; 0: it never does
  double respawn_time = 5;  // seconds from the removal of its body to the respawn; 0, and in dungeons: none
  bool is_boss = false, is_fighting = false;  // `is_fighting` stops wandering
  double next_step = 0;                       // in seconds
  Serves serves = {};
  std::map<int, double> attrs = {};  // further ones, by OBJ_ATTR
  int tomb_of = 0;                   // of a tomb: monster id of the boss
  double gathers = 0;                // seconds to gather it; see gather.h
  int64_t guild = -1;                // of a flag: guild that can't attack it; -1: none
  bool is_passive = false;           // never moves or fights back
  bool comes_with_scene = false;     // is added again whenever the role enters
};

struct Door {
  Tile at;
  Spot to;
  std::string name;
};

struct World {  // player.Get<World>()
  std::list<Creature> creatures;
  std::vector<Door> doors;
  std::vector<std::pair<double, Creature>> respawns;  // with the seconds left

  Creature* Find(int64_t id);                        // null: it has left
  Creature& Add(Player& player, Creature creature);  // and shows it to the player
  void Remove(Player& player, int64_t id);
  void ScheduleRespawn(Player& player, Creature who);  // of a creature that was removed
  void Open(Player& player, Door door);                // until the role leaves the scene
  void TellAll(Player& player) const;  // shows all creatures to a client that has reloaded the scene
  bool is_entering = false;            // set while the scene is filled: new creatures get comes_with_scene
};

int64_t NewId(Player& player, EntityType type);  // unused id; World::Add also calls it

// For World::Add. Their strength depends on the level (strength.h), unless RealmMonsters defines it.
Creature MakeMonster(int kind, Tile at);
Creature MakeBoss(int kind, Tile at);
// About a creature: to the player, and to all witnesses if it serves the role.
void Show(Player& player, const Creature& who, const BaseProtocolStruct& msg);
void Change(Player& player, const Creature& who, int key, double value);  // sends an attribute to the client
bool Step(Player& player, Creature& who, int dir);                        // false: blocked
void TellGone(Player& player, int64_t obj_id);                            // removes an object on the client
void Place(Player& player, Creature& who, Tile at);                       // moves it at once
inline int Distance(Tile a, Tile b) { return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)); }

// --- events in the player's world ---

struct Kill {
  int64_t obj_id = 0;
  int monster_id = 0, level = 1;
  bool is_boss = false;
  Spot at;
  double body_time = 5;  // seconds until the body disappears; may be changed
};

struct NewName {  // a role or a guild was renamed; an empty new name: the guild was dissolved
  std::string before, now;
  bool is_guild = false;
  void Replace(std::string& kept) const {
    if (kept == before) kept = now;
  }
};

// Functions for kills, deaths and deeds may add creatures, but not remove any or change the scene, as the fight continues. They store what
// has happened, and their feature's Answers::Update does the rest.
class WorldEvents {
 public:
  WorldEvents& Killed(std::function<void(Player&, Kill&)> call);  // by the role
  WorldEvents& Entered(std::function<void(Player&)> call);        // a new scene; all of the old one is gone
  WorldEvents& Died(std::function<void(Player&, const std::string& killer)> call);
  // Where dead roles revive; nullopt: no answer by this feature. Default: in town.
  WorldEvents& Home(std::function<std::optional<Spot>(Player&)> call);
  WorldEvents& Gathered(std::function<void(Player&, const Creature& thing)> call);
  // The player has talked to an NPC, or chosen a function of his dialog; true: handled.
  WorldEvents& Talked(std::function<bool(Player&, const Creature& npc, const std::string& function)> call);
  // Progress for quests: "kill" a monster, "beat" a player, "wear" equipment, "use" an item... `total`: new total; 0: one more.
  using Deed = std::function<void(Player&, const std::string& deed, int of, int total)>;
  WorldEvents& Did(Deed call);
  // For features that store names.
  WorldEvents& Renamed(std::function<void(Player& player, const NewName& name)> call);
  // For features that store ids of roles: this one, which is offline, is about to be deleted.
  WorldEvents& Deleted(std::function<void(Player& player, Person& who)> call);

  static void TellKilled(Player& player, Kill& kill);
  static void TellEntered(Player& player);
  static void TellDied(Player& player, const std::string& killer);
  static Spot AskHome(Player& player);
  static void TellGathered(Player& player, const Creature& thing);
  static bool TellTalked(Player& player, const Creature& npc, const std::string& function);
  static void TellDid(Player& player, const std::string& deed, int of = 0, int total = 0);
  static void TellRenamed(Player& player, const NewName& name);
  static void TellDeleted(Player& player, Person& who);
};
