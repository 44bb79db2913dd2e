// Personal bosses: the role fights each alone in a dungeon, for tickets and with a daily limit.
#pragma once
#include "feature.h"
#include "game/boss/personal/commands.h"

class BossPersonalCC : public BaseProtocol {
  SINGLETON(BossPersonalCC)
  void Init() override;
  static Value GetCfg() { return Cfg("GameFubenCfg"); }

  static Value GetShowList();              // rows of the table with their index, trueIndex; the highest first
  static bool CanEnter(const Value& row);  // the role is high enough
  int GetEnterCount(int row) const { return left_[row].entries; }
  int GetBuyCount(int row) const { return left_[row].buys; }
  bool HasChallenged(int row) const;  // it was defeated before, so it can be swept

  void SendQuery() { SendProto(PersonalBossCmd::kAskAll); }
  void SendEnter(int row);  // or sweeps it
  void SendBuy(int row) { SendProto(PersonalBossCmd::kBuy, row); }

 private:
  void RegisterAllProtocols() override;
  void OnChange();
  List<PersonalBossCmd::Left> left_;  // by row
  int64_t killBit_ = 0;
};
