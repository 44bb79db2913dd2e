// The rank among the gods: it rises for coins once the four quests of the next one are finished. All players see its title.
#pragma once
#include "feature.h"
#include "game/gods/commands.h"
#include "ui/equip/upgrade_line.h"

class FengShenCC : public BaseProtocol {
  SINGLETON(FengShenCC)
  static constexpr int MaxQuest = 4;
  static inline const Event<> EventUpdate{"FengShenCC.EventUpdate"};  // of the quests
  void Init() override;

  void SendLevel() { SendProto(FengShenCmd::kAscend); }
  void SendGetMedal() { SendProto(FengShenCmd::kClaimMedal); }

  // --- the rank ---
  static int GetAttrLevel();
  static Value GetLevelCfg(int level) { return Cfg("ApotheosisCfg")["allLev"][level]; }  // nil above the top
  static std::string GetName(int level);                                                 // "": none yet
  static std::string GetTitleRes(int level, int) { return "fs_txt_" + std::to_string(level); }

  // --- the quests of the next one, in their order ---
  struct QuestInfo {
    int state = 0;  // 1: finished
    int64_t progress = 0;
  };
  QuestInfo GetQuestInfo(int quest) const { return questState_[quest]; }
  int GetQuestFinishCount() const;
  bool CanLevelUp() const { return GetQuestFinishCount() >= MaxQuest; }
  bool CanShowQuest() const;  // in the quest panel
  static Value GetQuestCfg(int type) { return Cfg("ApotheosisCfg")["questType"][type]; }
  static std::string GetQuestTarget(const Value& quest);

 private:
  void RegisterAllProtocols() override;
  void DoQuestState(const List<FengShenCmd::Quest>& quests);
  void DoLevelup(bool has_worked);
  Upgrade GetUpgrade() const;

  List<QuestInfo> questState_;
  int oldFinishCount_ = 0;
  Own<UpgradeLine> ups_;
};
