// Asks the server to raise skills, and hears of gathering, the combo and god skills. Those are a chain: each is given once the
// role has come far enough in several other things.
#pragma once
#include "feature.h"
#include "game/skill/commands.h"
#include "net/messages/system_5.h"

class SkillCC : public BaseProtocol {
  SINGLETON(SkillCC)
  void SendSkillInfoReq() { CSSkillInfoReq().EncodeAndSend(); }
  void SendLevelupSkill(int skill);
  void SendActiveAttr(int skill, int index);
  void SendChangeConnectOrder() { CSChangeConnectOrderReq().EncodeAndSend(); }  // a quest asks for it
  void SendGetGod(int index) { SendProto(SkillCmd::kClaimGod, index); }

  void CheckCollectObj(int64_t obj_id);  // it has gone; the role may have been gathering from it

  // --- god skills, from 1 ---
  static Value GetGodSkillCfg();                                             // those of the role's profession
  bool GetGodInfoByIndex(int index) const { return godTargetInfo_[index]; }  // it has been given
  bool CanGetGod(int index) const;
  bool CheckGodRemind() const;

  struct Target {
    bool reached = false;
    std::string text;
  };
  static Target FormatGodTarget(const Value& target);
  static void HandlerGodTarget(int type);  // leads to where the role gets on with it

 private:
  void RegisterAllProtocols() override;
  void OnCollect(SCCollectingPer& msg);
  void OnGodInfo(const List<bool>& claimed);
  void OnGodOpen(bool is_new);
  void OnConnectReset();

  int64_t collectObj_ = 0;
  List<bool> godTargetInfo_;
};
