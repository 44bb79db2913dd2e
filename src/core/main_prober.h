// Reports to the developers: errors go to the log and to an endpoint, start-up steps to the log, events to the
// analytics behind the platform bridge.
#pragma once
#include "core/object.h"
#include "engine/text/text.h"

class MainProber : public Object {
  SINGLETON(MainProber)

  // clang-format off
  enum EventCode {
    EVENT_ON_CREATE = 10001, EVENT_ON_START = 10002, EVENT_ON_PAUSE = 10003, EVENT_ON_RESUME = 10004,
    EVENT_ON_STOP = 10005, EVENT_ON_DESTROY = 10006, EVENT_KEY_DOWN = 10007, EVENT_NET_STATE_CHANGE = 10008,
    EVENT_MEMORY_WARN = 10009, EVENT_ERROR = 10010, EVENT_CRASH_NATIVE = 10011, EVENT_CRASH_JAVA = 10012,
    EVENT_UPDATE_RETRY = 10013, EVENT_UPDATE_ERROR = 10014, EVENT_UPDATE_FATAL = 10015, EVENT_CONFIG_RETRY = 10016,
    EVENT_ASSET_RETRY = 10017, COUNT_TEST = 20001,
  };
  // clang-format on

  void Delete() override;
  void Start();
  void GlobalConfigChanged();
  void Error(const std::string& text);  // of a caught error; repeats are ignored
  static void ShowErrorAlert();         // the game can't go on: the player is asked to start it again

  void Step2(int step);  // of the start; each is logged once
  template <class... A>
  void Info(EventCode event, const A&... values) {
    Send("call_countly_log_info", {Value(event), Value(values)...});
  }
  template <class... A>
  void Warn(EventCode event, const A&... values) {
    Send("call_countly_log_warn", {Value(event), Value(values)...});
  }

 private:
  void Send(const char* call, const Args& values);
  bool IsNew(const std::string& text);
  void Upload(const std::string& text);

  void ShowOnScreen(const std::string& text);

  bool print_on_ = true;    // errors are only printed
  bool screen_on_ = false;  // the first error is shown above everything
  Ref<XText> error_view_;
  std::string session_id_;
  std::set<int> step2_count_;
  std::optional<std::string> error_log_;  // the last error
  std::set<std::string> uploaded_;
};
