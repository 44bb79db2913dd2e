// A ball of fire from a flame ring: it flies to the target, bursts there and returns. Sender and target may disappear while it flies.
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
