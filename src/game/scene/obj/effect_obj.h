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

  std::pair<ResPath::Anim, bool> anim;  // and whether it is mirrored
  Point target_real_pos, move_dir;
  double total_distance = 0, pass_distance = 0, move_speed = 0;
  double end_time = 0;  // 0: when its flight ends, or its animation
  bool plays_once = false;
};
