// The VIP levels, which grow with payments: their privileges, and two gifts for each. Levels count from 1.
#pragma once
#include "core/bit.h"
#include "core/list.h"
#include "feature.h"
#include "game/vip/api.h"
#include "game/vip/commands.h"

class VipCC : public BaseProtocol {
  SINGLETON(VipCC)
  enum VipGiftType { Exclusive = 1, Daily };  // for diamonds, and free each day
  void SentVipInfoReq() { SendProto(VipCmd::kAsk); }
  void SendGetVipGift(int level, VipGiftType kind) { SendProto(VipCmd::kTake, level, kind); }

  // --- the levels ---
  static Value GetVipGrade() { return Cfg("VipConfig")["VipGrade"]; }
  static int GetMaxVipGrade() { return int(GetVipGrade().Count()); }
  static Value GetGift(int level) { return Cfg("VipGiftConfig")["vipGift"][level]; }
  static std::string GetVipPrivilegeDesc(int level);
  static int GetShowCount();  // levels that the window lists

  // --- the role's level and gifts ---
  static int GetLevel() { return RoleData::Instance->GetVipLevel(); }
  static Value GetNextVipNeedInfo();  // {next_level, need_gold}; nil at the top
  static int GetAddBagGrid() { return int(GetVipGrade()[GetLevel()]["bagAddGrid"].Int()); }
  bool GetGiftAwardState(int level, VipGiftType kind) const { return gift_list_[level][kind == Daily]; }
  bool CanClaim(int level) const { return level <= GetLevel() && !GetGiftAwardState(level, Daily); }
  bool CanBuy(int level) const;  // they are bought one after another
  // The top level if the role has it, else the lowest one with a gift to claim, or the next one.
  int GetFirstToShow() const;

  // A gift for sale has a red dot until the player has opened its tab.
  bool HasRemind(int level) const {
    return CanClaim(level) ||
           (level <= GetLevel() && !open_tab_list_[level] && !GetGiftAwardState(level, Exclusive));
  }
  bool GetFreeGiftRemind() const;
  void SetTabIsOpen(int level);

 private:
  void RegisterAllProtocols() override;
  void OnInfo(const List<VipCmd::Taken>& gifts, int);
  void OnGift(int level, int kind);

  List<std::array<bool, 2>> gift_list_;  // taken gifts: the exclusive one, today's
  List<bool> open_tab_list_;             // opened since the start of the client
};

// The quests that lead from stage to stage. The award of a stage can be claimed once all its quests are done.
class Vip2CC : public BaseProtocol {
  SINGLETON(Vip2CC)
  void SendGetAward() { SendProto(VipCmd::kClaimStage); }

  int GetStage() const { return stages_done_ + 1; }  // the current one
  static Value GetQuestCfgByLevel(int stage);
  static Value GetQuestAward(int stage);  // nil: none
  bool GetQuestFinishByIndex(int index) const { return HasBit(questFlag_, index); }
  bool HasQuest(int kind, bool finished) const;
  bool HasFinishedQuest(int kind) const { return HasQuest(kind, true); }
  bool HasOpenQuest(int kind) const { return HasQuest(kind, false); }

  struct Count {
    int all = 4, done = 0;
  };
  Count GetQuestCount() const;  // of the stage with the next award
  bool CanShowQuest() const;
  bool CheckCanGetAward() const { return awardGotCount_ < stages_done_; }

  std::string GetQuestTxt(const Value& quest) const;  // target and progress
  std::string GetNextQuestTxt() const;                // of the first unfinished one
  static void GoToQuestByType(const Value& quest, const Node& anchor);

  static bool Reaches(const char* privilege) {
    return VipCC::GetLevel() >= Cfg("VipConfig")[privilege].Int();
  }
  static bool CanAutoUseExpItem() { return Reaches("LevelAotoUseExp"); }
  static bool CanAutoUseExpAndYB() { return Reaches("LevelAotoUseExpYB"); }

 private:
  void RegisterAllProtocols() override;
  void OnState(const VipCmd::Stage& stage);
  int64_t GetProgress(const Value& quest) const;

  int stages_done_ = 0;
  uint32_t questFlag_ = 0;
  int awardGotCount_ = 0;
  std::map<int, int> counts_;  // by kind of quest, as the server counts
};
