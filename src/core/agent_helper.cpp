/*
 * Passes the game's requests to the platform's side by name. Call sends a name and a text argument
 * through PlatformBinder and returns the string that comes back, while Bind attaches a callback to
 * a named event. Records are turned into JSON text first, and callbacks are moved on to the
 * binder, so nothing is stored here.
 */
#include "core/agent_helper.h"

#include "core/json.h"
#include "engine/engine.h"
#include "engine/io/platform_binder.h"

namespace {

std::string Call(const char* name, const std::string& argument = "", AgentHelper::Answer callback = {}) {
  PlatformBinder& binder = Engine::Get<PlatformBinder>();
  // A callback whose owner is already gone also tests as empty. It is dropped here, but the
  // request itself still goes out.
  if (!callback) return binder.JsonCall(name, argument);  // an empty Fn would count as a callback
  return binder.JsonCall(name, argument, "", std::move(callback));
}
// Unlike Call, this has no test for an empty callback and passes on whatever it gets.
void Bind(const char* event, AgentHelper::Answer callback) {
  Engine::Get<PlatformBinder>().JsonBind(event, std::move(callback));
}

}  // namespace

namespace AgentHelper {

void Login(Answer callback, const std::string& text) { Call("call_agent_login", text, std::move(callback)); }
void LoginVerify(Answer callback, const std::string& text) {
  Call("call_agent_verify", text, std::move(callback));
}
void Logout(const std::string& text) { Call("call_agent_logout", text); }
// Sends two requests in this order with the same text. Neither carries a callback, so the second
// doesn't wait for an answer to the first.
void LogoutAndSwitch(const std::string& text) {
  Logout(text);
  Call("call_onlogin", text);
}
std::string SwitchAccount(Answer callback) {
  return Call("call_agent_switchaccount", "", std::move(callback));
}
std::string GetSessionId() { return Call("call_agent_get_sid"); }
void Exit(Answer callback) { Call("call_agent_exit", "", std::move(callback)); }
void GoInServer(const std::string& text) { Call("call_agent_goInServer", text); }
void ShowFloatButton(int x, int y, bool visible) {
  // The keys leave the program as text, so correcting the spelling of "visable" here alone would
  // change the message that is sent.
  Call("call_agent_show_float_button", WriteJson({{"x", x}, {"y", y}, {"visable", visible}}));
}

void Pay(const std::string& text, Answer callback) { Call("call_agent_pay", text, std::move(callback)); }
std::string Recharge(const std::string& text) { return Call("call_agent_recharge", text); }
std::string GetPayInfo() { return Call("call_agent_get_pay_info"); }

void SubmitExtendData(const Value& record) { Call("call_agent_report", WriteJson(record)); }
void SubmitPlayTime(const Value& record) { Call("call_agent_addiction", WriteJson(record)); }
std::string JumpToWeiXin() { return Call("call_open_weixin"); }

void SetLogoutCallback(Answer callback) { Bind("event_agent_logout", std::move(callback)); }
void SetUIEventCallback(Answer callback) { Bind("event_agent_sdk_ui", std::move(callback)); }
void SetRechargeCallback(Answer callback) { Bind("event_agent_recharge", std::move(callback)); }

}  // namespace AgentHelper
