/*
 * Turns error numbers, texts and questions into floating hints and dialogs, and provides these
 * functions to other modules at the end. A number in OnNoticeNumAck either fires an event for a
 * missing currency or is looked up as text for ErrorRemind. Hints from there are held back until
 * the main role's info has arrived, unless forced.
 */
#include "ui/notice/sys_msg_ctrl.h"

#include "core/debug.h"
#include "core/global_events.h"
#include "core/process.h"
#include "core/require.h"
#include "game/bag/api.h"
#include "ui/api.h"

MODULE(SysMsgCtrl);

namespace {

// Errors for a missing currency, and its item.
const std::pair<const char*, int> kShort[] = {
    {"EN_COIN_NOT_ENOUGH", COMMON_CONSTS::VIRTUAL_ITEM_COIN},
    {"EN_ROLE_ZHENQI_NOT_ENOUGH", COMMON_CONSTS::VIRTUAL_ITEM_XIANHUN},
    {"EN_BIND_GOLD_NOT_ENOUGH", COMMON_CONSTS::VIRTUAL_ITEM_BINDGOL},
    {"EN_CONVERTSHOP_BATTLE_FIELD_HONOR_LESS", COMMON_CONSTS::VIRTUAL_ITEM_HORNOR},
    {"EN_SHENGWANG_SHENGWANG_NOT_ENOUGH", COMMON_CONSTS::VIRTUAL_ITEM_SHENGWANG},
};

Value Codes(Name table) {
  Require("scripts/config/errorcode");
  return Cfg(table);
}

// Takes the text alone, so that callers through SysMsgApi get the default for force.
void Remind(const std::string& text) { SysMsgCtrl::Instance->ErrorRemind(text); }

}  // namespace

void SysMsgCtrl::Init() {
  BaseController::Init();
  system_hint_ = New<SystemHint>();
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { is_main_role_create_ = true; });
}

void SysMsgCtrl::ErrorRemind(const std::string& text, bool force) {
  // Force lifts only the wait for the main role; an empty text is dropped either way.
  if (!text.empty() && (force || is_main_role_create_)) system_hint_->FloatingLayoutText(text);
}

void SysMsgCtrl::FloatingTopRightText(const std::string& text) {
  if (!IS_AUDIT_VERSION) system_hint_->FloatingTopRightText(text);
}

void SysMsgCtrl::Ask(const std::string& text, Fn<void()> ok) {
  ShowCommon(alert_, text, [ok] { ok(); });
}
void SysMsgCtrl::AskSure(const std::string& text, Fn<void()> ok) {
  ShowJustSure(sure_alert_, text, [ok] { ok(); });
}

void SysMsgCtrl::ShowErrorAlert(const std::string& text, int seconds) {
  if (!error_alert_) error_alert_ = New<ErrorAlert>();
  // A second error while the dialog is open changes neither its text nor its countdown.
  error_alert_->Start(text, seconds);
}

int SysMsgCtrl::GetErrorTipItemId(int number) {
  const Value codes = Codes("FIX_ERROR_CODE");
  for (auto& [key, item] : kShort)
    if (codes[key] == Value(number)) return item;
  // No currency is meant; OnNoticeNumAck tests the result as a condition, so 0 lets it go on to
  // the text.
  return 0;
}

void SysMsgCtrl::OnNoticeNumAck(int number) {
  if (int item = GetErrorTipItemId(number)) return Fire(KnapsackEventType::KNAPSACK_LECK_ITEM, item);
  // Missing gold ends here, with neither a hint nor a log entry.
  if (Codes("FIX_ERROR_CODE")["EN_GOLD_NOT_ENOUGH"] == Value(number)) return;
  // A number without a text is shown as its digits.
  const std::string text = Codes("ErrorInfo")[number].Str(std::to_string(number));
  Log(text, number);
  ErrorRemind(text);
}

void SysMsgCtrl::OnNoticeNumStr(const std::string& text) {
  ErrorRemind(text);
  Log(text);
}

void SysMsgCtrl::OnGMCommand(int type, int result) {
  Log("OnGMCommand type:" + std::to_string(type) + "  result:" + std::to_string(result));
}

PROVIDE(SysMsgApi::ErrorRemind, Remind);
PROVIDE(SysMsgApi::FloatingTopRightText, SysMsgCtrl::FloatingTopRightText);
PROVIDE(SysMsgApi::ShowErrorAlert, SysMsgCtrl::ShowErrorAlert);
PROVIDE(AlertApi::ShowCommon, SysMsgCtrl::Ask);
PROVIDE(AlertApi::ShowJustSure, SysMsgCtrl::AskSure);
