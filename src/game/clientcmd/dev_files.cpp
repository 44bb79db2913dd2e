// Reports on lists in the folder `desktop_path`, and a change of the channel for the next start.
#include <filesystem>

#include "core/platform_adapter.h"
#include "engine/io/files.h"
#include "game/clientcmd/reload_script_manager.h"
#include "ui/notice/sys_msg_ctrl.h"

namespace {

void Tell(const std::string& text) { SysMsgCtrl::Instance->ErrorRemind(text, true); }

// Folder and name are joined as they are, so `desktop_path` has to end with a slash: "D:/out/"
// gives "D:/out/mz12_kill_boss.tbl". Without that setting the data folder is used.
std::string GetFile(const char* name) {
  const std::string folder = SETTINGS["desktop_path"].Str();
  return (folder.empty() ? UtilEx::getDataPath() : folder) + name + ".tbl";
}

// None, after a notice, if there is no such file.
std::optional<std::vector<std::string>> ReadLines(const char* name) {
  const std::string path = GetFile(name);
  if (std::filesystem::is_regular_file(path)) return Split(UtilEx::readText(path), "\n");
  Tell(path + " 未找到");
  return {};
}

void WriteReport(const char* name, const std::string& text, const char* done) {
  Tell(UtilEx::writeText(GetFile(name), text) ? done : "未知错误，解析物品失败");
}

}  // namespace

// Each line counts as one boss, and the map sorts names by their bytes: the lines 甲, 乙, 甲 give a
// total of 3, then 乙：1 and 甲：2.
void ReloadScriptManager::ParseBossByBossNameFile() {
  const auto lines = ReadLines("mz12_kill_boss");
  if (!lines) return;
  std::map<std::string, int> kills;
  for (const std::string& name : *lines) ++kills[name];
  std::string text = Format("\n\t共解析%d个BOSS，有%d个错误\n", {lines->size(), 0});
  for (const auto& [name, count] : kills) text += Format("\n\t%s：%d", {name, count});
  WriteReport("mz12_boss_statistics", text + "\n", "解析BOSS成功");
}

void ReloadScriptManager::ParseItemByitemIdFile() {
  const auto lines = ReadLines("mz12_guaji_items");
  if (!lines) return;
  std::vector<int> ids;
  for (const std::string& line : *lines) ids.push_back(int(Value(line).Int()));
  Tell("开始解析物品");
  // The timer takes its own copy of the ids, because `lines` is gone by the time it fires.
  AddDelayTimer([this, ids] { WirteItemsInfo(ids); }, 5);
}

void ReloadScriptManager::WirteItemsInfo(const std::vector<int>& ids) {
  std::map<std::pair<int, int>, int> counts;  // by circle and level
  int errors = 0;
  for (int id : ids) {
    const auto limit = ItemData::GetItemLevel(id);
    // An id is known if its entry carries the same id. The test for `id <= 0` comes first, so such
    // ids don't reach GetItemConfig.
    if (id <= 0 || ItemData::GetItemConfig(id)->id != id)  // an unknown item
      ++errors;
    else
      ++counts[{limit.circle, limit.level}];
  }
  std::string text = Format("\n\t共解析%d件装备，有%d个错误\n", {ids.size(), errors});
  for (const auto& [place, count] : counts)
    text += Format("\n\t%d转%d级装备：%d件", {place.first, place.second, count});
  WriteReport("mz12_items_statistics", text + "\n", "解析物品成功");
}

// --- the channel ---

// Also changes the init endpoint, if the settings have a host for it.
void ReloadScriptManager::SetClientEnvironment(const std::string& channel) {
  // A timer id other than 0 means that a restart is pending. Further switches are ignored until
  // then.
  if (spid_restart_timer_) return;
  // The parameter is uint8_t because isalnum is undefined for negative values, which bytes of
  // UTF-8 text can be. The channel becomes a part of the URL, so slashes, dots and blanks are
  // refused.
  if (channel.empty() || !std::ranges::all_of(channel, [](uint8_t c) { return std::isalnum(c) || c == '_'; }))
    return Tell("渠道号只能由字母和数字组成");
  const bool is_test = channel == "pvv" || channel == "pv1";
  const std::string host = SETTINGS[is_test ? "dev_init_host_test" : "dev_init_host"].Str();
  Value config = PlatformAdapter::GetLocalConfig();
  // Only the first switch notes the endpoint. At a second one `init_url` may already belong to the
  // other channel, and undoing must lead back to the first.
  if (!config["switched_from"]) config.Set("switched_from", {{"init_url", config["init_url"]}});
  config.Set("channel", channel);
  if (!host.empty()) config.Set("init_url", "http://" + host + "/" + channel + "/query.php");
  PlatformAdapter::SaveLocalConfig(config);
  SetCache("IS_SWITCHED", "true");
  Tell("配置连接外网环境成功 SPID: " + channel + " ，请等待一会，游戏自动重启后生效");
  spid_restart_timer_ = AddDelayTimer(
      [this] {
        spid_restart_timer_ = 0;
        ReStart();
      },
      5);
}

void ReloadScriptManager::UndoClientEnvironment() {
  Value config = PlatformAdapter::GetLocalConfig();
  const Value before = config["switched_from"];
  if (!before) return;
  config.Set("init_url", before["init_url"]);
  // An empty value takes the key out. With "switched_from" gone, a later switch notes its endpoint
  // afresh.
  for (const char* key : {"channel", "switched_from"}) config.Set(key, {});
  PlatformAdapter::SaveLocalConfig(config);
  SetCache("IS_SWITCHED", "");
  // Undoing during the delay also calls off the restart.
  CancelQuest(spid_restart_timer_);
}
