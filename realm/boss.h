// Fields of bosses at the local server: a role goes there for a price, fights, takes what they leave, and comes back to where it was.
// Each boss is back some time after its fall, also while the role is elsewhere.
//
//   static const BossLine circles{{.enter = kEnter, .list = kBosses, .update = kBoss, .kind = Boss::Circle,
//                                  .layers = [](Player&) { return Cfg("CircleBossCfg")["allBoss"]; },
//                                  .can = [](Player& player, const Value& layer) { return ...; },
//                                  .price = [](const Value& layer, const Value& boss) { return ...; }}};
//
// A boss whose row has an nFbId stands in that dungeon, where each role fights alone.
//
// The client describes the same field as a BossField (ui/boss/boss_field.h). src/game/boss/test.cpp tests both, with all others.
#pragma once
#include <optional>

#include "net/boss_layers.h"
#include "realm/world.h"

class BossLine {
 public:
  // Any command with a layer and a boss, with the layer alone, or without both.
  struct Request : FromClient<Maybe<UChar>, Maybe<UChar>> {
    Request() : Request(FromClient<>{}) {}
    template <std::same_as<UChar>... F>
    Request(const FromClient<F...>& cmd) : FromClient<Maybe<UChar>, Maybe<UChar>>{{cmd.sys_id, cmd.cmd_id}} {}
  };
  // Any command with Bosses (net/boss_layers.h).
  struct News {
    News() = default;
    template <std::derived_from<BossTimes> B>
    News(const FromServer<B>& cmd)
        : form(B::kForm), send([cmd](Player& player, const BossTimes& times) { player.Send(cmd, times); }) {}
    const char* form = "";
    std::function<void(Player&, const BossTimes&)> send;
  };

  struct Config {
    int zone = 0;        // of several fields that share their news
    Request enter = {};  // none: another one calls Enter
    News list = {};      // told when the role comes into the game, and when it asks:
    Request query = {};  // for one layer when the list has only one
    News update = {};
    int kind = 0;           // of the flags (Boss::Kind); 0: none
    bool one_flag = false;  // for all bosses of a layer
    std::function<Value(Player&)> layers;
    std::function<Value(Player&, const Value& layer)> stock =
        nullptr;  // the row with its bosses, where that is another one
    std::function<bool(Player&, const Value& layer)> can = nullptr;
    std::function<bool(Player&, const Value& boss)> can_fight = nullptr;  // where one asks for more
    std::function<Value(const Value& layer, const Value& boss)> price = nullptr;
    int points = 0;  // an attribute of the role, that each kill costs
    std::function<Value(const Value& layer, const Value& boss)> takes = nullptr;  // the same of items
    // What else it costs; false: nothing falls, or not yet.
    std::function<bool(Player&, const Kill&, int layer, int boss)> leaves = nullptr;
    // So many wins a day, and then so many helps, which bring the first of the drops only.
    struct Tries {
      std::optional<BossCmd::Tries> told;  // none: nobody counts
      Name table;                          // {awardTimes, partTimes}
      Name right;                          // of the nobility, by which there are more wins
    } tries = {};
    bool tombs = false;  // stand there meanwhile, where the boss can be called back
    std::function<void(Player&, int layer, int boss)> entered = nullptr, killed = nullptr;
    std::function<void(Player&, int layer)> changed = nullptr;  // one has fallen or is back
    double rest = 60;                                           // seconds until it is back
  };
  explicit BossLine(Config config);
  const Config& GetConfig() const { return config_; }
  static const std::vector<const BossLine*>& All();

  bool Enter(Player& player, int layer, int boss) const;      // false: the role can't
  void Tell(Player& player, int layer = 0) const;             // when they are back; 0: of all layers
  double GetLeft(Player& player, int layer, int boss) const;  // seconds until it is back
  bool IsResting(Player& player, int layer, int boss) const { return GetLeft(player, layer, boss) > 0; }
  bool Revive(Player& player, int monster,
              const Value& price) const;  // false: it doesn't rest, or isn't paid for
  void SetFlag(Player& player, int layer, int boss, bool on) const;
  int CountUp(Player& player, int layer) const;  // who are there

 private:
  struct Rest {
    double left = 0;  // seconds
    bool flag = false;
  };
  struct State {
    std::map<std::pair<int, int>, Rest> bosses;
    bool has_begun = false;
    double day = 0;
    int won = 0, helped = 0;  // on it
  };
  State& Get(Player& player) const;
  Value GetBosses(Player& player, const Value& layer) const;
  template <class F>
  void ForAll(Player& player, F call) const;  // with layer, boss and their rows
  std::vector<BossTime> GetTimes(Player& player, int layer) const;
  void Send(Player& player, const News& news, std::vector<BossTime> times) const;
  void TellFlags(Player& player) const;
  void TellOne(Player& player, int layer, int boss) const;
  void TellTries(Player& player) const;
  int64_t UseTry(Player& player) const;  // how many of the drops fall for it
  void Stand(Player& player, const Value& boss) const;
  void Bury(Player& player, const Value& boss) const;
  void OnEntered(Player& player) const;
  void OnKilled(Player& player, Kill& kill) const;
  void Live(Player& player, double elapsed) const;
  void CallBack(Player& player, int layer, int boss) const;  // at once

  Config config_;
};
