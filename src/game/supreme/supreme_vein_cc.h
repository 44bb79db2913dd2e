// The supreme vein: its level strengthens supreme pieces, and opens points, each of which strengthens the equipment of gods in one slot.
#pragma once
#include "feature.h"
#include "game/supreme/commands.h"
#include "ui/equip/upgrade_line.h"

class SupremeVeinCC : public BaseProtocol {
  SINGLETON(SupremeVeinCC)
  static constexpr int OneGradeCount = 10;
  void Init() override;

  void SendUp() { SendProto(SupremeVeinCmd::kRaise); }
  void SendActive(int index) { SendProto(SupremeVeinCmd::kActivate, index); }

  static Value GetCfg() { return Cfg("SupremeDraVeinCfg"); }
  static Value GetPoint(int index) { return GetCfg()["attiveCfg"][index]; }
  static std::string GetPointName(const Value& point);  // names the slot that it strengthens
  int GetLevel() const { return level_; }
  bool IsActive(int index) const { return index <= activeNum_; }
  std::string GetLack(int index) const;  // why it can't be activated; "": it can
  bool getActiveRemind() const { return GetPoint(activeNum_ + 1) && GetLack(activeNum_ + 1).empty(); }
  int GetNextPoint() const { return activeNum_ + 1; }

 private:
  void RegisterAllProtocols() override;
  void OnChange();
  Upgrade GetUpgrade() const;

  int level_ = 0, activeNum_ = 0;
  Own<UpgradeLine> ups_;
};
