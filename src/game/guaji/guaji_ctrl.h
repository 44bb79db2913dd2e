// What the player's role does on its own: whether it fights by itself, and where it is on its way to.
//
//   GuajiCtrl::Instance->SetGuajiType(GuajiType::Auto);
//   GuajiCtrl::Instance->MoveToSceneNPC(scene_id, x, y, npc_id);
#pragma once
#include <optional>

#include "engine/map/path_finder.h"
#include "game/guaji/api.h"
#include "ui/base_controller.h"

class Character;
class FallItem;
class Npc;
class SceneObj;

using Guaji::MoveEndType;

enum class ClearGuajiCacheReason { None, SceneChange, PlayerOptMove };

struct MoveCache {
  bool is_valid = false;  // it is on its way
  MoveEndType end_type = MoveEndType::None;
  int scene_id = 0;
  Tile to;
  int reach = 0;               // it need not come nearer than so many tiles
  std::function<void()> then;  // what it does there
  Tile way;                    // where the ground leads to; that may be as near as it gets
  std::optional<Tile> door;    // that it walks to, towards another scene
  double stands_since = 0;

  int task_id = 0;         // the quest that it goes for, and then fights for
  int talk_npc_id = 0;     // talks to this one when it comes into view
  bool wants_any = false;  // it comes to fight, whomever
  bool cross_scene = false;
  bool flies = false;         // it has asked the server to take it there, maybe within its scene
  int cross_scene_count = 0;  // doors on the way
};

struct GuajiCache {
  GuajiType guaji_type = GuajiType::None;
  int monster_id = 0;         // the kind that it hunts
  int64_t target_obj_id = 0;  // who is selected
  bool saw_target = false;    // on the screen, since then
  bool is_last = false;       // it takes what lies there, strikes back, and then rests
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

  void SetGuajiType(GuajiType type);
  GuajiType GetGuajiType() const { return guaji_cache_.guaji_type; }
  bool IsNotInAuto() const { return guaji_cache_.guaji_type == GuajiType::None; }
  bool IsInAuto() const { return guaji_cache_.guaji_type == GuajiType::Auto; }
  bool IsInHalfAuto() const { return guaji_cache_.guaji_type == GuajiType::HalfAuto; }
  bool IsInTargetMonster() const { return guaji_cache_.guaji_type == GuajiType::Monster; }
  bool IsCollecting() const;
  void Rest();
  // Fights by itself, and only this kind until none has been seen for a while. A boss that the player has sent it for is the last.
  void Hunt(int monster_id);
  void FightToEnd();  // those at whom it is, and takes no others on
  bool FightsOn() const { return IsInAuto() && !guaji_cache_.is_last; }
  bool IsHunting(int monster_id) const { return IsInAuto() && guaji_cache_.monster_id == monster_id; }

  SceneObj* GetTargetObj() const;  // none once it has gone
  void CancelSelect();

  // Attacks that the player ordered stand, and so does a way that leads on through the next scene.
  void ClearAllOperate(ClearGuajiCacheReason reason = ClearGuajiCacheReason::None);
  void ClearAtkOperate() { AtkInfo_ = {}; }
  Fn<void(ClearGuajiCacheReason, MoveEndType)> be_clear_callback;  // told when all orders end

  // --- attacks: guaji_atk.cpp ---
  // The role strikes once: it walks until the target is within reach. At 0, 0 that is who is selected, or else the nearest
  // enemy.
  void DoAtkOperate(ATK_SOURCE source, int skill_id, int x, int y);
  void DoAttackTarget(const SceneObj& target);  // with a skill that it may use by itself
  SceneObj* SelectAtkTarget(int monster_id = 0)
      const;  // the nearest enemy that can be reached; of that kind. Players only where nobody else is
  bool isPlayConnectAtk() const;
  void DoConnectAtkTime();
  void DoConnectAtkGoon(int skill_id);

  // --- ways: guaji_move.cpp. Scene 0 is the one where the role is ---
  void MoveToPos(int scene_id, int x, int y, int option = 0);
  void MoveToSceneNPC(int scene_id, int x, int y, int npc_id);
  void MoveToSceneMonster(int scene_id, int x, int y, int monster_id);
  // Goes within so many tiles and does something there. False: no way leads there.
  bool MoveTo(MoveEndType end_type, int scene_id, Tile to, int reach, std::function<void()> then);
  void FlyToSceneMonsters(int scene_id, int x, int y);  // as soon as the server takes it there
  void FlyForTask();                                    // to where its quest goes on
  void OnSelectObj(const SceneObj& obj);                // goes there to talk, to gather or to pick up
  void OnNpcAppears(const Npc& npc);                    // who may be the one that it came for
  bool IsOnWay() const { return move_cache_.is_valid; }
  bool IsOnWayTo(Tile at) const { return move_cache_.is_valid && move_cache_.to == at; }
  bool IsFindingPath() const;  // on its way for something, which the interface says
  int GetDoorsOnWay() const { return move_cache_.cross_scene ? move_cache_.cross_scene_count : 0; }
  void SetPlayerOptState(bool on) { is_player_opting_ = on; }
  bool IsPlayerOpting() const { return is_player_opting_; }
  void SetMoveEndType(MoveEndType type) { move_cache_.end_type = type; }
  void SetMoveTask(int task_id) { move_cache_.task_id = task_id; }
  int GetMoveTask() const { return move_cache_.is_valid ? move_cache_.task_id : 0; }
  int GetQuest() const { return move_cache_.task_id; }  // for which it is on its way, or there
  bool IsQuesting() const { return GetQuest() > 0; }
  int GetLeftQuest() const { return left_quest_; }  // the same, when it last left a scene
  bool IsSteered() const;
  bool IsAfterBoss() const;  // that the player has sent it for
  // It has stood there for some seconds, with nothing to do, though nobody has told it to rest. At players only where they are all
  // that there is to fight.
  bool StrikesBack(const SceneObj& attacker) const;
  void SetOptingPick(bool on) { pick_opting_ = on; }
  void SetNeedAutoSkill(bool need) { needAutoSkill_ = need; }  // it casts those that its profession keeps up

 private:
  void OnBeSelect(SceneObj* obj, const std::string& how);
  bool IsFree() const;  // to do something by itself: it can, and the player doesn't steer
  bool IsIdle() const;  // besides, it has nothing else to do
  void ForgetWhoIsGone();
  void OnDead(Character* who);
  void UpdateHalfAuto();
  void EndHalfAuto();

  // --- what it does by itself: guaji_auto.cpp ---
  bool UpdatePick();
  bool UpdateDig();
  void UpdateAuto();
  static int Distance(Tile a, Tile b) { return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)); }
  bool IsHuntingForPlayer() const { return guaji_cache_.monster_id > 0 && !IsQuesting(); }
  bool FightsByItself() const;
  bool HasToWait(const FallItem& item) const;
  bool LetsBe(const SceneObj* foe) const;
  SceneObj* SelectNext() const;
  SceneObj* FindStriker() const;  // who is near enough to strike it
  void UpdateWhomItLetsBe();
  void UpdateProfAutoSkill();

  void OnLeave();
  void DropWay();
  void UpdateMove();
  bool WaitsToTalk() const;
  bool WaitsAtDoor() const;
  void Arrive();

  void StrictCheckAtkOpt();  // goes on with the order
  void GoNear(Tile at);

  MoveCache move_cache_;
  MoveCache later_;  // once somebody has fallen whom the player struck on the way
  GuajiCache guaji_cache_;
  AtkOrder AtkInfo_;  // the attack that was ordered

  int left_quest_ = 0;
  bool is_player_opting_ = false;  // the player steers
  bool rests_ = false;             // the player has told it to
  double idle_since_ = 0;
  bool is_scene_loading_ = false;  // nobody walks on or fights blindly
  bool is_for_scene_ = false;      // what was ordered while that loads begins there
  bool needAutoSkill_ = false;
  bool pick_opting_ = false;  // the player has begun to pick up what lies there
  double hunt_end_time_ = 0;  // it gives up; 0: it sees somebody
  double nextFindTime_ = 0;
  double connectEndTime_ = 0;                        // of a combo's strike
  std::unordered_map<int64_t, double> unreachable_;  // until when nobody tries again
};
