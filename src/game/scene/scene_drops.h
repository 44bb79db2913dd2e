// Picking up what lies in the scene: under the role's feet, by the way, or all at once.
//
//   if (FallItem* item = SceneDrops::Instance->SelectMinRemindFallItem()) role.DoMoveByPos(item->GetLogicPos());
#pragma once
#include "game/scene/map/monster_boards.h"
#include "game/scene/obj/fall_item.h"
#include "ui/base_controller.h"

class SceneDrops : public BaseController {
  SINGLETON(SceneDrops)
  void Init() override;

  void CreateFallItem(const std::shared_ptr<FallItemVo>& vo);
  void UnlockFallItem(int64_t obj_id);
  void ShowCountDown(int seconds, int x, int y);
  static void ScenePickItem(int64_t obj_id, bool flies = false);

  // The first one there that the role takes. With `pick` it is asked for.
  FallItem* CheckHasFallItemByPos(Tile at, bool pick = false);
  // Where to go next, within so many tiles: what was chosen last time, what lies straight ahead or beside the
  // role, else the nearest. `force`: whatever the player's settings say.
  FallItem* SelectMinRemindFallItem(int range = 50, bool force = false);
  bool CanPickFallItem() const;      // something lies there that the role takes, or will in a moment
  void MoveToPickItem(int item_id);  // goes for the first of them
  void PickAllItemByFly(int range = 6, double seconds = 0.4);

 private:
  FallItem* FindBeside(int free_cells, bool force) const;
  FallItem* FindNearest(int range, int free_cells, bool force) const;

  Own<FallItemTextMgr> labels_;
  Own<DropCountDownBoard> count_down_;
  Weak<FallItem> last_select_fall_item_;
  bool isPickFling_ = false;  // some fly to the role
};
