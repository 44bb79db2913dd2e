// The immortal territory: bosses in layers, which change with each round. A round has conditions for the role's wings, or for one of its
// beasts of destiny. A role below them can pay diamonds to enter.
#pragma once
#include "game/xian_yu/commands.h"
#include "ui/boss/boss_field.h"

class XianYuCC : public BaseProtocol {
  SINGLETON(XianYuCC)
  void Init() override;

  void Enter(int layer);  // or tells why not
  void SendQuery(int layer) { SendProto(XianYuCmd::kAskBosses, layer); }

  static Value GetCfg() { return Cfg("XianYuTerritoryCfg"); }
  static bool CheckCond(const Value& cond);
  std::string GetRoundName() const;
  std::string GetOpenStr() const;  // how long the round still lasts

 private:
  void RegisterAllProtocols() override;
  void DoRound(int round, int64_t left);
  Value GetRoundCfg() const;
  std::string GetCond(int layer) const;
  static void SendEnter(int layer) { SendProto(XianYuCmd::kEnter, layer); }

  int roundID_ = 1;
  double round_ends_ = 0;  // by the game's clock
  int64_t agreed_ = 0;     // diamonds for which the player doesn't want to be asked again
  Own<BossField> field_;
  Own<Alert> alert_;
};
