/*
 * Copies the global variables during static initialization and writes that copy back on a reset;
 * the cached texts live apart from them and so outlast it. Restart and end are only passed on to
 * App.
 */
#include "core/process.h"

#include <tuple>

#include "engine/app/app.h"
#include "engine/engine.h"
#include "engine/io/files.h"

namespace {

// A global missing from this tie keeps its value over a reset. NOW_TIME refers to Status::NowTime,
// so that goes back to 1 as well.
auto Globals() {
  return std::tie(HIGH_TIME_NOW, NOW_TIME, PLATFORM, IS_IOS_OR_ANDROID, STATUS_BAR_HEIGHT, STATUS_BAR_DIR,
                  OLD_FRAME_W, OLD_FRAME_H, SETTINGS, GLOBAL_CONFIG, SPID, OR_SPID, AGENT_PATH, Version,
                  IS_AUDIT_VERSION, IS_ON_CROSSSERVER, IS_CHANGING_SERVER, AUTO_ENTER, IS_BAN_UI_SYSTEM,
                  IS_LOW_RES, IS_LOW_RES_ROLE, IS_PC_CLIENT, TEMP_PC_CLIENT, IS_QQ_CLIENT, ALERT_ERROR,
                  force_fetch_version, CHARGE_SHOW_TYPE, CHARGE_DIFFERENT_TYPE, ChongzhiUseToken);
}

template <class... T>
std::tuple<T...> Copy(std::tuple<T&...> globals) {
  // The conversion copies the values; with references kept, a reset would assign each variable to
  // itself.
  return globals;
}
const auto first_values = Copy(Globals());

std::unordered_map<std::string, std::string>& Caches() {
  static std::unordered_map<std::string, std::string> caches;
  return caches;
}

}  // namespace

void ResetGlobals() { Globals() = first_values; }

void InitSearchPath() {
  std::string main = UtilEx::getDataPath() + "main/";
  Engine::Get<FileUtils>().setSearchPaths({main + "data", main, ""});
}

void SetCache(const std::string& key, const std::string& value) { Caches()[key] = value; }

std::string GetCache(const std::string& key) {
  auto found = Caches().find(key);
  return found == Caches().end() ? "" : found->second;
}

void ForgetCaches() { Caches().clear(); }

void ReStart() { Engine::Get<App>().Restart(); }
void EndGame() { Engine::Get<App>().End(); }
