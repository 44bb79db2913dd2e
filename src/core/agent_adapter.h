// The interface to a distribution channel: ids, login, payment, reports. This class is the test channel,
// which has no SDK. Another channel derives from it, overrides what its SDK does, and registers itself under
// its path:
//   static const Module module{"scripts/agent/<channel id>/agent_adapter2", &detail::MakeModule<MyChannel>};
#pragma once
#include "core/object.h"

class AgentAdapter : public Object {
  SINGLETON(AgentAdapter)

  virtual std::string GetAgentId() const;  // of the package
  virtual std::string GetSpid() const { return "velmo"; }
  virtual std::string GetOpenId() const { return ""; }  // of the SDK's account
  virtual std::string GetPlatName() const;              // channel and account name
  virtual std::string GetGameName() const { return "velmo"; }
  virtual std::string GetLogoResName() const { return "agentres/velmo_logo.png"; }

  bool IsWin() const;  // the developers' channel
  virtual bool IsShow() const { return true; }
  virtual bool IsDynamicDownloadRes() const {
    return true;
  }  // missing resources are fetched when they are needed

  virtual void Login(Fn<void()> done) { done(); }
  virtual void Logout() {}
  virtual void OnClickBackLogin();
  virtual void OnClickRestartGame();
  virtual void EnterUserCenter() {}
  virtual void ShowFloatButton() {}

  // `amount`: in units of money. `type`: what is bought; 0: diamonds.
  virtual void Pay(int64_t role_id, int amount, int server_id, int type, int vip_level, int real_server_id);
  virtual void PayGift(const Args& values) {}

  // Reports about the player. All of them call SubmitInfo, which a channel overrides.
  enum Info {
    kServerList = 1,
    kEnterCreate,
    kCreateRole,
    kEnterGame,
    kRoleLevUp,
    kRolePower,
    kPay,
    kConsume
  };
  void ReportServerList() { SubmitInfo(kServerList); }
  void ReportEnterCreate() { SubmitInfo(kEnterCreate); }
  void ReportOnCreateRole(const Value& value) { SubmitInfo(kCreateRole, value); }
  void ReportEnterGame() { SubmitInfo(kEnterGame); }
  void ReportRoleLevUp() { SubmitInfo(kRoleLevUp); }
  void ReportRolePower() { SubmitInfo(kRolePower); }
  void ReportPay() { SubmitInfo(kPay); }
  void ReportConsume() { SubmitInfo(kConsume); }
  virtual void SubmitInfo(Info kind, const Value& value = {}) {}
  virtual void SubmitRoleData(const Args& values) {}
  virtual void SubmitPlayTime(const Value& value) {}
  virtual void ReportExit() {}
  virtual void ReportClickSuperVIPLink() {}
};
