// An animation that stands or flies in the scene, and is gone when it is over.
#pragma once
#include "game/scene/obj/scene_obj.h"

class EffectObj : public SceneObj {
 public:
  explicit EffectObj(std::shared_ptr<EffectObjVo> vo);
  EffectObjVo& GetVo() const { return static_cast<EffectObjVo&>(*vo); }
  void Update(double now, double elapsed) override;
  bool CanClick() const override { return false; }

 protected:
  void LoadInfoFromVo() override;
  void InitAnimation() override;
  void OnMainAnimateStop() override;

 private:
  bool Flies() const;
  float GetLift(const char* table) const;
  void CalcMoveParam();

  std::pair<ResPath::Anim, bool> anim_;  // and whether it is mirrored
  Point target_real_pos_, move_dir_;
  double total_distance_ = 0, pass_distance_ = 0, move_speed_ = 0;
  double end_time_ = 0;  // 0: when its flight ends, or its animation
  bool plays_once_ = false;
};
