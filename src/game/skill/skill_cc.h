// Requests to raise skills, and messages of gathering, the combo and god skills. Each god skill needs the one before, and achievements.
#pragma once
#include "feature.h"
#include "game/skill/commands.h"
#include "net/messages/system_5.h"

class SkillCC : public BaseProtocol {
  SINGLETON(SkillCC)
  void SendSkillInfoReq() { CSSkillInfoReq().EncodeAndSend(); }
  void SendLevelupSkill(int skill);
  void SendActiveAttr(int skill, int index);
  void SendChangeConnectOrder() { CSChangeConnectOrderReq().EncodeAndSend(); }  // progress of a quest
  void SendGetGod(int index) { SendProto(SkillCmd::kClaimGod, index); }

  void CheckCollectObj(int64_t obj_id);  // ends gathering from an object that has gone

  // --- god skills, from 1 ---
  static Value GetGodSkillCfg();                                             // those of the role's profession
  bool GetGodInfoByIndex(int index) const { return godTargetInfo_[index]; }  // claimed
  bool CanGetGod(int index) const;
  bool CheckGodRemind() const;

  struct Target {
    bool reached = false;
    std::string text;
  };
  static Target FormatGodTarget(const Value& target);
  static void HandlerGodTarget(int type);  // opens the window to progress in it

 private:
  void RegisterAllProtocols() override;
  void OnCollect(SCCollectingPer& msg);
  void OnGodInfo(const List<bool>& claimed);
  void OnGodOpen(bool is_new);
  void OnConnectReset();

  int64_t collectObj_ = 0;
  List<bool> godTargetInfo_;
};
