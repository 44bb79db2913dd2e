// Carries out the orders of the player's role (orders.h): it walks, talks to NPCs and fights.
//
//   GuajiCtrl& guaji = *GuajiCtrl::Instance;
//   guaji.MoveToSceneNPC(scene_id, x, y, npc_id);  // replaces all orders
//   guaji.Pause([] { return Dig::IsInProgress(); });  // stands still, then walks on
#pragma once
#include "game/guaji/orders.h"
#include "ui/base_controller.h"

class Character;
class FallItem;
class MainRole;
class Npc;
class SceneObj;
enum class SceneType;

struct AtkOrder {
  bool is_valid = false;
  ATK_SOURCE atk_source = ATK_SOURCE::None;
  int skill_id = 0;           // 0: a plain attack
  int64_t target_obj_id = 0;  // 0: attacks the tile
  Tile at;
  bool walks = false;  // into range
  Tile way;
};

class GuajiCtrl : public BaseController {
  SINGLETON(GuajiCtrl)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  void Init() override;
  void Update(double now, double elapsed);

  // --- new goals, which replace all orders. Scene 0 is the current one ---
  bool MoveTo(int scene_id, Tile to, int reach, std::function<void()> then);  // false: no path
  void MoveToPos(int scene_id, int x, int y);
  void MoveToSceneNPC(int scene_id, int x, int y, int npc_id, int quest = 0);
  void MoveToSceneMonster(int scene_id, int x, int y, int monster_id, int quest = 0);
  // Expects a teleport by the server, and walks if there is none.
  void FlyToSceneMonsters(int scene_id, int x, int y, int monster_id = 0);
  void OnSelectObj(const SceneObj& obj);     // walks there to talk, gather or pick up
  void Hunt(int monster_id, int quest = 0);  // monsters nearby; for a chosen boss see EndHunt
  // Stops the role, but keeps `until` of its goal, and attacks that the player ordered.
  void ClearAllOperate();
  void TurnOff();                                   // and blocks automatic orders
  void Steer();                                     // the player walks the role himself
  void Follow() { orders_.Goal().auto_pause = 0; }  // allows automatic orders again

  // --- errands, after which the previous order resumes ---
  void First(Errand errand);
  void Pause(std::function<bool()> lasts);
  void StrikeFirst(bool back = false);  // the selected one; `back`: in self-defence

  // --- changes of the goal ---
  void SetGuajiType(GuajiType type);
  void FightToEnd();           // only the current fight, then stops
  void FlyForTask(int quest);  // the server teleports it to the quest's next step
  // After a goal that the player chose over his main quest: once `is_over` returns true `next` runs, or the main quest continues.
  void ResumeQuestWhen(std::function<bool()> is_over, std::function<void()> next = nullptr);

  // --- state ---
  const Errand& Now() const { return orders_.Now(); }
  GuajiType GetGuajiType() const { return Now().way ? GuajiType::None : Now().fights; }
  bool IsNotInAuto() const { return GetGuajiType() == GuajiType::None; }
  bool IsInAuto() const { return GetGuajiType() == GuajiType::Auto; }
  bool IsInHalfAuto() const { return GetGuajiType() == GuajiType::HalfAuto; }
  bool IsHunting(int monster_id) const { return IsInAuto() && Now().monster_id == monster_id; }
  bool IsCollecting() const;
  bool IsOnErrand() const { return bool(Now().lasts); }
  // The monster that its goal is limited to; 0: any.
  int GetPrey() const { return orders_.Goal().monster_id; }
  bool IsOnWay() const { return bool(Now().way); }
  bool IsOnWayTo(Tile at) const { return Now().way && Now().way->to == at; }
  // Maybe after an errand.
  bool IsSentTo(Tile at) const { return orders_.Goal().way && orders_.Goal().way->to == at; }
  bool IsFindingPath() const { return Now().way && !Now().picks; }  // shown by the main interface
  bool LeadsThroughDoors() const;
  static bool HasWayTo(int scene_id);  // on foot
  int GetMoveTask() const { return Now().way ? Now().quest : 0; }
  int GetQuest() const { return orders_.Goal().quest; }  // quest of its goal; 0: none
  bool IsQuesting() const { return GetQuest() > 0; }
  bool IsBesideQuest() const;  // at a goal that the player chose over it
  bool IsSent() const;         // by the player, or on an errand
  bool IsSteered() const {
    return IsSent() || (orders_.Goal().auto_pause > 0 && !IsLeftAlone(orders_.Goal().auto_pause));
  }
  bool HasStood(double seconds) const;     // idle
  bool IsLeftAlone(double seconds) const;  // the same, ignoring self-defence
  // Seconds after the player has steered: a hand points at the main quest, a scrolled quest list returns to it, auto-quest resumes.
  static constexpr double kPoints = 5, kShowsQuest = 7, kLeadsOn = 8;

  void SetPlayerOptState(bool on);
  bool IsPlayerOpting() const { return is_player_opting_; }

  // --- attacks: guaji_atk.cpp ---
  SceneObj* GetTargetObj() const;  // the selected object; null once it has gone
  void CancelSelect();
  // Walks into range and attacks. At 0, 0 that is the selected target, or else the nearest enemy, and the role then fights it to the end.
  void DoAtkOperate(ATK_SOURCE source, int skill_id, int x, int y);
  void DoAttackTarget(const SceneObj& target);  // with a skill enabled for auto-battle
  void ClearAtkOperate() { AtkInfo_ = {}; }
  bool MayStrikeOn() const;  // the player has attacked by hand, and more enemies are near
  bool IsNear(const SceneObj& other) const;
  bool IsTooLateFor(const SceneObj& next, int skill_id) const;
  // The nearest enemy that can be reached; players only if there are no monsters.
  SceneObj* SelectAtkTarget(int monster_id = 0) const;
  bool isPlayConnectAtk() const;
  void DoConnectAtkTime();
  void DoConnectAtkGoon(int skill_id);
  void SetNeedAutoSkill(bool need) { needAutoSkill_ = need; }  // see UpdateProfAutoSkill

 private:
  static MainRole* OwnRole();
  bool Begin(Errand goal);
  void TellType();
  void Stop(double auto_pause);
  void PauseAutoOrders();
  void EndWhatIsOver();
  void EndHunt();
  void OnBeSelect(SceneObj* obj, const std::string& how);
  bool IsFree() const;  // it can attack, and the player doesn't steer
  bool IsIdle() const;  // it also neither walks nor attacks
  void ForgetWhoIsGone();
  void OnDead(Character* who);

  // --- walking: guaji_move.cpp ---
  static bool CanGet(Errand::Way& way);
  void UpdateMove();
  void GoToDoor(Errand::Way& way);
  void Arrive();
  void GiveUp();
  void UpdateTalk();
  void OnLeave(int scene_id, SceneType type, int fuben_id);
  void LeaveOutside(const MainRole& role);
  bool GoesOnBehind() const;

  // --- auto-battle: guaji_auto.cpp ---
  bool UpdatePick();
  bool UpdateDig();
  void UpdateAuto();
  static int Distance(Tile a, Tile b) { return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)); }
  bool IsAfterPrey() const;  // a monster that the player chose
  bool IsHuntingForPlayer() const { return Now().monster_id > 0 && !IsQuesting(); }
  bool HasToWait(const FallItem& item) const;
  bool Ignores(const SceneObj* foe) const;
  SceneObj* SelectNext() const;
  SceneObj* FindStriker() const;  // an enemy next to the role
  void CancelIgnoredAttack();
  void UpdateProfAutoSkill();

  void UpdateHalfAuto();
  void EndHalfAuto();
  void StrictCheckAtkOpt();  // continues the current attack
  void GoNear(Tile at);

  Orders orders_;
  Errand left_;  // last goal outside of dungeons and activities
  double left_at_ = 0;
  GuajiType told_ = GuajiType::None;  // last GUAJI_TYPE_CHANGE

  int64_t target_obj_id_ = 0;  // selected
  double struck_at_ = -10;     // last attack ordered by the player
  double won_at_ = -10;        // last death of a selected target
  bool saw_target_ = false;    // it has been on the screen since it was selected
  AtkOrder AtkInfo_;           // the attack that was ordered

  bool is_player_opting_ = false;  // by joystick
  double idle_since_ = 0, left_alone_since_ = 0;
  bool is_scene_loading_ = false;  // true: the role neither walks nor fights
  bool needAutoSkill_ = false;
  double ends_by_ = 0;        // latest end of the last fight
  double hunt_end_time_ = 0;  // it stops searching; 0: it has a target
  double nextFindTime_ = 0;
  double connectEndTime_ = 0;                        // end of the current strike of a combo
  std::unordered_map<int64_t, double> unreachable_;  // by object id: when to try again
};
