/*
 * Answers calls by name with a text. JsonCall asks Answer at once if there is no callback;
 * otherwise AnswerLater posts the same question to the engine and the callback gets the result.
 * Answer compares the name with those it knows and leaves the work to the small functions above
 * it. Events go the other way: Trigger posts a call of the function that JsonBind stored.
 */
#include "engine/io/platform_binder.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/wait.h>

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <thread>

#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/io/http.h"

namespace {

using nlohmann::json;

// Text that isn't JSON gives a discarded value instead of an exception, and like an array or a
// number it becomes an empty object. Callers can thus look up fields without further checks.
json ReadObject(const std::string& text) {
  json object = json::parse(text, nullptr, false);
  return object.is_object() ? object : json::object();
}
// A field of another type counts as missing: {"title": 5} gives "" for "title".
std::string Text(const json& object, const char* key) {
  auto found = object.find(key);
  return found != object.end() && found->is_string() ? *found : "";
}

// Without a visible window of its own, as in tests, the client must not open others.
bool HasWindow() {
  const Engine::Options& options = Engine::Instance->GetOptions();
  return options.gpu && options.visible;
}

// Addresses come from servers too, so nothing but the web is opened.
std::string OpenWeb(const std::string& url) {
  bool web = url.starts_with("http://") || url.starts_with("https://");
  // The order matters: SDL is only asked once both checks have passed. It returns 0 on success.
  if (!web || !HasWindow() || SDL_OpenURL(url.c_str()))
    LogWarning("can't open " + url.substr(0, url.find('?')));
  return {};
}

std::string OpenFolder(const std::string& path) {
  // A file is refused, as the desktop would open it with whatever program its type belongs to.
  const bool is_folder = std::filesystem::is_directory(path);
  if (!is_folder || !HasWindow() || SDL_OpenURL(("file://" + path).c_str())) LogWarning("can't open " + path);
  return {};
}

// Without a shell and without arguments.
std::string StartProgram(const std::string& path) {
  // The list holds the program's own name, as is the custom, and must end with a null pointer.
  char* const arguments[] = {const_cast<char*>(path.c_str()), nullptr};
  pid_t child = 0;
  if (!path.starts_with('/') || !HasWindow() ||
      posix_spawn(&child, path.c_str(), nullptr, nullptr, arguments, environ)) {
    LogWarning("can't start " + path);
    return {};
  }
  // Someone must wait for the child, or it stays in the process table after its end. That lasts as
  // long as the program runs, hence a thread of its own.
  std::thread([child] { waitpid(child, nullptr, 0); }).detach();
  return {};
}

std::string GetClipboard() {
  if (!HasWindow()) return {};
  char* text = SDL_GetClipboardText();
  // SDL's text must be given back with SDL_free, so it is copied first.
  std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

// Blocks until the player has answered.
std::string ShowDialog(json fields) {
  // `buttons` and `box` only point to the characters, so these strings must live until the dialog
  // is closed.
  std::string title = Text(fields, "title"), message = Text(fields, "message");
  std::string positive = Text(fields, "positive"), negative = Text(fields, "negative");
  SDL_MessageBoxButtonData buttons[] = {{SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT, 1, positive.c_str()},
                                        {SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT, 0, negative.c_str()}};
  // Without a text for the negative button only the first button is shown.
  SDL_MessageBoxData box{
      0, SDL_GetKeyboardFocus(), title.c_str(), message.c_str(), negative.empty() ? 1 : 2, buttons};
  int button = -1;
  bool shown = HasWindow();
  // `button` stays below 0 when the player closes the dialog without a choice. Only "cancelable":
  // false then asks again; a missing field is null, which doesn't equal false. Closing a
  // cancelable dialog counts as "negative", and so does one that can't be shown.
  do shown = shown && SDL_ShowMessageBox(&box, &button) == 0;
  while (shown && button < 0 && fields["cancelable"] == false);
  if (!shown) LogWarning("can't ask: " + message);
  return button == 1 ? "positive" : "negative";
}

// 2: Wi-Fi, as desktops have no metered connection; 0: offline. The loopback counts if a server on this
// machine has answered.
std::string NetState() {
  // With only the loopback running, the result is "0" before a local server has answered and "2"
  // afterwards.
  unsigned ignored = Engine::Get<Http>().IsLocal() ? 0 : IFF_LOOPBACK;
  bool up = false;
  ifaddrs* all = nullptr;
  getifaddrs(&all);
  for (ifaddrs* one = all; one; one = one->ifa_next)
    up = up || (one->ifa_addr && one->ifa_flags & IFF_RUNNING && !(one->ifa_flags & ignored));
  freeifaddrs(all);
  return up ? "2" : "0";
}

std::string BatteryLevel() {
  // Stays below 0 if SDL can't tell, as on a machine without a battery, which then reports 100.
  int percent = -1;
  SDL_GetPowerInfo(nullptr, &percent);
  return std::to_string(percent < 0 ? 100 : percent);
}

std::string MemStatus() {
  std::ifstream file("/proc/meminfo");
  json status = json::object();
  std::string key, unit;
  // A line is a key, a number and the rest, such as "MemTotal: 16000000 kB"; getline takes the
  // rest, so the next round starts on a new line. The kernel counts in units of 1024 bytes, so
  // this one gives 16384000000. If the file can't be read, the status is an empty object.
  for (int64_t size; file >> key >> size && std::getline(file, unit);)
    if (key == "MemTotal:" || key == "MemAvailable:")
      status[key == "MemTotal:" ? "total" : "free"] = size * 1024;
  return status.dump();
}

}  // namespace

std::string PlatformBinder::JsonCall(const std::string& name, const std::string& a, const std::string& b,
                                     Callback callback) {
  if (!callback) return Answer(name, a, b);
  AnswerLater(name, a, b, std::move(callback));
  return {};
}

void PlatformBinder::AnswerLater(const std::string& name, const std::string& a, const std::string& b,
                                 Callback callback) {
  // The arguments are copied, as the caller's strings may be gone when this runs. The binder
  // itself is not, so it must still exist then.
  Engine::Instance->Post([=, this] { callback(Answer(name, a, b)); });
}

void PlatformBinder::Trigger(const std::string& event, const std::string& text) {
  Engine::Instance->Post([=, this] {
    // Looked up when the event runs, so a function bound after Trigger still gets it. An unknown
    // event yields an empty function, which is skipped.
    if (auto function = bound_[event]) function(text);  // a copy, as it may call JsonBind
  });
}

std::string PlatformBinder::Answer(const std::string& name, const std::string& a, const std::string&) {
  if (name == "call_get_package_info") return UtilEx::readText(GetInnerPathRoot({}) + "package.txt");
  if (name == "call_get_net_state") return NetState();
  if (name == "call_get_battery_level") return BatteryLevel();
  if (name == "call_get_mem_status") return MemStatus();
  // SDL counts in megabytes. The cast comes before the shift because the bytes don't fit an int:
  // 16000 gives 16777216000.
  if (name == "call_get_device_mem_size") return std::to_string(int64_t(SDL_GetSystemRAM()) << 20);
  if (name == "call_get_statusBar_height" || name == "call_agent_simulator") return "0";
  if (name == "call_open_browser" || name == "call_open_url") return OpenWeb(a);
  if (name == "call_update_package") return OpenWeb(Text(ReadObject(a), "url"));
  // Whether it works or not, the call goes on to the end and returns "".
  if (name == "call_copy_to_clipboard" && SDL_SetClipboardText(a.c_str()))
    LogWarning("the clipboard takes nothing");
  if (name == "call_get_clipboard") return GetClipboard();
  if (name == "call_open_folder") return OpenFolder(a);
  if (name == "call_open_program") return StartProgram(a);
  if (name == "call_open_alert_dialog") return ShowDialog(ReadObject(a));
  if (name == "call_start_media_record") return "false";
  return {};
}
