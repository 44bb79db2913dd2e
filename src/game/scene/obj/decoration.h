// An ornament of the scene; only those in view exist.
#pragma once
#include "game/scene/obj/scene_obj.h"

class Decoration : public SceneObj {
 public:
  explicit Decoration(std::shared_ptr<DecorationVo> vo);
  DecorationVo& GetVo() const { return static_cast<DecorationVo&>(*vo); }
  bool CanClick() const override { return false; }

 protected:
  void InitAnimation() override;
};
