// The glutton: it devours items of some kinds, a few a day, and grows with the power that they give. Its levels open further kinds,
// and skills, which are activated one by one.
#pragma once
#include "feature.h"
#include "game/tao_tie/commands.h"
#include "ui/equip/upgrade_line.h"

class TaoTieCC : public BaseProtocol {
  SINGLETON(TaoTieCC)
  void Init() override;

  void SendLevelup() { SendProto(TaoTieCmd::kRaise); }
  void SendSkill(int skill) { SendProto(TaoTieCmd::kLearn, skill); }
  void SendEat(int type, const std::vector<int>& entries) {  // by their places in the kind's list
    SendProto(TaoTieCmd::kEat, type, entries);
  }
  void SendReset(int kind) { SendProto(TaoTieCmd::kReset, kind); }

  // --- its level ---
  int GetLevel() const { return level_; }
  int64_t GetExp() const { return exp_; }
  static Value GetLevelCfg(int level) { return Cfg("TaoTieSystemCfg")["lvCfg"][level]; }
  bool IsMax() const { return !GetLevelCfg(level_ + 1); }

  // --- its skills ---
  bool GetSkillIsActive(int skill) const { return skillList_[skill]; }
  bool CanActiveSkill(int skill) const;
  std::vector<int> GetData() const;  // all of them, the active ones first

  // --- its food, by kinds from 1 ---
  static Value GetKind(int kind) { return Cfg("TaoTieSystemCfg")["devourItemCfg"][kind]; }
  bool IsOpen(int kind) const { return level_ >= GetKind(kind)["needTaoTieLv"].Int(); }
  int GetEatTime(int kind) const { return remindEatTimeList_[kind]; }  // left today
  int GetResetTime(int kind) const { return remindResetTimeList_[kind]; }
  bool CanReset(int kind) const { return GetEatTime(kind) <= 0 && GetResetTime(kind) > 0; }
  static bool IsOffered(const Value& entry);     // false before some merges of the server
  static int64_t CountFood(const Value& entry);  // without refined pieces
  bool CanEatByIndex(int kind) const;
  bool CanEat() const;

 private:
  void RegisterAllProtocols() override;
  void OnChange();
  Upgrade GetUpgrade() const;

  int level_ = 0;
  int64_t exp_ = 0;
  List<int> skillList_;
  List<int> remindEatTimeList_, remindResetTimeList_;
  int oldLevel_ = -1;  // -1: not known yet
  Own<UpgradeLine> ups_;
};
