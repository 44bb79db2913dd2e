/*
 * Sends errors through one path, which drops a repeat of the last text, logs the rest and then,
 * unless printing is on, shows them on screen and uploads new ones. The switches for this are
 * copied from the local config, so a change of it takes effect only when they are read again.
 * Analytics events don't depend on them and go to the platform bridge as one line of tab-separated
 * values.
 */
#include "core/main_prober.h"

#include "core/agent_adapter.h"
#include "core/common_const.h"
#include "core/debug.h"
#include "core/game_math.h"
#include "core/http_client.h"
#include "core/json.h"
#include "core/platform_adapter.h"
#include "core/process.h"
#include "engine/app/app.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/codec.h"
#include "engine/io/files.h"
#include "engine/io/platform_binder.h"
#include "engine/scene/game_scene.h"
#include "game/scene/api.h"
#include "ui/api.h"

void MainProber::Start() {
  // Comes first, as the crash text below goes through Error, which stops after the log if printing
  // is on.
  GlobalConfigChanged();
  const std::string crash = UtilEx::getDataPath() + "client_crash";  // of the last run
  if (const std::string text = UtilEx::readText(crash + ".txt"); !text.empty()) {
    // Moved before it is reported, so that the next start doesn't find it and report it again.
    UtilEx::moveFile(crash + ".txt", crash + ".old.txt");  // for the player to send
    Error(text);
    Warn(EVENT_CRASH_NATIVE, text);
  }
  session_id_ = GetCache("LOG_SESSION_ID");
  if (!session_id_.empty()) return;
  session_id_ = std::to_string(GameMath::Rand(1000, 10000000));
  SetCache("LOG_SESSION_ID", session_id_);
}

void MainProber::Delete() {
  // The view hangs in the scene's UI group, not in this object, and would stay there without this.
  if (error_view_) error_view_->removeFromParent();
  Object::Delete();
}

void MainProber::GlobalConfigChanged() {
  const Value& config = GLOBAL_CONFIG["local_config"];
  Log("GlobalConfigChanged " + WriteJson(config));
  screen_on_ = bool(config["switch_list"]["error_screen"]);
  print_on_ = PLATFORM == Platform::Windows || config["switch_list"]["log_print"];
}

void MainProber::Step2(int step) {
  // The step is stored even while printing is off, so it isn't logged later either.
  if (step2_count_.insert(step).second && print_on_) Log("MainProber:Step2 -> " + std::to_string(step));
}

void MainProber::Send(const char* call, const Args& values) {
  std::string line;
  // Nil is sent as a word, so that it keeps its place: event 10011 with a nil gives 10011, a tab
  // and nil.
  for (const Value& value : values)
    line += (line.empty() ? "" : "\t") + value.Str(value.IsNil() ? "nil" : "");
  Engine::Get<PlatformBinder>().JsonCall(call, line);
}

void MainProber::Error(const std::string& text) {
  // Only a repeat of the last text is dropped: A, B, A is logged three times, though A is uploaded
  // once at most.
  if (text == error_log_) return;
  error_log_ = text;
  LogWarning(text);
  if (print_on_) return;
  if (screen_on_ && !error_view_) ShowOnScreen(text);
  if (ALERT_ERROR) RuleDescTipApi::Show(text);
  // Known errors, which aren't uploaded.
  const bool known = text.find("recycle_set_cc") != std::string::npos ||
                     text.find("CloseReconnectView") != std::string::npos;
  if (SPID != "dev" && !known && IsNew(text)) Upload(text);
}

// Uploads each error once, and 100 at most: two alternating errors would be sent for ever.
bool MainProber::IsNew(const std::string& text) {
  // The size is tested first, so the set stops growing at 100 texts.
  return uploaded_.size() < 100 && uploaded_.insert(text).second;
}

void MainProber::Upload(const std::string& text) {
  std::string url = SETTINGS["error_log_url"].Str();
  if (url.empty()) return;
  Value role = GameVoApi::GetMainRoleVo();
  std::string account = AgentAdapter::Instance ? AgentAdapter::Instance->GetPlatName() : "";
  std::string server_id = role["server_id"].Str(), role_id = role["role_id"].Str();
  // Signs the raw values, joined in this order without separators; the query below carries them
  // URL-encoded.
  std::string sign = UtilEx::md5Data(server_id + account + role_id + SETTINGS["error_log_key"].Str());
  std::string error = Base64Encode(UrlEncode(text));
  const std::pair<const char*, std::string> query[] = {
      {"spid", SPID},      {"serverid", server_id},          {"account", account},
      {"roleid", role_id}, {"rolename", role["name"].Str()}, {"str", error},
      {"sign", sign}};
  url += "log.php?";
  for (auto& [key, value] : query) url += "&" + std::string(key) + "=" + UrlEncode(value);
  HttpClient::Request(url);
}

void MainProber::ShowErrorAlert() {
  constexpr int Auto_ReStart_Time = 10;
  SysMsgApi::ShowErrorAlert(
      "亲爱的玩家，非常抱歉，游戏出现错误，我们已经进行记录，请您重新登录游戏，祝游戏愉快！",
      Auto_ReStart_Time);
}

void MainProber::ShowOnScreen(const std::string& text) {
  Size view = Engine::Get<App>().GetViewSize();
  error_view_ = XText::create(text, COMMON_CONSTS::FONT, 20, {view.width - 200, view.height - 100});
  error_view_->setPosition(view.width / 2, view.height / 2);
  error_view_->setColor({255, 255, 0});
  Engine::Get<GameScene>().getRenderGroup(GRQ_UI)->addChild(error_view_, COMMON_CONSTS::ZORDER_ERROR + 1);
}
