/*
 * Creates loot objects, chooses the one to walk to, and requests what the role steps on or what
 * has flown to it. Pickup requests go out through ScenePickItem, which leaves the object in the
 * scene. SelectMinRemindFallItem keeps its last choice while it can, then searches beside the
 * role, then farther off. PickAllItemByFly is tried each second and works in three timed steps:
 * flight, request, and return of what wasn't taken. isPickFling_ keeps a second flight from
 * starting before the first has landed.
 */
#include "game/scene/scene_drops.h"

#include "core/game_math.h"
#include "core/global_events.h"
#include "game/bag/api.h"
#include "game/drop/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/common/scene_func.h"
#include "ui/render_unit.h"

static std::vector<FallItem*> All() { return Scene::Instance->GetFallItemList(); }
// Until the bag can answer, one free cell is assumed, so that loot isn't passed over as if the bag
// were full.
static int GetFreeCells() { return BagApi::GetEmptyNum.HasAnswer() ? BagApi::GetEmptyNum() : 1; }

void SceneDrops::Init() {
  BaseController::Init();
  labels_ = ::New<FallItemTextMgr>();
  Bind(ObjectEventType::MAIN_ROLE_POS_CHANGE, [this](int x, int y) {
    if (!GuajiCtrl::Instance->IsInAuto())
      CheckHasFallItemByPos({x, y}, true);  // auto-battle goes to loot itself
  });
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] { count_down_ = nullptr; });
  AddRunQuest(
      [this] {
        if (GlobalFunc::CheckCanFlyFall()) PickAllItemByFly();
      },
      1);
}

// --- loot appears ---

void SceneDrops::CreateFallItem(const std::shared_ptr<FallItemVo>& vo) {
  Scene& scene = *Scene::Instance;
  // A drop sent again under the same id replaces the old object.
  scene.DeleteObj(vo->obj_id);
  const MainRole* role = scene.GetMainRole();
  const int64_t obj_id = vo->obj_id;
  const bool is_underfoot = role && role->GetLogicPos() == Tile{vo->pos_x, vo->pos_y};
  scene.CreateObj(vo, SceneObjType::FallItem);
  // A role that already stands on the tile causes no position change, so the handler in Init
  // wouldn't pick this up.
  if (is_underfoot) ScenePickItem(obj_id);
}

void SceneDrops::UnlockFallItem(int64_t obj_id) {
  if (auto* item = Scene::Instance->GetObj<FallItem>(obj_id)) item->SetLockTime(0);
}

void SceneDrops::ShowCountDown(int seconds, int x, int y) {
  if (!count_down_) count_down_ = ::New<DropCountDownBoard>();
  count_down_->SetData(seconds, x, y);
}

// --- picking it up ---

void SceneDrops::ScenePickItem(int64_t obj_id, bool flies) {
  // The object may be gone by now; the request is sent all the same.
  if (auto* item = Scene::Instance->GetObj<FallItem>(obj_id)) item->ResetPickTime();
  Drop::SendPickup(obj_id, flies);
}

FallItem* SceneDrops::CheckHasFallItemByPos(Tile at, bool pick) {
  for (FallItem* item : All()) {
    if (!(item->GetLogicPos() == at) || !item->CanPick()) continue;  // with a full bag the server says so
    if (pick) ScenePickItem(item->GetObjId());
    return item;
  }
  return nullptr;
}

bool SceneDrops::CanPickFallItem() const {
  return std::ranges::any_of(
      All(), [free = GetFreeCells()](const FallItem* item) { return item->CanPickSoon(free); });
}

FallItem* SceneDrops::SelectMinRemindFallItem(int range, bool force) {
  if (!Scene::Instance->GetMainRole()) return nullptr;
  // Keeping the choice stops the role from turning back and forth between items. The kept item
  // isn't checked against `range` again.
  if (last_select_fall_item_ && last_select_fall_item_->CanPick(force)) return last_select_fall_item_.get();
  const int free_cells = GetFreeCells();
  FallItem* item = FindBeside(free_cells, force);
  if (!item) item = FindNearest(range, free_cells, force);
  last_select_fall_item_ = item;
  return item;
}

// Looks ahead, then to the right, behind and to the left, up to two tiles far.
FallItem* SceneDrops::FindBeside(int free_cells, bool force) const {
  const MainRole& role = *Scene::Instance->GetMainRole();
  const std::vector<FallItem*> items = All();
  const Tile from = role.GetServerPos();
  for (int turn = 0; turn < 8; ++turn) {
    // Odd directions are skipped, so a role facing 2 checks 2, 4, 6 and 0, and one facing 1 starts
    // with 2 as well. In each, the nearer tile comes first.
    const int dir = GameMath::GetRightDirection(role.GetDirNumber() + turn);
    if (dir % 2) continue;
    for (int steps = 1; steps <= 2; ++steps) {
      const Tile at{from.x + GameMath::DirOffset[dir].x * steps, from.y + GameMath::DirOffset[dir].y * steps};
      for (FallItem* item : items)
        if (item->GetLogicPos() == at && item->CanPick(force, free_cells)) return item;
    }
  }
  return nullptr;
}

// Of equally near items the one ahead comes first.
FallItem* SceneDrops::FindNearest(int range, int free_cells, bool force) const {
  const MainRole& role = *Scene::Instance->GetMainRole();
  const Tile from = role.GetServerPos();
  // Distances are squared: a range of 50 starts at 2500. Turns run from 0 to 7, so the 8 lets an
  // item exactly at the range still count.
  std::pair best(double(range * range), 8);
  FallItem* nearest = nullptr;
  for (FallItem* item : All()) {
    const Tile at = item->GetLogicPos();
    // An item on the role's own tile has no direction, so it counts as straight ahead.
    const int dir =
        at == from ? role.GetDirNumber() : GameMath::GetDirectionNumber(at.x - from.x, at.y - from.y);
    const std::pair rank(GameMath::GetDistance(from.x, from.y, at.x, at.y),
                         GameMath::GetRightDirection(dir - role.GetDirNumber()));
    // Pairs compare distance first. Items at offsets (3, 4) and (5, 0) both have 25, so the
    // smaller turn to the right decides. On a full tie the later item in the list wins.
    if (rank > best || !item->CanPick(force, free_cells)) continue;
    best = rank;
    nearest = item;
  }
  return nearest;
}

void SceneDrops::MoveToPickItem(int item_id) {
  for (FallItem* item : All())
    if (item->GetItemID() == item_id) return Fire(ObjectEventType::BE_SELECT, item, "scene");
}

void SceneDrops::PickAllItemByFly(int range, double seconds) {
  constexpr float kOverRole = 70;
  const MainRole* role = Scene::Instance->GetMainRole();
  // The role is tested first, so that the flag isn't set without a landing that clears it.
  if (!role || std::exchange(isPickFling_, true)) return;
  const Tile from = role->GetLogicPos();
  std::vector<int64_t> flying;
  for (FallItem* item : All()) {
    const Tile at = item->GetLogicPos();
    // With the range of 6 the bound is 36: an item at offset (4, 4) has 32 and flies, one at (5,
    // 4) has 41 and stays.
    if (!item->CanFlyPick() || GameMath::GetDistance(from.x, from.y, at.x, at.y) > range * range) continue;
    item->FlyTo(role->GetRealPos() + Point{0, kOverRole}, seconds);
    // Ids are kept instead of pointers, as an item can be deleted before the timers fire.
    flying.push_back(item->GetObjId());
  }
  constexpr double kAnswer = 1;  // then a drop that is still there was refused
  auto give_back = [flying] {
    for (int64_t obj_id : flying)
      if (auto* item = Scene::Instance->GetObj<FallItem>(obj_id)) item->StopFlying();
  };
  auto land = [=, this] {
    isPickFling_ = false;
    for (int64_t obj_id : flying) ScenePickItem(obj_id, true);
    AddDelayTimer(give_back, kAnswer);
  };
  // By default the requests go out 0.5 s after the start, once the flight of 0.4 s is over, and
  // items still there at 1.5 s stop flying.
  AddDelayTimer(land, seconds + 0.1);
}

static bool HasFallItem() { return Scene::Instance && !Scene::Instance->GetFallItemList().empty(); }
PROVIDE(SceneApi::HasFallItem, HasFallItem);
PROVIDE(Drop::MoveToPickItem, SceneDrops::MoveToPickItem);
PROVIDE(SceneApi::ShowDropCountDown, SceneDrops::ShowCountDown);
PROVIDE(SceneApi::CreateFallItem, SceneDrops::CreateFallItem);
PROVIDE(SceneApi::UnlockFallItem, SceneDrops::UnlockFallItem);
static int64_t SelectNext() {
  const FallItem* item = SceneDrops::Instance ? SceneDrops::Instance->SelectMinRemindFallItem() : nullptr;
  // 0 tells callers that there is nothing to go to.
  return item ? item->GetObjId() : 0;
}
static void PickItem(int64_t obj_id) { SceneDrops::ScenePickItem(obj_id); }
static void PickNear() {
  if (SceneDrops::Instance) SceneDrops::Instance->PickAllItemByFly();
}
PROVIDE(SceneApi::CanPickFallItem, SceneDrops::CanPickFallItem);
PROVIDE(SceneApi::SelectMinRemindFallItem, SelectNext);
PROVIDE(SceneApi::ScenePickItem, PickItem);
PROVIDE(SceneApi::PickAllItemByFly, PickNear);
