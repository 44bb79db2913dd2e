// Flags that guilds take from one another in an activity: who strikes one down has it for its guild. Each player strikes flags of its
// own, and all see whose they are. The townsfolk take one now and then, too.
//
//   const GuildFlags flags{{.activity = war, .scene_id = 1381, .rows = [] { return Cfg("GuildCaptureCfg")["captures"]; }}};
//   ... .goes_on = [](Player& anyone, double elapsed) { flags.GoOn(anyone, elapsed); },
//       .live = [](Player& player, double) { flags.Show(player); }
#pragma once
#include "realm/activity.h"

// A flag as one player sees it.
struct FlagSight {
  int64_t id = 0;
  std::string holder;
  // Whoever has taken it, it stands again at once. Those of the same guild don't strike it.
  void Show(Player& player, int kind, Tile at, const std::string& new_holder, bool is_own);
};

class GuildFlags {
 public:
  struct Config {
    const TimedActivity& activity;
    int scene_id;
    std::function<Value()> rows;  // {nMonsterId, freshPos = {x, y}} each
    double points = 100;          // for taking one
    double pause = 60;            // seconds until others take one
  };
  explicit GuildFlags(Config config);

  std::string GetHolder(Player& player, size_t flag) const;   // from 1; "": nobody has it
  int Count(Player& player, const std::string& guild) const;  // that it has
  void Show(Player& player) const;
  void GoOn(Player& anyone, double elapsed) const;

 private:
  struct State {
    int round = 0;
    std::vector<std::string> holders;
    double rest = 0;
    size_t turn = 0;
  };
  State& Get(Player& player) const;
  void OnKill(Player& player, const Kill& kill) const;

  const Config config_;
};
