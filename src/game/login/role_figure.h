// A role as it stands in the windows of the login.
#pragma once
#include "feature.h"
#include "game/login/role_info.h"

class RoleFigure {
 public:
  void Show(const Placeholder& place, const RoleInfo& role);  // its feet stand there
  void Hide();

 private:
  Ref<AnimateSprite> body_, weapon_;
};
