// A ball of fire that a flame ring throws: it flies to whom it is meant for, bursts there and comes back. Who has thrown it, or is to
// be hit, may be gone meanwhile.
#pragma once
#include "engine/render/animate_sprite.h"
#include "ui/feature.h"

class SceneObj;

class RingSceneObj : public Feature {
 public:
  void Init() override;
  void Delete() override;
  bool IsFree() const { return !ball_; }
  void DoAtk(SceneObj* sender, SceneObj* target);

 private:
  void Arrive(Point at, bool is_right);
  void Return();
  void End();

  Weak<SceneObj> sender_, target_;
  Ref<AnimateSprite> ball_;
  float fly_time_ = 0;
};
