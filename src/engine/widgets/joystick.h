// A ball on a round base. It only shows them: the joystick that moves is built from images.
#pragma once
#include "engine/widgets/image.h"

class XJoystick : public XImage {
 public:
  static Ref<XJoystick> create(const std::string& base, const std::string& ball, bool is_sheet = true);
  const char* getKind() const override { return "XJoystick"; }
};
