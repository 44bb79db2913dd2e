// Carries out what the player's role was told (orders.h): it walks there, talks, and fights by itself.
//
//   GuajiCtrl& guaji = *GuajiCtrl::Instance;
//   guaji.MoveToSceneNPC(scene_id, x, y, npc_id);  // in place of all that it was at
//   guaji.Pause([] { return Feature::IsOpenByDef("SysOpen"); });  // first it stands still, and then walks on
#pragma once
#include "game/guaji/orders.h"
#include "ui/base_controller.h"

class Character;
class FallItem;
class MainRole;
class Npc;
class SceneObj;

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

  // --- another goal, in place of all that it was at. Scene 0 is the one where the role is ---
  bool MoveTo(int scene_id, Tile to, int reach, std::function<void()> then);  // false: no way leads there
  void MoveToPos(int scene_id, int x, int y);
  void MoveToSceneNPC(int scene_id, int x, int y, int npc_id, int quest = 0);
  void MoveToSceneMonster(int scene_id, int x, int y, int monster_id, int quest = 0);
  // As soon as the server takes it there.
  void FlyToSceneMonsters(int scene_id, int x, int y, int monster_id = 0);
  void OnSelectObj(const SceneObj& obj);     // goes there to talk, to gather or to pick up
  void Hunt(int monster_id, int quest = 0);  // those near here. After a boss of the player's it ends
  // It stops, and nothing else; what it does that for stands, as do attacks that the player ordered.
  void ClearAllOperate();
  void Rest();                                  // nor will it begin anything before the player wants it
  void Steer();                                 // he walks by himself
  void Follow() { orders_.Goal().let_be = 0; }  // he wants it to be led again

  // --- what comes first; then it goes on with what it was at, unless the player has another idea ---
  void First(Errand errand);
  void Pause(std::function<bool()> lasts);
  void StrikeFirst(bool back = false);  // the one that is selected; back: nobody has ordered it

  // --- how its goal changes ---
  void SetGuajiType(GuajiType type);
  void FightToEnd();           // those at whom it is, and takes no others on
  void FlyForTask(int quest);  // the server takes it to where that goes on
  // After an order: the player has chosen that beside his main quest, which goes on once it is over; or `next` is done in its place.
  void Until(std::function<bool()> is_over, std::function<void()> next = nullptr);

  // --- what it is at ---
  const Errand& Now() const { return orders_.Now(); }
  GuajiType GetGuajiType() const { return Now().way ? GuajiType::None : Now().fights; }
  bool IsNotInAuto() const { return GetGuajiType() == GuajiType::None; }
  bool IsInAuto() const { return GetGuajiType() == GuajiType::Auto; }
  bool IsInHalfAuto() const { return GetGuajiType() == GuajiType::HalfAuto; }
  bool IsHunting(int monster_id) const { return IsInAuto() && Now().monster_id == monster_id; }
  bool IsCollecting() const;
  bool IsOnErrand() const { return bool(Now().lasts); }  // first: then it goes on
  // The only kind that it is after; 0: whoever comes.
  int GetPrey() const { return orders_.Goal().monster_id; }
  bool IsOnWay() const { return bool(Now().way); }
  bool IsOnWayTo(Tile at) const { return Now().way && Now().way->to == at; }
  bool IsSentTo(Tile at) const {
    return orders_.Goal().way && orders_.Goal().way->to == at;
  }                                                                 // once it goes on
  bool IsFindingPath() const { return Now().way && !Now().picks; }  // which the interface says
  bool LeadsThroughDoors() const;
  static bool HasWayTo(int scene_id);  // on foot
  int GetMoveTask() const { return Now().way ? Now().quest : 0; }
  int GetQuest() const { return orders_.Goal().quest; }  // for which it is on its way, or there
  bool IsQuesting() const { return GetQuest() > 0; }
  bool IsBesideQuest() const;  // at what the player has chosen in its place
  bool IsSent() const;         // by the player, or something comes first
  bool IsSteered() const {
    return IsSent() || (orders_.Goal().let_be > 0 && !IsLeftAlone(orders_.Goal().let_be));
  }
  bool HasStood(double seconds) const;     // with nothing to do
  bool IsLeftAlone(double seconds) const;  // the same, though it may have struck back
  // Whoever has led it himself first has time, then sees which quest is his, then a hand that points there, and is led on at last.
  static constexpr double kShowsQuest = 4, kPoints = 5, kLeadsOn = 8;
  // At players only where they are all that there is to fight.
  bool StrikesBack(const SceneObj& attacker) const;

  void SetPlayerOptState(bool on);
  bool IsPlayerOpting() const { return is_player_opting_; }

  // --- attacks: guaji_atk.cpp ---
  SceneObj* GetTargetObj() const;  // who is selected; none once it has gone
  void CancelSelect();
  // The role walks until the target is within reach, and strikes. At 0, 0 that is who is selected, or else the nearest enemy, and it
  // then fights him to the end.
  void DoAtkOperate(ATK_SOURCE source, int skill_id, int x, int y);
  void DoAttackTarget(const SceneObj& target);  // with a skill that it may use by itself
  void ClearAtkOperate() { AtkInfo_ = {}; }
  bool MayStrikeOn() const;  // the player has struck by himself, and others stand near
  bool IsNear(const SceneObj& other) const;
  bool IsTooLateFor(const SceneObj& next) const;
  SceneObj* SelectAtkTarget(int monster_id = 0)
      const;  // the nearest enemy that can be reached; of that kind. Players only where nobody else is
  bool isPlayConnectAtk() const;
  void DoConnectAtkTime();
  void DoConnectAtkGoon(int skill_id);
  void SetNeedAutoSkill(bool need) { needAutoSkill_ = need; }  // it casts those that its profession keeps up

 private:
  static MainRole* OwnRole();
  bool Begin(Errand goal);
  void TellType();
  void Stop(double let_be);
  void LookAround();
  void EndWhatIsOver();
  void OnBeSelect(SceneObj* obj, const std::string& how);
  bool IsFree() const;  // to do something by itself: it can, and the player doesn't steer
  bool IsIdle() const;  // besides, it has nothing else to do
  void ForgetWhoIsGone();
  void OnDead(Character* who);

  // --- on its way: guaji_move.cpp ---
  static bool CanGet(Errand::Way& way);
  void UpdateMove();
  void GoToDoor(Errand::Way& way);
  void Arrive();
  void GiveUp();
  void UpdateTalk();
  void OnLeave(int scene_id, SceneType type, int fuben_id);
  void LeaveOutside(const MainRole& role);
  bool GoesOnBehind() const;

  // --- what it does by itself: guaji_auto.cpp ---
  bool UpdatePick();
  bool UpdateDig();
  void UpdateAuto();
  static int Distance(Tile a, Tile b) { return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)); }
  bool IsAfterPrey() const;  // that the player has sent it for
  bool IsHuntingForPlayer() const { return Now().monster_id > 0 && !IsQuesting(); }
  bool HasToWait(const FallItem& item) const;
  bool LetsBe(const SceneObj* foe) const;
  SceneObj* SelectNext() const;
  SceneObj* FindStriker() const;  // who is near enough to strike it
  void UpdateWhomItLetsBe();
  void UpdateProfAutoSkill();

  void UpdateHalfAuto();
  void EndHalfAuto();
  void StrictCheckAtkOpt();  // goes on with the order
  void GoNear(Tile at);

  Orders orders_;
  Errand left_;  // last goal outside of dungeons and activities
  double left_at_ = 0;
  GuajiType told_ = GuajiType::None;  // to others: it also changes when an errand is over

  int64_t target_obj_id_ = 0;  // who is selected
  double struck_at_ = -10;     // as the player told it to
  double won_at_ = -10;        // whoever was selected fell then
  bool saw_target_ = false;    // on the screen, since then
  AtkOrder AtkInfo_;           // the attack that was ordered

  bool is_player_opting_ = false;  // the player steers
  double idle_since_ = 0, left_alone_since_ = 0;
  bool is_scene_loading_ = false;  // nobody walks on or fights blindly
  bool needAutoSkill_ = false;
  double ends_by_ = 0;        // its last fight, also among many who strike it
  double hunt_end_time_ = 0;  // it gives up; 0: it sees somebody
  double nextFindTime_ = 0;
  double connectEndTime_ = 0;                        // of a combo's strike
  std::unordered_map<int64_t, double> unreachable_;  // until when nobody tries again
};
