// Bosses for the VIP levels: a layer for each few of them, and so many wins a day.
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

// So many wins are left; told by a system of its own.
class BossVip2CC : public BaseProtocol {
  SINGLETON(BossVip2CC)

 protected:
  void RegisterAllProtocols() override;
};
