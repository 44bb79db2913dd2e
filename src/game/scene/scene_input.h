// Taps on the scene: they select an object, send the role to a tile, or aim a skill at it.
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
  void OnTouchBegan(std::shared_ptr<Touch> touch);
  void OnTouchEnded(std::shared_ptr<Touch> touch);
  void OnMouseRightUp(std::shared_ptr<MouseEvent> mouse);

  bool IsTap() const;  // short, while the player controls the role
  void Remember();
  static bool IsAimedAt(const SceneObj& obj);
  void Tap(Point world);
  SceneObj* FindSeen(Point world) const;
  static SceneObj* GetClickObj(Point world);
  static void Walk(Point world);
  static void ShowTarget(Tile tile, double distance);

  std::optional<int> touch_id_;  // the first finger; others are ignored
  bool is_covered_ = false;      // it began on a widget that had just appeared
  double touch_began_time_ = 0;
  using Seen = std::map<int64_t, Point>;  // positions of targets on the screen, by object
  std::deque<Seen> seen_;                 // of the last 0.5 s, the latest first
};
