// Dungeons at the local server: a role alone with some monsters, for a while. It leaves with its way out, when the time is over or
// when it dies, and comes back to where it was.
//
//   Dungeon::Enter(player, {.id = 37, .name = "结义首领", .seconds = 600, .monsters = {8}});
//   static const WorldNews kills = WorldNews(ProtocolIDConst::Sworn).Killed([](Player& player, Kill&) {
//     if (player.Get<Spot>().fuben_id == 37) Give(player, awards);
//   });
#pragma once
#include "realm/world.h"

struct Dungeon {
  struct Config {
    int id = 0;
    std::string name;
    int seconds = 600;
    std::vector<int> monsters;  // kinds
  };
  static void Enter(Player& player,
                    const Config& config);  // nothing happens to who is dead or in one already
  static void Leave(Player& player);
};
