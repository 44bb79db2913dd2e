// Walks the role to its destination, through the doors between scenes, and starts what it came for.
#include <algorithm>
#include <deque>

#include "core/config_manager.h"
#include "core/language.h"
#include "game/activity/api.h"
#include "game/fight/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/misc/api.h"
#include "game/misc/types.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/api.h"
#include "ui/boss/boss_field.h"
#include "ui/busy.h"
#include "ui/common/scene_func.h"
#include "ui/notice/announce_view.h"
#include "ui/view_manager.h"

struct Doors {
  Tile first;
  int count = 0;  // 0: no way leads there
};

// The way with the fewest doors.
static Doors FindDoors(int from, int to) {
  std::map<int, Doors> found{{from, {}}};
  std::deque<int> waiting{from};
  for (; !waiting.empty(); waiting.pop_front()) {
    const Doors here = found[waiting.front()];
    for (const Value& door : ConfigManager::Instance->GetSceneConfig(waiting.front())["doors"]) {
      const int next = int(door["scene"].Int());
      const Tile first = here.count ? here.first : Tile{int(door["x"].Int()), int(door["y"].Int())};
      if (found.emplace(next, Doors{first, here.count + 1}).second) waiting.push_back(next);
    }
  }
  const auto way = found.find(to);
  return way == found.end() ? Doors() : way->second;
}

static constexpr int kTalk = 2, kSee = 3;  // tiles from an NPC, and from monsters

// --- orders ---

bool GuajiCtrl::MoveTo(int scene_id, Tile to, int reach, std::function<void()> then) {
  return Begin({.way = Errand::Way{.scene_id = scene_id, .to = to, .reach = reach}, .then = std::move(then)});
}

void GuajiCtrl::MoveToPos(int scene_id, int x, int y) { MoveTo(scene_id, {x, y}, 0, nullptr); }

void GuajiCtrl::MoveToSceneNPC(int scene_id, int x, int y, int npc_id, int quest) {
  Begin({.quest = quest,
         .way = Errand::Way{.scene_id = scene_id, .to = {x, y}, .reach = kTalk},
         .npc_id = npc_id});
}

void GuajiCtrl::MoveToSceneMonster(int scene_id, int x, int y, int monster_id, int quest) {
  Begin({.quest = quest,
         .way = Errand::Way{.scene_id = scene_id, .to = {x, y}, .reach = kSee},
         .fights = GuajiType::Auto,
         .monster_id = monster_id});
}

void GuajiCtrl::FlyToSceneMonsters(int scene_id, int x, int y, int monster_id) {
  Begin({.way = Errand::Way{.scene_id = scene_id, .to = {x, y}, .reach = kSee, .flies = true},
         .fights = GuajiType::Auto,
         .monster_id = monster_id});
}

void GuajiCtrl::OnSelectObj(const SceneObj& obj) {
  const int64_t id = obj.GetObjId();
  const Tile at = obj.GetLogicPos();
  switch (obj.GetType()) {
    case SceneObjType::Npc: return MoveToSceneNPC(0, at.x, at.y, static_cast<const Npc&>(obj).GetNpcId());
    case SceneObjType::Gather:
      MoveTo(0, at, 1, [=] {
        const MainRole& role = *Scene::Instance->GetMainRole();
        const Tile from = role.GetServerPos();
        if (!Scene::Instance->GetObjectByObjId(id)) return;
        const int dir =
            from == at ? role.GetDirNumber() : GameMath::GetDirectionNumber(at.x - from.x, at.y - from.y);
        FightApi::SendCollectReq(id, at.x, at.y, dir);
      });
      break;
    case SceneObjType::FallItem:  // `picks`: then other loot, too
      Begin({.way = Errand::Way{.to = at}, .then = [=] { SceneApi::ScenePickItem(id); }, .picks = true});
      break;
    default: break;
  }
}

// --- walking ---

static bool HasWay(int from, int to) { return from == to || FindDoors(from, to).count > 0; }
bool GuajiCtrl::HasWayTo(int scene_id) { return HasWay(Scene::Instance->GetSceneId(), scene_id); }

bool GuajiCtrl::CanGet(Errand::Way& way) {
  if (!way.scene_id) way.scene_id = Scene::Instance->GetSceneId();
  way.waits_since = Status::NowTime;
  if (way.flies || HasWayTo(way.scene_id)) return true;
  SysMsgApi::ErrorRemind(L("Guaji.NoWay"));
  return false;
}

void GuajiCtrl::UpdateMove() {
  MainRole* role = OwnRole();
  if (!IsOnWay() || !role || is_scene_loading_) return;
  Errand::Way& way = *orders_.Now().way;
  constexpr double kAnswers = 2;  // seconds for the teleport, which may stay within the scene
  if (way.flies && Status::NowTime < way.waits_since + kAnswers) return;
  if (way.scene_id != Scene::Instance->GetSceneId()) return GoToDoor(way);
  const Tile at = role->GetServerPos();
  const bool can_go = !role->IsMove() && role->CanDoMove();
  if (Distance(at, way.to) <= way.reach || (can_go && at == way.ground)) return Arrive();
  if (!can_go) return;
  if (!role->DoMoveByPos(way.to) && !role->DoMoveTowards(way.to)) return GiveUp();
  way.ground = role->GetPathPosList().back();
}

// Waits near the door while a window is open, as the next scene would close it.
void GuajiCtrl::GoToDoor(Errand::Way& way) {
  constexpr int kBefore = 3;
  constexpr double kMaxWait = 5;  // seconds for the door to open
  MainRole* role = OwnRole();
  const bool can_go = !role->IsMove() && role->CanDoMove(), reads = IsInWindow(AnnounceView::GetShown());
  if (!can_go) way.waits_since = Status::NowTime;
  if (!can_go && !reads) return;
  const Doors doors = FindDoors(Scene::Instance->GetSceneId(), way.scene_id);
  const Tile at = role->GetServerPos();
  const bool waits = reads && doors.count && Distance(at, doors.first) <= kBefore,
             goes = !waits && can_go && doors.count && !(at == doors.first) && role->DoMoveByPos(doors.first);
  if (waits) role->ClearPathInfo();
  if (waits || goes) way.waits_since = Status::NowTime;
  const bool leads = doors.count || way.flies;
  if (can_go && (!leads || Status::NowTime - way.waits_since > kMaxWait)) GiveUp();
}

void GuajiCtrl::Arrive() {
  const std::function<void()> then = std::exchange(orders_.Now().then, nullptr);
  orders_.Now().way.reset();
  OwnRole()->StandStill();
  TellType();
  if (then) then();
}

void GuajiCtrl::GiveUp() {
  Errand& now = orders_.Now();
  now = {.lasts = std::move(now.lasts)};
  OwnRole()->StandStill();
}

// Waits while a window is open: the NPC's dialog would cover it and take its presses.
void GuajiCtrl::UpdateTalk() {
  const int npc_id = Now().npc_id;
  if (!npc_id || IsOnWay() || !OwnRole() || IsInWindow(ViewManager::GetView("NpcDialog")) || IsInMenu())
    return;
  const Tile at = OwnRole()->GetLogicPos();
  const Npc* nearest = nullptr;  // several guards have the same npc_id
  for (const Npc* npc : Scene::Instance->GetNpcList())
    if (npc->GetNpcId() == npc_id &&
        (!nearest || Distance(at, npc->GetLogicPos()) < Distance(at, nearest->GetLogicPos())))
      nearest = npc;
  if (!nearest) return;
  orders_.Now().npc_id = 0;
  Quest::SendNpcTalkReq(nearest->GetObjId(), "");
}

// The scene changes because of its way: the role was at the door, or expected a teleport.
bool GuajiCtrl::GoesOnBehind() const {
  constexpr int kNear = 4;  // tiles, as the server's position differs with high latency
  const std::optional<Errand::Way>& way = orders_.Goal().way;
  if (!way || way->flies || !Scene::Instance) return bool(way);
  const Doors doors = FindDoors(Scene::Instance->GetSceneId(), way->scene_id);
  const MainRole* role = OwnRole();
  return doors.count && (!role || Distance(role->GetServerPos(), doors.first) <= kNear);
}

// While the role waits at a door, it can also be taken elsewhere, such as to a boss.
static bool LeadsTo(int next_scene, const Errand::Way& way) {
  const auto count = [&](int scene_id) { return FindDoors(scene_id, way.scene_id).count; };
  return way.flies || (HasWay(next_scene, way.scene_id) && count(next_scene) < count(SceneApi::GetSceneId()));
}

static bool IsOutside(int fuben_id, SceneType type) { return fuben_id <= 0 && GlobalFunc::IsOpenWorld(type); }

// Saves the goal, to resume it after a dungeon or an activity. A role without a goal keeps the saved one for kSetsOut seconds, as it may
// be on its way to the entrance. A defeat clears it.
void GuajiCtrl::LeaveOutside(const MainRole& role) {
  constexpr double kSetsOut = 120;
  const Errand& goal = orders_.Goal();
  const bool is_beaten = role.IsRealDead(), fights = goal.fights == GuajiType::Auto,
             is_at_it = fights || goal.quest || goal.until;
  if (!is_beaten && !is_at_it && Status::NowTime < left_at_ + kSetsOut) return;
  left_ = is_beaten ? Errand() : goal;
  left_at_ = Status::NowTime;
  if (fights && !goal.way)
    left_.way = Errand::Way{.scene_id = SceneApi::GetSceneId(), .to = role.GetServerPos(), .reach = kSee};
}

// Scene hears of the change later (see src/boot/modules.cpp), so the old scene's id is still valid here. New orders are for the next scene.
// After a dungeon or an activity the goal resumes that the player chose over his main quest, if a path leads there. Otherwise the main
// quest continues (QuestCtrl::OnNewScene).
void GuajiCtrl::OnLeave(int scene_id, SceneType type, int fuben_id) {
  constexpr double kRecovers = 20;  // seconds for the player to get stronger after a defeat
  const bool is_activity = SceneApi::GetFubenId() <= 0;
  is_scene_loading_ = true;
  const MainRole* role = OwnRole();
  const bool is_outside = IsOutside(fuben_id, type),
             was_outside = IsOutside(SceneApi::GetFubenId(), SceneApi::GetSceneType());
  Errand next{.auto_pause = orders_.Goal().auto_pause};
  if (is_outside && role && role->IsRealDead() && scene_id != SceneApi::GetSceneId())
    next.auto_pause = std::max(next.auto_pause, kRecovers);
  if (role && was_outside) LeaveOutside(*role);
  if (role && !was_outside && is_outside) {
    if (is_activity)
      next.auto_pause = std::max(next.auto_pause, kLeadsOn);  // the player looks for the next one
    const Errand left = std::exchange(left_, {});
    if (left.until && left.way && HasWay(scene_id, left.way->scene_id)) next = left;
  }
  if (GoesOnBehind() && LeadsTo(scene_id, *orders_.Goal().way)) next = orders_.Goal();
  if (next.way) next.way->flies = false;
  if (AtkInfo_.atk_source != ATK_SOURCE::PLAYER) ClearAtkOperate();
  orders_.Begin(std::move(next));
  TellType();
}

void GuajiCtrl::FlyForTask(int quest) {
  Activity::GoElsewhere([quest] {
    if (Instance->IsOnWay()) Instance->orders_.Now().way->flies = true;
    Misc::SendQuestTransfer(quest);
  });
}

bool GuajiCtrl::LeadsThroughDoors() const {
  return IsOnWay() && Now().way->scene_id != Scene::Instance->GetSceneId();
}

bool GuajiCtrl::IsSent() const {
  const MainRole* role = OwnRole();
  if (Now().lasts || is_player_opting_ || IsInHalfAuto() || IsAfterPrey() ||
      (AtkInfo_.is_valid && AtkInfo_.atk_source == ATK_SOURCE::PLAYER))
    return true;
  const bool will_talk = Now().npc_id && Scene::Instance->GetNpcByNpcId(Now().npc_id);  // he may not be there
  return IsOnWay() || will_talk ? !Now().quest : role && role->IsMove() && IsNotInAuto();
}

static void MoveToSceneNPC(int scene_id, int x, int y, int npc_id) {
  if (GuajiCtrl::Instance) GuajiCtrl::Instance->MoveToSceneNPC(scene_id, x, y, npc_id);
}
static void MoveToSceneMonster(int scene_id, int x, int y, int monster_id) {
  if (GuajiCtrl::Instance) GuajiCtrl::Instance->MoveToSceneMonster(scene_id, x, y, monster_id);
}

// A teleport to monsters starts auto-battle there. If the server refuses, the role walks. In boss fields the boss list leads on, so there
// is no ResumeQuestWhen.
static void FlyByIndex(int point) {
  Activity::GoElsewhere([point] {
    const Value to = GetFlightPoint(point, RoleData::Instance->GetRoleLevel());
    const int scene_id = int(to["scene"].Int());
    if (to["fights"]) {
      GuajiCtrl::Instance->FlyToSceneMonsters(scene_id, int(to["x"].Int()), int(to["y"].Int()));
      if (!BossField::IsForBosses(scene_id)) GuajiCtrl::Instance->ResumeQuestWhen(Quest::NextChange());
    }
    Misc::SendQuicklyTransmit(point);
  });
}
static void FlyBySceneId(int scene_id, int x, int y) { Misc::SendSceneTransfer(scene_id, x, y); }

PROVIDE(Guaji::MoveToPos, GuajiCtrl::MoveToPos);
PROVIDE(Guaji::MoveToSceneNPC, MoveToSceneNPC);
PROVIDE(Guaji::MoveToSceneMonster, MoveToSceneMonster);
PROVIDE(Guaji::GetMoveTask, GuajiCtrl::GetMoveTask);
PROVIDE(Guaji::IsOnWay, GuajiCtrl::IsOnWay);
PROVIDE(Guaji::IsSteered, GuajiCtrl::IsSteered);
PROVIDE(Guaji::IsSent, GuajiCtrl::IsSent);
PROVIDE(Guaji::FlyByIndex, FlyByIndex);
PROVIDE(Guaji::FlyBySceneId, FlyBySceneId);
PROVIDE(Guaji::FlyByRobEscort, FlyBySceneId);
PROVIDE(Guaji::SetPlayerOptState, GuajiCtrl::SetPlayerOptState);
