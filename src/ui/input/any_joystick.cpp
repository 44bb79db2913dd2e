#include "ui/input/any_joystick.h"

#include "core/game_math.h"
#include "core/global_events.h"
#include "core/process.h"
#include "core/status.h"
#include "ui/render_unit.h"

void AnyJoystick::Init() {
  using namespace LayerEventType;
  constexpr float kMouseDeadZone = 10;
  Object::Init();
  const std::pair<Event<void(const TouchPtr&)>, XuiTouchEventType> touches[] = {
      {TOUCH_BEGAN, XuiTouchEventType::Began},
      {TOUCH_MOVED, XuiTouchEventType::Moved},
      {TOUCH_ENDED, XuiTouchEventType::Ended},
      {TOUCH_CANCELLED, XuiTouchEventType::Canceled}};
  for (auto [event, kind] : touches)
    Bind(event, [this, kind = kind](TouchPtr touch) { OnTouch(kind, *touch); });
  Bind(MOUSE_RIGHT_DOWN, [this](MousePtr mouse) {
    if (IsHeldByKey()) return;
    is_mouse_right_down = true;
    Press(mouse->cursor);
  });
  Bind(MOUSE_MOVED, [this](MousePtr mouse) {
    if (is_mouse_right_down) Drag(mouse->cursor, kMouseDeadZone);
  });
  Bind(MOUSE_RIGHT_UP, [this] {
    if (is_mouse_right_down) Release();
  });
}

void AnyJoystick::Delete() {
  view->removeFromParent();
  Object::Delete();
}

void AnyJoystick::Create(const std::string& base, const std::string& ball, float x, float y) {
  auto img_bg = XImage::create(base);
  img_ball = XImage::create(ball);
  for (auto& image : {img_bg, img_ball}) {
    image->setPosition(0, 0);
    view->addChild(image);
  }
  radius = img_bg->getContentSize().width / 2;
  view->setPosition(home_ = {x, y});
}

Rect AnyJoystick::GetRang() const {
  const Point home = view->getParent() ? view->getParent()->convertToWorldSpace(home_) : home_;
  return {home.x - radius, home.y - radius, 2 * radius, 2 * radius};
}

// --- what drives it ---

bool AnyJoystick::CheckInRang(const Touch& touch) {
  const Rect lower_left{0, 0, GlobalData::screen_w * 0.4f, GlobalData::screen_h * 0.7f};
  return TEMP_PC_CLIENT || lower_left.Contains(touch.location);
}

void AnyJoystick::OnTouch(XuiTouchEventType kind, const Touch& touch) {
  constexpr float kTouchDeadZone = 1.42f;
  if (kind == XuiTouchEventType::Began) {
    if (touch_id || IsHeldByKey() || !CheckInRang(touch)) return;
    touch_id = touch.id;
    Press(touch.location);
    view->setOpacity(0);  // until it is clear that this is no tap
    return;
  }
  if (touch_id != touch.id) return;
  if (kind == XuiTouchEventType::Moved) return Drag(touch.location, kTouchDeadZone);
  Release();
}

void AnyJoystick::Press(Point at) {
  is_start = false;
  may_be_tap = true;
  began_point = at;
}

void AnyJoystick::Drag(Point at, float dead_zone) {
  const Point way = at - began_point;
  may_be_tap = may_be_tap && way.Length() <= kTapRoom;
  if (way.Length() <= dead_zone) return;
  view->setOpacity(255);
  MoveBall(way);
  StartTimer();
}

void AnyJoystick::Release() {
  touch_id.reset();
  is_mouse_right_down = false;
  CancelQuest(touch_timer);
  MoveBall({}, true);
  if (std::exchange(is_start, false)) PushEvent(JoystickEvent::Ended);
  view->setOpacity(255);
  view->setPosition(home_);
}

void AnyJoystick::SimulateBegan(int dir) {
  constexpr float kKeyWay = 40;
  if (dir == old_dir) return;
  if (touch_id || is_mouse_right_down) Release();  // whoever held it lets go
  old_dir = dir;
  is_start = true;
  may_be_tap = false;
  const GameMath::Offset step = GameMath::DirOffset[GameMath::GetRightDirection(dir)];
  MoveBall(Point{float(step.x), float(step.y)} * kKeyWay);
  StartTimer();
}

void AnyJoystick::SimulateEnd() {
  if (std::exchange(old_dir, -1) < 0) return;
  is_start = false;
  CancelQuest(touch_timer);
  MoveBall({});
  PushEvent(JoystickEvent::Ended);
}

// --- what it tells ---

void AnyJoystick::StartTimer() {
  if (touch_timer) return;
  touch_timer = AddRunQuest([this] { Tick(); }, 0.01);
  Tick();
}

void AnyJoystick::Tick() {
  constexpr double kUpdateInterval = 0.03;
  if (is_start) {
    if (Status::NowTime - last_event_time >= kUpdateInterval) PushEvent(JoystickEvent::Update);
    return;
  }
  is_start = true;
  if (XNode* parent = view->getParent(); parent && !TEMP_PC_CLIENT)
    view->setPosition(parent->convertToNodeSpace(began_point));
  PushEvent(JoystickEvent::Began);
}

void AnyJoystick::MoveBall(Point way, bool animated) {
  constexpr float kReturnSeconds = 0.2f;
  if (!img_ball) return;
  img_ball->stopAllActions();
  if (const float length = way.Length(); length > radius) way = way * (radius / length);
  animated ? img_ball->runAction(MoveTo(kReturnSeconds, way)) : img_ball->setPosition(way);
}

void AnyJoystick::PushEvent(JoystickEvent event) {
  last_event_time = Status::NowTime;
  callback(event, img_ball ? img_ball->getPosition() : Point());
}
