// Flags of an activity that guilds take from each other by destroying them. Each player has copies of them in his own world, and all see
// the same holders. Townsfolk take one now and then, too.
//
//   const GuildFlags flags{{.activity = war, .scene_id = 1381, .rows = [] { return Cfg("GuildCaptureCfg")["captures"]; }}};
//   ... .update_all = [](Server& server, double elapsed) { flags.Update(server, elapsed); },
//       .update = [](Player& player, double) { flags.Show(player); }
#pragma once
#include "realm/activity.h"

// A player's copy of a flag.
struct FlagCopy {
  int64_t id = 0;
  std::string holder;
  // Puts it up again when its holder has changed. Members of that guild can't attack it.
  void Show(Player& player, int kind, Tile at, const std::string& new_holder, bool is_own);
};

class GuildFlags {
 public:
  struct Config {
    const TimedActivity& activity;
    int scene_id;
    std::function<Value()> rows;   // rows {nMonsterId, freshPos = {x, y}}
    double points = 100;           // for taking one
    double capture_interval = 60;  // seconds until townsfolk take one
  };
  explicit GuildFlags(Config config);

  std::string GetHolder(Player& player, size_t flag) const;   // `flag` from 1; "": no holder
  int Count(Player& player, const std::string& guild) const;  // flags that the guild holds
  void Show(Player& player) const;
  void Update(Server& server, double elapsed) const;

 private:
  struct State {
    int round = 0;
    std::vector<std::string> holders;
    double rest = 0;
    size_t turn = 0;
  };
  State& Get(Server& server) const;
  void OnKill(Player& player, const Kill& kill) const;

  const Config config_;
};
