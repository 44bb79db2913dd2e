// What other features ask of the scene and of what stands in it.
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

// --- events; the first values of some may be null: SceneObj and its heirs stand in game/scene/obj ---
namespace SceneEventType {
inline const Event<void(int scene_id, SceneType type, int fuben_id)> SCENE_LOADING_STATE_ENTER{
    "SceneEventType.SCENE_LOADING_STATE_ENTER"};
inline const Event<> SCENE_LOADING_STATE_QUIT{"SceneEventType.SCENE_LOADING_STATE_QUIT"};
inline const Event<void(SceneType old_type, SceneType new_type)> SCENE_CHANGE_COMPLETE{
    "SceneEventType.SCENE_CHANGE_COMPLETE"};
inline const Event<void(bool hidden)> SCENE_HAS_FPS_SHIELD{
    "SceneEventType.SCENE_HAS_FPS_SHIELD"};  // somebody is
inline const Event<void(bool on)> SCENE_FPS_SHIELD{"SceneEventType.SCENE_FPS_SHIELD"};
}  // namespace SceneEventType

namespace ObjectEventType {
inline const Event<void(SceneObj* obj)> OBJ_CREATE{"ObjectEventType.OBJ_CREATE"};
inline const Event<void(SceneObj* obj)> OBJ_DELETE{"ObjectEventType.OBJ_DELETE"};
inline const Event<void(Character* character)> OBJ_DEAD{"ObjectEventType.OBJ_DEAD"};
// The key is one of OBJ_ATTR, "name", or "ascription": whose boss it is. None at all: where one is safe has changed.
inline const Event<void(SceneObj* obj, const Value& key, const Value& value, int64_t role_id)>
    OBJ_ATTR_CHANGE{"ObjectEventType.OBJ_ATTR_CHANGE"};
inline const Event<void(Character* character)> OBJ_BUFF_CHANGE{"ObjectEventType.OBJ_BUFF_CHANGE"};
// By "scene", a tap, or "select", the role itself; null: none any more.
inline const Event<void(SceneObj* obj, const std::string& how)> BE_SELECT{"ObjectEventType.BE_SELECT"};
inline const Event<void(int x, int y)> MAIN_ROLE_POS_CHANGE{
    "ObjectEventType.MAIN_ROLE_POS_CHANGE"};  // the tile
inline const Event<> MAIN_ROLE_MOVE_END{"ObjectEventType.MAIN_ROLE_MOVE_END"};
inline const Event<> MAIN_ROLE_BE_ATTACK{"ObjectEventType.MAIN_ROLE_BE_ATTACK"};
inline const Event<void(int skill)> MAIN_ROLE_USE_SKILL{
    "ObjectEventType.MAIN_ROLE_USE_SKILL"};  // 0: a plain attack
inline const Event<void(MainRole* role)> MAIN_ROLE_DEAD{"ObjectEventType.MAIN_ROLE_DEAD"};
inline const Event<void(MainRole* role)> MAIN_ROLE_REALIVE{"ObjectEventType.MAIN_ROLE_REALIVE"};
}  // namespace ObjectEventType

namespace SceneApi {
inline Port<void(int64_t obj_id)> ChangeMainRoleObjId{"Scene.ChangeMainRoleObjId"};
// The role in the scene takes the value into its value object and shows it; false: there is none.
inline Port<bool(int key, double value)> SetMainRoleAttr{"Scene.SetMainRoleAttr"};
inline Port<void(bool watching)> SetIsWatching{"Scene.SetIsWatching"};
inline Port<bool()> IsWatching{"Scene.GetIsWatching"};
inline Port<bool()> IsSafe{"SceneArea.IsSafe"};  // nobody fights where the main role stands
inline Port<int()> GetSceneId{"Scene.GetSceneId"};
inline Port<SceneType()> GetSceneType{"Scene.GetSceneType"};
inline Port<void()> StopAll{"MainRole.StopAll"};                 // the main role stands still
inline Port<void()> StopMove{"MainRole.StopMove"};               // as soon as it has made its step
inline Port<void(int dir)> DoMoveByDir{"MainRole.DoMoveByDir"};  // a step, see GameMath::Dir
struct Place {
  int x = 0, y = 0;  // the tile
};
inline Port<bool(int x, int y)> IsBlock{"GameMapHelper.IsBlock"};  // nobody can stand on the tile
inline Port<Place()> GetMainRolePlace{"MainRole.GetLogicPos"};
inline Port<void(bool on)> SetCollectting{"MainRole.SetCollectting"};  // it gathers or mines
// While the button of a charge is held, whoever stands in its way is red: phase 1 begins it, any other with skill 0
// ends it.
inline Port<void(int phase, int skill)> OnUserTouchSkillCallBack{"MainRole.OnUserTouchSkillCallBack"};
inline Port<std::string()> GetSceneName{"Scene.GetSceneName"};
inline Port<int()> GetFubenId{"Scene.GetFubenId"};  // of the dungeon; 0 outside
inline Port<double()> fps_now{"Scene.fps_now"};

// What fights in the scene; heroes and pets don't count.
struct Monster {
  int64_t hp = 0, max_hp = 0;  // without hp it is dead
  bool is_boss = false;
  int64_t ascriptionID = 0;  // the role that owns a boss
  bool is_target = false;    // of the player's role
};
inline Port<std::vector<Monster>()> GetMonsters{"Scene.GetMonsterList"};
inline Port<int(Object* obj)> GetMonsterId{"Monster.GetMonsterId"};  // its kind; 0: it is no monster
// Who owns the scene's boss; without a name nobody that can be seen. Bars are percentages.
struct BossOwner {
  std::string name;
  int prof = 0, sex = 0;
  float hp = 0, inner = 0;
  bool is_me = false, is_guild_member = false, is_target = false;
};
inline Port<BossOwner()> GetBossOwner{"GlobalFunc.FindBossBelong"};
inline Port<void()> AttackBossOwner{"FBFightRender.OnClickAtk"};
inline Port<bool()> AttackFirstBoss{"Scene.GetFirstBoss"};  // the nearest; false: none is near
// Who has no foe and presses a button means the boss that stands behind it.
inline Port<void(float x, float y)> AttackBossBehind{"SceneInput.AttackBossBehind"};
// Of a character that an event named; none: it is the main role, or something else.
inline Port<const CharacterVo*(Object* object)> GetOtherVo{"Scene.GetOtherVo"};
inline Port<int()> GetRoleCount{"Scene.GetRoleList"};                          // other roles
inline Port<Object*(int64_t role_id)> GetRole{"Scene.GetObjectByRoleId"};      // the main role among them
inline Port<void(bool visible)> SetAllCharVisible{"Scene.SetAllCharVisible"};  // but for the main role
inline Port<void(bool visible)> SetMainRoleMarksVisible{"MainRole.SetSideLayerVisible"};  // beside its head
// One character with all that hangs on it, whatever the settings say: for what is staged.
inline Port<void(Object* character, bool visible)> SetRoleVisibleForce{"Scene.SetRoleVisibleForce"};
inline Port<bool()> IsPingbiOffice{"Scene.IsPingbiOffice"}, IsPingbiFengShen{"Scene.IsPingbiFengShen"},
    IsPingbiRingAtk{"Scene.IsPingbiRingAtk"};
// An effect that is made of many, see SpecialEffectCompose, around a tile.
inline Port<void(int effect, int x, int y)> PlaySceneExplodeEffect{"GlobalFunc.PlaySceneExplodeEffect"};
inline Port<void(const std::shared_ptr<EffectObjVo>& vo)> CreateEffectObj{"Scene.CreateEffectObj"};
inline Port<void(const std::shared_ptr<FallItemVo>& vo)> CreateFallItem{"Scene.CreateFallItem"};
inline Port<void(int64_t obj_id)> UnlockFallItem{"Scene.UnlockFallItem"};  // everybody may take it now
// Large digits at a tile, until something falls there.
inline Port<void(int seconds, int x, int y)> ShowDropCountDown{"DropCountDownBoard.SetData"};
// What lies there and the player wants: whether there is any, which one to go for (0: none), and picking it up.
inline Port<bool()> CanPickFallItem{"SceneDrops.CanPickFallItem"};
inline Port<int64_t()> SelectMinRemindFallItem{"SceneDrops.SelectMinRemindFallItem"};
inline Port<void(int64_t obj_id)> ScenePickItem{"SceneDrops.ScenePickItem"};
inline Port<void()> PickAllItemByFly{"SceneDrops.PickAllItemByFly"};  // whatever lies near flies to the role
inline Port<bool()> HasFallItem{"Scene.GetFallItemList"};
inline Port<bool()> CheckHasTeammate{"Scene.CheckHasTeammate"};
}  // namespace SceneApi

namespace MapLoadingApi {
// Covers the screen until the files of the scene are there.
inline Port<void(int scene_id, SceneType old_type, Fn<void()> then)> StartLoad{"MapLoading.StartLoad"};
}  // namespace MapLoadingApi
