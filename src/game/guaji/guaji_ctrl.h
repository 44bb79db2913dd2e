// What the player's role does on its own: whether it fights by itself, and where it is on its way to.
//
//   GuajiCtrl::Instance->SetGuajiType(GuajiType::Auto);
//   GuajiCtrl::Instance->move_cache.task_id = quest;
#pragma once
#include "engine/map/path_finder.h"
#include "game/guaji/api.h"
#include "ui/base_controller.h"

class SceneObj;

using Guaji::MoveEndType;

enum class ClearGuajiCacheReason { None, SceneChange, PlayerOptMove };

struct MoveCache {
  bool is_valid = false;          // it is on its way
  bool is_player_opting = false;  // the player steers
  MoveEndType end_type = MoveEndType::None;
  int scene_id = 0;
  Tile to;
  int reach = 0;               // it need not come nearer than so many tiles
  std::function<void()> then;  // what it does there
  Tile way;                    // where the ground leads to; that may be as near as it gets
  double stands_since = 0;

  int task_id = 0;      // the quest that it goes for
  int talk_npc_id = 0;  // talks to this one when it comes into view
  bool cross_scene = false;
  int cross_scene_count = 0;  // doors on the way
  static constexpr int kFlyAfter = 6;
  int cross_guide_sceond = kFlyAfter;  // seconds until it flies there instead, from scene to scene
  Fn<void(ClearGuajiCacheReason, MoveEndType)> be_clear_callback;
};

struct GuajiCache {
  GuajiType guaji_type = GuajiType::None;
  int monster_id = 0;             // the kind that it hunts
  int64_t target_obj_id = 0;      // who is selected
  int64_t old_target_obj_id = 0;  // and who was before
};

struct AtkOrder {
  bool is_valid = false;
  ATK_SOURCE atk_source = ATK_SOURCE::None;
  int skill_id = 0;           // 0: a plain attack
  int64_t target_obj_id = 0;  // 0: the tile
  Tile at;
  bool walks = false;  // it is on its way to be near enough
  Tile way;
};

class GuajiCtrl : public BaseController {
  SINGLETON(GuajiCtrl)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  void Init() override;
  void Update(double now, double elapsed);

  MoveCache move_cache;
  GuajiCache guaji_cache;
  AtkOrder AtkInfo;  // the attack that was ordered

  void SetGuajiType(GuajiType type);
  GuajiType GetGuajiType() const { return guaji_cache.guaji_type; }
  bool IsNotInAuto() const { return guaji_cache.guaji_type == GuajiType::None; }
  bool IsInAuto() const { return guaji_cache.guaji_type == GuajiType::Auto; }
  bool IsInHalfAuto() const { return guaji_cache.guaji_type == GuajiType::HalfAuto; }
  bool IsInTargetMonster() const { return guaji_cache.guaji_type == GuajiType::Monster; }
  bool IsCollecting() const;

  SceneObj* GetTargetObj() const;  // none once it has gone
  void CancelSelect();

  // Attacks that the player ordered stand, and so does a way that leads on through the next scene.
  void ClearAllOperate(ClearGuajiCacheReason reason = ClearGuajiCacheReason::None);
  void ClearAtkOperate() { AtkInfo = {}; }

  // --- attacks: guaji_atk.cpp ---
  // The role strikes once: it walks until the target is within reach. At 0, 0 that is who is selected, or else the nearest
  // enemy.
  void DoAtkOperate(ATK_SOURCE source, int skill_id, int x, int y);
  void DoAttackTarget(const SceneObj& target);          // with a skill that it may use by itself
  SceneObj* SelectAtkTarget(int monster_id = 0) const;  // the nearest enemy that can be reached; of that kind
  bool isPlayConnectAtk() const;
  void DoConnectAtkTime();
  void DoConnectAtkGoon(int skill_id);

  // --- ways: guaji_move.cpp. Scene 0 is the one where the role is ---
  void MoveToPos(int scene_id, int x, int y, int option = 0);
  void MoveToSceneNPC(int scene_id, int x, int y, int npc_id);
  void MoveToSceneMonster(int scene_id, int x, int y, int monster_id);
  void OnSelectObj(const SceneObj& obj);  // goes there to talk, to gather or to pick up
  void SetPlayerOptState(bool on) { move_cache.is_player_opting = on; }
  void SetMoveEndType(MoveEndType type) { move_cache.end_type = type; }
  void SetMoveTask(int task_id) { move_cache.task_id = task_id; }
  int GetMoveTask() const { return move_cache.is_valid ? move_cache.task_id : 0; }
  bool IsSteered() const;
  void SetOptingPick(bool on) { pick_opting = on; }
  void SetNeedAutoSkill(bool need) { needAutoSkill = need; }  // it casts those that its profession keeps up

 private:
  void OnBeSelect(SceneObj* obj, const std::string& how);
  void UpdateHalfAuto();

  // --- what it does by itself: guaji_auto.cpp ---
  bool UpdatePick();
  bool UpdateDig();
  void UpdateAuto();
  void UpdateProfAutoSkill();

  void MoveTo(MoveEndType end_type, int scene_id, Tile to, int reach, std::function<void()> then);
  void UpdateMove();
  void Arrive();

  void StrictCheckAtkOpt();  // goes on with the order
  void GoNear(Tile at);

  bool is_scene_loading = false;  // nobody walks on or fights blindly
  bool needAutoSkill = false;
  bool pick_opting = false;  // the player has begun to pick up what lies there
  double hunt_end_time = 0;  // it gives up; 0: it sees somebody
  double nextFindTime = 0;
  double connectEndTime = 0;                         // of a combo's strike
  std::unordered_map<int64_t, double> unreachable_;  // until when nobody tries again
};
