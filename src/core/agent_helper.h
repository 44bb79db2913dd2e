// Calls to the SDK of a distribution channel, through the platform bridge.
#pragma once
#include "core/fn.h"

namespace AgentHelper {
using Answer = Fn<void(const std::string&)>;

void Login(Answer callback, const std::string& text = "");
void LoginVerify(Answer callback, const std::string& text = "");
void Logout(const std::string& text = "");
void LogoutAndSwitch(const std::string& text = "");
std::string SwitchAccount(Answer callback);
std::string GetSessionId();
void Exit(Answer callback);
void GoInServer(const std::string& text);
inline void EnterUserCenter() {}
void ShowFloatButton(int x, int y, bool visible);

void Pay(const std::string& text, Answer callback);
std::string Recharge(const std::string& text);
std::string GetPayInfo();

void SubmitExtendData(const Value& record);
void SubmitPlayTime(const Value& record);
std::string JumpToWeiXin();

// Events: a later callback takes the place of an earlier one.
void SetLogoutCallback(Answer callback);
void SetUIEventCallback(Answer callback);
void SetRechargeCallback(Answer callback);
}  // namespace AgentHelper
