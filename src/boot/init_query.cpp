#include "boot/init_query.h"

#include "boot/main_loader.h"
#include "boot/update_script.h"
#include "core/debug.h"
#include "core/game_math.h"
#include "core/json.h"
#include "core/main_prober.h"
#include "core/platform_adapter.h"
#include "core/process.h"
#include "engine/engine.h"
#include "engine/io/codec.h"
#include "engine/io/user_defaults.h"
#include "engine/render/resource_mgr.h"
#include "engine/scene/game_scene.h"

namespace {

constexpr double kTimeout = 5;  // seconds

// By the device's clock, as the server's isn't known yet.
bool IsNewDay() {
  const int today = int(std::time(nullptr) / 86400);
  auto& defaults = Engine::Get<UserDefaults>();
  const bool is_new = defaults.getInteger("init_day") != today;
  defaults.setInteger("init_day", today);
  return is_new;
}

}  // namespace

void InitQuery::Start() {
  if (start_time_) return;
  Log("init_query:Start");
  requester_ = Make<HttpRequester>();
  requester_->setCallback(Tie([this](const std::string& body) { OnFetched(body); }));
  start_time_ = NOW_TIME;
  Attempt();
  task_status_ = TASK_STATUS_FINE;
  MainProber::Instance->Step2(200);
}

TaskStatus InitQuery::Update(double) {
  if (!start_time_) return TASK_STATUS_NONE;
  if (retry_time_ && NOW_TIME > retry_time_) Attempt();
  return task_status_;
}

void InitQuery::Stop() {
  if (!start_time_) return;
  Log("init_query:Stop");
  requester_ = nullptr;
}

void InitQuery::NetStateChanged(int state) {
  Log("init_query:NetStateChanged = " + std::to_string(state));
  net_state = state;
  retry_count = 0;
  RetryLater();
}

void InitQuery::Retry() {
  retry_count = 0;
  Attempt();
}

void InitQuery::Attempt() {
  if (query_flag_) return;
  retry_time_ = 0;
  ++retry_count;
  const Value& config = GLOBAL_CONFIG["local_config"];
  std::string base = config["init_url"].Str(), other = config["config_url"].Str();
  // The init endpoint may move, so the address in its last reply is asked first. But as only the script in a reply is signed, that address
  // may be forged: once a day the package's own address is asked first. It also takes turns with one that doesn't answer.
  if (retry_count == 1 ? IsNewDay() : retry_count % 2 == 1)
    base = GLOBAL_CONFIG["package_info"]["config"]["init_url"].Str();
  if ((IsAtLeisure() ? retry_count % 2 : retry_count >= 3) && !other.empty()) base = other;
  std::string url = base + "?spid=" + UrlEncode(SPID) + "&platId=" + std::to_string(int(PLATFORM));
  requester_->addRequest(url, "", kTimeout);
  query_flag_ = true;
  Log("init_query request " + url);
  MainProber::Instance->Warn(MainProber::EVENT_CONFIG_RETRY, retry_count, NOW_TIME - start_time_, url);
}

void InitQuery::RetryLater() {
  if (task_status_ == TASK_STATUS_DONE) return;
  double pause = (IsAtLeisure() ? LEISURE : RETRY_INTERVAL) + GameMath::Rand(0, 1000) / 1000.0;
  retry_time_ = NOW_TIME + pause;
  Log("init_query retry " + std::to_string(retry_count) + " " + std::to_string(pause));
}

void InitQuery::OnFetched(const std::string& body) {
  Log("init_query:OnFetched = " + std::to_string(body.size()));
  query_flag_ = false;
  if (!Apply(ReadJson(body))) RetryLater();
}

// Applies the valid parts of the reply in order; true once the next task is queued.
bool InitQuery::Apply(const Value& reply) {
  const Value &params = reply["param_list"], &versions = reply["version_info"];
  if (!params.IsTable()) return false;
  GLOBAL_CONFIG.Set("param_list", params);
  GLOBAL_CONFIG.Set("client_time", NOW_TIME);
  MainProber::Instance->Step2(300);

  if (!versions.IsTable()) return false;
  Value kept = Value::NewTable();
  GLOBAL_CONFIG.Set("version_info", kept);
  for (const char* part : {"package_info", "assets_info"}) {
    if (!versions[part].IsTable()) return false;
    kept.Set(part, versions[part]);
  }
  Own<LoaderTask> next = ReadUpdateScript(versions["update_data"].View());
  if (next) {
    UpdateConfig(params);
    MainLoader::Instance->PushTask(std::move(next));
    task_status_ = TASK_STATUS_DONE;
  }
  SetDownloadUrl(params);
  return task_status_ == TASK_STATUS_DONE;
}

void InitQuery::UpdateConfig(Value params) {
  Value config = GLOBAL_CONFIG["local_config"], switches = params["switch_list"];
  if (!switches.IsTable()) switches = Value::NewTable();
  for (const char* key : {"init_url", "config_url", "report_url", "report_url2"})
    config.Set(key, params[key]);
  config.Set("switch_list", switches);
  // Who ends another release's first update and goes back to the older one must not get the other's tables.
  if (!PlatformAdapter::IsOfOtherRelease(config)) PlatformAdapter::SaveLocalConfig(config);
  IS_AUDIT_VERSION = bool(switches["audit_version"]);
  if (IS_AUDIT_VERSION) Engine::Get<GameScene>().setDrawMode(DrawMode::Review);
  if (!params["agent_config"]) params.Set("agent_config", Value::NewTable());
}

void InitQuery::SetDownloadUrl(const Value& params) {
  std::string url = params["com_res_url"].Str();
  if (url.empty()) {
    url = params["update_url"].Str();
    bool apple = PLATFORM == Platform::IPhone || PLATFORM == Platform::IPad;
    for (size_t at; apple && (at = url.find("Ios")) != std::string::npos;) url.erase(at, 3);
  }
  Engine::Get<ResourceMgr>().setDownloadUrl(url.empty() ? "" : url + "data/");
}
