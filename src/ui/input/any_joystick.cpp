/*
 * Turns fingers, the right mouse button and simulated keys into events that carry the ball's
 * offset. A press only notes its point; once the drag leaves the dead zone, a timer runs whose
 * ticks send Began once and then Updates. Release sends Ended if Began was sent. A held key blocks
 * new presses, and a new key ends a drag by finger or mouse.
 */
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
    is_mouse_right_down_ = true;
    Press(mouse->cursor);
  });
  Bind(MOUSE_MOVED, [this](MousePtr mouse) {
    if (is_mouse_right_down_) Drag(mouse->cursor, kMouseDeadZone);
  });
  Bind(MOUSE_RIGHT_UP, [this] {
    if (is_mouse_right_down_) Release();
  });
}

void AnyJoystick::Delete() {
  view_->removeFromParent();
  Object::Delete();
}

void AnyJoystick::Create(const std::string& base, const std::string& ball, float x, float y) {
  auto img_bg = XImage::create(base);
  img_ball_ = XImage::create(ball);
  // Both images sit at the view's origin, so the ball's position is itself the offset that
  // PushEvent reports.
  for (auto& image : {img_bg, img_ball_}) {
    image->setPosition(0, 0);
    view_->addChild(image);
  }
  radius_ = img_bg->getContentSize().width / 2;
  view_->setPosition(home_ = {x, y});
}

Rect AnyJoystick::GetRang() const {
  // Uses home_ and not the view's position, as Tick moves the view to the finger.
  const Point home = view_->getParent() ? view_->getParent()->convertToWorldSpace(home_) : home_;
  return {home.x - radius_, home.y - radius_, 2 * radius_, 2 * radius_};
}

// --- input ---

bool AnyJoystick::CheckInRang(const Touch& touch) {
  // On a screen of 1280 x 720, a finger has to start within 512 x 504.
  const Rect lower_left{0, 0, GlobalData::screen_w * 0.4f, GlobalData::screen_h * 0.7f};
  return TEMP_PC_CLIENT || lower_left.Contains(touch.location);
}

void AnyJoystick::OnTouch(XuiTouchEventType kind, const Touch& touch) {
  // Just above the length of (1, 1), about 1.414, so a shift of one unit each way does nothing
  // yet.
  constexpr float kTouchDeadZone = 1.42f;
  if (kind == XuiTouchEventType::Began) {
    if (touch_id_ || IsHeldByKey() || !CheckInRang(touch)) return;
    touch_id_ = touch.id;
    Press(touch.location);
    view_->setOpacity(0);  // until it can't be a tap any more
    return;
  }
  // Drops other fingers, and also the rest of a touch whose drag a key has ended, as Release
  // cleared touch_id_.
  if (touch_id_ != touch.id) return;
  if (kind == XuiTouchEventType::Moved) return Drag(touch.location, kTouchDeadZone);
  Release();
}

void AnyJoystick::Press(Point at) {
  is_start_ = false;
  may_be_tap_ = true;
  began_point_ = at;
}

// A finger 5 away from its start already steers but may still be a tap. At 16 it no longer can be,
// even if it comes back.
void AnyJoystick::Drag(Point at, float dead_zone) {
  const Point way = at - began_point_;
  may_be_tap_ = may_be_tap_ && way.Length() <= kTapRoom;
  if (way.Length() <= dead_zone) return;
  view_->setOpacity(255);
  MoveBall(way);
  StartTimer();
}

void AnyJoystick::Release() {
  touch_id_.reset();
  is_mouse_right_down_ = false;
  CancelQuest(touch_timer_);
  MoveBall({}, true);
  // A press that never left the dead zone sent no Began, so it gets no Ended. The flag is cleared
  // before the callback runs.
  if (std::exchange(is_start_, false)) PushEvent(JoystickEvent::Ended);
  view_->setOpacity(255);
  view_->setPosition(home_);
}

void AnyJoystick::SimulateBegan(int dir) {
  constexpr float kKeyWay = 40;
  if (dir == old_dir_) return;
  // Has to come before the lines below, as Release clears is_start_ and stops the timer.
  if (touch_id_ || is_mouse_right_down_) Release();  // ends a drag by finger or mouse
  old_dir_ = dir;
  // Set before the timer starts, so Tick goes straight to Updates: a key sends no Began and leaves
  // the base where it is.
  is_start_ = true;
  may_be_tap_ = false;
  const GameMath::Offset step = GameMath::DirOffset[GameMath::GetRightDirection(dir)];
  MoveBall(Point{float(step.x), float(step.y)} * kKeyWay);
  StartTimer();
}

void AnyJoystick::SimulateEnd() {
  if (std::exchange(old_dir_, -1) < 0) return;
  is_start_ = false;
  CancelQuest(touch_timer_);
  // The ball jumps to the middle first, so this Ended carries no offset.
  MoveBall({});
  PushEvent(JoystickEvent::Ended);
}

// --- events ---

void AnyJoystick::StartTimer() {
  if (touch_timer_) return;
  touch_timer_ = AddRunQuest([this] { Tick(); }, 0.01);
  // The first tick runs at once, so that the start doesn't wait for the timer.
  Tick();
}

void AnyJoystick::Tick() {
  constexpr double kUpdateInterval = 0.03;
  if (is_start_) {
    // The timer ticks every 0.01 s, but Updates keep at least 0.03 s from the last event.
    if (Status::NowTime - last_event_time_ >= kUpdateInterval) PushEvent(JoystickEvent::Update);
    return;
  }
  is_start_ = true;
  if (XNode* parent = view_->getParent(); parent && !TEMP_PC_CLIENT)
    view_->setPosition(parent->convertToNodeSpace(began_point_));
  PushEvent(JoystickEvent::Began);
}

void AnyJoystick::MoveBall(Point way, bool animated) {
  constexpr float kReturnSeconds = 0.2f;
  if (!img_ball_) return;
  img_ball_->stopAllActions();
  // Keeps the direction and cuts the length: with radius 60, (90, 120) has length 150 and becomes
  // (36, 48).
  if (const float length = way.Length(); length > radius_) way = way * (radius_ / length);
  animated ? img_ball_->runAction(MoveTo(kReturnSeconds, way)) : img_ball_->setPosition(way);
}

void AnyJoystick::PushEvent(JoystickEvent event) {
  last_event_time_ = Status::NowTime;
  callback_(event, img_ball_ ? img_ball_->getPosition() : Point());
}
