// The mine, where the role digs for ore a few times each day, and its pick.
#pragma once
#include "feature.h"
#include "game/mining/commands.h"
#include "ui/equip/upgrade_line.h"

class MiningCC : public BaseProtocol {
  SINGLETON(MiningCC)
  void Init() override;
  static Value GetCfg() { return Cfg("miningCfg"); }
  static Value GetPick(int number) { return GetCfg()["picks"][number]; }

  int GetVisitsLeft() const { return int(GetCfg()["dayTimes"].Int()) - visits; }
  bool CanShowQuest() const;
  std::string GetLack() const;  // why the role can't enter; "": it can
  void SendEnter() { SendProto(MiningCmd::kEnter); }

  bool inMiningFB = false;
  int pick = 1, visits = 0;  // `visits` of today
  int won = 0, left = 0;     // in this visit: ore, and veins left

 private:
  void RegisterAllProtocols() override;
  void OnState(int new_pick, int used, int ore, int veins);
  Upgrade GetNextPick() const;
  Own<UpgradeLine> picks_;
};
