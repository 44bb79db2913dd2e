// Dungeons at the local server: a role alone with some monsters, for a while. It leaves with its way out, when the time is over or
// when it dies. After a lost link it finds the dungeon as it was.
//
//   EnterDungeon(player, {.id = 37, .bosses = {8}});
//   static const WorldNews kills = WorldNews().Killed([](Player& player, Kill&) {
//     if (player.Get<Spot>().fuben_id == 37) Give(player, awards);
//   });
//
// Each has a scene of its own, after which its panel is named. Its row in Config_scenelist says so:
//
//   [1102] = {res_id = 2, name = "结义首领", fuben = 37, entry_point = {x = 98, y = 20}},
#pragma once
#include "realm/world.h"

struct DungeonConfig {
  int id = 0;        // its fuben_id
  int scene_id = 0;  // of those that have several
  int seconds = 600;
  std::vector<int> bosses = {};  // kinds; World::Add brings others, once the role is in
};
// Not the dead, nor from another dungeon as long as somebody fights there. Whoever asked for it reads why not.
bool CanEnterDungeon(Player& player, bool has_asked = true);
bool EnterDungeon(Player& player, const DungeonConfig& config);  // false: it can't, so nothing happens
// One that all players share, such as that of an event's boss; its panel's way out leads back, too.
bool VisitScene(Player& player, int scene_id);
void LeaveDungeon(Player& player);  // back to where it was before the first, alive

// --- for those that several share, who have a clock of their own: see arena.h ---
void GoToDungeon(Player& player, Spot to, double seconds);
void SetDungeonTime(Player& player, double seconds);  // that are left
Spot GetWayOut(Memory& role);                         // also of one that is away
