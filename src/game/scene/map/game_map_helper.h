// The map of the current scene, and the view of it.
#pragma once
#include "core/object.h"
#include "engine/map/game_map.h"
#include "ui/node.h"

class GameMapHelper : public Object {
  SINGLETON(GameMapHelper)
  void Delete() override;

  bool ChangeScene(int scene_id);  // false: it has no map
  GameMap* GetGameMap() const { return game_map_; }
  void ReleaseAllMap();

  // In pixels of the map. While a scene loads the centre is kept for later, and the map is hidden.
  void setViewCenterPoint(float x, float y);
  void ResetViewCenterPoint();  // to the player's own role
  int LoadGround();  // loads the ground in view; returns how many pieces are missing. Call it each frame
  void OnLoadingSceneQuit();
  bool IsLoading() const { return is_map_loading_; }
  void SetCameraScale(float scale);
  float GetCameraScale() const { return camera_scale_; }

  static bool IsBlock(int x, int y);  // true beyond the edges, false without a map

 private:
  void ShowSmallMap(int scene_id);
  void PlaceSmallMap();

  Ref<GameMap> game_map_;
  float camera_scale_ = 1;
  bool is_map_loading_ = false;
  Point view_cneter_pos_;
  int lastMapID_ = 0;
  Node img_small_map_;
  int small_map_timer_ = 0;
};

inline Single<GameMapHelper>& HandleGameMapHandler = GameMapHelper::Instance;
