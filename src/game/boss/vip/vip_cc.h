// Bosses for VIP levels: a layer for each range of levels, and a daily limit of wins.
#pragma once
#include "game/boss/tries.h"
#include "ui/boss/boss_field.h"

class BossVipCC : public Feature {
  SINGLETON(BossVipCC)
  void Init() override;
  static Value GetCfg() { return Cfg("VipBossCfg"); }

  // The first layer is there from the start, others from a day of the server on.
  bool HasOpened(int layer) const;
  std::string SayOpens(int layer) const;

  BossTries tries{.cfg = &BossVipCC::GetCfg, .right = 1};

 private:
  Value GetPrice(int layer, int boss) const;
  std::string GetCond(int layer, int boss) const;

  Own<BossField> field_;
};

// The wins left today have their own message system.
class BossVip2CC : public BaseProtocol {
  SINGLETON(BossVip2CC)

 protected:
  void RegisterAllProtocols() override;
};
