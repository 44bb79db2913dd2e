// Skills of the main role: levels, cooldowns and prices. Each profession has its own, and a combo whose strikes are skills, too.
//
// A skill's configuration is the module "skill/skillData/Skill_4", and that of its level 3 "skill/skillData/Skill_4_3".
#pragma once
#include "feature.h"
#include "game/skill/api.h"
#include "net/messages/system_5.h"

class SkillData : public BaseData {
  SINGLETON(SkillData)
  using Skill = SCSkillListInfoAck::Skill;
  void Init() override;

  enum SKILL_CLASS { JOB_SKILL = 1, SUPER_SKILL = 8 };  // a strike of the combo
  enum SKILL_TYPE { PHYSICS_ATTACK, PASSIVE, MAGIC_ATTACK, POISON_ATTACK, LIFE_SKILL, OTHER_SKILL };
  static constexpr int SKILL_NORMAL_MAX_LEVEL = 31, SKILL_MAX_LEVEL = 62;

  // --- configuration ---
  static Value GetSkillCfg(int skill);
  static Value GetSkillLvCfg(int skill, int level);
  static std::string FormatSkillDesc(int skill, int level);
  static double GetSkillActionTime(int skill);
  static int GetSkillClientIndex(int skill);
  Value GetShowSkillList() const { return normal_skill_list_; }
  Value GetConnectSkillList() const { return connect_skill_list_; }
  void InitAllSkillList();  // of the role's profession

  // --- learnt skills ---
  const Skill* GetSkill(int skill) const;  // null: not learnt
  int GetSkillLevel(int skill) const;
  int GetAllBaseSkillLevel() const;
  Value GetActSkillList() const;
  std::string GetSkillName(int skill) const;
  int GetSkillIconId(int skill) const;
  bool GetSkillAuto(int skill) const;
  void SetSkillList(const std::vector<Skill>& list);
  void SetSkillLevel(int skill, int level);
  void SetSkillExp(int skill, int exp);
  void SetSkillCD(int skill, double end);
  void SetSkillAttr(int skill, int index, bool active);
  void SetSkillIsDisable(int skill, bool disabled);
  void RemoveSkill(int skill);
  bool IsLearnExtOne() const { return isLearnExtOne_; }
  void SetIsLearnExtOne(bool learnt);

  // --- using them ---
  static std::string GetWhenLearnt(int skill);  // for the player
  SkillApi::Use CanUseSkill(int skill, bool ignore_global_cd) const;
  SkillApi::Reach GetSkillDisConds(int skill) const;
  void OnUseSkill(int skill);
  double GetSkillCD(int skill) const;
  double GetGlobalCD() const { return global_cd_; }

  // --- raising them ---
  struct Need {
    int exp = 0, item_id = 0, item_count = 0;
    explicit operator bool() const { return exp || item_id; }  // false at the highest level
  };
  Need GetSkillNeedExp(int skill) const;
  bool CanLevelUpSkill(int skill, bool with_attributes = false) const;  // `with_attributes`: or activate one
  bool IsAttrActive(int skill, int index) const;
  bool CanActiveAttr(int skill, int index) const;
  int HasCanLevelUpSkill(const Value& list) const;  // position of the first one; 0: none
  // IsGod: above SKILL_NORMAL_MAX_LEVEL; CanBeGod: may be raised above it.
  enum GodState { NotGod, CanBeGod, IsGod };
  GodState GetSkillGodState(int skill) const;
  int GetMaxLevel(int skill) const;

  // --- the combo ---
  static bool isConnectSkill(int skill);
  static bool isConnectSkillSub(int skill);
  static int GetMainRoleExtSkillId();
  static std::vector<int> GetConnectSkillSub();
  static std::vector<int> GetConnectSkillSubSort();
  void SetConnectSkillSubOrder(int one, int other);  // swaps them
  bool GetIsLearnConnectSkill() const;
  SkillApi::Use CanUseConnectSkill() const;

 private:
  void Announce(const Skill& skill);
  Skill* Find(int skill);

  double global_cd_ = 0;
  std::map<int, Skill> skill_list_;
  Value normal_skill_list_, connect_skill_list_;  // configurations
  bool skill_list_first_flag_ = true, isLearnExtOne_ = false;
};
