// A wheel for treasure hunts: a number of hunts gives a key for a draw, and each prize can be won once. Several events have one, with their
// own tables and commands:
//
//   class WingActHuntRebateCC : public HuntWheel {
//     SINGLETON(WingActHuntRebateCC)
//     WingActHuntRebateCC() : HuntWheel({.commands = WingActCmd::kHunters, ...}) {}
//   };
//   VIEW("WingAct#HuntRebate", LotteryPage);
//
// Its table has the hunts that each key needs, perDrawlist (and perDrawlist0 for a server that was never merged), the prizes by
// merges, combineTimesCfg, and how long the log is, maxLogNum. At the local server it is a HuntWheelLine (realm/hunt_wheel.h).
#pragma once
#include "net/event_commands.h"
#include "ui/base_protocol.h"
#include "ui/wheel/lottery_box.h"

class HuntWheel : public BaseProtocol {
 public:
  struct Config {
    HuntWheelCommands commands;
    const char* table;
    int event;  // SysActivityType
    const char* view;
    const char* remind;
    // For keys that aren't from hunts: their message has no progress.
    std::function<std::string(int keys)> desc = nullptr;
    std::string go_name = "去寻宝";
    std::function<void()> go = [] { OpenViewByDef("Dream"); };
    int ignored_log = -1;  // mode of log messages that change nothing
  };
  explicit HuntWheel(const Config& config) : config_(config) {}
  void Init() override;

 protected:
  void RegisterAllProtocols() override;

 private:
  int64_t GetNextNeed() const;
  std::string GetDesc() const;

  Config config_;
  int keys_ = 0;
  uint32_t won_ = 0;  // prize i is bit i - 1
  int64_t hunts_ = 0;
  std::optional<DrawLog> log_;
  Own<Lottery> wheel_;
};
