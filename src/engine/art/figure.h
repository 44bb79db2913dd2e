// A body with joints in 3D, drawn from eight directions, so that an action only needs its poses. x points to
// the figure's left, y up from the ground, z forward, in hundredths of its height.
#pragma once
#include <functional>

#include "engine/art/painters.h"
#include "engine/art/style.h"

namespace Painters {

constexpr Ink kFigureLine = 0x23150c;

struct Joint {
  float x = 0, y = 0, z = 0;
  Joint operator+(Joint o) const { return {x + o.x, y + o.y, z + o.z}; }
  Joint operator-(Joint o) const { return {x - o.x, y - o.y, z - o.z}; }
  Joint operator*(float f) const { return {x * f, y * f, z * f}; }
  Joint To(Joint o, float share) const { return *this + (o - *this) * share; }
};

enum class Action { Stand, Walk, Run, Attack, Wait, Dead };
enum class Craft { Sword, Staff, Fan };  // of the three classes

struct Pose {
  float lift = 0, lean = 1, fall = 0;  // up, forward, to the ground from 0 to 1
  Joint left_foot{9, 0, 2}, right_foot{-9, 0, -1};
  Joint left_hand{19, 40, 6}, right_hand{-19, 42, 8};
  Joint blade{-0.12f, 0.93f, 0.3f};  // direction of the weapon in the right hand
  bool sits = false;
};
Pose TakePose(Action action, int frame, Craft craft);

// A gradient from a lighter to a darker tone, away from the light.
inline Shade Lit(Ink ink) {
  return {ink.Mix(0xfff0d0, 0.34f), ink, 0.45f, ink.Mix(0x1a0a14, 0.5f), Shade::Aslant};
}

class Figure {
 public:
  explicit Figure(const Order& order);  // reads id, action, direction and frame from its name
  // For portraits: the feet may be outside the picture.
  Figure(const Order& order, float unit, Point feet);
  void Paint();
  Image Take();

  int GetId() const { return id_; }
  Action GetAction() const { return action_; }
  const Pose& GetPose() const { return pose_; }
  void SetCraft(Craft craft) { pose_ = TakePose(action_, frame_, craft); }
  void Sit(float height);
  void Float(float height);  // hovers above the ground
  bool IsStriking() const { return action_ == Action::Attack && (frame_ == 4 || frame_ == 5); }
  float GetFrame() const { return float(frame_); }
  float Ahead() const { return std::cos(turn_); }  // 1: seen from the front, -1: from behind
  float Aside() const { return std::sin(turn_); }  // 1: it looks to the right
  Point Project(Joint joint) const;
  float GetDepth(Joint joint) const { return joint.z * Ahead() - joint.x * Aside(); }

  // Paint calls these by depth, the nearest last.
  void At(float depth, std::function<void()> paint) { steps_.push_back({depth, pose_, std::move(paint)}); }
  struct Part {
    Joint from;
    float thick;
    Joint to;
    float thin;
    Shade shade;
  };
  void Limb(float depth, std::vector<Part> parts);  // with one outline around all parts
  void Ball(float depth, Joint at, float radius, Ink ink);
  Brush& Round(Point at, float radius_x, float radius_y = 0);  // radii in `unit`

  Brush brush;
  const float unit;  // a hundredth of its height
  const float line;  // width of outlines

 private:
  void Trace(const Part& part);

  int id_ = 0, direction_ = 4, frame_ = 0;
  Action action_ = Action::Stand;
  Size size_;
  Point feet_;
  Pose pose_;
  float turn_ = 0;
  struct Step {
    float depth;
    Pose pose;  // a horse and its rider have their own
    std::function<void()> paint;
  };
  std::vector<Step> steps_;
};

void DrawHorse(Figure& figure, int mount);
void DrawMonster(Figure& figure);
Joint EyesOf(int monster);
void DrawRobber(Figure& figure);
void DrawBlade(Figure& figure);  // in the right hand
void DrawPlayer(Figure& figure);

}  // namespace Painters
