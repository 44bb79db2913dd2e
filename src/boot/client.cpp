#include "boot/client.h"

#include <algorithm>

#include "boot/display.h"
#include "core/debug.h"
#include "core/game_math.h"
#include "core/platform_adapter.h"
#include "core/require.h"
#include "core/table_reader.h"
#include "core/util.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/stack.h"
#include "engine/engine.h"
#include "engine/io/audio_adapter.h"
#include "engine/io/files.h"
#include "game/clientcmd/api.h"
#include "ui/api.h"

void Client::Init() {
  Object::Init();
  ResetGlobals();
  PLATFORM = options_.platform;
  IS_IOS_OR_ANDROID = PLATFORM >= Platform::Android;
  AUTO_ENTER = options_.enter;
  old_hook_ = SetErrorHook([](const std::string& message) {
    std::string stack = StackOfError(), text = "[MOD-ERROR] " + message;
    if (!stack.empty()) text = "version " + std::to_string(Version) + ", at" + stack + "\n" + text;
    MainProber::Instance ? MainProber::Instance->Error(text) : LogWarning(text);
  });
  InitSearchPath();
  LoadGlobalConfig();

  SetUpDisplay();
  prober_ = New<MainProber>();
  prober_->Start();
  STATUS_BAR_HEIGHT = PlatformAdapter::GetStatusBarHeight();
  Log("STATUS_BAR_HEIGHT = " + std::to_string(STATUS_BAR_HEIGHT));
  WatchStatusBar();
  SetCache("LOGIN_TIMES", std::to_string(Value(GetCache("LOGIN_TIMES")).Int() + 1));
  net_state_ = PlatformAdapter::GetNetState();
  loader_ = New<MainLoader>();
  loader_->Start();
}

void Client::LoadGlobalConfig() {
  // Always from the package: an update must not replace the keys that protect the client from forged data, nor
  // break what the client needs to get the next one.
  auto read = [](const char* name) {
    const std::string path = GetInnerPathRoot({}) + name;
    return ReadTables(UtilEx::readText(path), path);
  };
  SETTINGS = read("settings.tbl");
  GLOBAL_CONFIG = read("scripts/preload/global_config.tbl");
  Value package = PlatformAdapter::GetPackageInfo();
  if (!package.Empty()) GLOBAL_CONFIG.Set("package_info", package);
  GLOBAL_CONFIG.Set("assets_info", PlatformAdapter::GetAssetsInfo());
  GLOBAL_CONFIG.Set("local_config", PlatformAdapter::GetLocalConfig());
  GLOBAL_CONFIG.Set("share_data", PlatformAdapter::GetShareDataFromFile());
  Value local = GLOBAL_CONFIG["local_config"],
        package_url = GLOBAL_CONFIG["package_info"]["config"]["init_url"];
  // A developer can switch to another channel while the client runs, which then precedes the options.
  const bool is_switched = GetCache("IS_SWITCHED") == "true";
  const std::string url = is_switched ? local["init_url"].Str() : options_.init_url;
  if (!url.empty()) {
    local.Set("init_url", url);
    GLOBAL_CONFIG["package_info"]["config"].Set("init_url", url);
  }
  // An operator whose client remembers a better address wouldn't notice that new players can't enter.
  if (url.empty() && !package_url.Str().starts_with("https:"))
    LogWarning("the init_url in package.txt must be https: " + package_url.Str());
  const bool is_told = !is_switched && !options_.channel.empty();
  if (const std::string channel = is_told ? options_.channel : local["channel"].Str(); !channel.empty())
    GLOBAL_CONFIG["package_info"]["config"].Set("agent_id", channel);
  if (local["init_url"].Str().empty()) local.Set("init_url", package_url);
  SPID = GLOBAL_CONFIG["package_info"]["config"]["agent_id"].Str();
  Version = GLOBAL_CONFIG["assets_info"]["version"].Int();
  AGENT_PATH = "scripts/agent/" + SPID + "/";
}

// A registration may serve only one event.
void Client::WatchStatusBar() {
  PlatformAdapter::SetRotateCallBack(Tie([this](const std::string& text) {
    int64_t dir = Value(text).Int(3);
    STATUS_BAR_DIR = dir != 3;
    Log("event_status_bar = trueDir:" + std::to_string(STATUS_BAR_DIR) + "  dir:" + std::to_string(dir));
    GlobalFuncApi::AdapterStatusBar(STATUS_BAR_DIR);
    WatchStatusBar();
  }));
  PlatformAdapter::SetRotateCallBackAndroid(Tie([this](const std::string& text) {
    Log("event_status_bar_android  :  " + text);
    if (text.find('_') != text.npos) STATUS_BAR_HEIGHT = PlatformAdapter::ReadStatusBar(text);
    GlobalFuncApi::AdapterStatusBar(STATUS_BAR_DIR);
    WatchStatusBar();
  }));
}

void Client::Update(double elapsed) {
  Object::FreeDeleted();
  HIGH_TIME_NOW = XCommon::getHighPrecisionTime();
  // More in long frames, so that windows open as fast on slow machines.
  constexpr double kPart = 0.21, kLeast = 0.0035, kMost = 0.05;
  StartFrame(std::clamp(elapsed * kPart, kLeast, kMost));
  NOW_TIME += elapsed;
  WatchNetwork();
  Guard([&] { loader_->Update(elapsed); });
}

void Client::WatchNetwork() {
  if (NOW_TIME < next_look_) return;
  next_look_ = NOW_TIME + 1;
  int state = PlatformAdapter::GetNetState();
  if (std::exchange(net_state_, state) != state) NetStateChanged(state);
}

void Client::Delete() {
  loader_ = nullptr;
  prober_ = nullptr;
  SetErrorHook(old_hook_);
  Value::UndoWrites();
  Object::Delete();
}

void Client::EnterBackground() {
  Log("EnterBackground function!");
  Engine::Get<App>().StopAnimation();
  Engine::Get<AudioAdapter>().PauseMusic();
  loader_->EnterBackground();
}
void Client::EnterForeground() {
  Log("EnterForeground function!");
  Engine::Get<App>().StartAnimation();
  Engine::Get<AudioAdapter>().ResumeMusic();
  loader_->EnterForeground();
}
void Client::NetStateChanged(int state) {
  Log("NetStateChanged " + std::to_string(state));
  loader_->NetStateChanged(state);
}
void Client::MemoryWarning() { ClientCmdApi::ClearMemory(); }

// A restart makes all pictures again. The role comes back as after a lost link.
void Client::GraphicsLost() {
  Log("GraphicsLost function!");
  loader_->NetStateChanged(0);
  ReStart();
}
