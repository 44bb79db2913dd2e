// The scene that a player's role stands in at the local server, who else is there, and what happens. Monsters and townsfolk are
// the player's own; other players are there, too, and see what the role does and who fights for it.
//
//   static const WorldNews drops = WorldNews()
//       .Killed([](Player& player, Kill& kill) { PutDown(player, kill.at, kill.monster_id); })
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
  int level = 100;  // at which they begin: enough to try everything out
};

struct Spot {  // player.Get<Spot>(): where the role stands
  int scene_id = 1;
  Tile at{100, 97};
  int fuben_id = 0;        // in a dungeon the role is alone; see dungeon.h
  int match = 0;           // but with its match, see arena.h
  bool is_hidden = false;  // nobody sees what it does
};
inline constexpr Spot kTown;  // whoever is lost comes back here

void Transfer(Player& player, Spot to);  // at once, also into the scene where it is
Spot GetEntry(int scene_id);             // where one arrives there
// The dead role stands up with all its HP: there, else where WorldNews::Home says. Nothing happens to a living one.
void Revive(Player& player, std::optional<Spot> at = {});
void Bring(Player& player, Spot to);  // there, alive
bool IsFree(Spot spot);               // one can stand there
Tile FindFree(Spot near);             // the nearest tile where one can, a few steps away at most

void Learn(Player& player, int64_t exp);   // it may rise in level
void Rise(Player& player);                 // as far as its experience reaches; Give does so by itself
void SetLevel(Player& player, int level);  // with all that it gives
double GetMaxExp(int level);               // that leads to the next

// --- other players ---

struct
    MadeUpPlayers {  // player.server->Get<MadeUpPlayers>(): whom the server plays, as an arena does; all others see them
  std::vector<Player*> all;
};
std::vector<Player*> Witnesses(Player& player);  // who stand in the same scene, and see the role
// To the player and to all witnesses: of the role itself, for whoever else is there has other numbers with each player.
void Show(Player& player, const BaseProtocolStruct& msg);
void Appear(Player& player);  // the witnesses see the role from now on, and it sees them
void Vanish(Player& player);
struct Person;
void ShowNames(Player& player,
               const Person& who);  // whoever sees it reads anew what it and its guild are called

// --- who else is there ---

struct Serves {                  // who fights for the role
  double power = 0;              // percent of the role's attack that a blow has; 0: it doesn't
  double pause = 1.2, next = 0;  // seconds between its blows, and until the next one
  double stuns = 0;              // percent of its blows after which a foe can't move for a moment
  bool only_helps = false;       // strikes whom the role strikes, nobody else
  bool is_led = false;           // its feature moves it, and it never strikes: a cart
};

struct Creature {
  int64_t id = 0;
  EntityType type = EntityType::Monster;
  int kind = 0;  // of a monster: its row in StdMonster; of others how they look
  std::string name;
  Tile home, at;
  int range = 0;   // how far it strays
  int step = 600;  // ms for a tile
  int dir = 4, level = 1;
  double hp = 1, max_hp = 1, attack = 0, defence = 0;
  int64_t exp = 0;  // that the role learns from its fall
  double rage = 0;  // how many times heavier its blows are while it rages; 0: it never does
  double back = 5;  // seconds from when its body goes until the next one comes; 0, and in dungeons: none
  bool is_boss = false, fights = false;  // who fights doesn't stray
  double rest = 0;                       // seconds until its next step
  Serves serves = {};
  std::map<int, double> attrs = {};  // further ones, by OBJ_ATTR
  int tomb_of = 0;                   // a boss who has fallen there
  double gathers = 0;                // seconds that it takes to gather it; see gather.h
  int64_t guild = -1;                // whose flag it is, which that one doesn't strike; -1: nobody's
  bool only_stands = false;          // whatever is done to it
  bool comes_with_scene = false;     // World::Add notes what is added each time that the role enters
};

struct Door {
  Tile at;
  Spot to;
  std::string name;
};

struct World {  // player.Get<World>()
  std::list<Creature> creatures;
  std::vector<Door> doors;
  std::vector<std::pair<double, Creature>> to_come;  // in so many seconds

  Creature* Find(int64_t id);                        // none: it has left
  Creature& Add(Player& player, Creature creature);  // it comes into view
  void Remove(Player& player, int64_t id);
  void BringBack(Player& player, Creature who);  // that has gone, after its time
  void Open(Player& player, Door door);          // for as long as the role stays
  void TellAll(Player& player) const;            // everybody, to a client that has forgotten them
  bool is_entering = false;                      // the role is: whoever is added now is so each time
};

int64_t NewId(Player& player, EntityType type);  // that nobody has; World::Add gives them, too

// For World::Add. How strong it is follows from its level (strength.h), unless RealmMonsters says so.
Creature MakeMonster(int kind, Tile at);
Creature MakeBoss(int kind, Tile at);
// Of what it does: to the player, and to all witnesses when it fights for the role.
void Show(Player& player, const Creature& who, const BaseProtocolStruct& msg);
void Change(Player& player, const Creature& who, int key, double value);  // an attribute, for the client
bool Step(Player& player, Creature& who, int dir);                        // false: there is no way
void TellGone(Player& player, int64_t obj_id);                            // whatever it was
void Place(Player& player, Creature& who, Tile at);                       // at once
inline int Distance(Tile a, Tile b) { return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)); }

// --- news, for the player whose world it is ---

struct Kill {
  int64_t obj_id = 0;
  int monster_id = 0, level = 1;
  bool is_boss = false;
  Spot at;
  double lies = 5;  // seconds until its body goes; may be changed
};

struct NewName {  // of a role, or of a guild
  std::string before, now;
  bool is_guild = false;
  void Replace(std::string& kept) const {
    if (kept == before) kept = now;
  }
};

class WorldNews {
 public:
  WorldNews& Killed(std::function<void(Player&, Kill&)> call);  // by the role
  WorldNews& Entered(std::function<void(Player&)> call);  // another scene: nothing of the last one is left
  WorldNews& Died(std::function<void(Player&, const std::string& killer)> call);
  // Where the dead stand up; nothing: not for this feature to say. Else it is in town.
  WorldNews& Home(std::function<std::optional<Spot>(Player&)> call);
  WorldNews& Gathered(std::function<void(Player&, const Creature& thing)> call);
  // The player has spoken to an NPC, or answered with a function; true: that is settled.
  WorldNews& Talked(std::function<bool(Player&, const Creature& npc, const std::string& function)> call);
  // What quests may ask for: "kill" a monster, "beat" a player, "wear" equipment, "use" an item... `total`: that is how much of it there is
  // now; 0: once more.
  using Deed = std::function<void(Player&, const std::string& deed, int of, int total)>;
  WorldNews& Did(Deed call);
  // Whoever keeps something by name renames it.
  WorldNews& Renamed(std::function<void(Player& anyone, const NewName& name)> call);

  static void TellKilled(Player& player, Kill& kill);
  static void TellEntered(Player& player);
  static void TellDied(Player& player, const std::string& killer);
  static Spot AskHome(Player& player);
  static void TellGathered(Player& player, const Creature& thing);
  static bool TellTalked(Player& player, const Creature& npc, const std::string& function);
  static void TellDid(Player& player, const std::string& deed, int of = 0, int total = 0);
  static void TellRenamed(Player& anyone, const NewName& name);
};
