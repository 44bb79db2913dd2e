#pragma once
#include "core/port.h"

namespace GameVoApi {
inline Port<Value()> GetMainRoleVo{"GameVoManager.GetMainRoleVo"};  // role_id, name, server_id
}

enum class SceneType;  // see net/entity.h
class Character;
class MainRole;
class SceneObj;
struct CharacterVo;
struct EffectObjVo;
struct FallItemVo;

// --- events; `obj` may be null. SceneObj and its subclasses are in game/scene/obj ---
namespace SceneEventType {
inline const Event<void(int scene_id, SceneType type, int fuben_id)> SCENE_LOADING_STATE_ENTER{
    "SceneEventType.SCENE_LOADING_STATE_ENTER"};
inline const Event<> SCENE_LOADING_STATE_QUIT{"SceneEventType.SCENE_LOADING_STATE_QUIT"};
inline const Event<void(SceneType old_type, SceneType new_type)> SCENE_CHANGE_COMPLETE{
    "SceneEventType.SCENE_CHANGE_COMPLETE"};
// Roles are hidden to keep the frame rate up, or no longer.
inline const Event<void(bool hidden)> SCENE_HAS_FPS_SHIELD{"SceneEventType.SCENE_HAS_FPS_SHIELD"};
// Whether that may happen.
inline const Event<void(bool on)> SCENE_FPS_SHIELD{"SceneEventType.SCENE_FPS_SHIELD"};
}  // namespace SceneEventType

namespace ObjectEventType {
inline const Event<void(SceneObj* obj)> OBJ_CREATE{"ObjectEventType.OBJ_CREATE"};
inline const Event<void(SceneObj* obj)> OBJ_DELETE{"ObjectEventType.OBJ_DELETE"};
inline const Event<void(Character* character)> OBJ_DEAD{"ObjectEventType.OBJ_DEAD"};
// `key`: one of OBJ_ATTR, "name", or "ascription" (the owner of a boss). Without any value: the safe areas have changed.
inline const Event<void(SceneObj* obj, const Value& key, const Value& value, int64_t role_id)>
    OBJ_ATTR_CHANGE{"ObjectEventType.OBJ_ATTR_CHANGE"};
inline const Event<void(Character* character)> OBJ_BUFF_CHANGE{"ObjectEventType.OBJ_BUFF_CHANGE"};
// `how`: "scene" after a tap, "select" if the role chose it itself. `obj` null: nothing is selected any more.
inline const Event<void(SceneObj* obj, const std::string& how)> BE_SELECT{"ObjectEventType.BE_SELECT"};
// The new tile.
inline const Event<void(int x, int y)> MAIN_ROLE_POS_CHANGE{"ObjectEventType.MAIN_ROLE_POS_CHANGE"};
inline const Event<> MAIN_ROLE_MOVE_END{"ObjectEventType.MAIN_ROLE_MOVE_END"};
inline const Event<> MAIN_ROLE_BE_ATTACK{"ObjectEventType.MAIN_ROLE_BE_ATTACK"};
// `skill` 0: a plain attack.
inline const Event<void(int skill)> MAIN_ROLE_USE_SKILL{"ObjectEventType.MAIN_ROLE_USE_SKILL"};
inline const Event<void(MainRole* role)> MAIN_ROLE_DEAD{"ObjectEventType.MAIN_ROLE_DEAD"};
inline const Event<void(MainRole* role)> MAIN_ROLE_REALIVE{"ObjectEventType.MAIN_ROLE_REALIVE"};
}  // namespace ObjectEventType

namespace SceneApi {
inline Port<void(int64_t obj_id)> ChangeMainRoleObjId{"Scene.ChangeMainRoleObjId"};
// Sets an attribute of the main role in the scene, and shows it; false: there is no role.
inline Port<bool(int key, double value)> SetMainRoleAttr{"Scene.SetMainRoleAttr"};
inline Port<void(bool watching)> SetIsWatching{"Scene.SetIsWatching"};
inline Port<bool()> IsWatching{"Scene.GetIsWatching"};
inline Port<bool()> IsSafe{"SceneArea.IsSafe"};  // the main role is in a safe area
inline Port<int()> GetSceneId{"Scene.GetSceneId"};
inline Port<SceneType()> GetSceneType{"Scene.GetSceneType"};
inline Port<void()> StopAll{"MainRole.StopAll"};        // the main role stands still
inline Port<void()> StopMove{"MainRole.StopMove"};      // after the current step, and drops its orders
inline Port<void()> StandStill{"MainRole.StandStill"};  // the same, but keeps its orders
inline Port<void(int dir)> DoMoveByDir{"MainRole.DoMoveByDir"};  // a step, see GameMath::Dir
struct Place {
  int x = 0, y = 0;  // the tile
};
inline Port<bool(int x, int y)> IsBlock{"GameMapHelper.IsBlock"};  // no role can stand on the tile
inline Port<Place()> GetMainRolePlace{"MainRole.GetLogicPos"};
inline Port<void(bool on)> SetCollectting{"MainRole.SetCollectting"};  // the main role gathers or mines
// While the button of a charge is held, enemies in its way are red. Phase 1 begins it, another phase with skill 0 ends it.
inline Port<void(int phase, int skill)> OnUserTouchSkillCallBack{"MainRole.OnUserTouchSkillCallBack"};
inline Port<std::string()> GetSceneName{"Scene.GetSceneName"};
inline Port<int()> GetFubenId{"Scene.GetFubenId"};  // of the dungeon; 0 outside
inline Port<double()> fps_now{"Scene.fps_now"};

// A monster in the scene, but no hero and no pet.
struct Monster {
  int64_t hp = 0, max_hp = 0;  // `hp` 0: dead
  bool is_boss = false;
  int64_t ascriptionID = 0;  // the role that owns a boss
  bool is_target = false;    // of the player's role
};
inline Port<std::vector<Monster>()> GetMonsters{"Scene.GetMonsterList"};
inline Port<int(Object* obj)> GetMonsterId{"Monster.GetMonsterId"};  // kind of the monster; 0: another object
// The owner of the scene's boss; without a name there is none in view. `hp` and `inner` are percentages.
struct BossOwner {
  std::string name;
  int prof = 0, sex = 0;
  float hp = 0, inner = 0;
  bool is_me = false, is_guild_member = false, is_target = false;
};
inline Port<BossOwner()> GetBossOwner{"GlobalFunc.FindBossBelong"};
inline Port<void()> AttackBossOwner{"FBFightRender.OnClickAtk"};
inline Port<bool()> AttackFirstBoss{"Scene.GetFirstBoss"};  // the nearest; false: none is near
// A button that is pressed without a target attacks the boss behind it.
inline Port<void(float x, float y)> AttackBossBehind{"SceneInput.AttackBossBehind"};
// Of a character from an event; null: the main role, or another object.
inline Port<const CharacterVo*(Object* object)> GetOtherVo{"Scene.GetOtherVo"};
inline Port<int()> GetRoleCount{"Scene.GetRoleList"};                          // other roles
inline Port<Object*(int64_t role_id)> GetRole{"Scene.GetObjectByRoleId"};      // also the main role
inline Port<void(bool visible)> SetAllCharVisible{"Scene.SetAllCharVisible"};  // except the main role
inline Port<void(bool visible)> SetMainRoleMarksVisible{"MainRole.SetSideLayerVisible"};  // beside its head
// Shows or hides a character with all its parts, whatever the settings say. For staged scenes.
inline Port<void(Object* character, bool visible)> SetRoleVisibleForce{"Scene.SetRoleVisibleForce"};
inline Port<bool()> IsPingbiOffice{"Scene.IsPingbiOffice"}, IsPingbiFengShen{"Scene.IsPingbiFengShen"},
    IsPingbiRingAtk{"Scene.IsPingbiRingAtk"};
// A composed effect around a tile, see SpecialEffectCompose.
inline Port<void(int effect, int x, int y)> PlaySceneExplodeEffect{"GlobalFunc.PlaySceneExplodeEffect"};
inline Port<void(const std::shared_ptr<EffectObjVo>& vo)> CreateEffectObj{"Scene.CreateEffectObj"};
inline Port<void(const std::shared_ptr<FallItemVo>& vo)> CreateFallItem{"Scene.CreateFallItem"};
inline Port<void(int64_t obj_id)> UnlockFallItem{"Scene.UnlockFallItem"};  // all roles may take it now
// A countdown at a tile until loot drops there.
inline Port<void(int seconds, int x, int y)> ShowDropCountDown{"DropCountDownBoard.SetData"};
// Loot that the player wants: whether there is any, the object to go to (0: none), and picking it up.
inline Port<bool()> CanPickFallItem{"SceneDrops.CanPickFallItem"};
inline Port<int64_t()> SelectMinRemindFallItem{"SceneDrops.SelectMinRemindFallItem"};
inline Port<void(int64_t obj_id)> ScenePickItem{"SceneDrops.ScenePickItem"};
inline Port<void()> PickAllItemByFly{"SceneDrops.PickAllItemByFly"};  // loot nearby flies to the role
inline Port<bool()> HasFallItem{"Scene.GetFallItemList"};
inline Port<bool()> CheckHasTeammate{"Scene.CheckHasTeammate"};
}  // namespace SceneApi

namespace MapLoadingApi {
// Shows the loading screen until the files of the scene are there.
inline Port<void(int scene_id, SceneType old_type, Fn<void()> then)> StartLoad{"MapLoading.StartLoad"};
}  // namespace MapLoadingApi
