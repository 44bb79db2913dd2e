/*
 * Loads configuration tables on demand and keeps them in cfg_list_ by path, with the time of their
 * last use. The server, UI and item getters end in GetConfig, while scenes are read by ReadScene
 * and stored by GetSceneConfig itself. Each request for a stored table renews its time, and the
 * timer started in Init unloads those left idle.
 */
#include "core/config_manager.h"

#include "core/require.h"
#include "core/scene_table.h"
#include "core/status.h"

MODULE(ConfigManager);

namespace {
constexpr double kIdle = 120;  // seconds
constexpr int kLastItem = 15000, kItemsInPack = 100, kLastScene = 5000;
}  // namespace

void ConfigManager::Init() {
  Object::Init();
  AddRunQuest(ON(TimerCallback), 1);
}

void ConfigManager::Delete() {
  cfg_list_.clear();
  Value::UndoWrites();
  Object::Delete();
}

Value ConfigManager::GetConfig(const std::string& path) {
  if (auto found = cfg_list_.find(path); found != cfg_list_.end()) {
    found->second.time = Status::NowTime;
    return found->second.cfg;
  }
  Value cfg = Require(path);
  // A nil result isn't stored, so the next request for that path goes to Require again.
  if (cfg) cfg_list_[path] = {cfg, Status::NowTime};
  return cfg;
}

Value ConfigManager::GetServerConfig(const std::string& name) {
  const std::string path = "scripts/config/server/config/" + name;
  return HasModule(path) ? GetConfig(path) : Value();
}

Value ConfigManager::GetUiConfig(const std::string& name) {
  std::string path = "scripts/gameui/config/" + name;
  return HasModule(path) ? GetConfig(path) : Value();
}

Value ConfigManager::GetItemConfig(int item_id) {
  if (item_id > kLastItem) item_id = 2;
  // Rounds up, as packs count from 1 and end at a multiple of 100: item 100 gives 199 / 100 = 1,
  // item 101 gives 200 / 100 = 2.
  int pack = (item_id + kItemsInPack - 1) / kItemsInPack;
  return GetConfig("scripts/config/client/item_cfg/item_pack_" + std::to_string(pack))[item_id];
}

Value ConfigManager::GetSceneConfig(int scene_id) {
  if (scene_id <= 0 || scene_id > kLastScene) return {};
  const std::string path = "scripts/config/scenes/scene_" + std::to_string(scene_id);
  auto found = cfg_list_.find(path);
  if (found == cfg_list_.end()) {
    const Value cfg = ReadScene(scene_id);
    if (!cfg) return {};  // this version has no such scene
    // The scene's number is kept so that TimerCallback can also clear its place in Config.scenes.
    // The time of 0 is replaced just below.
    found = cfg_list_.insert({path, {cfg, 0, scene_id}}).first;
  }
  found->second.time = Status::NowTime;
  return found->second.cfg;
}

void ConfigManager::TimerCallback() {
  int left = 5;  // a second, as freeing large tables takes time
  const auto removed = std::erase_if(cfg_list_, [&](auto& item) {
    auto& [path, entry] = item;
    // Once five are unloaded, the other idle entries stay for later runs: twelve idle tables take
    // three runs, of 5, 5 and 2.
    if (entry.time + kIdle >= Status::NowTime || !left) return false;
    if (entry.scene_id) GlobalTable("Config")["scenes"].SetLoaded(entry.scene_id, {});
    Unload(path);
    --left;
    return true;
  });
  if (removed) Value::ForgetWrites();
}
