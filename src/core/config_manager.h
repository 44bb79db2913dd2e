// Configuration tables, which are unloaded after kIdle seconds without use.
#pragma once
#include <string>
#include <unordered_map>

#include "core/object.h"

class ConfigManager : public Object {
  SINGLETON(ConfigManager)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Error;
  void Init() override;
  void Delete() override;

  Value GetConfig(const std::string& path);        // of any module; an error when there is none
  Value GetServerConfig(const std::string& name);  // nil if there is none
  Value GetServerEnvirConfig(const std::string& name) {
    return GetConfig("scripts/config/server/envir/scene/" + name);
  }
  Value GetUiConfig(const std::string& name);  // a layout; nil if there is none
  Value GetItemConfig(int item_id);
  Value GetSceneConfig(int scene_id);

 private:
  struct Entry {
    Value cfg;
    double time;  // of its last use
    int scene_id = 0;
  };
  void TimerCallback();
  std::unordered_map<std::string, Entry> cfg_list_;
};
