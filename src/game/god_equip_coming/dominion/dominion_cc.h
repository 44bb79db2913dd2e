// Bosses of the god domain, in layers. Each kill costs stamina. The period decides which bosses there are. GodEquipDominionCC requires
// nobility, GodEquipDominion2CC a magic treasure; bosses of the latter can be revived.
#pragma once
#include "game/god_equip_coming/commands.h"
#include "ui/boss/boss_field.h"

class GodEquipDominionCC : public BaseProtocol {
  SINGLETON(GodEquipDominionCC)
  void Init() override;
  static Value GetActCfg();  // nil: there is no period
  void SendInfo(int layer) { SendProto(GodDomainCmd::kAskBosses, layer); }
  void TellForTest(int layer, double seconds);  // shows bosses as if the server had sent them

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
