// How the role gets to where it is wanted: on foot, through the doors between scenes, and then does what it came
// for. Whatever stops it, such as a blow, it goes on, until the player steers it elsewhere.
#include <deque>

#include "core/config_manager.h"
#include "core/language.h"
#include "game/fight/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/misc/api.h"
#include "game/misc/types.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/api.h"
#include "ui/busy.h"
#include "ui/view_manager.h"

struct Way {
  Tile door;      // the first one
  int doors = 0;  // 0: no way leads there
};

// The one with the fewest doors.
static Way FindWay(int from, int to) {
  std::map<int, Way> found{{from, {}}};
  std::deque<int> waiting{from};
  for (; !waiting.empty(); waiting.pop_front()) {
    const Way here = found[waiting.front()];
    for (const Value& door : ConfigManager::Instance->GetSceneConfig(waiting.front())["doors"]) {
      const int next = int(door["scene"].Int());
      const Tile first = here.doors ? here.door : Tile{int(door["x"].Int()), int(door["y"].Int())};
      if (found.emplace(next, Way{first, here.doors + 1}).second) waiting.push_back(next);
    }
  }
  const auto way = found.find(to);
  return way == found.end() ? Way() : way->second;
}

// --- orders ---

void GuajiCtrl::MoveToPos(int scene_id, int x, int y, int) {
  MoveTo(MoveEndType::Normal, scene_id, {x, y}, 0, nullptr);
}

void GuajiCtrl::MoveToSceneNPC(int scene_id, int x, int y, int npc_id) {
  MoveTo(MoveEndType::NpcTask, scene_id, {x, y}, 2, [=, this] {
    if (const Npc* npc = Scene::Instance->GetNpcByNpcId(npc_id))
      Quest::SendNpcTalkReq(npc->GetObjId(), "");
    else
      talk_npc_id_ = npc_id;
  });
}

void GuajiCtrl::MoveToSceneMonster(int scene_id, int x, int y, int monster_id) {
  MoveTo(MoveEndType::FightByMonsterId, scene_id, {x, y}, 3, [=, this] { Hunt(monster_id); });
  orders_.Now().wants_any = !monster_id;
}

void GuajiCtrl::FlyToSceneMonsters(int scene_id, int x, int y) {
  MoveToSceneMonster(scene_id, x, y, 0);
  orders_.Now().flies = true;
}

void GuajiCtrl::OnNpcAppears(const Npc& npc) {
  if (!npc.GetNpcId() || talk_npc_id_ != npc.GetNpcId()) return;
  talk_npc_id_ = 0;
  Quest::SendNpcTalkReq(npc.GetObjId(), "");
}

void GuajiCtrl::OnSelectObj(const SceneObj& obj) {
  const int64_t id = obj.GetObjId();
  const Tile at = obj.GetLogicPos();
  switch (obj.GetType()) {
    case SceneObjType::Npc:
      MoveTo(MoveEndType::NpcTask, 0, at, 2, [=] { Quest::SendNpcTalkReq(id, ""); });
      break;
    case SceneObjType::Gather:
      MoveTo(MoveEndType::OtherOpt, 0, at, 1, [=] {
        const MainRole& role = *Scene::Instance->GetMainRole();
        const Tile from = role.GetServerPos();
        if (!Scene::Instance->GetObjectByObjId(id)) return;
        const int dir =
            from == at ? role.GetDirNumber() : GameMath::GetDirectionNumber(at.x - from.x, at.y - from.y);
        FightApi::SendCollectReq(id, at.x, at.y, dir);
      });
      break;
    case SceneObjType::FallItem:  // and then the others
      MoveTo(MoveEndType::PickItem, 0, at, 0, [=, this] {
        SceneApi::ScenePickItem(id);
        orders_.Now().picks = true;
      });
      break;
    default: break;
  }
}

// --- on the way ---

bool GuajiCtrl::MoveTo(MoveEndType end_type, int scene_id, Tile to, int reach, std::function<void()> then) {
  MainRole* role = Scene::Instance->GetMainRole();
  if (!role || role->IsRealDead()) return false;
  const int here = Scene::Instance->GetSceneId();
  if (!scene_id) scene_id = here;
  const int doors = scene_id == here ? 0 : FindWay(here, scene_id).doors;
  if (scene_id != here && !doors) {
    SysMsgApi::ErrorRemind(L("Guaji.NoWay"));
    return false;
  }
  ClearAllOperate();
  ClearAtkOperate();
  rests_ = false;
  talk_npc_id_ = 0;
  role->ClearPathInfo();
  Begin({.walks = true,
         .end_type = end_type,
         .scene_id = scene_id,
         .to = to,
         .reach = reach,
         .then = std::move(then),
         .doors = doors});
  UpdateMove();
  return true;
}

void GuajiCtrl::WalkFirst(Tile to, std::function<void()> then, std::function<bool()> lasts) {
  First({.lasts = std::move(lasts),
         .walks = true,
         .end_type = MoveEndType::OtherOpt,
         .scene_id = Scene::Instance->GetSceneId(),
         .to = to,
         .then = std::move(then)});
  UpdateMove();
}

void GuajiCtrl::UpdateMove() {
  constexpr double kPatience = 5;  // before a door that doesn't open
  MainRole* role = Scene::Instance->GetMainRole();
  Errand& now = orders_.Now();
  if (!now.walks || !role || is_scene_loading_) return;
  const int here = Scene::Instance->GetSceneId();
  const Tile at = role->GetServerPos();
  if (here == now.scene_id && Distance(at, now.to) <= now.reach) {
    if (!WaitsToTalk()) Arrive();
    return;
  }
  if (WaitsAtDoor()) return role->ClearPathInfo();
  if (role->IsMove() || !role->CanDoMove()) return;
  if (here != now.scene_id) {
    const Way way = FindWay(here, now.scene_id);
    if (way.doors && !(at == way.door)) {
      now.doors = way.doors;
      now.stands_since = Status::NowTime;
      now.door = way.door;
      if (role->DoMoveByPos(way.door)) return;
    }
    if (!way.doors || Status::NowTime - now.stands_since > kPatience) EndWay();
    return;
  }
  now.doors = 0;
  if (at == now.way) return Arrive();
  if (!role->DoMoveByPos(now.to) && !role->DoMoveTowards(now.to)) return EndWay();
  orders_.Now().way = role->GetPathPosList().back();
}

// What an NPC says would lie over the window that the player has opened, and take its presses.
bool GuajiCtrl::WaitsToTalk() const {
  return Now().end_type == MoveEndType::NpcTask && (IsInWindow() || IsInMenu()) && !IsOpenByDef("NpcDialog");
}

// The next scene would close it.
bool GuajiCtrl::WaitsAtDoor() const {
  constexpr int kNear = 3;
  return Now().door && IsInWindow() &&
         Distance(Scene::Instance->GetMainRole()->GetServerPos(), *Now().door) <= kNear;
}

void GuajiCtrl::EndWay(int quest) {
  Errand& now = orders_.Now();
  now = {.quest = quest, .lasts = std::move(now.lasts)};
  Scene::Instance->GetMainRole()->StandStill();
  TellType();
}

void GuajiCtrl::Arrive() {
  const std::function<void()> then = std::move(orders_.Now().then);
  EndWay(Now().quest);
  if (then) then();
}

// Only who has come to the door on its way, or has flown for it: others the player has sent elsewhere.
bool GuajiCtrl::GoesOnBehind() const {
  constexpr int kBeside = 1;
  const Errand& goal = orders_.Goal();
  const MainRole* role = Scene::Instance ? Scene::Instance->GetMainRole() : nullptr;
  if (goal.flies || !goal.doors || !role) return goal.flies || goal.doors;
  const Way way = FindWay(Scene::Instance->GetSceneId(), goal.scene_id);
  return way.doors && Distance(role->GetServerPos(), way.door) <= kBeside;
}

// The scene, which forgets its id, hears of it later: it comes later in src/boot/modules.cpp. Whatever is ordered from now on is for
// the next one. A quest waits while the role is in a dungeon that isn't its own, unless it dies there.
void GuajiCtrl::OnLeave(int, SceneType, int fuben_id) {
  is_scene_loading_ = true;
  Errand next;
  if (fuben_id <= 0)
    next.quest = std::exchange(quest_outside_, 0);
  else if (IsQuesting())
    quest_outside_ = Quest::IsQuestBossFuBen(fuben_id) ? 0 : GetQuest();
  if (GoesOnBehind()) next = orders_.Goal();
  next.flies = false;
  if (AtkInfo_.atk_source != ATK_SOURCE::PLAYER) ClearAtkOperate();
  Begin(std::move(next));
}

void GuajiCtrl::FlyForTask() {
  orders_.Now().flies = true;
  Misc::SendQuestTransfer(Now().quest);
}

bool GuajiCtrl::IsFindingPath() const {
  using enum MoveEndType;
  const MoveEndType end = Now().end_type;
  return Now().walks && end != None && end != MapMove && end != PickItem;
}

bool GuajiCtrl::IsSent() const {
  const MainRole* role = Scene::Instance->GetMainRole();
  if (Now().lasts || is_player_opting_ || IsInHalfAuto() || IsAfterBoss() ||
      (AtkInfo_.is_valid && AtkInfo_.atk_source == ATK_SOURCE::PLAYER))
    return true;
  return Now().walks ? !Now().quest : role && role->IsMove() && IsNotInAuto();
}

// Who flies to where monsters are came to fight; on foot, should the server refuse.
static void FlyByIndex(int point) {
  const Value to = GetFlightPoint(point, RoleData::Instance->GetRoleLevel());
  const int scene_id = int(to["scene"].Int()), here = Scene::Instance ? Scene::Instance->GetSceneId() : 0;
  if (to["fights"] && here && (here == scene_id || FindWay(here, scene_id).doors))
    GuajiCtrl::Instance->FlyToSceneMonsters(scene_id, int(to["x"].Int()), int(to["y"].Int()));
  Misc::SendQuicklyTransmit(point);
}
static void FlyBySceneId(int scene_id, int x, int y) { Misc::SendSceneTransfer(scene_id, x, y); }

PROVIDE(Guaji::MoveToPos, GuajiCtrl::MoveToPos);
PROVIDE(Guaji::MoveToSceneNPC, GuajiCtrl::MoveToSceneNPC);
PROVIDE(Guaji::MoveToSceneMonster, GuajiCtrl::MoveToSceneMonster);
PROVIDE(Guaji::GetMoveTask, GuajiCtrl::GetMoveTask);
PROVIDE(Guaji::IsOnWay, GuajiCtrl::IsOnWay);
PROVIDE(Guaji::IsSteered, GuajiCtrl::IsSteered);
PROVIDE(Guaji::FlyByIndex, FlyByIndex);
PROVIDE(Guaji::FlyBySceneId, FlyBySceneId);
PROVIDE(Guaji::FlyByRobEscort, FlyBySceneId);
PROVIDE(Guaji::SetPlayerOptState, GuajiCtrl::SetPlayerOptState);
