// Where in the scene the player is: whether it is dangerous there, and whether people stand in each other's
// way. It also knows the areas of every scene, for maps.
#pragma once
#include "core/color_def.h"
#include "net/messages/system_0.h"
#include "net/messages/system_65.h"
#include "ui/base_controller.h"

enum class MapAreaAttribute { aaSaft = 1, aaNotCrossMan, aaNotCrossMonster };

class SceneArea : public BaseController {
  SINGLETON(SceneArea)
  void Init() override;

  struct CurArea {
    std::string area_name;
    bool is_danger = false;
    std::set<int> attr_t;  // of MapAreaAttribute
    bool Has(MapAreaAttribute attr) const { return attr_t.contains(int(attr)); }
  };
  bool IsSafe() const { return cur_area_info_.Has(MapAreaAttribute::aaSaft); }

  struct Area : SCSceneAreaInfo::Area {
    bool is_danger = false;
    Color3B name_color;
  };
  struct Areas {
    Area default_area;  // the rest of the scene
    std::vector<Area> area_list;
  };
  // Asks the server the first time; OBJ_ATTR_CHANGE comes when the answer is there.
  const Areas* GetSceneAreaInfo(int scene_id);

 private:
  void OnAreaAttr(SCAreaAttr& msg);
  void OnSceneAreaInfo(SCSceneAreaInfo& msg);
  void SetCheckCrossMan(bool on);
  void UpdateCrossMan();
  void CleanCrossMan();

  CurArea cur_area_info_;
  std::map<int, std::optional<Areas>> scene_area_info_list_;  // by scene; nothing while it is asked for
  std::vector<std::pair<int, int>> crossManList_;             // tiles that are blocked by who stands there
  int timerCross_ = 0;
};
