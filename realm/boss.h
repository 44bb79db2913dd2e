// Boss fields of the local server: a role pays to enter, fights, collects the loot and returns to where it was. Bosses respawn after some
// time, also while the role is elsewhere.
//
//   static const BossLine circles{{.enter = kEnter, .list = kBosses, .update = kBoss, .kind = Boss::Circle,
//                                  .layers = [](Player&) { return Cfg("CircleBossCfg")["allBoss"]; },
//                                  .can_enter = [](Player& player, const Value& layer) { return ...; },
//                                  .price = [](const Value& layer, const Value& boss) { return ...; }}};
//
// A boss whose row has an nFbId is in that dungeon, alone with the role.
//
// The client describes the same field as a BossField (ui/boss/boss_field.h). src/game/boss/test.cpp tests both together.
#pragma once
#include <optional>

#include "net/boss_layers.h"
#include "realm/world.h"

class BossLine {
 public:
  // Any command with layer and boss, only the layer, or neither.
  struct Request : FromClient<Maybe<UChar>, Maybe<UChar>> {
    Request() : Request(FromClient<>{}) {}
    template <std::same_as<UChar>... F>
    Request(const FromClient<F...>& cmd) : FromClient<Maybe<UChar>, Maybe<UChar>>{{cmd.sys_id, cmd.cmd_id}} {}
  };
  // Any command with BossTimes (net/boss_layers.h).
  struct TimesCommand {
    TimesCommand() = default;
    template <std::derived_from<BossTimes> B>
    TimesCommand(const FromServer<B>& cmd)
        : form(B::kForm), send([cmd](Player& player, const BossTimes& times) { player.Send(cmd, times); }) {}
    const char* form = "";
    std::function<void(Player&, const BossTimes&)> send;
  };

  struct Config {
    int zone = 0;            // if several fields share their messages
    Request enter = {};      // none: the feature calls Enter
    TimesCommand list = {};  // all bosses, sent when the role enters the game and on request
    Request query = {};      // request for `list`, or for one layer of it
    TimesCommand update = {};
    int kind = 0;           // Boss::Kind of its reminders; 0: it has none
    bool one_flag = false;  // one reminder for all bosses of a layer
    std::function<Value(Player&)> layers;
    // The row with the layer's bosses, if it is another one.
    std::function<Value(Player&, const Value& layer)> boss_row = nullptr;
    std::function<bool(Player&, const Value& layer)> can_enter = nullptr;
    std::function<bool(Player&, const Value& boss)> can_fight = nullptr;  // if a boss asks for more
    std::function<Value(const Value& layer, const Value& boss)> price = nullptr;
    int points = 0;  // attribute of the role that pays for each kill
    std::function<Value(const Value& layer, const Value& boss)> item_cost =
        nullptr;  // items that a kill costs
    // Other costs of a kill; false: no loot.
    std::function<bool(Player&, const Kill&, int layer, int boss)> pay_kill = nullptr;
    // Daily limits: so many kills with all loot, then so many with only the first drop.
    struct Tries {
      std::optional<BossCmd::Tries> told;  // none: no limits
      Name table;                          // {awardTimes, partTimes}
      Name right;                          // field of NobilityCfg with additional kills
    } tries = {};
    bool tombs = false;  // a tomb stands there until the respawn, where the boss can be revived
    std::function<void(Player&, int layer, int boss)> entered = nullptr, killed = nullptr;
    std::function<void(Player&, int layer)> changed = nullptr;  // a boss was killed or has respawned
    double respawn_time = 60;                                   // seconds
  };
  explicit BossLine(Config config);
  const Config& GetConfig() const { return config_; }
  static const std::vector<const BossLine*>& All();

  bool Enter(Player& player, int layer, int boss) const;      // false: it can't enter
  void Tell(Player& player, int layer = 0) const;             // sends `list`; 0: all layers
  double GetLeft(Player& player, int layer, int boss) const;  // seconds until the respawn
  bool IsDead(Player& player, int layer, int boss) const { return GetLeft(player, layer, boss) > 0; }
  // False: the boss is alive, or the role can't pay.
  bool Revive(Player& player, int monster, const Value& price) const;
  void SetFlag(Player& player, int layer, int boss, bool on) const;
  int CountAlive(Player& player, int layer) const;

 private:
  struct Rest {
    double left = 0;  // until the respawn
    bool flag = false;
  };
  struct State {
    std::map<std::pair<int, int>, Rest> bosses;
    bool has_begun = false;
    double day = 0;
    int won = 0, helped = 0;  // today
  };
  State& Get(Player& player) const;
  Value GetBosses(Player& player, const Value& layer) const;
  template <class F>
  void ForAll(Player& player, F call) const;  // calls it with layer, boss and their rows
  std::vector<BossTime> GetTimes(Player& player, int layer) const;
  void Send(Player& player, const TimesCommand& news, std::vector<BossTime> times) const;
  void TellFlags(Player& player) const;
  void TellOne(Player& player, int layer, int boss) const;
  void TellTries(Player& player) const;
  int64_t UseTry(Player& player) const;  // number of drops
  void AddBoss(Player& player, const Value& boss) const;
  void AddTomb(Player& player, const Value& boss) const;
  void OnEntered(Player& player) const;
  void OnKilled(Player& player, Kill& kill) const;
  void Update(Player& player, double elapsed) const;
  void Respawn(Player& player, int layer, int boss) const;  // now

  Config config_;
};
