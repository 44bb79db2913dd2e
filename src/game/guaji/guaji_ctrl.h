// What the player's role does on its own: whether it fights by itself, and where it is on its way to.
//
//   GuajiCtrl::Instance->SetGuajiType(GuajiType::Auto);
//   GuajiCtrl::Instance->move_cache.task_id = quest;
#pragma once
#include "game/guaji/api.h"
#include "ui/base_controller.h"

class SceneObj;

using Guaji::MoveEndType;

enum class ClearGuajiCacheReason { None, SceneChange, PlayerOptMove };

struct MoveCache {
  bool is_valid = false;          // it is on its way
  bool is_player_opting = false;  // the player steers
  MoveEndType end_type = MoveEndType::None;
  Value param1;         // whom to call, fight or talk to there
  int task_id = 0;      // the quest that it goes for
  int talk_npc_id = 0;  // talks to this one when it comes into view
  bool cross_scene = false;
  int cross_scene_count = 0;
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

class GuajiCtrl : public BaseController {
  SINGLETON(GuajiCtrl)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  void Init() override;

  MoveCache move_cache;
  GuajiCache guaji_cache;
  struct {
    bool is_valid = false;
    ATK_SOURCE atk_source = ATK_SOURCE::None;
  } AtkInfo;  // the attack that was ordered

  void SetGuajiType(GuajiType type);
  GuajiType GetGuajiType() const { return guaji_cache.guaji_type; }
  bool IsNotInAuto() const { return guaji_cache.guaji_type == GuajiType::None; }
  bool IsInAuto() const { return guaji_cache.guaji_type == GuajiType::Auto; }
  bool IsInHalfAuto() const { return guaji_cache.guaji_type == GuajiType::HalfAuto; }
  bool IsInTargetMonster() const { return guaji_cache.guaji_type == GuajiType::Monster; }

  SceneObj* GetTargetObj() const;  // none once it has gone
  void CancelSelect();

  // Attacks that the player ordered stand, and so does a way that leads on through the next scene.
  void ClearAllOperate(ClearGuajiCacheReason reason = ClearGuajiCacheReason::None);
  void ClearAtkOperate() { AtkInfo = {}; }

  void SetMoveEndType(MoveEndType type) { move_cache.end_type = type; }
  void SetMoveTask(int task_id) { move_cache.task_id = task_id; }

 private:
  void OnBeSelect(SceneObj* obj);
};
