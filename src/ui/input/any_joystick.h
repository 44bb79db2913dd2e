// A joystick that moves the role. It appears under a finger in the lower left of the screen; the right mouse
// button moves it, too, and so do keys, in eight directions. It only reports the direction:
//
//   joystick = New<AnyJoystick>();
//   joystick->Create(ResPath::GetMainui("joystick_bg"), ResPath::GetMainui("joystick_ball"), 160, 160);
//   joystick->SetCallback(ON(OnJoystick));  // void OnJoystick(JoystickEvent event, Point way)
//   N("layer_left").Add(joystick->GetView());
#pragma once
#include "core/object.h"
#include "engine/scene/input.h"
#include "engine/widgets/image.h"
#include "engine/widgets/layout.h"

enum class JoystickEvent { Began, Update, Ended };

class AnyJoystick : public Object {
 public:
  void Init() override;
  void Delete() override;
  void Create(const std::string& base, const std::string& ball, float x, float y);
  XLayout* GetView() const { return view_; }

  // `way`: how far the ball is from the middle, at most half the base's width.
  void SetCallback(std::function<void(JoystickEvent event, Point way)> call) {
    callback_ = Tie(std::move(call));
  }
  bool IsMoving() const { return touch_timer_ != 0; }
  // A finger is never quite still, so while it has moved no more than kTapRoom it may still be a tap on the scene. Still
  // valid during JoystickEvent::Ended.
  static constexpr float kTapRoom = 15;
  bool MayBeTap() const { return may_be_tap_; }
  Rect GetRang() const;  // its area on the screen at rest, where taps aren't for the scene

  void SimulateBegan(int dir);  // a key holds it in that direction, see GameMath::Dir
  void SimulateEnd();
  bool IsHeldByKey() const { return old_dir_ >= 0; }

 private:
  static bool CheckInRang(const Touch& touch);
  void OnTouch(XuiTouchEventType kind, const Touch& touch);
  void Press(Point at);
  void Drag(Point at, float dead_zone);
  void Release();
  void StartTimer();
  void Tick();
  void MoveBall(Point way, bool animated = false);
  void PushEvent(JoystickEvent event);

  Ref<XLayout> view_ = XLayout::create();
  Ref<XImage> img_ball_;
  Point home_, began_point_;
  float radius_ = 0;
  std::optional<int> touch_id_;  // of the finger that it follows
  int old_dir_ = -1, touch_timer_ = 0;
  double last_event_time_ = 0;
  bool is_start_ = false, is_mouse_right_down_ = false, may_be_tap_ = false;
  Fn<void(JoystickEvent, Point)> callback_;
};
