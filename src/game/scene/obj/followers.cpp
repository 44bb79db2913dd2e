/*
 * Moves the companions of a character. Follower::Update calls CheckMove twice a second and MoveEnd
 * calls it when a move ends; PickupSprite overrides it to go for loot first, while FollowSprite
 * switches it off and runs through timed phases instead. The owner is known by its id and looked
 * up when needed, so each use must expect null.
 */
#include "game/scene/obj/followers.h"

#include "core/common_const.h"
#include "core/game_math.h"
#include "core/require.h"
#include "game/bag/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"

static constexpr double kCheckGap = 0.5;  // seconds

// --- all followers ---

Follower::Follower(std::shared_ptr<SpriteVo> vo, SceneObjType type) : Character(std::move(vo)) {
  obj_type = type;
}

Character* Follower::GetOwner() const { return Scene::Instance->GetObj<Character>(GetVo().owner_obj_id); }

void Follower::Update(double now, double elapsed) {
  Character::Update(now, elapsed);
  if (now < next_check_) return;
  next_check_ = now + kCheckGap;
  CheckMove();
}

// The speed is set as milliseconds for a tile: 5 tiles a second make 200. Older actions are
// cleared first, or the new move would come after them.
void Follower::GoTo(Tile to, double tiles_per_second) {
  SetMoveSpeed(1000 / tiles_per_second);
  ClearAction();
  DoMove(to);
}

// The distance is the larger of the two differences. Beyond 12 tiles the follower jumps to its
// owner, from 7 it goes at 5 tiles a second, from 4 at 3, and nearer it strolls. With the owner at
// 20, 20, a follower at 13, 18 is 7 away and heads for 19, 21 at the faster speed.
bool Follower::CheckMove() {
  constexpr int kLost = 12, kFar = 6, kNear = 3;
  const Character* owner = GetOwner();
  if (!owner) return false;
  const Tile at = GetLogicPos(), to = owner->GetLogicPos(), beside{to.x - 1, to.y + 1};
  const int distance = std::max(std::abs(at.x - to.x), std::abs(at.y - to.y));
  if (distance > kLost) {
    ClearAction(true);
    SetLogicPos(beside);
    return false;
  }
  if (distance > kNear) {
    GoTo(beside, distance > kFar ? 5 : 3);
    return true;
  }
  // One stroll is planned at a time, after 0.8 seconds and up to one more.
  if (IsStand() && !stroll_timer_)
    stroll_timer_ = AddDelayTimer(ON(Stroll), 0.8 + GameMath::Rand(0, 999) / 1000.);
  return false;
}

void Follower::Stroll() {
  constexpr int kAround = 24, kSide = 5;  // the square around its owner, without the middle
  // Cleared before the checks, or a stroll that is called off would prevent all later ones.
  stroll_timer_ = 0;
  const Character* owner = GetOwner();
  if (!owner || !IsStand()) return;
  int place = GameMath::Rand(0, kAround - 1);
  // The 25 tiles are numbered by rows and number 12 is the owner's own, so it is skipped: 11 is
  // the tile at -1, 0 and 12 becomes 13, the one at 1, 0.
  if (place >= kAround / 2) ++place;
  const Tile to = owner->GetLogicPos();
  GoTo({to.x + place % kSide - kSide / 2, to.y + place / kSide - kSide / 2}, 2);
}

// --- the sprite that picks up loot ---

void PickupSprite::InitAnimation() { RefreshAnimation(); }

void PickupSprite::RefreshAnimation() {
  model->ChangeLayerResFrameAnim({.anim = ResPath::GetSpriteAnimPath(1),
                                  .mirrored = GetResDirNumAndFlipFlag().second,
                                  .at = Point{0, 80}});
}

// Loot comes first, so the sprite neither follows nor jumps to its owner while there is some to
// fetch.
bool PickupSprite::CheckMove() { return GoPicking() || Follower::CheckMove(); }

bool PickupSprite::GoPicking() {
  // The bag counts as full only if its count can be asked for.
  if (!GetOwner() || (BagApi::GetEmptyNum.HasAnswer() && BagApi::GetEmptyNum() <= 0)) return false;
  for (const FallItem* drop : Scene::Instance->GetFallItemList()) {
    // Loot that was just asked for may still be in the list. It is passed over until another has
    // been asked for, or the sprite would stay with it.
    if (!drop->CanPick() || drop->GetObjId() == last_pick_) continue;
    going_for_ = drop->GetObjId();
    // On the same tile there is no move whose end could send the request. going_for_ is already
    // set, as SendPick reads it.
    if (drop->GetLogicPos() == GetLogicPos())
      SendPick();
    else
      GoTo(drop->GetLogicPos(), Cfg("CLIENT_GAME_GLOBAL_CFG")["pickup_sprite_speed"].Num(6));
    return true;
  }
  return false;
}

void PickupSprite::SendPick() {
  last_pick_ = std::exchange(going_for_, 0);
  SceneApi::ScenePickItem(last_pick_);
}

bool PickupSprite::MoveEnd() {
  // Sent before the base class looks for the next move, which may set going_for_ to other loot.
  if (going_for_) SendPick();
  return Follower::MoveEnd();
}

// --- the flame ---

void FireObj::InitAnimation() {
  const Character* owner = GetOwner();
  constexpr int kUsual = 26;
  const int look = owner ? owner->GetAttr<int>(OBJ_ATTR::ACTOR_FLAMINTAPPEARANCEID) : kUsual;
  // res_id_ starts at -1, so the first look is loaded, and the same look isn't loaded again.
  if (std::exchange(res_id_, look) != look)
    model->ChangeLayerResFrameAnim({.anim = ResPath::GetEffectUiAnimPath(look), .at = Point{0, 80}});
  if (!owner) return;
  Bind(ObjectEventType::OBJ_ATTR_CHANGE, [this](Object* obj, int key) {
    if (key == OBJ_ATTR::ACTOR_FLAMINTAPPEARANCEID && obj == GetOwner()) {
      res_id_ = GetOwner()->GetAttr<int>(key);
      model->ChangeLayerResFrameAnim({.anim = ResPath::GetEffectUiAnimPath(res_id_), .at = Point{0, 80}});
    }
  });
}

void FireObj::ReadyDoFireAttack(const SceneObj* target) {
  constexpr float kFadeIn = 1.5f, kRest = 2, kFadeOut = 4;
  XNode* flame = model->GetLayerNode(GRQ_SCENE_OBJ, InnerLayerType::Main);
  if (!flame) return;
  // The tile is taken now, as the target may be gone when the flame has faded in. After that the
  // pointer serves only as a yes or no.
  const Tile at = target ? target->GetLogicPos() : Tile();
  // Also cancels an attack that is still fading in: its blow never comes.
  flame->stopAllActions();
  flame->setVisible(true);
  flame->runAction(Sequence({FadeTo(kFadeIn, 255), Call(Tie([=, this] { DoFireAttack(at, target); })),
                             ::Wait(kRest), FadeTo(kFadeOut, 0)}));
}

void FireObj::DoFireAttack(Tile target, bool has_target) {
  constexpr int kFlare = 400, kFlies = 104, kBursts = 105;
  constexpr double kFlight = 0.2;
  model->ChangeLayerResFrameAnim({.layer = InnerLayerType::AttackEffect,
                                  .anim = ResPath::GetEffectAnimPath(kFlare),
                                  .frame_interval = FrameTime::SkillEffect,
                                  .loops = 1,
                                  .at = Point{0, 65}});
  if (!has_target) return;
  auto effect = [=](int id, EffectType type, Tile from, int64_t who) {
    auto vo = std::make_shared<EffectObjVo>();
    vo->effect_id = id;
    vo->effect_type = type;
    vo->deliverer_obj_id = who;
    vo->pos_x = from.x, vo->pos_y = from.y;
    vo->target_pos_x = target.x, vo->target_pos_y = target.y;
    vo->remain_time = kFlight * 1000;
    Scene::Instance->CreateEffectObj(vo);
  };
  effect(kFlies, EffectType::Fly, GetLogicPos(), GetObjId());
  // The projectile gets the same 0.2 seconds as its remain_time, so the burst starts as it
  // arrives.
  AddDelayTimer([=] { effect(kBursts, EffectType::Explode, target, 0); }, kFlight);
}

// --- the ring of flames ---

void FollowSprite::SetID(int level) {
  constexpr int kMost = 10;
  level = std::min(level, kMost);
  // level_ starts at 0, so the SetID(1) of InitAnimation does load a sheet. Levels above 10 count
  // as 10 and don't reload it either.
  if (std::exchange(level_, level) == level) return;
  AnimateSprite* sprite = model->ChangeLayerResFrameAnim(
      {.layer = InnerLayerType::AttackEffect, .anim = ResPath::GetFlameRingAnimPath(level), .at = Point()});
  if (sprite) ring_ = sprite;  // null while it is hidden
  SetShown(phase_ != Phase::Hidden);
}

void FollowSprite::SetShown(bool shown) { model->SetVisible(shown); }

void FollowSprite::ToScale(float scale, float seconds) {
  if (ring_) ring_->runAction(ScaleTo(seconds, scale));
}

void FollowSprite::DoAtk(const SceneObj* target) {
  constexpr double kSlowest = 16, kSpeed = 3, kLongest = 3;
  const Character* owner = GetOwner();
  // A call during an attack is dropped, not queued.
  if (phase_ != Phase::Hidden || !owner || !target) return;
  const Tile from = owner->GetLogicPos(), at = target->GetLogicPos();
  is_right_ = at.x > from.x;
  const Tile to{at.x + (is_right_ ? -4 : 4), at.y + 7};
  target_id_ = target->GetObjId();
  explode_time_ = 0;
  SetLogicPos({from.x, from.y + 1});
  SetShown(true);
  if (ring_) ring_->setScale(0);
  ToScale(0.4f, 0.5f);
  // The 3 seconds are a limit: if the dash hasn't ended by then, Update sends the ring back
  // without a burst. The phase is set before the move starts, as MoveEnd acts only while dashing.
  Next(Phase::Dashing, kLongest);
  // From column 10 to column 20 the speed is 30 tiles a second; for 5 columns or fewer the 16
  // applies.
  GoTo(to, std::max(kSpeed * std::abs(to.x - from.x), kSlowest));
}

void FollowSprite::Next(Phase phase, double seconds) {
  phase_ = phase;
  phase_end_ = Status::NowTime + seconds;
}

bool FollowSprite::MoveEnd() {
  if (phase_ != Phase::Dashing) return true;
  AddEffect(is_right_ ? 147 : 149, EffectType::Explode);
  // The target is hit 0.4 seconds into the burst, well before this phase ends.
  explode_time_ = Status::NowTime + 0.4;
  Next(Phase::Bursting, 1);
  return true;
}

void FollowSprite::Update(double now, double elapsed) {
  if (phase_ == Phase::Hidden) return;
  // Skips Follower::Update, as the ring has no use for its regular check.
  Character::Update(now, elapsed);
  if (explode_time_ && now >= explode_time_) {
    explode_time_ = 0;
    // Looked up again by id; if the target has left the scene, the hit is left out.
    if (auto* target = Scene::Instance->GetObj<Character>(target_id_))
      target->AddEffect(148, EffectType::Explode, 0, Point{0, 100});
  }
  if (now < phase_end_) return;
  const Character* owner = GetOwner();
  // The way back is the last phase. Without an owner there is nowhere to return to, so the ring is
  // hidden at once.
  if (phase_ == Phase::Returning || !owner) {
    phase_ = Phase::Hidden;
    return SetShown(false);
  }
  // Shrinking takes 0.3 of the 0.5 seconds, so the ring has vanished before it is hidden.
  ToScale(0, 0.3f);
  Next(Phase::Returning, 0.5);
  GoTo({owner->GetLogicPos().x, owner->GetLogicPos().y + 1}, 16);
}
