// What the player's role does on its own: whether it fights by itself, and where it is on its way to.
//
//   GuajiCtrl::Instance->SetGuajiType(GuajiType::Auto);
//   GuajiCtrl::Instance->MoveToSceneNPC(scene_id, x, y, npc_id);
#pragma once
#include "game/guaji/orders.h"
#include "ui/base_controller.h"

class Character;
class FallItem;
class Npc;
class SceneObj;

enum class ClearGuajiCacheReason { None, PlayerOptMove };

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
  GuajiType GetGuajiType() const { return Now().fights; }
  bool IsNotInAuto() const { return Now().fights == GuajiType::None; }
  bool IsInAuto() const { return Now().fights == GuajiType::Auto; }
  bool IsInHalfAuto() const { return Now().fights == GuajiType::HalfAuto; }
  bool IsInTargetMonster() const { return Now().fights == GuajiType::Monster; }
  bool IsCollecting() const;
  void Rest();
  // Fights by itself, and only this kind until none has been seen for a while. A boss that the player has sent it for is the last.
  void Hunt(int monster_id);
  void FightToEnd();  // those at whom it is, and takes no others on
  bool IsHunting(int monster_id) const { return IsInAuto() && Now().monster_id == monster_id; }

  SceneObj* GetTargetObj() const;  // none once it has gone
  void CancelSelect();

  // It stands still as long as that is so, and then goes on with what it was at, unless the player has another idea.
  void Pause(std::function<bool()> lasts);
  void StrikeFirst();  // the one that is selected, and then goes on

  // Attacks that the player ordered stand.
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
  void WalkFirst(Tile to, std::function<void()> then, std::function<bool()> lasts);  // and then goes on
  void FlyToSceneMonsters(int scene_id, int x, int y);  // as soon as the server takes it there
  void FlyForTask();                                    // to where its quest goes on
  void OnSelectObj(const SceneObj& obj);                // goes there to talk, to gather or to pick up
  void OnNpcAppears(const Npc& npc);                    // who may be the one that it came for
  bool IsOnWay() const { return Now().walks; }
  bool IsOnWayTo(Tile at) const { return Now().walks && Now().to == at; }
  bool IsFindingPath() const;  // on its way for something, which the interface says
  int GetDoorsOnWay() const { return Now().walks ? Now().doors : 0; }
  void SetPlayerOptState(bool on) { is_player_opting_ = on; }
  bool IsPlayerOpting() const { return is_player_opting_; }
  void SetMoveEndType(MoveEndType type) { orders_.Now().end_type = type; }
  void SetMoveTask(int task_id) { orders_.Now().quest = task_id; }
  int GetMoveTask() const { return Now().walks ? Now().quest : 0; }
  int GetQuest() const { return orders_.Goal().quest; }  // for which it is on its way, or there
  bool IsQuesting() const { return GetQuest() > 0; }
  bool IsSteered() const { return rests_ || IsSent(); }
  bool IsSent() const;  // by the player, or somebody has it for a moment
  // It has stood there for some seconds, with nothing to do, though nobody has told it to rest. At players only where they are all
  // that there is to fight.
  bool StrikesBack(const SceneObj& attacker) const;
  void SetOptingPick(bool on) { orders_.Now().picks = on; }
  void SetNeedAutoSkill(bool need) { needAutoSkill_ = need; }  // it casts those that its profession keeps up

 private:
  void OnBeSelect(SceneObj* obj, const std::string& how);
  bool IsFree() const;  // to do something by itself: it can, and the player doesn't steer
  bool IsIdle() const;  // besides, it has nothing else to do
  void ForgetWhoIsGone();
  void OnDead(Character* who);
  void UpdateHalfAuto();
  void EndHalfAuto();
  const Errand& Now() const { return orders_.Now(); }
  void Begin(Errand goal);  // in place of all that it was told
  void First(Errand errand);
  void TellType();

  // --- what it does by itself: guaji_auto.cpp ---
  bool UpdatePick();
  bool UpdateDig();
  void UpdateAuto();
  static int Distance(Tile a, Tile b) { return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)); }
  bool IsAfterBoss() const;  // that the player has sent it for
  bool IsHuntingForPlayer() const { return Now().monster_id > 0 && !IsQuesting(); }
  bool FightsByItself() const;
  bool HasToWait(const FallItem& item) const;
  bool LetsBe(const SceneObj* foe) const;
  SceneObj* SelectNext() const;
  SceneObj* FindStriker() const;  // who is near enough to strike it
  void UpdateWhomItLetsBe();
  void UpdateProfAutoSkill();

  void OnLeave(int scene_id, SceneType type, int fuben_id);
  bool GoesOnBehind() const;
  void UpdateMove();
  bool WaitsToTalk() const;
  bool WaitsAtDoor() const;
  void EndWay(int quest = 0);
  void Arrive();

  void StrictCheckAtkOpt();  // goes on with the order
  void GoNear(Tile at);

  Orders orders_;
  int quest_outside_ = 0;  // of the dungeon, to which it comes back
  GuajiType told_ = GuajiType::None;
  int talk_npc_id_ = 0;        // talks to this one when it comes into view
  int64_t target_obj_id_ = 0;  // who is selected
  bool saw_target_ = false;    // on the screen, since then
  AtkOrder AtkInfo_;           // the attack that was ordered

  bool is_player_opting_ = false;  // the player steers
  bool rests_ = false;             // the player has told it to
  double idle_since_ = 0;
  bool is_scene_loading_ = false;  // nobody walks on or fights blindly
  bool needAutoSkill_ = false;
  double hunt_end_time_ = 0;  // it gives up; 0: it sees somebody
  double nextFindTime_ = 0;
  double connectEndTime_ = 0;                        // of a combo's strike
  std::unordered_map<int64_t, double> unreachable_;  // until when nobody tries again
};
