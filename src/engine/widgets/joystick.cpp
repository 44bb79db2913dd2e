/*
 * Centres the ball on the base: loadTexture comes first, as it sets the size that gives the
 * middle.
 */
#include "engine/widgets/joystick.h"

Ref<XJoystick> XJoystick::create(const std::string& base, const std::string& ball, bool is_sheet) {
  auto made = Make<XJoystick>();
  made->loadTexture(base, is_sheet);
  auto image = XImage::create(ball, is_sheet);
  image->setPosition(made->getContentSize().width / 2, made->getContentSize().height / 2);
  made->addChild(image);
  return made;
}
