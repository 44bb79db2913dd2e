// The scene that a player's role stands in at the local server, and what happens there, for features that go on from it.
// Every player has a world of their own.
//
//   static const WorldNews drops = WorldNews()
//       .Killed([](Player& player, Kill& kill) { PutDown(player, kill.at, kill.monster_id); })
//       .Entered([](Player& player) { ShowWhatLies(player, player.Get<Spot>().scene_id); })
//       .Died([](Player& player, const std::string& killer) { TellWays(player, killer); });
//
//   if (Pay(player, price)) Revive(player, player.Get<Spot>());
#pragma once
#include "engine/map/path_finder.h"
#include "realm/answers.h"

struct Spot {  // player.Get<Spot>(): where the role stands
  int scene_id = 1;
  Tile at{100, 97};
};
inline constexpr Spot kTown;  // whoever is lost comes back here

void Transfer(Player& player, Spot to);  // at once, also into the scene where it is
// The dead role stands up there with all its HP; nothing happens to a living one.
void Revive(Player& player, Spot at = kTown);
bool IsFree(Spot spot);  // one can stand there

struct Kill {
  int64_t obj_id = 0;
  int monster_id = 0, level = 1;  // its row in StdMonster
  bool is_boss = false;
  Spot at;
  double lies = 5;  // seconds until its body goes; may be changed
};

// Called for the player whose world it is.
class WorldNews {
 public:
  WorldNews& Killed(std::function<void(Player&, Kill&)> call);  // by the role
  WorldNews& Entered(std::function<void(Player&)> call);  // another scene: nothing of the last one is left
  WorldNews& Died(std::function<void(Player&, const std::string& killer)> call);

  static void TellKilled(Player& player, Kill& kill);
  static void TellEntered(Player& player);
  static void TellDied(Player& player, const std::string& killer);
};
