// Short notices for the player. Features mostly write a line:
//
//   if (level < 50) return ErrorRemind(L("Nobility.Tip3"));     // why something can't be done
//   FloatingTopRightText(text);                                 // what has happened
//
// The other kinds mostly come from the server; see SystemHint for where each of them stands.
#pragma once
#include "ui/base_controller.h"
#include "ui/notice/error_alert.h"
#include "ui/notice/system_hint.h"

class SysMsgCtrl : public BaseController {
  SINGLETON(SysMsgCtrl)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  void Init() override;

  void ErrorRemind(const std::string& text, bool force = false);  // `force`: also before the role has entered
  void FloatingTopRightText(const std::string& text);             // not in builds that are under review
  void TellRefusal(const std::string& text) { system_hint_->FloatingTopRightText(text); }  // in all builds

  // --- dialogs for callers without an Alert ---
  void Ask(const std::string& text, Fn<void()> ok);
  void AskSure(const std::string& text, Fn<void()> ok);
  void ShowErrorAlert(const std::string& text, int seconds);

  // --- notices of the server, by number or text ---
  void OnNoticeNumAck(int number);  // number of a text, or of a missing currency
  void OnNoticeNumStr(const std::string& text);
  void OnGMCommand(int type, int result);
  static int GetErrorTipItemId(int number);  // the currency that is missing; 0: another error

  void FloatingText(const Node& parent, const std::string& text, float x, float y) {
    system_hint_->FloatingText(parent, text, x, y);
  }
  void FloatingLabel(const std::string& text) { system_hint_->FloatingLabel(text); }
  void RollingEffect(const std::string& text, int priority, int kind = 0) {
    system_hint_->RollingEffect(text, priority, kind);
  }
  void AboveChatWindowRollingEffect(const std::string& text, int priority, int kind = 0) {
    system_hint_->AboveChatWindowRollingEffect(text, priority, kind);
  }
  void ExploreAllServerBroadcast(const std::string& text, int priority = 0, int kind = 0) {
    system_hint_->ExploreAllServerBroadcast(text, priority, kind);
  }
  void CenterNoticeEffect(const std::string& text) { system_hint_->CenterNoticeEffect(text); }
  void ShowBarrage(const std::string& text) { system_hint_->BarrageEffect(text); }
  void textEffect(const std::string& image) { system_hint_->textEffect(image); }
  void FloatingCoustom(int64_t number, const std::string& label, const std::string& number_folder,
                       const std::string& label_folder) {
    system_hint_->FloatingRichText(number, label, number_folder, label_folder);
  }

 private:
  Own<SystemHint> system_hint_;
  Own<Alert> alert_, sure_alert_;
  Own<ErrorAlert> error_alert_;
  bool is_main_role_create_ = false;
};
