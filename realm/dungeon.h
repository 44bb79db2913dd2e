// Dungeons of the local server: one role with some monsters, for a limited time. It leaves by the exit button, after that time, or when it
// revives in town. After a lost link the dungeon continues as it was.
//
//   EnterDungeon(player, {.id = 37, .bosses = {8}});
//   static const WorldEvents kills = WorldEvents().Killed([](Player& player, Kill&) {
//     if (player.Get<Spot>().fuben_id == 37) Give(player, awards);
//   });
//
// Each has its own scene, a row of Config_scenelist; the panel shows the scene's name:
//
//   [1102] = {res_id = 2, name = "结义首领", fuben = 37, entry_point = {x = 98, y = 20}},
#pragma once
#include "realm/world.h"

struct DungeonConfig {
  int id = 0;        // fuben_id
  int scene_id = 0;  // if the dungeon has several
  int seconds = 600;
  std::vector<int> bosses = {};  // monster ids; add others with World::Add after entering
};
// False for dead roles, and in another dungeon with enemies left. `tells_player`: with a notice if false.
bool CanEnterDungeon(Player& player, bool tells_player = true);
bool EnterDungeon(Player& player, const DungeonConfig& config);  // false: CanEnterDungeon is
// A scene that all players share, such as that of an event's boss. LeaveDungeon returns from it, too.
bool VisitScene(Player& player, int scene_id);
void LeaveDungeon(Player& player);  // back to where it was before, alive

// Tells the player 10 s and 5 s before an automatic exit, as a window may cover the time left. `elapsed`: seconds since the last call.
void TellExit(Player& player, double left, double elapsed);

// --- for arenas, and for dungeons that set their own time ---
void GoToDungeon(Player& player, Spot to, double seconds);
void SetDungeonTime(Player& player, double seconds);  // seconds left
Spot GetWayOut(Memory& role);                         // also of an offline role
int GetVisit(Player& player);  // another number in each dungeon or layer that the role enters
