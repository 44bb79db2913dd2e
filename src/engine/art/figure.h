// A body whose joints stand in space and are seen from eight sides, so that every action needs only its pose.
// x is the figure's left, y up from the ground, z forward, in hundredths of its height.
#pragma once
#include "engine/art/painters.h"

namespace Painters {

constexpr Ink kFigureLine = 0x2b1a0c;

struct Joint {
  float x = 0, y = 0, z = 0;
  Joint operator+(Joint o) const { return {x + o.x, y + o.y, z + o.z}; }
  Joint operator-(Joint o) const { return {x - o.x, y - o.y, z - o.z}; }
  Joint operator*(float f) const { return {x * f, y * f, z * f}; }
};

enum class Action { Stand, Walk, Run, Attack, Wait, Dead };

struct Pose {
  float lift = 0, lean = 0, fall = 0;  // up, forward, to the ground from 0 to 1
  Joint left_foot{9, 0, 0}, right_foot{-9, 0, 0};
  Joint left_hand{22, 37, 3}, right_hand{-22, 37, 3};
  Joint blade{0, 0.94f, 0.34f};  // where the weapon in the right hand points
};
Pose TakePose(Action action, int frame);

class Figure {
 public:
  explicit Figure(const Order& order);  // reads id, action, direction and frame from its name
  Image Take();

  int GetId() const { return id_; }
  const Pose& GetPose() const { return pose_; }
  void Lift(float by) { pose_.lift += by; }
  bool IsStriking() const { return action_ == Action::Attack && (frame_ == 4 || frame_ == 5); }
  float GetFrame() const { return float(frame_); }
  float Ahead() const { return std::cos(turn_); }  // 1: it looks at us, -1: we see its back
  float Aside() const { return std::sin(turn_); }  // 1: it looks to the right
  Point See(Joint joint) const;
  float Near(Joint joint) const { return joint.z * Ahead() - joint.x * Aside(); }

  // Parts with one line around them all.
  struct Part {
    Joint from, to;
    float thick, thin;
    Ink ink;
  };
  void Draw(const std::vector<Part>& parts);
  void Ball(Joint at, float radius, Ink ink);

  Brush brush;
  const float unit;  // a hundredth of its height
  const float line;  // how wide its lines are

 private:
  void Trace(const Part& part);

  int id_ = 0, direction_ = 4, frame_ = 0;
  Action action_ = Action::Stand;
  Size size_;
  Point feet_;
  Pose pose_;
  float turn_ = 0;
};

void DrawBeast(Figure& figure, int kind);  // a horse, or with the kind Pet a small wolf

}  // namespace Painters
