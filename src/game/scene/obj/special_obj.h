// Fixed objects that the server puts into a scene: doors to other scenes, walls of fire, lights.
#pragma once
#include "game/scene/obj/scene_obj.h"

class SpecialObj : public SceneObj {
 public:
  explicit SpecialObj(std::shared_ptr<SpecialVo> vo);
  void Delete() override;
  SpecialVo& GetVo() const { return static_cast<SpecialVo&>(*vo); }
  bool CanClick() const override { return false; }
  void SetBanPos(bool banned);  // blocks the tiles around it

 protected:
  void CreateBoard() override;
  void InitAnimation() override;

 private:
  static constexpr int FIREWALL_ID = 105;
  bool isBanPos_ = false;
};
