/*
 * Plays one animation in the scene and deletes the object when it is over. LoadInfoFromVo chooses
 * how it ends: on arrival, at a set time, or with the last frame. It settles anim_ and
 * plays_once_, which InitAnimation reads, before it calls the base class. Update watches for the
 * end and is the one place that deletes the object.
 */
#include "game/scene/obj/effect_obj.h"

#include "core/require.h"
#include "core/status.h"
#include "core/util.h"
#include "game/scene/scene.h"
#include "ui/render_unit.h"

using enum EffectType;

EffectObj::EffectObj(std::shared_ptr<EffectObjVo> vo) : SceneObj(std::move(vo)) {
  obj_type = SceneObjType::EffectObj;
}

bool EffectObj::Flies() const { return GetVo().effect_type == Throw || GetVo().effect_type == Fly; }

void EffectObj::LoadInfoFromVo() {
  EffectObjVo& vo = GetVo();
  const SceneObj* from = Scene::Instance->GetObjectByObjId(vo.deliverer_obj_id);
  const auto* caster = dynamic_cast<const Character*>(from);
  // INT_MAX lifts the upper bound, so every id from DirEffectBegin on follows the caster's
  // direction.
  anim_ = caster ? caster->GetEffectAnim(vo.effect_id, INT_MAX)
                 : std::pair(ResPath::GetEffectAnimPath(vo.effect_id), false);
  const bool lasts = vo.effect_type == FootContinue || vo.effect_type == Continue;
  if (from && Flies()) {
    vo.pos_x = from->GetLogicPos().x;
    vo.pos_y = from->GetLogicPos().y;
  } else if (from ? lasts : vo.remain_time > 0) {
    // remain_time is in milliseconds and the clock in seconds: 1500 ends it 1.5 seconds from now.
    end_time_ = Status::NowTime + vo.remain_time / 1000;
  } else {
    plays_once_ = true;
  }
  SceneObj::LoadInfoFromVo();
  // The lift comes before CalcMoveParam, which measures the way from the lifted place.
  if (vo.effect_type == Fly) SetRealPos(GetRealPos() + Point{0, GetLift("EffectFlyOffsetY")});
  if (Flies()) CalcMoveParam();
}

float EffectObj::GetLift(const char* table) const {
  const Value config = Cfg("CLIENT_GAME_GLOBAL_CFG");
  return float(config[table][GetVo().effect_id].Num(config["EffectFlyOffsetYDefault"].Num()));
}

// The pictures of projectiles point upwards.
void EffectObj::CalcMoveParam() {
  constexpr double kUsualSpeed = 1000;
  const EffectObjVo& vo = GetVo();
  target_real_pos_ = RenderUnit::LogicToWorld({float(vo.target_pos_x), float(vo.target_pos_y)});
  if (vo.effect_type == Fly) target_real_pos_.y += GetLift("EffectFlyOffsetYEnd");
  const Point way = target_real_pos_ - GetRealPos();
  total_distance_ = way.Length();
  // With a time given, the speed is fitted to it: 500 units in 200 ms make 2500 a second.
  move_speed_ = vo.remain_time > 0 ? total_distance_ / (vo.remain_time / 1000) : kUsualSpeed;
  // A target at the starting point would divide by zero; such a flight ends at the first Update.
  if (total_distance_ > 0) move_dir_ = way * float(1 / total_distance_);
  if (IsInTable(vo.effect_id, Cfg("CLIENT_GAME_GLOBAL_CFG")["EffectFlyNeedDir"])) return;
  // With x first, atan2 measures from the upward axis: a way of (0, 1) gives 0 degrees and (1, 0)
  // gives 90.
  model->SetRotation(std::atan2(way.x, way.y) * 180 / float(M_PI));
}

void EffectObj::InitAnimation() {
  model->ChangeLayerResFrameAnim({.anim = anim_.first,
                                  .mirrored = anim_.second,
                                  .frame_interval = FrameTime::SkillEffect,
                                  .loops = plays_once_ ? 1 : COMMON_CONSTS::MAX_LOOPS});
}

void EffectObj::Update(double now, double elapsed) {
  bool is_over = end_time_ > 0 && now >= end_time_;
  if (end_time_ == 0 && Flies()) {
    const double step = elapsed * move_speed_;
    pass_distance_ += step;
    is_over = pass_distance_ >= total_distance_;
    // The last step lands exactly on the target, so a long frame can't carry it past.
    SetRealPos(is_over ? target_real_pos_ : GetRealPos() + move_dir_ * float(step));
  }
  if (is_over) Scene::Instance->DeleteObj(GetObjId());
}

// Only marks the end; Update then finds the time reached and deletes the object.
void EffectObj::OnMainAnimateStop() { end_time_ = Status::NowTime; }
