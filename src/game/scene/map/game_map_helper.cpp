#include "game/scene/map/game_map_helper.h"

#include "core/require.h"
#include "core/scene_table.h"
#include "engine/scene/game_scene.h"
#include "game/scene/api.h"
#include "game/scene/map/map_loading.h"
#include "game/setting/api.h"
#include "game/sharedata/game_vo_manager.h"
#include "ui/layout.h"
#include "ui/render_unit.h"
#include "ui/xui.h"

void GameMapHelper::Delete() {
  ReleaseAllMap();
  img_small_map.Remove();
  Object::Delete();
}

void GameMapHelper::ReleaseAllMap() {
  if (game_map) game_map->removeFromParent();
  game_map = nullptr;
}

bool GameMapHelper::ChangeScene(int scene_id) {
  is_map_loading = true;
  const int map_id = GetMapId(scene_id);
  const bool is_new = std::exchange(lastMapID, map_id) != map_id;
  const Ref<GameMap> old = game_map;
  const std::string corner = ResPath::GetSceneMapPath(scene_id, 0, 0);
  game_map = GameMap::create(*RenderUnit::Instance->GetCoreScene());
  const bool is_there =
      game_map->load(ResPath::GetGameMapConfigPath(map_id), corner.substr(0, corner.rfind('/') + 1));
  game_map->setCameraScale(camera_scale);
  game_map->setVisible(false);
  if (old && !is_new) game_map->takeGround(*old);
  if (old) old->removeFromParent();
  if (is_new) ShowSmallMap(scene_id);
  return is_there;
}

// --- the small map, which shows where the ground isn't there yet ---

static constexpr float kSmallWidth = 700, kSmallHeight = 480;

void GameMapHelper::ShowSmallMap(int scene_id) {
  using enum SETTING_TYPE;
  CancelQuest(small_map_timer);
  if (!img_small_map) {
    auto image = XUI::CreateImageViewScale9(0, 0, kSmallWidth, kSmallHeight, "");
    image->setAnchorPoint(0, 0);
    RenderUnit::Instance->GetCoreScene()->addChildToRenderGroup(image, GRQ_SMALL_MAP);
    img_small_map = image;
  }
  img_small_map.SetVisible(false);
  if (SettingApi::GetOneSysSetting(SHIELD_MONSTER) && SettingApi::GetOneSysSetting(SHIELD_OTHERS) &&
      SettingApi::GetOneSysSetting(SHIELD_WING))
    return;  // the player wants speed
  const std::string path = ResPath::GetGameSmallMapPath(GetMapId(scene_id));
  img_small_map.SetImage(path);
  XUI::AsyncLoadTexture(img_small_map, path);
  small_map_timer = AddRunQuest(ON(PlaceSmallMap), 0.1);
}

// Without a file it is painted, once the ground has been.
void GameMapHelper::PlaceSmallMap() {
  if (is_map_loading || !img_small_map.As<XImage>()->Prepare()) return;
  CancelQuest(small_map_timer);
  const Size map = game_map->getContentSize();
  const float scale = map.height / kSmallHeight;
  img_small_map.SetScale(scale).SetPosition((map.width - kSmallWidth * scale) / 2, 0).SetVisible(true);
}

// --- the view ---

void GameMapHelper::setViewCenterPoint(float x, float y) {
  if (!game_map) return;
  view_cneter_pos = {x, y};
  if (!is_map_loading) game_map->setViewCenterPoint(x, y);
}

void GameMapHelper::ResetViewCenterPoint() {
  const MainRoleVo& vo = *GameVoManager::Instance->GetMainRoleVo();
  if (!vo.pos_x || !vo.pos_y) return;
  const Point at = RenderUnit::LogicToWorld({float(vo.pos_x), float(vo.pos_y)});
  setViewCenterPoint(at.x, at.y + COMMON_CONSTS::SCENE_CAMERA_OFFSET_Y);
}

int GameMapHelper::LoadGround() {
  return game_map ? game_map->loadGround(view_cneter_pos.x, view_cneter_pos.y) : 0;
}

void GameMapHelper::OnLoadingSceneQuit() {
  if (MapLoading::Instance && MapLoading::Instance->GetIsLoading()) return;
  is_map_loading = false;
  if (game_map) game_map->setVisible(true);
  setViewCenterPoint(view_cneter_pos.x, view_cneter_pos.y);
}

void GameMapHelper::SetCameraScale(float scale) {
  if (scale == camera_scale || !game_map) return;
  camera_scale = scale;
  game_map->setCameraScale(scale);
  setViewCenterPoint(view_cneter_pos.x, view_cneter_pos.y);
}

bool GameMapHelper::IsBlock(int x, int y) {
  const GameMap* map = Instance ? Instance->GetGameMap() : nullptr;
  return map && IsBlockZone(map->getZoneInfo(x, y).value_or(ZONE_TYPE_BLOCK));
}

PROVIDE(SceneApi::IsBlock, GameMapHelper::IsBlock);
