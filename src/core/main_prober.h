// Tells the makers how the client fares: errors go to the log and to an endpoint of theirs, steps of the
// start and events to the analytics behind the platform bridge.
#pragma once
#include "core/object.h"
#include "engine/text/text.h"

class MainProber : public Object {
  SINGLETON(MainProber)

  // clang-format off
  enum EventCode {
    EVENT_ON_CREATE = 10001, EVENT_ON_START, EVENT_ON_PAUSE, EVENT_ON_RESUME, EVENT_ON_STOP,
    EVENT_ON_DESTROY, EVENT_KEY_DOWN, EVENT_NET_STATE_CHANGE, EVENT_MEMORY_WARN, EVENT_ERROR,
    EVENT_CRASH_NATIVE, EVENT_CRASH_JAVA, EVENT_UPDATE_RETRY, EVENT_UPDATE_ERROR, EVENT_UPDATE_FATAL,
    EVENT_CONFIG_RETRY, EVENT_ASSET_RETRY, COUNT_TEST = 20001,
  };
  enum StepCode {
    STEP_SESSION_BEDIN = 20, STEP_MOD_BEG = 30, STEP_MAIN_LOADER_BEG = 40, STEP_AGENT_LOADER_BEG = 42,
    STEP_AGENT_LOADER_END = 44, STEP_TASK_INIT_QUERY_BEG = 60, STEP_TASK_INIT_QUERY_END = 80,
    STEP_TASK_CHECK_UPDATE_BEG = 100, STEP_TASK_CHECK_UPDATE_END = 120, STEP_TASK_ASSET_UPDATE_BEG = 140,
    STEP_TASK_ASSET_UPDATE_END = 160, STEP_TASK_LOAD_SCRIPT_BEG = 180, STEP_TASK_LOAD_SCRIPT_END = 200,
    STEP_AGENT_LOGIN_BEG = 202, STEP_AGENT_LOGIN_END = 204, STEP_PHP_VERIFY_END = 206,
    STEP_SERVER_SHOW_LIST = 220, STEP_CLICK_CONFIRM_LOGIN = 230, STEP_SERVER_LOGIN_BEG = 240,
    STEP_CONNECT_LOGIN_SERVER = 250, STEP_SERVER_CREATE_ROLE_BEG = 280, STEP_SERVER_CREATE_ROLE_END = 300,
    STEP_CONNECT_GAME_SERVER = 310, STEP_GAME_ENTER = 320, STEP_INIT_TOOLS = 400, STEP_PERLOAD_RES = 410,
    STEP_INIT_GAME = 420, STEP_SESSION_END = 10000,
  };
  // clang-format on

  void Delete() override;
  void Start();
  void GlobalConfigChanged();
  void Error(const std::string& text);  // one that was caught; the same again is ignored

  template <class... A>
  void Step(StepCode step, const A&... values) {}  // nobody counts these yet
  template <class... A>
  void Step2(int step, const A&... values) {
    CountStep(step);
  }
  template <class... A>
  void Info(EventCode event, const A&... values) {
    Send("call_countly_log_info", {Value(event), Value(values)...});
  }
  template <class... A>
  void Warn(EventCode event, const A&... values) {
    Send("call_countly_log_warn", {Value(event), Value(values)...});
  }

 private:
  void CountStep(int step);
  void Send(const char* call, const Args& values);
  bool IsNew(const std::string& text);
  void Upload(const std::string& text);

  void ShowOnScreen(const std::string& text);

  bool print_on = true;    // errors are only printed
  bool screen_on = false;  // the first one is shown over everything
  Ref<XText> error_view;
  std::string session_id;
  std::set<int> step2_count;
  std::optional<std::string> error_log;  // the last error
  std::set<std::string> uploaded_;
};
