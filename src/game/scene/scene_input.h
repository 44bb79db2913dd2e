// A tap on the scene: the player selects who stands there, sends the role to the place, or aims a skill at
// it.
#pragma once
#include <deque>

#include "engine/scene/input.h"
#include "game/scene/obj/scene_obj.h"
#include "ui/base_controller.h"

class SceneInput : public BaseController {
 public:
  void Init() override;
  static void AttackBossBehind(float x, float y);

 private:
  void Begin(Point at);
  void OnTouchBegan(std::shared_ptr<Touch> touch);
  void OnMoved(Point at);
  void OnTouchEnded(std::shared_ptr<Touch> touch);
  void OnMouseRightUp(std::shared_ptr<MouseEvent> mouse);

  bool IsTap() const;  // short, and the player has a say
  void Remember();
  static bool IsAimedAt(const SceneObj& obj);
  void Tap(Point world);
  SceneObj* FindSeen(Point world) const;
  static SceneObj* GetClickObj(Point world);
  static void Walk(Point world);
  static void ShowTarget(Tile tile, double distance);

  std::optional<int> touch_id_;  // the one that is followed
  bool is_covered_ = false;      // it began on a widget that had just appeared
  double touch_began_time_ = 0;
  Point touch_began_;
  bool is_swipe_ = false;
  using Seen = std::map<int64_t, Point>;  // where foes stood on the screen, by object
  std::deque<Seen> seen_;                 // a moment long, the latest first
};
