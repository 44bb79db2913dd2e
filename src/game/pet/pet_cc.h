// The battle pet, which fights beside its player. Its levels are stars of a stage, and each stage has its own look. Gifts (game/pet_gift)
// and beast souls make it stronger.
#pragma once
#include "feature.h"
#include "game/pet/commands.h"
#include "game/pet/levels.h"
#include "ui/equip/upgrade_line.h"
#include "ui/widget/role_display.h"

class PetCC : public BaseProtocol {
  SINGLETON(PetCC)
  static constexpr int kStars = 10;  // of a stage
  enum State { Rest, Played };
  enum Attack { Positive, Follow };  // attacks any monster nearby, or only the role's target
  void Init() override;

  void SendChangeStateReq();
  void SendUpgradeReq() { SendProto(PetCmd::kRaise); }
  void SendGetInfoReq() { SendProto(PetCmd::kAsk); }
  void SendChangeAttackReq() { SendProto(PetCmd::kFight, attack_state_ == Follow ? Positive : Follow); }
  void SendUpgradeSkillReq(int skill) { SendProto(PetCmd::kLearn, skill); }

  // --- the pet's state; level 0: no pet yet ---
  int GetPetLv() const { return pet_level_; }
  int GetCurStage() const { return GetStageByLv(pet_level_); }
  bool GetPetIsPlay() const { return pet_state_ == Played; }
  int GetAttackState() const { return attack_state_; }
  int GetPetSkillLv(int skill) const { return pet_skill_[skill]; }
  bool GetCanActivate(const Value& skills) const;  // all are learnt
  // The next level of a skill, with its price.
  Upgrade GetSkillUpgrade(int skill) const;
  int GetPetSkillDefault() const;  // the first that can be raised; else 1
  Value GetAttrs() const;          // of the pet, with what gifts, cute pets, beauties and beasts add

  // --- stages ---
  static int GetStageByLv(int level) { return GetPetStage(level); }
  static int GetMaxStage() { return GetPetStage(int(Cfg("BattlePetCfg")["allLev"].Count())); }
  static std::string GetStageName(int stage) { return Cfg("BattlePetCfg")["petName"][stage].Str(); }
  static Value GetLookByStage(int stage);  // {body, weapon, wings}; nil: no such stage
  static RoleLook ToLook(const Value& look);

  void CheckTipIcon();

 private:
  void RegisterAllProtocols() override;
  Upgrade GetUpgrade() const;
  void OnInfo(const PetCmd::All& all);
  void OnState(int state);
  void OnUpgrade(bool worked, int level);
  void OnLevel();
  void CheckNeedShowTalk();
  void Talk();

  int pet_level_ = 0, pet_state_ = Rest, attack_state_ = Positive;
  List<int> pet_skill_;  // levels
  int talkTimer_ = 0;
  Own<UpgradeLine> ups_;
};
