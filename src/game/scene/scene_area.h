// The area of the player's role: whether it is dangerous, and whether roles block each other there. Also the
// areas of all scenes, for maps.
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
  // null at first: asks the server, and fires OBJ_ATTR_CHANGE after its answer.
  const Areas* GetSceneAreaInfo(int scene_id);

 private:
  void OnAreaAttr(SCAreaAttr& msg);
  void OnSceneAreaInfo(SCSceneAreaInfo& msg);
  void SetCheckCrossMan(bool on);
  void UpdateCrossMan();
  void CleanCrossMan();

  CurArea cur_area_info_;
  std::map<int, std::optional<Areas>> scene_area_info_list_;  // by scene; nullopt until the server answers
  std::vector<std::pair<int, int>> crossManList_;             // tiles blocked by roles
  int timerCross_ = 0;
};
