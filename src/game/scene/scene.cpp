/*
 * Keeps the objects of the scene on show, updates them each frame and swaps everything when the
 * player changes scene. obj_list_ owns the objects by id while obj_group_list_ holds bare pointers
 * by kind, so CreateObj, DeleteNow and ClearScene change both together. A loading event leads to
 * ChangeScene, which clears the old scene, builds the logic and the main role, and calls the
 * logic's Enter once the map has loaded. Deletions asked for while objects are updated wait until
 * the loops are done.
 */
#include "game/scene/scene.h"

#include "core/config_manager.h"
#include "core/fps_sample_util.h"
#include "core/game_math.h"
#include "core/global_events.h"
#include "core/require.h"
#include "core/runner.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/quest/api.h"
#include "game/role/role_data.h"
#include "game/scene/api.h"
#include "game/scene/map/game_map_helper.h"
#include "game/scene/map/map_loading.h"
#include "game/scene/obj/decoration.h"
#include "game/scene/obj/effect_obj.h"
#include "game/scene/obj/followers.h"
#include "game/scene/obj/special_obj.h"
#include "game/scene/scene_area.h"
#include "game/scene/scene_display.h"
#include "game/scene/scene_drops.h"
#include "game/scene/scene_input.h"
#include "game/sharedata/game_vo_manager.h"
#include "ui/render_unit.h"

MODULE(Scene);

void Scene::Init() {
  BaseController::Init();
  messages_ = NewSceneMessages();
  area_ = ::New<SceneArea>();
  display_ = ::New<SceneDisplay>();
  drops_ = ::New<SceneDrops>();
  input_ = ::New<SceneInput>();
  names_ = NewSceneNames();
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, ON(ChangeScene));
  Bind(ObjectEventType::MAIN_ROLE_DEAD, ON(OnMainRoleDead));
  // The colours of names depend on the player's guild and camp.
  OnRoleAttr({OBJ_ATTR::ACTOR_GUILD_ID, OBJ_ATTR::ACTOR_CAMP}, ON(RefreshRoleName));
  Runner::Instance->AddRunObj(this, 3, "Scene");
}

void Scene::Delete() {
  // The helpers go first, so none of them is left when ClearScene closes the selection and frees
  // the objects.
  for (Own<Object>* part : {&messages_, &area_, &display_, &drops_, &input_, &names_}) *part = nullptr;
  ClearScene();
  BaseController::Delete();
}

// --- each frame ---

void Scene::Update(double now, double elapsed) {
  // While the flag is set, DeleteObj only queues ids, so it neither frees an object nor shifts a
  // group under the loops below.
  is_in_update_ = true;
  if (scene_logic_) Guard([&] { scene_logic_->Update(now); });
  // An update may call CreateObj, whose push_back can move the group's storage and break
  // iterators; hence the index and the fresh size() in each round.
  for (auto& group : obj_group_list_)
    for (size_t i = 0; i < group.size(); ++i) Guard([&] { group[i]->Update(now, elapsed); });
  // The flag falls before the queue is worked off, and the queue is taken out first. So a
  // DeleteObj from an OBJ_DELETE handler acts at once and leaves the walked vector alone. An id
  // queued twice is ignored the second time.
  is_in_update_ = false;
  for (int64_t obj_id : std::exchange(delay_deletes_, {})) DeleteNow(obj_id);
  UpdateCamera(elapsed);

  constexpr double kCheckInterval = 0.2;
  if (now < next_check_time_ || !main_role_) return;
  next_check_time_ = now + kCheckInterval;
  const Tile tile = main_role_->GetLogicPos();
  // exchange stores the new tile and gives back the old one, so decorations are checked only after
  // a move to another tile, at most once per 0.2 seconds.
  if (!(std::exchange(cur_main_role_logic_pos_, tile) == tile)) CheckClientObj();
}

// Decorations exist only while they are in view.
void Scene::CheckClientObj() {
  const Rect view = RenderUnit::Instance->GetCoreScene()->GetViewRect();
  // The key is the entry's place in the config list, counted from 1. It is the same on each call,
  // so an ornament made earlier is found again and not made twice.
  int64_t key = 0;
  for (const Value& ornament : scene_config_srv_["decorations"]) {
    ++key;
    const Tile tile{int(ornament["posx"].Int()), int(ornament["posy"].Int())};
    SceneObj* there = GetObjectByTypeAndKey(SceneObjType::Decoration, key);
    if (!view.Contains(RenderUnit::LogicToWorld(tile))) {
      if (there) DeleteObj(there->GetObjId());
    } else if (!there) {
      auto vo = GameVoManager::Instance->CreateVo<DecorationVo>();
      vo->obj_key = key;
      vo->decoration_id = int(ornament["id"].Int());
      vo->pos_x = tile.x;
      vo->pos_y = tile.y;
      CreateObj(vo, SceneObjType::Decoration);
    }
  }
}

// --- objects ---

Own<SceneObj> Scene::MakeObj(std::shared_ptr<BaseVo> vo, SceneObjType type) {
  // The casts are unchecked: the vo must be of the class that belongs to the type. Note that
  // Gather takes a MonsterVo. A type without a case gives null, which CreateObj passes on.
  switch (type) {
    case SceneObjType::Role: return ::New<Role>(std::static_pointer_cast<RoleVo>(vo));
    case SceneObjType::MainRole: return ::New<MainRole>(std::static_pointer_cast<MainRoleVo>(vo));
    case SceneObjType::Monster: return ::New<Monster>(std::static_pointer_cast<MonsterVo>(vo));
    case SceneObjType::Gather: return ::New<Gather>(std::static_pointer_cast<MonsterVo>(vo));
    case SceneObjType::Npc: return ::New<Npc>(std::static_pointer_cast<NpcVo>(vo));
    case SceneObjType::FallItem: return ::New<FallItem>(std::static_pointer_cast<FallItemVo>(vo));
    case SceneObjType::EffectObj: return ::New<EffectObj>(std::static_pointer_cast<EffectObjVo>(vo));
    case SceneObjType::SpecialObj: return ::New<SpecialObj>(std::static_pointer_cast<SpecialVo>(vo));
    case SceneObjType::Decoration: return ::New<Decoration>(std::static_pointer_cast<DecorationVo>(vo));
    case SceneObjType::PickupSprite: return ::New<PickupSprite>(std::static_pointer_cast<SpriteVo>(vo));
    case SceneObjType::FollowSprite: return ::New<FollowSprite>(std::static_pointer_cast<SpriteVo>(vo));
    case SceneObjType::FireObj: return ::New<FireObj>(std::static_pointer_cast<SpriteVo>(vo));
    default: ErrorLog("Unknow obj type", int(type)); return nullptr;
  }
}

SceneObj* Scene::CreateObj(std::shared_ptr<BaseVo> vo, SceneObjType type) {
  // The counter starts at -1 and is lowered before use, so the first object without an id gets -2,
  // the next -3. The id is written into the caller's vo.
  if (vo->obj_id == COMMON_CONSTS::INVALID_OBJID) vo->obj_id = --client_obj_id_inc_;
  const int64_t obj_id = vo->obj_id;
  // An object whose deletion is still queued keeps its id in use, so a successor with the same id
  // can't be made until the queue is worked off.
  if (obj_list_.contains(obj_id)) return nullptr;
  Own<SceneObj> made = MakeObj(std::move(vo), type);
  if (!made) return nullptr;
  SceneObj* obj = made.get();
  // The object is in both containers before CreateEnd and OBJ_CREATE, so code that they run can
  // find it by id or by kind. The array of groups ends at FireObj; a kind with a higher value
  // needs a larger array.
  obj_list_[obj_id] = std::move(made);
  obj_group_list_[size_t(type)].push_back(obj);
  obj->CreateEnd();
  Fire(ObjectEventType::OBJ_CREATE, obj);
  return obj;
}

void Scene::DeleteObj(int64_t obj_id) {
  if (is_in_update_)
    delay_deletes_.push_back(obj_id);
  else
    DeleteNow(obj_id);
}

static SceneObj* GetSelected() { return GuajiCtrl::Instance ? GuajiCtrl::Instance->GetTargetObj() : nullptr; }

void Scene::DeleteNow(int64_t obj_id) {
  const SceneObj* leaving = GetObjectByObjId(obj_id);
  if (!leaving) return;
  // The main role leaves only through ClearScene, which also resets main_role_; deleting it here
  // would leave that pointer dangling.
  if (leaving->IsMainRole()) return Log("Scene:DeleteObj warning: try to remove mainrole");
  // The selection is closed while the object is still listed. A handler may delete the same
  // object, hence the second check after extract.
  if (leaving == GetSelected()) Fire(ObjectEventType::BE_SELECT, nullptr, "close");
  auto entry = obj_list_.extract(obj_id);
  if (!entry) return;
  // This local owner keeps the object alive for the OBJ_DELETE handlers, though lookups by id or
  // kind no longer find it.
  Own<SceneObj> obj = std::move(entry.mapped());
  std::erase(obj_group_list_[size_t(obj->GetType())], obj.get());
  Fire(ObjectEventType::OBJ_DELETE, obj);
}

SceneObj* Scene::GetObjectByObjId(int64_t obj_id) const {
  auto found = obj_list_.find(obj_id);
  return found == obj_list_.end() ? nullptr : found->second.get();
}

SceneObj* Scene::GetObjectByTypeAndKey(SceneObjType type, int64_t key) const {
  return Find<SceneObj>(type, [=](const SceneObj& obj) { return obj.GetObjKey() == key; });
}

std::vector<SceneObj*> Scene::GetObjList() const {
  std::vector<SceneObj*> all;
  for (const auto& group : obj_group_list_) all.insert(all.end(), group.begin(), group.end());
  return all;
}

double Scene::GetDistance(const SceneObj& obj, Tile from) {
  const Tile at = obj.GetLogicPos();
  return GameMath::GetDistance(from.x, from.y, at.x, at.y);
}

bool Scene::Fits(const SceneObj& obj, SelectType type) const {
  switch (type) {
    case SelectType::Friend: return IsFriend(&obj);
    case SelectType::Enemy: return IsEnemy(&obj);
    case SelectType::Alive: return !obj.IsRealDead();
    default: return true;
  }
}

Monster* Scene::SelectMinDisMonster(int monster_id, int range) const {
  // Distances are squared, so a range of 50 becomes a bound of 2500. The bound itself is outside:
  // a monster 30 tiles across and 40 down is at 900 + 1600 = 2500 and isn't taken.
  return FindNear([=](const Monster& monster) { return monster.GetMonsterId() == monster_id; },
                  range * range);
}
Monster* Scene::GetFirstBoss() const {
  return FindNear([](const Monster& monster) { return monster.IsBoss(); },
                  COMMON_CONSTS::SELECT_OBJ_DISTANCE);
}

// `bound` is a squared distance that shrinks with each free monster found. A blocked one is taken
// only while there is no candidate, and it leaves the bound alone, so a free one farther away
// still replaces it: blocked at 4, then free at 100, gives the free one.
Monster* Scene::FindNear(const std::function<bool(const Monster&)>& fits, double bound) const {
  if (!main_role_) return nullptr;
  Monster* nearest = nullptr;
  for (Monster* monster : GetMonsterList()) {
    const double distance = GetDistance(*monster, main_role_->GetLogicPos());
    const bool blocked = monster->IsInBlock();
    if (!fits(*monster) || monster->IsRealDead() || distance >= bound || (blocked && nearest)) continue;
    nearest = monster;
    if (!blocked) bound = distance;
  }
  return nearest;
}

Role* Scene::GetRoleByRoleId(int64_t role_id) const {
  // The main role is in a group of its own, so the search below would miss it. GetRoleByName has
  // no such check and finds other players only.
  if (main_role_ && main_role_->GetRoleId() == role_id) return main_role_;
  return Find<Role>(SceneObjType::Role, [=](const Role& role) { return role.GetRoleId() == role_id; });
}
Role* Scene::GetRoleByName(const std::string& name) const {
  return Find<Role>(SceneObjType::Role, [&](const Role& role) { return role.GetName() == name; });
}
Npc* Scene::GetNpcByNpcId(int npc_id) const {
  return Find<Npc>(SceneObjType::Npc, [=](const Npc& npc) { return npc.GetNpcId() == npc_id; });
}
Monster* Scene::GetMainHero() const {
  return Find<Monster>(SceneObjType::Monster,
                       [](const Monster& monster) { return monster.IsMainRoleHero(); });
}

bool Scene::CheckHasObjByPos(Tile tile) const {
  auto stands_there = [=](const SceneObj& obj) { return obj.GetLogicPos() == tile; };
  return Find<SceneObj>(SceneObjType::Monster, stands_there) ||
         Find<SceneObj>(SceneObjType::Role, stands_there);
}

bool Scene::CheckHasTeammate() const {
  // 0 stands for no team. Without the test for it, two roles without a team would pass as
  // teammates.
  const int64_t team = main_role_ ? main_role_->GetAttr(OBJ_ATTR::ACTOR_TEAM_ID) : 0;
  return team && Find<Role>(SceneObjType::Role,
                            [=](const Role& role) { return role.GetAttr(OBJ_ATTR::ACTOR_TEAM_ID) == team; });
}

bool Scene::IsGuildMember(const Role& role) const {
  const int64_t guild = RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_GUILD_ID);
  return guild && role.GetAttr(OBJ_ATTR::ACTOR_GUILD_ID) == guild;
}

// Friend or enemy is up to the logic of the current scene. Without one, both this and IsEnemy say
// false, and why_not stays as it was.
bool Scene::IsFriend(const SceneObj* obj) const {
  return scene_logic_ && scene_logic_->IsFriend(obj, main_role_);
}
bool Scene::IsEnemy(const SceneObj* obj, std::string* why_not) const {
  return scene_logic_ && scene_logic_->IsEnemy(obj, main_role_, why_not);
}

void Scene::RefreshRoleName() {
  for (Role* role : GetRoleList()) role->UpdateNameBoard();
}

// --- from scene to scene ---

Value Scene::GetSceneServerConfig(int scene_id) {
  const std::string name = "scene" + std::to_string(scene_id);
  // A scene without such a module gives an empty Value.
  if (!HasModule("scripts/config/server/envir/scene/" + name)) return {};
  return ConfigManager::Instance->GetServerEnvirConfig(name)[1];
}

void Scene::ChangeScene(int new_id, SceneType new_type, int new_fuben_id) {
  const SceneType old_type = scene_type_;
  const Value config = ConfigManager::Instance->GetSceneConfig(new_id);
  // With a scene on show, an unknown id ends here before anything is cleared, so the old scene
  // stays. Without one, the code goes on and fails below.
  if (!config && scene_config_) {
    Log("scene_config not find, scene_id:", new_id);
    return MapLoading::Instance->Fail(L("MapLoading.NoScene"));  // the server has moved the role already
  }
  // Out runs while the old objects still exist; ClearScene then frees them and the logic.
  if (scene_logic_) scene_logic_->Out(old_type, new_type);
  ClearScene();
  scene_id_ = new_id;
  scene_type_ = new_type;
  fuben_id_ = new_fuben_id;
  scene_config_ = config;
  scene_config_srv_ = GetSceneServerConfig(scene_id_);
  if (!HandleGameMapHandler->ChangeScene(scene_id_) || !scene_config_)
    return MapLoading::Instance->Fail(L("MapLoading.NoScene"));
  // The logic comes before the main role, so handlers of its OBJ_CREATE can already use IsFriend
  // and IsEnemy.
  scene_logic_ = SceneLogic::Create(scene_type_, fuben_id_);
  RenderUnit::Instance->UpdateWorldSize();
  HandleGameMapHandler->ResetViewCenterPoint();
  CreateMainRole();
  // The callback runs when the map is ready, and the logic may have been cleared by then, hence
  // its null test.
  MapLoadingApi::StartLoad(scene_id_, old_type, Tie([=, this] {
                             if (scene_logic_) scene_logic_->Enter(old_type, new_type);
                             cur_main_role_logic_pos_ = {};  // decorations need the view, which is ready now
                           }));
}

void Scene::ClearScene() {
  if (GetSelected()) Fire(ObjectEventType::BE_SELECT, nullptr, "close");
  scene_config_ = scene_config_srv_ = {};
  // The bare pointers are dropped before obj_list_.clear() destroys the objects, so a destructor
  // that looks into the scene meets no dangling pointer. No OBJ_DELETE is fired for these objects.
  main_role_ = nullptr;
  for (auto& group : obj_group_list_) group.clear();
  obj_list_.clear();
  delay_deletes_.clear();
  // Client ids start over, which can't clash because obj_list_ is empty by now.
  client_obj_id_inc_ = -1;
  cur_main_role_logic_pos_ = {};
  scene_logic_ = nullptr;
  camera_end_scale_ = 1;
  if (HandleGameMapHandler) HandleGameMapHandler->SetCameraScale(1);
  FpsSampleUtil::Instance->SetFpsSampleInvalid(false);
}

void Scene::CreateMainRole() {
  // ClearScene has emptied the list, so the id is free. The vo is held by GameVoManager too and
  // outlives the scene, which carries the role's attributes into the next one.
  main_role_ =
      static_cast<MainRole*>(CreateObj(GameVoManager::Instance->GetMainRoleVo(), SceneObjType::MainRole));
  // The flag outlasts the role, so it has to be applied to each new one.
  SetIsWatching(main_role_watching_);
}

// --- the player's role ---

void Scene::ChangeMainRoleObjId(int64_t obj_id) {
  // The vo takes the new id even without a role, so the next CreateMainRole starts with it.
  const int64_t old_id = std::exchange(GameVoManager::Instance->GetMainRoleVo()->obj_id, obj_id);
  if (!main_role_ || old_id == obj_id) return;
  // Moving the map node changes the key but not the object, so pointers to the role stay valid.
  // The new id must be free before the insert: a duplicate would be refused, and the role would be
  // destroyed with its node.
  auto role = obj_list_.extract(old_id);
  DeleteNow(obj_id);  // another object with that id
  role.key() = obj_id;
  obj_list_.insert(std::move(role));
}

bool Scene::SetMainRoleAttr(int key, double value) {
  if (main_role_) main_role_->SetAttr(key, value);
  // On false the caller has to write to the vo itself, as CheckMainRolePartVisible does.
  return main_role_;
}

void Scene::SetIsWatching(bool watching) {
  main_role_watching_ = watching;
  if (!main_role_) return;
  main_role_->force_shadow = watching;
  main_role_->CheckShadow();
}

void Scene::OnMainRoleDead(MainRole* role) {
  role->ClearPathInfo();
  GuajiCtrl::Instance->ClearAllOperate();
}

// Features may call the functions below before there is a scene or a role; they do nothing then.
static MainRole* OwnRole() { return Scene::Instance ? Scene::Instance->GetMainRole() : nullptr; }
static void StopAll() {
  if (MainRole* role = OwnRole()) role->StopAll();
}
static void StopMove() {
  if (MainRole* role = OwnRole()) role->StopMove();
}
static void StandStill() {
  if (MainRole* role = OwnRole()) role->StandStill();
}
// Not while watching a match, nor while the next scene loads.
static void DoMoveByDir(int dir) {
  if (MainRole* role = OwnRole();
      role && !Scene::Instance->GetIsWatching() && !HandleGameMapHandler->IsLoading())
    role->DoMoveByDir(role->FindWayAround(dir));
}

// --- the view ---

void Scene::SetSceneCameraScaleTo(float scale, double seconds) {
  const float now = HandleGameMapHandler->GetCameraScale();
  if (scale <= 0 || scale == now) return;
  camera_end_scale_ = scale;
  // The speed has a sign: from 1 to 1.5 in 2 seconds it is 0.25 per second, from 1 to 0.5 it is
  // -0.25. The lower limit keeps 0 seconds from dividing by zero.
  camera_scale_speed_ = (scale - now) / std::max(seconds, 0.001);
}

void Scene::UpdateCamera(double elapsed) {
  const float now = HandleGameMapHandler ? HandleGameMapHandler->GetCameraScale() : 1;
  if (now == camera_end_scale_) return;
  const float next = now + float(camera_scale_speed_ * elapsed);
  // A step can overshoot: 1.4 + 0.25 * 0.5 = 1.525 passes a target of 1.5 and is set to exactly
  // 1.5. The exact value matters, as the movement ends by the equality test above.
  const bool arrives = camera_scale_speed_ > 0 ? next >= camera_end_scale_ : next <= camera_end_scale_;
  HandleGameMapHandler->SetCameraScale(arrives ? camera_end_scale_ : next);
}

// --- effects that play once ---

Ref<AnimateSprite> Scene::CreateOnceEffect(const ResPath::Anim& anim, Point at, int group,
                                           float frame_interval, Fn<void()> done, int loops) {
  auto sprite = AnimateSprite::create(anim.path, anim.name, loops, frame_interval);
  sprite->setPosition(at);
  // The sprite takes itself off the render group when it ends. A failed load counts as an end,
  // too, or the sprite would stay there and `done` would not run.
  sprite->addEventListener([done](AnimateSprite* ended, AnimateEventType event, int) {
    if (event != AnimateEventType::Stop && event != AnimateEventType::AsyncLoadFail) return;
    ended->removeFromParent();
    done();
  });
  RenderUnit::Instance->GetCoreScene()->addChildToRenderGroup(sprite, group);
  return sprite;
}

void Scene::CreateFootPrint(const Role& role, int effect) {
  constexpr float kFrameInterval = 0.14f;
  if (role.GetModel()->IsVisible())
    CreateOnceEffect(ResPath::GetFootprintAnimPath(effect), role.GetRealPos(), GRQ_SHADOW, kFrameInterval);
}

// --- for features that don't know scene objects ---

static std::vector<SceneApi::Monster> DescribeMonsters() {
  std::vector<SceneApi::Monster> monsters;
  if (!Scene::Instance) return monsters;
  // The target is told by comparing pointers, so with nothing selected no monster is marked.
  const SceneObj* target = GetSelected();
  for (const Monster* monster : Scene::Instance->GetMonsterList())
    if (!monster->IsHero() && !monster->IsPet())
      monsters.push_back({monster->GetHp(), monster->GetMaxHp(), monster->IsBoss(),
                          monster->GetVo().ascriptionID, monster == target});
  return monsters;
}

static SceneApi::Place GetMainRolePlace() {
  const MainRole* role = Scene::Instance ? Scene::Instance->GetMainRole() : nullptr;
  if (!role) return {};
  const Tile at = role->GetLogicPos();
  return {at.x, at.y};
}
static const CharacterVo* GetOtherVo(Object* object) {
  // The cast gives null for a null object and for one that isn't a character. The result is
  // borrowed from the object, so don't keep it longer than that.
  const auto* who = dynamic_cast<Character*>(object);
  return who && !who->IsMainRole() ? &who->GetVo() : nullptr;
}
PROVIDE(SceneApi::GetOtherVo, GetOtherVo);
PROVIDE(SceneApi::GetMainRolePlace, GetMainRolePlace);
PROVIDE(SceneApi::ChangeMainRoleObjId, Scene::ChangeMainRoleObjId);
PROVIDE(SceneApi::SetMainRoleAttr, Scene::SetMainRoleAttr);
PROVIDE(SceneApi::SetIsWatching, Scene::SetIsWatching);
PROVIDE(SceneApi::IsWatching, Scene::GetIsWatching);
PROVIDE(SceneApi::GetSceneId, Scene::GetSceneId);
PROVIDE(SceneApi::GetSceneType, Scene::GetSceneType);
PROVIDE(SceneApi::GetSceneName, Scene::GetSceneName);
PROVIDE(SceneApi::GetFubenId, Scene::GetFubenId);
PROVIDE(SceneApi::StopAll, StopAll);
PROVIDE(SceneApi::StopMove, StopMove);
PROVIDE(SceneApi::StandStill, StandStill);
PROVIDE(SceneApi::DoMoveByDir, DoMoveByDir);
PROVIDE(SceneApi::GetMonsters, DescribeMonsters);
PROVIDE(SceneApi::GetRoleCount, Scene::GetRoleCount);
PROVIDE(SceneApi::GetRole, Scene::GetRoleByRoleId);
PROVIDE(SceneApi::CheckHasTeammate, Scene::CheckHasTeammate);
PROVIDE(SceneApi::CreateEffectObj, Scene::CreateEffectObj);
