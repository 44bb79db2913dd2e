/*
 * Holds the ground map of the current scene and a scaled small picture that lies behind it.
 * ChangeScene builds a new, hidden map and raises the loading flag. Until OnLoadingSceneQuit
 * clears that flag, a view centre is only stored, LoadGround fetches pieces around it, and the
 * timer that places the small picture keeps waiting. Once the flag is down, the map is shown and
 * the stored centre is applied.
 */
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

MODULE(GameMapHelper);

void GameMapHelper::Delete() {
  ReleaseAllMap();
  img_small_map_.Remove();
  Object::Delete();
}

void GameMapHelper::ReleaseAllMap() {
  if (game_map_) game_map_->removeFromParent();
  game_map_ = nullptr;
}

bool GameMapHelper::ChangeScene(int scene_id) {
  is_map_loading_ = true;
  const int map_id = GetMapId(scene_id);
  // Stores the new id and compares it with the last one in a single step. Scenes that share a map
  // id keep the small picture, and the new map takes over the ground already loaded.
  const bool is_new = std::exchange(lastMapID_, map_id) != map_id;
  // This reference keeps the old map alive after game_map_ is replaced, until its ground is taken
  // and it has left its parent.
  const Ref<GameMap> old = game_map_;
  // The path of piece 0, 0 serves to find the folder: "a/b/0_0.jpg" cut after its last slash gives
  // "a/b/".
  const std::string corner = ResPath::GetSceneMapPath(scene_id, 0, 0);
  game_map_ = GameMap::create(*RenderUnit::Instance->GetCoreScene());
  const bool is_there =
      game_map_->load(ResPath::GetGameMapConfigPath(map_id), corner.substr(0, corner.rfind('/') + 1));
  game_map_->setCameraScale(camera_scale_);
  game_map_->setVisible(false);
  if (old && !is_new) game_map_->takeGround(*old);
  if (old) old->removeFromParent();
  if (is_new) ShowSmallMap(scene_id);
  return is_there;
}

// --- the small map, a background until the ground is loaded ---

static constexpr float kSmallWidth = 700, kSmallHeight = 480;

void GameMapHelper::ShowSmallMap(int scene_id) {
  using enum SETTING_TYPE;
  // A timer from the scene before could still be waiting to place its picture.
  CancelQuest(small_map_timer_);
  if (!img_small_map_) {
    auto image = XUI::CreateImageViewScale9(0, 0, kSmallWidth, kSmallHeight, "");
    image->setAnchorPoint(0, 0);
    RenderUnit::Instance->GetCoreScene()->addChildToRenderGroup(image, GRQ_SMALL_MAP);
    img_small_map_ = image;
  }
  img_small_map_.SetVisible(false);
  if (SettingApi::GetOneSysSetting(SHIELD_MONSTER) && SettingApi::GetOneSysSetting(SHIELD_OTHERS) &&
      SettingApi::GetOneSysSetting(SHIELD_WING))
    return;  // the player wants speed
  const std::string path = ResPath::GetSceneSmallMapPath(scene_id);
  img_small_map_.SetImage(path);
  XUI::AsyncLoadTexture(img_small_map_, path);
  small_map_timer_ = AddRunQuest(ON(PlaceSmallMap), 0.1);
}

// Without a file it is painted, after the ground.
void GameMapHelper::PlaceSmallMap() {
  if (is_map_loading_ || !img_small_map_.As<XImage>()->Prepare()) return;
  CancelQuest(small_map_timer_);
  const Size map = game_map_->getContentSize();
  // Fits the height and centres the width. A map of 6000 by 4800 gives scale 10, a picture 7000
  // wide and x = -500, so it stands out equally on both sides.
  const float scale = map.height / kSmallHeight;
  img_small_map_.SetScale(scale).SetPosition((map.width - kSmallWidth * scale) / 2, 0).SetVisible(true);
}

// --- the view ---

void GameMapHelper::setViewCenterPoint(float x, float y) {
  if (!game_map_) return;
  view_cneter_pos_ = {x, y};
  if (!is_map_loading_) game_map_->setViewCenterPoint(x, y);
}

void GameMapHelper::ResetViewCenterPoint() {
  const MainRoleVo& vo = *GameVoManager::Instance->GetMainRoleVo();
  if (!vo.pos_x || !vo.pos_y) return;
  const Point at = RenderUnit::LogicToWorld({float(vo.pos_x), float(vo.pos_y)});
  setViewCenterPoint(at.x, at.y + COMMON_CONSTS::SCENE_CAMERA_OFFSET_Y);
}

int GameMapHelper::LoadGround() {
  // Without a map nothing counts as missing, so a loading screen doesn't wait for it.
  return game_map_ ? game_map_->loadGround(view_cneter_pos_.x, view_cneter_pos_.y) : 0;
}

void GameMapHelper::OnLoadingSceneQuit() {
  // Another scene may have started to load meanwhile; the map then stays hidden until that load
  // ends.
  if (MapLoading::Instance && MapLoading::Instance->GetIsLoading()) return;
  is_map_loading_ = false;
  if (game_map_) game_map_->setVisible(true);
  // The flag has to be down before this call, or the centre would only be stored again.
  setViewCenterPoint(view_cneter_pos_.x, view_cneter_pos_.y);
}

void GameMapHelper::SetCameraScale(float scale) {
  if (scale == camera_scale_ || !game_map_) return;
  camera_scale_ = scale;
  game_map_->setCameraScale(scale);
  setViewCenterPoint(view_cneter_pos_.x, view_cneter_pos_.y);
}

bool GameMapHelper::IsBlock(int x, int y) {
  const GameMap* map = Instance ? Instance->GetGameMap() : nullptr;
  return map && IsBlockZone(map->getZoneInfo(x, y).value_or(ZONE_TYPE_BLOCK));
}

PROVIDE(SceneApi::IsBlock, GameMapHelper::IsBlock);
