// Bosses of the god domain, in layers. Each kill costs stamina. Which there are follows from the period: those of the first kind ask
// for nobility, the second for a magic treasure, and may be called back.
#pragma once
#include "game/god_equip_coming/commands.h"
#include "ui/boss/boss_field.h"

class GodEquipDominionCC : public BaseProtocol {
  SINGLETON(GodEquipDominionCC)
  void Init() override;
  static Value GetActCfg();  // nothing: there is none now
  void SendInfo(int layer) { SendProto(GodDomainCmd::kAskBosses, layer); }
  void TellForTest(int layer, double seconds);  // bosses, as if the server had

 private:
  void RegisterAllProtocols() override;
  std::string GetRequireDesc(int layer) const;
  void AskAll();
  Own<BossField> field_;
};

class GodEquipDominion2CC : public BaseProtocol {
  SINGLETON(GodEquipDominion2CC)
  void Init() override;
  void SendInfo(int layer) { SendProto(GodDomainCmd::kAskTreasureBosses, layer); }
  double GetLeftTime() const { return endTime_ - GetServerTime(); }  // of the period; below 0: there is none

 private:
  void RegisterAllProtocols() override;
  Value GetActCfg() const;
  std::string GetRequireDesc(int layer) const;

  int actId_ = 0;
  double endTime_ = 0;
  Own<BossField> field_;
};
