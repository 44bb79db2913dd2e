// The player's own role. It walks tile by tile: each step is shown at once and sent to the server, which can
// put the role back. Paths begin at the server's tile, a step ahead of the shown position.
//
//   Scene::Instance->GetMainRole()->DoMoveByPos({30, 12}, Tie(ON(OnArrive)));
#pragma once
#include <unordered_set>

#include "game/guaji/guaji_ctrl.h"
#include "game/scene/obj/auto_state.h"
#include "game/scene/obj/role.h"

class MainRole : public Role {
 public:
  explicit MainRole(std::shared_ptr<MainRoleVo> vo);
  void Init() override;
  void Delete() override;
  void Update(double now, double elapsed) override;

  MainRoleVo& GetVo() const { return static_cast<MainRoleVo&>(*vo); }
  bool IsMainRole() const override { return true; }
  bool CanClick() const override { return false; }
  void SetNameValue(int key, const Value& value) override;

  // --- walking; false: it can't ---
  // `then` is called once the role stops, also before it has arrived, but not after StandStill or a new order.
  bool DoMoveByPos(Tile to, Fn<void()> then = nullptr);
  bool DoMoveTowards(Tile to);  // if it can't be reached: as near as possible
  bool DoMoveByDir(int dir);
  // For the joystick: the direction that leads past an obstacle in the given one, such as the ragged edge of a wood.
  int FindWayAround(int dir) const;
  bool CanDoMove() const;
  // The player takes control of a role that walks or fights by itself. That needs a second tap soon after the
  // first, unless it is forced.
  bool SetMoveReady(bool force = false);
  void StopMove();         // and drops its orders
  void StandStill();       // keeps its orders
  void StopAll();          // also ends attacks
  void UpdateAutoState();  // the sign that it walks by itself

  // --- attacks: main_role_attack.cpp ---
  // Attacks at once and tells the server, which only confirms it. Skill 0: a plain attack; `dir` -1: the current direction. False: not
  // possible yet.
  bool PerformSkill(int skill_id, int64_t target_obj_id, Tile at, int dir = -1);
  void ServerOnMainRolePerformSkill(int skill_id, int dir);  // the server has confirmed it
  bool CanDoAtk() const;
  bool IsAtkEnd() const { return !HasAtkAction() && !IsAtk(); }
  bool IsCanNextAtk() const;         // its next attack is ready
  bool IsAsked(int skill_id) const;  // the server hasn't answered that skill yet

  // While the button of a charge is held, enemies in its way are red.
  void OnUserTouchSkillCallBack(int phase, int skill_id);  // 1: pressed; else `skill_id` 0 ends it
  bool CheckObjIsInSkillArea(const SceneObj& obj, int skill_id) const;

  // Continuous effects are kept for the next scene.
  void AddEffect(int effect_id, EffectType type, double remain_time = 0,
                 std::optional<Point> at = {}) override;
  void RemoveEffect(int effect_id, EffectType type) override;

  void SetCollectting(bool on) { is_collectting_ = on; }
  bool IsCollectting() const { return is_collectting_; }

  Tile GetServerPos() const { return server_pos_; }
  void SetServerPos(Tile tile) override;
  void SetLogicPos(Tile tile) override;
  void PutBack(Tile tile);  // the server refuses a step
  const std::vector<Tile>& GetPathPosList() const { return path_pos_list_; }
  void ClearPathInfo();

 protected:
  bool MoveEnd() override;
  void EnterStateStand() override;
  void EnterStateMove() override;
  void QuitStateMove() override;
  void EnterStateDead() override;
  void ReAlive() override;

 private:
  struct Step {
    Tile from, to;
    double time;
  };
  bool HasStepToShow() const;
  bool DoMoveHelper(Tile to);
  bool IsBlocked(Tile tile) const;
  void PlayStep(Tile to) const;
  void SentAttackReq();
  void UpdateTouchingGuide();

  Tile server_pos_;
  std::vector<Tile> path_pos_list_;
  size_t path_pos_index_ = 0;  // the next one
  Fn<void()> move_end_func_;
  std::vector<Step> steps_;    // sent to the server of late
  std::vector<Tile> refused_;  // by the server, of late
  Tile put_back_to_;
  double told_until_;  // until then, answers to earlier steps are ignored
  double put_back_time_;
  int slide_side_ = 1;   // along walls: clockwise first
  Tile last_logic_pos_;  // of the last frame, like last_real_pos_
  Point last_real_pos_;
  double last_click_time_;  // the first of the two taps for SetMoveReady
  Own<AutoState> auto_state_;

  struct {
    int skill_id = 0, dir = 0;
    int64_t target_obj_id = 0;
    Tile at;
  } cur_atk_data_;
  double last_atk_req_time_;
  int touching_skill_id_ = 0;                  // 0: none is held
  std::unordered_set<int64_t> touched_roles_;  // marked red
  bool is_collectting_ = false;
};
