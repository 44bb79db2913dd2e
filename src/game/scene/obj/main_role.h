// The player's own role. It walks tile by tile: each step shows at once and is told to the server, which can
// put the role back. Ways begin at the tile where the server has it, a step ahead of what is seen.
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
  // `then` is called once, when it stops moving for whatever reason but another order of the player.
  bool DoMoveByPos(Tile to, Fn<void()> then = nullptr);
  bool DoMoveTowards(Tile to);  // where it can't be reached: as far as the ground leads
  bool DoMoveByDir(int dir);
  // For a held stick: the direction in which the role gets past what blocks this one, as the ragged edge of a wood does.
  int FindWayAround(int dir) const;
  bool CanDoMove() const;
  // The player takes over from what the role does on its own. That needs a second tap soon after the first,
  // unless it is forced.
  bool SetMoveReady(bool force = false);
  void StopMove();         // and forgets what it was told to do
  void StandStill();       // only that
  void StopAll();          // attacks too
  void UpdateAutoState();  // what the interface says of it

  // --- attacks: main_role_attack.cpp ---
  // Strikes at once and tells the server, which only confirms it. Skill 0 is a plain attack, `dir` -1 the one that it has.
  // False: it can't yet.
  bool PerformSkill(int skill_id, int64_t target_obj_id, Tile at, int dir = -1);
  void ServerOnMainRolePerformSkill(int skill_id, int dir);  // the server has confirmed it
  bool CanDoAtk() const;
  bool IsAtkEnd() const { return !HasAtkAction() && !IsAtk(); }
  bool IsCanNextAtk() const;  // its weapon is ready again

  // While the button of a charge is held, enemies in its way are red.
  void OnUserTouchSkillCallBack(int phase, int skill_id);  // 1: pressed; else `skill_id` 0 ends it
  bool CheckObjIsInSkillArea(const SceneObj& obj, int skill_id) const;

  // Lasting effects show again in the next scene.
  void AddEffect(int effect_id, EffectType type, double remain_time = 0,
                 std::optional<Point> at = {}) override;
  void RemoveEffect(int effect_id, EffectType type) override;

  void SetCollectting(bool on) { is_collectting_ = on; }
  bool IsCollectting() const { return is_collectting_; }

  Tile GetServerPos() const { return server_pos_; }
  void SetServerPos(Tile tile) override { server_pos_ = tile; }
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
  bool DoMoveHelper(Tile to);
  bool IsBlocked(Tile tile) const;
  void PlayStep(Tile to) const;
  void SentAttackReq();
  void UpdateTouchingGuide();

  Tile server_pos_;
  std::vector<Tile> path_pos_list_;
  size_t path_pos_index_ = 0;  // the next one
  Fn<void()> move_end_func_;
  std::vector<Step> steps_;    // told to the server of late
  std::vector<Tile> refused_;  // by the server, of late
  Tile put_back_to_;
  double told_until_;  // what it says of steps that it had refused by then
  double put_back_time_;
  int slide_side_ = 1;   // along walls: clockwise first
  Tile last_logic_pos_;  // as of the last frame, and so the next
  Point last_real_pos_;
  double last_click_time_;  // of a tap that was refused
  Own<AutoState> auto_state_;

  struct {
    int skill_id = 0, dir = 0;
    int64_t target_obj_id = 0;
    Tile at;
  } cur_atk_data_;
  double last_atk_req_time_;
  int touching_skill_id_ = 0;                  // 0: none is held
  std::unordered_set<int64_t> touched_roles_;  // that are red
  bool is_collectting_ = false;
};
