#include "engine/widgets/joystick.h"

#include "engine/engine.h"
#include "engine/render/pictures.h"

Ref<XJoystick> XJoystick::create(const std::string& base, const std::string& ball) {
  auto& pictures = Engine::Get<Pictures>();
  return Make<XJoystick>(pictures.Get(base), pictures.Get(ball));
}

XJoystick::XJoystick(Ref<Picture> base, Ref<Picture> ball) : base_(std::move(base)), ball_(std::move(ball)) {
  setContentWH(base_->size.width, base_->size.height);
}

void XJoystick::Draw(Canvas& canvas) {
  for (auto& picture : {base_, ball_}) {
    const Size room = getContentSize(), size = picture->size;
    canvas.Draw(*picture,
                {(room.width - size.width) / 2, (room.height - size.height) / 2, size.width, size.height});
  }
}
