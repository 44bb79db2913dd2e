// Prestige: stages of ten stars, raised by experience from quests. Each quest has a row of goals for one feature, which are claimed one
// after the other.
#pragma once
#include "feature.h"
#include "game/shen_wei/commands.h"
#include "ui/equip/upgrade_line.h"

class ShenWeiCC : public BaseProtocol {
  SINGLETON(ShenWeiCC)
  enum SpecialQuestType { Nobility = 1, BOSS_100 };
  // The quests have changed; `claimed`: one of them was claimed.
  static inline const Event<void(bool claimed)> EventUpdateQuest{"ShenWeiCC.EventUpdateQuest"};
  void Init() override;

  void SendLevelup() { SendProto(ShenWeiCmd::kRaise); }
  void SendGetAward(int index) { SendProto(ShenWeiCmd::kClaim, index); }

  static int GetLevel() { return int(RoleData::Instance->GetAttr<int64_t>(OBJ_ATTR::ACTOR_SHENWEI_LV)); }
  static int64_t GetExp() { return RoleData::Instance->GetAttr<int64_t>(OBJ_ATTR::ACTOR_SHENWEI_EXP); }
  static std::string GetNameByJie(int stage) { return Cfg("PrestigeSysConfig")["prestigeName"][stage].Str(); }
  static std::string GetNameByLevel(int level) { return GetNameByJie(GlobalFunc::GetStageStar(level).stage); }
  static std::string GetWeiShiRate(int place);  // of a place in the ranking; 0: the role has none

  struct Quest {
    int index = 0;  // its place in the table
    std::string name;
    int64_t progress = 0, target = 0, award = 0;
    bool is_done = false;  // all its goals are claimed
    bool IsMet() const { return !is_done && progress >= target; }
  };
  std::vector<Quest> GetQuestShowList() const;  // claimable ones first, done ones last
  int GetSpecialQuest(int kind) const { return specialQuestData_[kind]; }

 private:
  void RegisterAllProtocols() override;
  static Upgrade GetUpgrade();

  List<int> questList_;  // claimed goals, by the quest's place
  List<int> specialQuestData_;
  Own<UpgradeLine> ups_;
};
