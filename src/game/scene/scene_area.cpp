/*
 * Follows the area the player stands in and keeps the outlines of areas for each scene asked
 * about. A message about the current area leads to notices on entering or leaving danger, and
 * switches the blocking of tiles under other roles on or off. Outlines are requested from the
 * server on first use and arrive later through OnSceneAreaInfo.
 */
#include "game/scene/scene_area.h"

#include "core/global_events.h"
#include "core/language.h"
#include "engine/map/zone.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/scene/api.h"
#include "game/scene/map/game_map_helper.h"
#include "game/scene/scene.h"
#include "ui/api.h"

using enum MapAreaAttribute;

void SceneArea::Init() {
  BaseController::Init();
  RegisterProtocol(ON(OnAreaAttr));
  RegisterProtocol(ON(OnSceneAreaInfo));
}

// The test compares texts, so the server's name must equal the one in the language table.
static bool IsDanger(const std::string& area_name) { return area_name == L("Map.DangerArea"); }

void SceneArea::OnAreaAttr(SCAreaAttr& msg) {
  const bool was_danger = cur_area_info_.is_danger, crossed = !cur_area_info_.Has(aaNotCrossMan);
  cur_area_info_ = {msg.area_name, IsDanger(msg.area_name), msg.attr_t};
  if (cur_area_info_.is_danger && !was_danger) {
    SysMsgApi::FloatingTopRightText("{wordcolor;ff2828;您已经离开安全区域}");
  } else if (was_danger && !cur_area_info_.is_danger) {
    SysMsgApi::FloatingTopRightText("{wordcolor;1eff00;您已经进入安全区域}");
    GuajiCtrl::Instance->ClearAtkOperate();
  }
  // `crossed` is the old state, Has the new one, and equal values mean a change: true and true,
  // crossing was allowed and no longer is, so blocking starts; false and false, it stops.
  if (crossed == cur_area_info_.Has(aaNotCrossMan)) SetCheckCrossMan(crossed);
}

// --- areas where roles block each other ---

void SceneArea::SetCheckCrossMan(bool on) {
  // The old timer and marks go first, so a repeated call with true doesn't leave two timers
  // running.
  CancelQuest(timerCross_);
  CleanCrossMan();
  if (!on) return;
  UpdateCrossMan();
  timerCross_ = AddRunQuest(ON(UpdateCrossMan), 1);
}

void SceneArea::UpdateCrossMan() {
  // All old marks go before new ones are set, so no tile stays blocked behind a role that moved.
  // The player's own role isn't in the list and doesn't block itself.
  CleanCrossMan();
  GameMap* map = HandleGameMapHandler->GetGameMap();
  if (!map) return;
  for (const Role* role : Scene::Instance->GetRoleList()) {
    if (role->IsRealDead() || role->IsInSafeArea()) continue;
    const Tile at = role->GetLogicPos();
    map->setZoneInfo(at.x, at.y, ZONE_TYPE_BLOCK);
    crossManList_.emplace_back(at.x, at.y);
  }
}

void SceneArea::CleanCrossMan() {
  GameMap* map = HandleGameMapHandler->GetGameMap();
  for (auto [x, y] : std::exchange(crossManList_, {}))
    if (map) map->resetZoneInfo(x, y);
}

// --- the areas of a scene ---

const SceneArea::Areas* SceneArea::GetSceneAreaInfo(int scene_id) {
  // The empty entry made here marks the request as sent, so later calls don't send another. Until
  // the answer is stored they return null.
  auto [found, is_new] = scene_area_info_list_.try_emplace(scene_id);
  if (is_new) {
    CSSceneAreaInfoReq request;
    request.scene_id = scene_id;
    request.EncodeAndSend();
  }
  return found->second ? &*found->second : nullptr;
}

// The outline that stands for the rest of a scene.
static bool IsDefault(const SCSceneAreaInfo::Area& area) {
  constexpr std::pair<int, int> MAP_AREA_DEFAULT_PARAM[] = {{0, 0}, {0, 1}, {1, 1}};
  return std::ranges::equal(area.point_list, MAP_AREA_DEFAULT_PARAM,
                            [](auto& a, auto& b) { return a.x == b.first && a.y == b.second; });
}

void SceneArea::OnSceneAreaInfo(SCSceneAreaInfo& msg) {
  std::optional<Area> default_area;
  std::vector<Area> rest;
  for (const auto& area : msg.area_list) {
    const bool danger = IsDanger(area.area_name);
    Area told{area, danger, danger ? COLOR3B::RED : COLOR3B::GREEN};
    // Only the first default outline becomes the base; a second one would go to the rest.
    if (!default_area && IsDefault(area))
      default_area = std::move(told);
    else
      rest.push_back(std::move(told));
  }
  if (!default_area) return;
  scene_area_info_list_[msg.scene_id] = Areas{std::move(*default_area), std::move(rest)};
  // Tells listeners, without naming an object, that GetSceneAreaInfo now has a result.
  Fire(ObjectEventType::OBJ_ATTR_CHANGE, nullptr, {}, {}, 0);
}

PROVIDE(SceneApi::IsSafe, SceneArea::IsSafe);
