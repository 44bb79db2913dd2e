/*
 * Wraps calls to the platform bridge, and keeps the local config and the shared data as JSON files
 * in the data path. Reading turns anything but a JSON object into an empty table, so that callers
 * can look up fields in the result. The release, which is the init_url of the package, ties a
 * saved config to the package that wrote it. Reading the status bar gives its height and may also
 * set the global STATUS_BAR_DIR.
 */
#include "core/platform_adapter.h"

#include "core/debug.h"
#include "core/json.h"
#include "core/process.h"
#include "core/util.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/io/platform_binder.h"

namespace {

std::string CallPlatform(const char* name, const std::string& argument = "") {
  return Engine::Get<PlatformBinder>().JsonCall(name, argument);
}
int64_t CallNumber(const char* name) { return Value(CallPlatform(name)).Int(); }

// A JSON object; anything else reads as an empty one.
Value ReadObject(const std::string& text) {
  Value value = ReadJson(text);
  return value.IsTable() ? value : Value::NewTable();
}

void WriteFile(const char* name, const Value& value) {
  // Anything but a table gives an empty text, and then the old file is kept.
  std::string text = value.IsTable() ? WriteJson(value) : "";
  if (!text.empty()) UtilEx::writeText(UtilEx::getDataPath() + name, text);
}

}  // namespace

namespace PlatformAdapter {

Value GetPackageInfo() { return ReadObject(CallPlatform("call_get_package_info")); }
Value GetAssetsInfo() { return ReadObject(UtilEx::readText("version.txt")); }

static Value GetRelease() { return GetPackageInfo()["config"]["init_url"]; }
// A config without a release counts as one of this release.
bool IsOfOtherRelease(const Value& config) { return config["release"] && config["release"] != GetRelease(); }

Value GetLocalConfig() {
  Value config = ReadObject(UtilEx::readText(UtilEx::getDataPath() + "config.txt"));
  // Its endpoints offer tables for another program.
  if (IsOfOtherRelease(config)) config = {{"release", config["release"]}};
  // Also completes a config that was just reduced to its release, so its address comes from the
  // package.
  if (config["init_url"].Str().empty()) config.Set("init_url", GetRelease());
  return config;
}
void SaveLocalConfig(Value config) {
  // By this GetLocalConfig can tell, once a package with another init_url runs, that the config
  // isn't its own.
  config.Set("release", GetRelease());
  WriteFile("config.txt", config);
}

Value GetShareDataFromFile() { return ReadObject(UtilEx::readText(UtilEx::getDataPath() + "sharedata.txt")); }
void SaveShareDataToFile(const Value& data) { WriteFile("sharedata.txt", data); }
Value GetShareValueByKey(const std::string& key) { return GLOBAL_CONFIG["share_data"][key]; }
void SaveShareValue(const std::string& key, const Value& value) {
  // Starts from the data in memory, as the file is written as a whole.
  Value data = GLOBAL_CONFIG["share_data"];
  data.Set(key, value);
  SaveShareDataToFile(data);
}

std::string GetCachePath() { return UtilEx::getDataPath() + "cache/"; }
bool MoveFile(const std::string& from, const std::string& to) {
  Log("PlatformAdapter.MoveFile " + from + " -> " + to);
  return UtilEx::moveFile(from, to);
}
bool RemoveFile(const std::string& path) { return UtilEx::removeFile(path); }

void OpenAlertDialog(const Value& fields, Fn<void(const std::string&)> callback) {
  Engine::Get<PlatformBinder>().JsonCall("call_open_alert_dialog", WriteJson(fields), "",
                                         std::move(callback));
}
void OpenExitDialog() {
  // The callback has its own lifetime, as it must work while no other object exists.
  Fn<void(const std::string&)> answer(Make<Life>(), [](const std::string& button) {
    // The answer is the key of the button in the fields below, not its label; any other one leaves
    // the game running.
    if (button == "positive") EndGame();
  });
  OpenAlertDialog({{"title", "退出"}, {"message", "退出游戏?"}, {"positive", "确定"}, {"negative", "取消"}},
                  answer);
}

void OpenUrl(const std::string& url) { CallPlatform("call_open_url", url); }
void CopyStrToClipboard(const std::string& text) { CallPlatform("call_copy_to_clipboard", text); }
std::string JumpToWeiXin() { return CallPlatform("call_open_weixin"); }
void DoQQClientAction(const std::string& action, const std::string& argument) {
  if (IS_QQ_CLIENT) Engine::Get<PlatformBinder>().JsonCall(action, argument);
}

int GetNetState() { return int(CallNumber("call_get_net_state")); }
int64_t GetDeviceMemSize() { return CallNumber("call_get_device_mem_size"); }

int GetStatusBarHeight() {
  std::string answer = CallPlatform("call_get_statusBar_height");
  // Without an answer STATUS_BAR_DIR keeps its value.
  if (answer.empty()) return 0;
  Log("call_get_statusBar_height  :  " + answer);
  return ReadStatusBar(answer);
}

// Fields are separated by _ and count from 1; a missing one reads as 0. On platforms other than
// Android they are the height and a side: 44_3 gives 44 and sets STATUS_BAR_DIR to false, while
// sides 1, 2 and 4 set it to true. On Android the height is field 5 minus field 3: 0_0_10_0_90
// gives 80, and true, as field 1 isn't above 0.
int ReadStatusBar(const std::string& answer) {
  std::vector<std::string> fields = Split(answer, "_");
  auto field = [&](size_t number) {
    return number <= fields.size() ? int(Value(fields[number - 1]).Int()) : 0;
  };
  // A single field is the height alone, whatever the platform.
  if (fields.size() < 2) return field(1);
  if (PLATFORM != Platform::Android) {
    // A side outside 1 to 4 leaves the direction as it was.
    if (int side = field(2); side >= 1 && side <= 4) STATUS_BAR_DIR = side != 3;
    return field(1);
  }
  int height = field(5) - field(3);
  // The direction is only taken from an answer with a positive height.
  if (height > 0) STATUS_BAR_DIR = field(1) <= 0;
  return height;
}

void SetRotateCallBack(Fn<void(const std::string&)> callback) {
  Engine::Get<PlatformBinder>().JsonBind("event_status_bar", std::move(callback));
}
void SetRotateCallBackAndroid(Fn<void(const std::string&)> callback) {
  Engine::Get<PlatformBinder>().JsonBind("event_status_bar_android", std::move(callback));
}

}  // namespace PlatformAdapter
