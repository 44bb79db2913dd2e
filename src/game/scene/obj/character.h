// Everything that acts in a scene: players, monsters, NPCs, sprites. Actions wait in a queue; each becomes
// the character's state while it lasts: standing, moving, attacking, waiting, dead.
//
//   monster->DoMove({30, 12}, true);
//   monster->DoAttack(skill, level, sound, dir);
#pragma once
#include "core/bit.h"
#include "core/state_machine.h"
#include "game/scene/obj/scene_obj.h"
#include "game/scene/obj/talk_bubble.h"

class Character : public SceneObj {
 public:
  explicit Character(std::shared_ptr<CharacterVo> vo);
  void Delete() override;
  void Update(double now, double elapsed) override;

  CharacterVo& GetVo() const { return static_cast<CharacterVo&>(*vo); }
  bool IsRealDead() const override { return GetHp() <= 0; }
  void SetLogicPos(Tile tile) override;  // at once, wherever it was going
  void SetAttr(int key, double value) override;
  void SetNameValue(int key, const Value& value) override;
  int64_t GetHp() const { return Merge(OBJ_ATTR::CREATURE_HP_L); }
  int64_t GetMaxHp() const { return Merge(OBJ_ATTR::CREATURE_MAX_HP_L); }
  int64_t GetMp() const { return GetAttr(OBJ_ATTR::CREATURE_MP); }
  int64_t GetMaxMp() const { return GetAttr(OBJ_ATTR::CREATURE_MAX_MP); }
  int64_t GetInner() const { return GetAttr(OBJ_ATTR::ACTOR_INNER); }
  int64_t GetMaxInner() const { return GetAttr(OBJ_ATTR::ACTOR_MAX_INNER); }

  // --- orders ---
  // `queue`: the move waits for the actions before it. Otherwise it replaces the current one.
  void DoMove(Tile to, bool queue = false);
  void DoSpecialMove(Tile to, int ms_per_step, bool back);  // it is pushed, forward or back
  // Skill 0 is a plain attack.
  virtual void DoAttack(int skill_id, int skill_level, int sound_id = 0, int dir = -1);
  void DoStand() { StopAction(); }

  struct Action {
    Name state;
    double duration = 0;  // seconds
    // Of a move, and of an attack:
    Tile to;
    int skill_id = 0, skill_level = 0, sound_id = 0, skill_dir = -1;
  };
  void AddAction(Action action);
  int GetActionCount() const { return int(action_list.size()); }
  void ClearAction(bool stop_now = false);
  bool HasAtkAction() const;
  void StopAction();  // ends the current action with the next update

  // --- state ---
  bool IsStand() const override { return IsInState(SceneObjState::Stand); }
  bool IsMove() const { return IsInState(SceneObjState::Move); }
  bool IsAtk() const { return IsInState(SceneObjState::Atk); }
  bool IsWait() const override { return IsInState(SceneObjState::Wait); }
  bool IsDead() const { return IsInState(SceneObjState::Dead); }
  virtual bool GetIsFlying() const { return false; }
  bool IsInSafeArea() const;
  double GetMoveSpeed() const;                       // pixels a second, in its direction
  double GetMoveTime() const { return move_time_; }  // seconds from tile to tile
  double GetBaseAtkTime() const { return GetAttr<double>(OBJ_ATTR::CREATURE_ATTACK_SPEED) / 1000; }

  // --- animation and boards ---
  void PlayAnimation(Name action, double frame_interval = 0, int loops = COMMON_CONSTS::MAX_LOOPS,
                     bool pause_last = false);
  double GetActionPerUnit(Name action) const;  // seconds for each picture; 0: as usual
  // The direction of its pictures, and whether they are mirrored: those to the left are.
  virtual std::pair<int, bool> GetResDirNumAndFlipFlag() const;
  virtual void UpdateNameBoard() {}
  virtual void SetNameLayerVisible(bool visible);
  Rect GetNameBox() const override;
  Rect GetBarBox() const;
  void SetBarCovered(bool covered);  // as names, see SetNameCovered
  void LiftBoards(float by);         // above another character's
  float GetBoardLift() const { return board_lift_; }
  void SetHpBoardVisible(bool visible);
  void UpdateUiPos() override;
  bool CanClick() const override { return !IsDead(); }
  void OnClick() override;
  void CancelSelect() override;
  bool is_select = false;
  void CheckShadow() override;
  bool force_shadow = false;

  // --- effects, buffs, speech ---
  void OnBeHit();
  // Continuous effects with `remain_time` stay until they are removed; all others play once.
  virtual void AddEffect(int effect_id, EffectType type, double remain_time = 0,
                         std::optional<Point> at = {});
  virtual void RemoveEffect(int effect_id, EffectType type);
  void RemoveAllEffect();
  void HideOrShowAllEffect(bool show);
  AnimateSprite* GetEffectNodeByIdAndType(int effect_id, EffectType type) const;
  // In its direction; whether it is mirrored. Effects from `end` on have no direction.
  std::pair<ResPath::Anim, bool> GetEffectAnim(int effect, int end = ResPath::DirEffectEnd) const;

  void AddBuff(const BuffVo& buff);     // replaces one of the same type and group
  void UpdateBuff(const BuffVo& buff);  // its time
  void DelBuff(int type, int group);
  void DelBuffByType(int type);
  void DelAllBuff();
  bool HasBuffByType(int type) const;
  bool HasBuffByGroup(int group) const;

  void CreateTalkData(Talk talk);

 protected:
  void CreateBoard() override;
  virtual void CreateHpBoard();
  void SetHpBoard(Own<HpMpBoard> board);
  void UpdateHpBoard();
  void UpdateHpBoardPercent();
  virtual void UpdateInnerBoardPercent();
  void InitAnimation() override;
  void OnMainAnimateStart() override;
  void OnMainAnimateStop() override;
  bool IsNeedCheckShadow() const override { return !GetIsFlying(); }
  virtual bool NeedUpdateTalk() const { return false; }

  void SetMoveSpeed(double ms_per_step);
  void ChangeState(Name state);
  bool IsInState(Name state) const { return state_machine_.IsInState(state); }
  bool IsOnStep() const;                   // not yet at the next tile
  virtual bool MoveEnd() { return true; }  // after a step; false: the move goes on
  virtual void SetServerPos(Tile tile) {}
  virtual void ReAlive() {}

  virtual void EnterStateStand();
  virtual void EnterStateMove();
  virtual void QuitStateMove() {}
  virtual void EnterStateAttack();
  virtual void EnterStateDead();
  void AddWaitState();
  virtual void EnterStateWait();
  struct AtkAction {
    Name action;
    int sound;
  };
  virtual AtkAction GetAtkAction(int act, int sound) const { return {SceneObjState::Atk, sound}; }

  // Plays a layer in step with the current action.
  void PlayLayer(int layer, ResPath::Anim anim, bool flip, double frame_interval);
  void ClearLayer(int layer);
  // A part that changes between two layers: `last` is where it was drawn.
  void PlayPart(int& last, int layer, ResPath::Anim anim = {}, bool flip = false, double frame_interval = 0);
  static bool IsWuqiUp(int dir);  // the weapon is drawn over the body
  void ShowSelection();           // a red ring under it

  Name action_name;  // of the current animation; none: not started
  double delay_per_unit = 0.1;
  int loops = COMMON_CONSTS::MAX_LOOPS;
  bool is_pause_last_frame = false;
  double action_begin_time, action_end_time;  // on the game clock
  Action action_param;                        // the current action
  bool came_dead = false;                     // it was dead when it entered the view
  std::vector<Action> action_list;
  double special_move_speed = 0;  // tiles a second, added while it is pushed
  Own<HpMpBoard> hpmp_board;

 private:
  int64_t Merge(int low) const { return bit::merge64(uint32_t(GetAttr(low)), uint32_t(GetAttr(low + 1))); }
  void AddState(Name state, void (Character::*enter)(), void (Character::*quit)() = nullptr);
  void UpdateActionLogic(double now, double elapsed);
  void NextAction(double now);
  void PlayMoveAnimation(Tile to, bool force);
  void CalcMoveInfo(Tile to);
  void UpdateMoveEndTime();
  void UpdateMoveLogic(double elapsed);
  void EndStep();
  void DropMoves();
  void PlayAttackEffect(int effect, double delay);
  void EndEffect(AnimateSprite* node);
  void DropEffects();
  void ShowGain();

  StateMachine<> state_machine_;
  Name animate_state_;  // state of the model's current animation

  Tile state_move_end_pos_;
  Point state_move_dir_;
  double state_move_total_distance_ = 0, state_move_pass_distance_ = 0;  // 0: it doesn't move
  double move_speed_ = 4, move_time_ = 0.25;                             // tiles a second, seconds a tile
  bool is_special_move_ = false;

  float board_lift_ = 0;
  bool is_bar_covered_ = false;
  std::optional<int64_t> hp_before_;  // before the changes of this frame
  struct BodyEffect {
    int id;
    EffectType type;
    Ref<AnimateSprite> node;
  };
  std::vector<BodyEffect> effect_list_;
  bool is_init_effect_ = false, showEffect_ = true;
  double beHitEffectTime_ = 0;
  Own<TalkBubble> talk_bubble_;
};
