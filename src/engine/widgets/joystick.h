// A ball on a round base, both from pictures. It shows where a joystick is; the one that moves is built from
// images.
#pragma once
#include "engine/widgets/widget.h"

class XJoystick : public XWidget {
 public:
  static Ref<XJoystick> create(const std::string& base, const std::string& ball);
  XJoystick(Ref<Picture> base, Ref<Picture> ball);
  const char* getKind() const override { return "XJoystick"; }
  void Draw(Canvas& canvas) override;

 private:
  Ref<Picture> base_, ball_;
};
