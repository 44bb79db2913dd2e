/*
 * Runs a character's actions, moves its picture between tiles and keeps its boards in step with
 * its attributes. DoMove() and DoAttack() usually put an action into `action_list`; Update() takes
 * the next one when `action_end_time` has passed and no step is unfinished. The enter function of
 * the new state then picks an animation, which PlayAnimation() stores in members that PlayLayer()
 * reads later. UpdateMoveLogic() carries the character along and may start the next action itself,
 * so that no time is lost between steps. HP at zero or below empties the queue and leads to the
 * state Dead once the current action is over.
 */
#include "game/scene/obj/character.h"

#include "core/game_math.h"
#include "core/global_events.h"
#include "core/status.h"
#include "engine/map/front.h"
#include "engine/map/zone.h"
#include "game/fight/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "game/scene/explode_effect.h"
#include "game/scene/map/game_map_helper.h"
#include "game/skill/api.h"
#include "ui/media/audio_manager.h"
#include "ui/render_unit.h"

using namespace SceneObjState;
using enum OBJ_ATTR::Key;

static constexpr float kHpMpBoardOffY = 13, kNameBoardOffY = 30;  // above the fixed height

Character::Character(std::shared_ptr<CharacterVo> vo)
    : SceneObj(std::move(vo)), action_begin_time(Status::NowTime), action_end_time(Status::NowTime) {
  CreateShadow();
  constexpr int kOverBody = InnerLayerType::DropShowUp - 1;
  // The map is looked up through a function, not stored, as there may be no handler at the moment.
  model->AttachNode(
      Make<Front>([] { return HandleGameMapHandler ? HandleGameMapHandler->GetGameMap() : nullptr; }),
      Point{}, GRQ_SCENE_OBJ, kOverBody);
  // Wait is missing here: a class that uses it must call AddWaitState(). The pointers lead to
  // virtual methods, so overrides in derived classes are the ones that run.
  AddState(Stand, &Character::EnterStateStand);
  AddState(Move, &Character::EnterStateMove, &Character::QuitStateMove);
  AddState(Atk, &Character::EnterStateAttack);
  AddState(Dead, &Character::EnterStateDead, &Character::ReAlive);
}

void Character::AddState(Name state, void (Character::*enter)(), void (Character::*quit)()) {
  state_machine_.SetStateFunc(
      state, [this, enter] { (this->*enter)(); },
      [this](double elapsed) {
        // A push moves the character in whatever state it is, for example during an attack.
        if (is_special_move_ || IsMove()) UpdateMoveLogic(elapsed);
      },
      [this, quit] {
        if (quit) (this->*quit)();
      });
}

void Character::AddWaitState() { AddState(SceneObjState::Wait, &Character::EnterStateWait); }

void Character::Delete() {
  hpmp_board = nullptr;
  talk_bubble_ = nullptr;
  DropEffects();  // the next scene creates those of the main role again
  SceneObj::Delete();
}

void Character::InitAnimation() {
  SetModelColor(GetAttr<uint32_t>(CREATURE_COLOR));
  // Remembered for EnterStateDead(), so that a body which was already lying there doesn't fall
  // again.
  came_dead = IsRealDead();
}

void Character::Update(double now, double elapsed) {
  // Happens once, with the first update. The loop runs over a copy, so AddEffect() may change the
  // list itself.
  if (!std::exchange(is_init_effect_, true))
    for (const EffectEntry& effect : std::vector(GetVo().effect_list))
      AddEffect(effect.effect_id, EffectType(int(effect.effect_type)), effect.remain_time);
  if (talk_bubble_ && NeedUpdateTalk()) talk_bubble_->Update(now);
  if (hp_before_) ShowGain();
  UpdateActionLogic(now, elapsed);
}

// --- actions ---

// Ends the wait for the next step, in which the character runs on the spot.
void Character::AddAction(Action action) {
  action_list.push_back(std::move(action));
  if (IsMove() && state_move_total_distance_ == 0) StopAction();
}

// Without `stop_now` the current action still runs to its end; just the waiting ones are dropped.
void Character::ClearAction(bool stop_now) {
  action_list.clear();
  if (stop_now) StopAction();
}

// Looks at waiting actions, not at the current one.
bool Character::HasAtkAction() const {
  return std::ranges::any_of(
      action_list, [](const Action& a) { return a.state == Atk || a.state == SceneObjState::Wait; });
}

// Earlier than any time on the game clock, so the next update sees the action as over. IsOnStep()
// also compares with it, which lets StopAction() break off a step halfway.
static constexpr double kStopped = -1;

void Character::StopAction() { action_end_time = kStopped; }

// Steps are completed, even if slow frames have used up their time.
bool Character::IsOnStep() const {
  // Speed 0 doesn't count as being on a step, or the character could never leave it by walking.
  return IsMove() && state_move_total_distance_ > 0 && GetMoveSpeed() > 0 && action_end_time != kStopped;
}

void Character::UpdateActionLogic(double now, double elapsed) {
  // Death waits for this too: a character that loses its last HP finishes its step or attack
  // first. While it is dead nothing is taken from the queue; when it has HP again, NextAction()
  // leads it out of Dead, which calls ReAlive().
  if (action_end_time <= now && !IsOnStep()) {
    if (!IsRealDead()) {
      NextAction(now);
    } else if (!IsDead()) {
      action_list.clear();
      action_param = {};
      action_end_time = now;
      ChangeState(Dead);
    }
  }
  state_machine_.UpdateState(elapsed);
}

void Character::NextAction(double now) {
  constexpr size_t kMostWaiting = 3;  // with more, the character goes straight to the last place
  if (action_list.empty()) {
    if (IsStand()) return;
    action_param = {.state = Stand};
  } else {
    action_param = action_list.front();
    action_list.erase(action_list.begin());
    // Counted after the first was taken, so five waiting actions are needed. From move A, attack,
    // move B, move C, attack the first leaves four, more than 3: move C is played and all others
    // are dropped, the attacks too. Without any move the last action is played.
    if (action_list.size() > kMostWaiting) {
      auto last_move = std::find_if(action_list.rbegin(), action_list.rend(),
                                    [](const Action& action) { return action.state == Move; });
      action_param = last_move == action_list.rend() ? action_list.back() : *last_move;
      action_list.clear();
    }
  }
  // Set before the state changes, because EnterStateMove() replaces it with the time that the way
  // really takes.
  action_end_time = now + action_param.duration;
  ChangeState(action_param.state);
}

// A move continues the animation of the move before it.
void Character::ChangeState(Name state) {
  // PlayLayer() hands this time to the animations as their start. If it were renewed with every
  // tile, the legs would jump back to the first picture.
  if (!IsMove() || state != Move) action_begin_time = Status::NowTime;
  state_machine_.ChangeState(state);
}

void Character::EnterStateStand() { PlayAnimation(Stand, FrameTime::Stand); }
void Character::EnterStateMove() { PlayMoveAnimation(action_param.to, true); }
void Character::EnterStateWait() { PlayAnimation(SceneObjState::Wait, FrameTime::Wait); }

void Character::EnterStateDead() {
  // One second back, so the animation starts at its end. The flag is cleared at once: after a
  // revival, the next death is shown in full.
  if (std::exchange(came_dead, false)) action_begin_time -= 1;  // the death animation is over
  PlayAnimation(Dead, FrameTime::Dead, 1, true);
  Fire(ObjectEventType::OBJ_DEAD, this);
}

// --- moving ---

void Character::SetMoveSpeed(double ms_per_step) {
  // 250 ms a step give 0.25 seconds a tile and 4 tiles a second. Zero or less gives speed 0, which
  // UpdateMoveLogic() treats as arriving at once.
  move_time_ = std::max(ms_per_step, 0.0) / 1000;
  move_speed_ = move_time_ > 0 ? 1 / move_time_ : 0;
  if (IsMove() && state_move_total_distance_ > 0) UpdateMoveEndTime();
}

double Character::GetMoveSpeed() const {
  using namespace Config;
  // Opposite directions share a length, so `& 3` folds eight directions into four: direction 6
  // becomes 2, the width of a tile.
  constexpr float kTile[] = {SCENE_TILE_HEIGHT, SCENE_TILE_DIAGONAL, SCENE_TILE_WIDTH, SCENE_TILE_DIAGONAL};
  return (move_speed_ + special_move_speed) * kTile[GetDirNumber() & 3];
}

void Character::DoMove(Tile to, bool queue) {
  if (IsDead()) return;
  // With nothing waiting, a moving character turns to the new place from where it is, between
  // tiles too. If actions wait, the move joins the queue in spite of `queue` being false.
  if (!queue && IsMove() && action_list.empty()) return PlayMoveAnimation(to, false);
  constexpr double kUntilItStarts = 3;
  AddAction({.state = Move, .duration = kUntilItStarts, .to = to});
}

void Character::PlayMoveAnimation(Tile to, bool force) {
  // Read before CalcMoveInfo() changes it. If the direction stays the same, a redirected move
  // needs no new animation.
  const int dir = GetDirNumber();
  CalcMoveInfo(to);
  UpdateMoveEndTime();
  if (!force && dir == GetDirNumber()) return;
  if (IsRole())
    PlayAnimation(Run, FrameTime::Run);
  else
    PlayAnimation(Move, FrameTime::Move);
}

void Character::CalcMoveInfo(Tile to) {
  // The direction comes from tiles, but the way from the real position in pixels, so a character
  // redirected between tiles still arrives exactly. A move to its own tile keeps the direction.
  const Tile at = GetLogicPos();
  const Point way = RenderUnit::LogicToWorld(to) - GetRealPos();
  if (!(to == at))
    SetDirNumber(GameMath::GetDirectionNumber((to.x - at.x) * double(Config::SCENE_TILE_WIDTH),
                                              (to.y - at.y) * double(Config::SCENE_TILE_HEIGHT)));
  state_move_end_pos_ = to;
  state_move_total_distance_ = way.Length();
  state_move_pass_distance_ = 0;
  if (state_move_total_distance_ > 0) state_move_dir_ = way * float(1 / state_move_total_distance_);
}

void Character::UpdateMoveEndTime() {
  const double speed = GetMoveSpeed(), left = state_move_total_distance_ - state_move_pass_distance_;
  // 120 pixels left at 240 pixels a second end in 0.5 + 0.02 seconds. The little extra lets the
  // arrival come before the end of the action.
  action_end_time = Status::NowTime + (speed > 0 ? left / speed : 0) + 0.02;
}

// A character without speed arrives at once.
void Character::UpdateMoveLogic(double elapsed) {
  if (state_move_total_distance_ <= 0) return;
  const double speed = GetMoveSpeed(), step = elapsed * speed;
  state_move_pass_distance_ += step;
  if (speed > 0 && state_move_pass_distance_ < state_move_total_distance_)
    return SetRealPos(GetRealPos() + state_move_dir_ * float(step));

  // The time left over after arriving. With 64 pixels to go, 60 passed and a speed of 200, a frame
  // of 0.05 seconds adds 10: 6 too many, or 0.03 seconds for the next step. It must be computed
  // before EndStep() clears the distances.
  const double ahead = speed > 0 ? (state_move_pass_distance_ - state_move_total_distance_) / speed : 0;
  EndStep();
  SetServerPos(state_move_end_pos_);
  // The method of the base class on purpose: Character's own would drop the moves that wait in the
  // queue.
  SceneObj::SetLogicPos(state_move_end_pos_);
  if (!IsMove()) return;
  const bool is_over = MoveEnd();
  if (!action_list.empty() && !IsRealDead())
    NextAction(Status::NowTime);
  else if (is_over)
    action_end_time = Status::NowTime + (IsMainRole() ? 0.02 : 0.1);  // the next step may still come
  // Spends the rest of the frame on the step that NextAction() or MoveEnd() has begun. Without a
  // new step the distance is 0 and the call returns at once.
  UpdateMoveLogic(ahead);
}

void Character::EndStep() {
  state_move_total_distance_ = state_move_pass_distance_ = 0;
  is_special_move_ = false;
  special_move_speed = 0;
}

// Places the character at once, and drops its moves.
void Character::SetLogicPos(Tile tile) {
  // The step is cleared first, or the next update would carry the character on from its new place.
  // Waiting attacks stay in the queue.
  EndStep();
  if (IsMove()) StopAction();
  DropMoves();
  SetServerPos(tile);
  SceneObj::SetLogicPos(tile);
}

void Character::DropMoves() {
  std::erase_if(action_list, [](const Action& action) { return action.state == Move; });
}

void Character::DoSpecialMove(Tile to, int ms_per_step, bool back) {
  // The tile counts as reached from the start, while the picture still glides there.
  SetServerPos(to);
  CalcMoveInfo(to);
  is_special_move_ = state_move_total_distance_ > 0;
  // 100 ms a step add 10 tiles a second to the character's own speed until EndStep() sets this
  // back to 0.
  special_move_speed = is_special_move_ && ms_per_step > 0 ? 1000.0 / ms_per_step : 0;
  // Turns the pictures only: `state_move_dir_` was computed before and still leads to the target.
  if (back) SetDirNumber(GameMath::GetNegativeDirection(GetDirNumber()));
  RefreshAnimation();
  DropMoves();
}

bool Character::IsInSafeArea() const { return IsSafeZone(GetZone().value_or(ZONE_TYPE_NONE)); }

// --- attacks ---

void Character::DoAttack(int skill_id, int skill_level, int sound_id, int dir) {
  const double time = SkillApi::GetSkillActionTime(skill_id);
  AddAction({.state = Atk,
             .duration = time > 0 ? time : GetBaseAtkTime(),
             .skill_id = skill_id,
             .skill_level = skill_level,
             .sound_id = sound_id,
             .skill_dir = dir});
}

void Character::EnterStateAttack() {
  const Action attack = action_param;
  int act = 0, sound = attack.sound_id, effect = 0;
  double delay = 0;
  if (attack.skill_id == SkillApi::SKILL_CHONGZHUANG) {
    act = 100;  // it runs into its target
  } else if (attack.skill_id > 0 && attack.skill_level > 0) {
    // Reads just the first entry of the skill's actions. Its sound replaces the one that came with
    // the order; without an entry, the plain attack with the given sound remains.
    if (const Value first = SkillApi::GetSkillLvCfg(attack.skill_id, attack.skill_level)["actions"][1]) {
      act = int(first["act"].Int());
      sound = int(first["sound"].Int());
      effect = int(first["effect"].Int());
      delay = first["delay"].Num() / 1000;
    }
  }
  // -1 keeps the direction. It has to be set before PlayAnimation(), which chooses the pictures by
  // it.
  if (attack.skill_dir >= 0) SetDirNumber(attack.skill_dir);
  const AtkAction atk = GetAtkAction(act, sound);
  if (IsMainRole()) AudioManager::Instance->PlayEffectById(atk.sound, AudioInterval::Attack);
  // Plays once and holds the last picture until the duration of the action is over.
  PlayAnimation(atk.action, GetActionPerUnit(atk.action), 1, true);
  if (effect > 0 && (IsMainRole() || FightApi::GetIsCanPlayCharEffect())) PlayAttackEffect(effect, delay);
}

void Character::PlayAttackEffect(int effect, double delay) {
  const auto [anim, flip] = GetEffectAnim(GlobalFunc::CheckReplaceSkillEffect(effect, GetVo()));
  auto* sprite = model->ChangeLayerResFrameAnim({.layer = InnerLayerType::AttackEffect,
                                                 .anim = anim,
                                                 .mirrored = flip,
                                                 .frame_interval = float(delay_per_unit),
                                                 .loops = 1});
  // A negative elapsed time holds the effect back: a delay of 300 ms in the config arrives here as
  // 0.3 and starts it at -0.3.
  if (sprite && delay > 0) sprite->setElapsed(float(-delay));
}

// --- animations ---

void Character::PlayAnimation(Name action, double frame_interval, int loop_count, bool pause_last) {
  action_name = action;
  // Takes the 0 that GetActionPerUnit() returns for an action it doesn't know.
  delay_per_unit = frame_interval > 0 ? frame_interval : 0.15;
  loops = loop_count;
  is_pause_last_frame = pause_last;
  RefreshAnimation();
}

double Character::GetActionPerUnit(Name action) const {
  using namespace FrameTime;
  const double atk = GetBaseAtkTime();
  // In the order of AtkVariants, which the loop reads by the same index. With an attack time of
  // 0.8 seconds the first two get 0.1 seconds a picture.
  const double variants[] = {atk / 8, atk / 8, atk / 6, Atk3, Atk4, Atk5, Atk6, Atk7};
  for (size_t i = 0; i < std::size(variants); ++i)
    if (action == AtkVariants[i]) return variants[i];
  if (action == SceneObjState::Stand) return RoleStand;
  if (action == SceneObjState::Move) return FrameTime::Move;
  if (action == SceneObjState::Run) return move_time_ / 13;
  if (action == SceneObjState::Dead) return FrameTime::Dead;
  return 0;
}

std::pair<int, bool> Character::GetResDirNumAndFlipFlag() const {
  // The dead have one set of pictures for all directions.
  if (action_name == Dead) return {GameMath::DirUp, false};
  return GameMath::GetResDirNumAndFlipFlag(GameMath::GetRightDirection(GetDirNumber()));
}

void Character::PlayLayer(int layer, ResPath::Anim anim, bool flip, double frame_interval) {
  model->ChangeLayerResFrameAnim({.layer = layer,
                                  .anim = std::move(anim),
                                  .mirrored = flip,
                                  .frame_interval = float(frame_interval),
                                  .loops = loops,
                                  .pause_last = is_pause_last_frame,
                                  .start_time = action_begin_time});
}

void Character::ClearLayer(int layer) { model->ChangeLayerResFrameAnim({.layer = layer}); }

void Character::PlayPart(int& last, int layer, ResPath::Anim anim, bool flip, double frame_interval) {
  // `last` is 0 while nothing is drawn, so a part can't use layer 0. Going from layer 5 to 7
  // clears 5 first; on the same layer the new animation simply replaces the old one.
  if (last && (last != layer || !anim)) ClearLayer(last);
  last = anim ? layer : 0;
  if (anim) PlayLayer(layer, std::move(anim), flip, frame_interval);
}

bool Character::IsWuqiUp(int dir) { return dir != GameMath::DirUp; }

void Character::OnMainAnimateStart() {
  SceneObj::OnMainAnimateStart();
  animate_state_ = state_machine_.GetStateName();
}

void Character::OnMainAnimateStop() {
  // An attack lasts as long as its duration, not its pictures. The check of the state keeps the
  // end of an older animation from stopping an action that came after it.
  if (loops == 1 && animate_state_ != Atk && IsInState(animate_state_)) StopAction();
}

// --- boards ---

void Character::CreateBoard() {
  SetNameBoard(::New<NameBoard>());
  CreateHpBoard();
  UpdateNameBoard();
  UpdateUiPos();
}

void Character::CreateHpBoard() { SetHpBoard(::New<HpMpBoard>(obj_type == SceneObjType::MainRole)); }

void Character::SetHpBoard(Own<HpMpBoard> board) {
  // The old node leaves the model before its board is released by the assignment below.
  if (hpmp_board) Node(hpmp_board->GetRootNode()).Remove();
  hpmp_board = std::move(board);
  model->AttachNode(hpmp_board->GetRootNode(), Point{}, GRQ_SCENE_OBJ_HP, InnerLayerType::HpBoard);
  UpdateHpBoard();
}

void Character::UpdateHpBoard() {
  UpdateHpBoardPercent();
  UpdateInnerBoardPercent();
}

void Character::UpdateHpBoardPercent() {
  const double most = double(GetMaxHp());
  // Without a maximum the bar is shown full, which also avoids a division by zero. The inner bar
  // is left as it was in that case.
  if (hpmp_board) hpmp_board->SetHpPercent(most > 0 ? float(double(GetHp()) / most) : 1);
}

void Character::UpdateInnerBoardPercent() {
  const double most = double(GetMaxInner());
  if (hpmp_board && most > 0) hpmp_board->SetInnerPercent(float(double(GetInner()) / most));
}

void Character::SetHpBoardVisible(bool visible) {
  if (hpmp_board) hpmp_board->SetVisible(visible);
}
void Character::SetNameLayerVisible(bool visible) {
  if (name_board) name_board->SetVisible(visible);
}

// Of the name and the HP bar.
Rect Character::GetNameBox() const {
  constexpr float kBar = 72;
  const Rect name = SceneObj::GetNameBox();
  if (name.Empty()) return {};
  // Starts halfway between the fixed height and the middle of the bar, and reaches up to the top
  // of the name.
  const float low = GetRealPos().y + GetFixedHeight() + board_lift_ + kHpMpBoardOffY / 2,
              width = std::max(name.width, kBar);
  return {GetRealPos().x - width / 2, low, width, name.y + name.height - low};
}

// A little smaller than the bar, as neighbouring bars may touch.
Rect Character::GetBarBox() const {
  constexpr Size kBar{56, 10};
  return {GetRealPos().x - kBar.width / 2,
          GetRealPos().y + GetFixedHeight() + board_lift_ + kHpMpBoardOffY - kBar.height / 2, kBar.width,
          kBar.height};
}

void Character::SetBarCovered(bool covered) {
  if (std::exchange(is_bar_covered_, covered) != covered && hpmp_board) hpmp_board->SetCovered(covered);
}

void Character::LiftBoards(float by) {
  if (std::exchange(board_lift_, by) != by) UpdateUiPos();
}

void Character::UpdateUiPos() {
  const float top = GetFixedHeight() + board_lift_;
  if (hpmp_board) Node(hpmp_board->GetRootNode()).SetPosition(0, top + kHpMpBoardOffY);
  if (name_board) Node(name_board->GetRootNode()).SetPosition(0, top + kNameBoardOffY);
}

// --- the player ---

void Character::OnClick() {
  SceneObj::OnClick();
  is_select = true;
}
void Character::ShowSelection() {
  model->ChangeLayerResFrameAnim(
      {.layer = InnerLayerType::Select, .anim = ResPath::GetEffectUiNew(ResPath::SelectRed)});
}
void Character::CancelSelect() {
  SceneObj::CancelSelect();
  is_select = false;
}

// --- attributes ---

void Character::SetAttr(int key, double value) {
  const bool is_hp = key == CREATURE_HP_L || key == CREATURE_HP_H;
  // Just the first change since the last ShowGain() is noted, before the new value is stored. HP
  // arrive as two halves, and after one of them GetHp() may be a mixture of old and new.
  if (is_hp && !hp_before_) hp_before_ = GetHp();
  SceneObj::SetAttr(key, value);
  switch (key) {
    case CREATURE_HP_L:
    case CREATURE_HP_H:
    case CREATURE_MAX_HP_L:
    case CREATURE_MAX_HP_H: return UpdateHpBoardPercent();
    case ACTOR_INNER:
    case ACTOR_MAX_INNER: return UpdateInnerBoardPercent();
    case CREATURE_COLOR: return SetModelColor(uint32_t(value));
    case CREATURE_MOVE_SPEED: return SetMoveSpeed(value);
  }
}

void Character::SetNameValue(int key, const Value& value) {
  if (key == RoleApi::NAME_COLOR)
    GetVo().name_color = uint32_t(value.Int());
  else
    SceneObj::SetNameValue(key, value);
}

// HP consists of two attributes, so the gain is known only after both were set.
void Character::ShowGain() {
  constexpr int kHealing = -999;
  // Emptying the optional lets the next frame start afresh. From 300 to 450 HP the gain is 150,
  // passed on as -150; losses end at the return below. Negative HP count as 0, so a revival from
  // -20 to 100 shows 100.
  const int64_t before = std::max<int64_t>(*std::exchange(hp_before_, std::nullopt), 0),
                gain = std::max<int64_t>(GetHp(), 0) - before;
  if (gain <= 0) return;
  const Point at = GetRealPos();
  FightApi::OnChangeHp(at.x, at.y + GetHeight(), -gain, kHealing, IsMainRole());
}

// --- behind something tall, or hidden by magic ---

void Character::CheckShadow() {
  if (!IsNeedCheckShadow()) return;
  // Where there is no zone, the shadow stays as it was.
  if (auto zone = GetZone())
    ShadowChange(*zone >= ZoneType::ShadowBegin || force_shadow || HasBuffByGroup(BUFF_GROUP::HIDE));
}
