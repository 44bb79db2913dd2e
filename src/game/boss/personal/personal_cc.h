// Personal bosses: each is fought alone in a dungeon, so many times a day, for tickets.
#pragma once
#include "feature.h"
#include "game/boss/personal/commands.h"

class BossPersonalCC : public BaseProtocol {
  SINGLETON(BossPersonalCC)
  void Init() override;
  static Value GetCfg() { return Cfg("GameFubenCfg"); }

  static Value GetShowList();  // rows of the table with their place there, trueIndex; the highest first
  static bool CanEnter(const Value& row);  // the role is high enough
  int GetEnterCount(int row) const { return left_[row].entries; }
  int GetBuyCount(int row) const { return left_[row].buys; }
  bool HasChallenged(int row) const;  // and needn't fight it again

  void SendQuery() { SendProto(PersonalBossCmd::kAskAll); }
  void SendEnter(int row);  // or has what it leaves at once
  void SendBuy(int row) { SendProto(PersonalBossCmd::kBuy, row); }

 private:
  void RegisterAllProtocols() override;
  void OnChange();
  List<PersonalBossCmd::Left> left_;  // by row
  int64_t killBit_ = 0;
};
