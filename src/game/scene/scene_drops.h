// Loot in the scene. The role picks up what it steps on or goes to; nearby loot can also fly to it.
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

  // The first item on the tile that the role can take; `pick` requests it.
  FallItem* CheckHasFallItemByPos(Tile at, bool pick = false);
  // The item to go to: the last one chosen, one beside the role, else the nearest within `range` tiles.
  // `force`: whatever the player's settings say.
  FallItem* SelectMinRemindFallItem(int range = 50, bool force = false);
  bool CanPickFallItem() const;      // there is loot that the role can take now or soon
  void MoveToPickItem(int item_id);  // sends the role to the first of that kind
  void PickAllItemByFly(int range = 6, double seconds = 0.4);

 private:
  FallItem* FindBeside(int free_cells, bool force) const;
  FallItem* FindNearest(int range, int free_cells, bool force) const;

  Own<FallItemTextMgr> labels_;
  Own<DropCountDownBoard> count_down_;
  Weak<FallItem> last_select_fall_item_;
  bool isPickFling_ = false;  // items fly to the role
};
