// Messages that all kinds of bosses share: the player's flags, and the boss that an item has summoned.
#pragma once
#include "feature.h"

class BossCC : public BaseProtocol {
  SINGLETON(BossCC)
  static inline const Event<> EventCallBoss{"BossCC.EventCallBoss"};

  int GetCallBossId() const { return callBossId_; }  // the monster; 0: none yet
  void SendSetRemind(int kind, int boss, int layer, bool on);

 private:
  void RegisterAllProtocols() override;
  int callBossId_ = 0;
};
