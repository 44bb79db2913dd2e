/*
 * Turns the name of an order into a posed body and paints it part by part. The constructor reads
 * id, action, direction and frame from the name, takes the pose for them and sets up the brush,
 * after which Sit and Float may alter that pose. Parts are not painted at once but wait as steps,
 * each with a depth and a pose. Paint sorts them and runs them with their own pose, which Project
 * reads to place the joints. Take paints whatever still waits and hands over the image.
 */
#include "engine/art/figure.h"

#include <cairo.h>

namespace Painters {

namespace {

// Names are compared by their beginning, so "atk3" is an attack. A part that matches none, such as
// "stand", leaves the action as it was.
const std::pair<const char*, Action> kActions[] = {
    {"run", Action::Run},       {"move", Action::Walk}, {"walk", Action::Walk}, {"atk", Action::Attack},
    {"attack", Action::Attack}, {"wait", Action::Wait}, {"dead", Action::Dead}, {"die", Action::Dead}};

// On guard, and after a blow.
void TakeGuard(Pose& pose, Craft craft) {
  // In these joints x goes to the side, positive for the left hand and foot, y goes up from the
  // ground and z goes ahead.
  switch (craft) {
    case Craft::Sword:
      pose.left_foot = {10, 0, -12}, pose.right_foot = {-10, 0, 13};
      pose.left_hand = {20, 48, -8}, pose.right_hand = {-21, 60, 17};
      pose.blade = {-0.55f, 0.62f, 0.56f};
      pose.lean = 7;
      break;
    case Craft::Staff:
      pose.left_foot = {10, 0, 8}, pose.right_foot = {-11, 0, -8};
      pose.left_hand = {14, 58, 24}, pose.right_hand = {-22, 58, -10};
      pose.blade = {-0.16f, 0.93f, -0.32f};
      pose.lean = 3;
      break;
    case Craft::Fan:
      pose.left_foot = {10, 0, -9}, pose.right_foot = {-10, 0, 11};
      pose.left_hand = {22, 40, -10}, pose.right_hand = {-21, 54, 22};
      pose.blade = {-0.55f, 0.5f, 0.66f};
      pose.lean = 4;
  }
}

// Draws back over three frames, strikes in two, and comes to rest; `raise` goes from 0 to 1 and back.
void Strike(Pose& pose, Craft craft, float raise) {
  TakeGuard(pose, craft);
  // At rest the blade points 22 degrees above straight ahead. Fully raised it stands at 140
  // degrees, up and behind, where the cosine is negative.
  const float angle = kPi * (0.12f + 0.66f * raise);  // of the blade, from straight ahead
  if (craft == Craft::Staff) {                        // the other hand throws a ball of light
    pose.right_hand = pose.right_hand + Joint{0, 9 * raise, 4 * raise};
    pose.left_hand = Joint{14, 62, 27}.To({12, 74, 2}, raise);
    pose.lean = 6 - 9 * raise;
    return;
  }
  pose.right_hand = Joint{-17, 46, 24}.To({-16, 76, -4}, raise);
  if (craft == Craft::Fan) pose.right_hand = Joint{-14, 52, 27}.To({-27, 58, -2}, raise);
  pose.blade = {-0.15f - 0.25f * raise, std::sin(angle), std::cos(angle)};
  pose.lean = 11 - 15 * raise;
}

}  // namespace

Pose TakePose(Action action, int frame, Craft craft) {
  Pose pose;
  const float t = float(frame) / 8, wave = std::sin(2 * kPi * t), turn = std::cos(2 * kPi * t);
  switch (action) {
    case Action::Wait:
      TakeGuard(pose, craft);
      pose.right_hand.y += wave * 0.8f;
      pose.left_hand.y += wave * 0.8f;
      break;
    case Action::Walk:
    case Action::Run: {
      const float step = action == Action::Run ? 17 : 11;
      // turn is positive while wave is rising, so a foot is lifted only as it moves ahead and
      // slides back on the ground. The hands swing against the foot on their own side.
      pose.left_foot = {8, std::max(0.f, turn) * step * 0.4f, wave * step};
      pose.right_foot = {-8, std::max(0.f, -turn) * step * 0.4f, -wave * step};
      pose.left_hand = {20, 41, -wave * step * 1.1f};
      pose.right_hand = {-20, 41, wave * step * 1.1f};
      pose.lift = std::fabs(turn) * step * 0.12f;
      pose.lean = action == Action::Run ? 9 : 3;
      if (craft == Craft::Sword) pose.blade = {-0.1f, 0.5f, -0.85f};
      break;
    }
    case Action::Attack:
      // raise goes 0, 1/3, 2/3, 1 in frames 0 to 3, then 0.5 in frame 4 and 0 from frame 5 on.
      Strike(pose, craft, t < 0.375f ? t / 0.375f : std::max(0.f, 1 - (t - 0.375f) / 0.25f));
      break;
    case Action::Dead:  // falls on its back
      // The body lies flat from frame 5 on and stays there.
      pose.fall = std::min(1.f, float(frame) / 5);
      pose.left_foot = {13, 2, 0}, pose.right_foot = {-6, 0, 0};
      pose.left_hand = {21, 38, 4}, pose.right_hand = {-25, 72, 2};
      pose.blade = {-0.62f, 0.62f, 0};
      pose.lean = 0;
      break;
    default:
      if (craft == Craft::Sword) pose.blade = {-0.5f, -0.6f, 0.6f};
      pose.lift = wave * 0.3f;
      pose.left_hand.y += wave * 0.6f;
      pose.right_hand.y += wave * 0.6f;
  }
  return pose;
}

// "role/1203/atk3_2/role_1203_atk3_2_5": the animation's name tells the id, the action, the direction and the
// frame.
Figure::Figure(const Order& order)
    : Figure(order, order.size.height * 0.0088f, {order.size.width / 2, order.size.height * 0.98f}) {}

Figure::Figure(const Order& order, float a_unit, Point feet)
    : brush(order.Begin(feet.y > order.size.height ? 0 : order.size.height * 0.42f)),
      unit(a_unit),
      line(std::max(0.7f, unit * 0.85f)),
      size_(order.size),
      feet_(feet) {
  // Only what follows the last slash is split at its underscores. Parts that begin with a digit
  // are numbers, so "role_1203_atk3_2_5" gives 1203, 2 and 5, while the 3 of "atk3" is left out.
  std::vector<int> numbers;
  for (std::string_view rest = std::string_view(order.name).substr(order.name.rfind('/') + 1);
       !rest.empty();) {
    const std::string part(rest.substr(0, rest.find('_')));
    // Drops the part and its underscore. The last part has no underscore, and without the limit
    // the view would be shortened by more than it holds.
    rest.remove_prefix(std::min(part.size() + 1, rest.size()));
    if (!part.empty() && part[0] >= '0' && part[0] <= '9') numbers.push_back(std::atoi(part.c_str()));
    for (auto [name, action] : kActions)
      if (part.starts_with(name)) action_ = action;
  }
  if (!numbers.empty()) id_ = std::max(numbers.front(), 0);
  // The last number is the frame and the one before it the direction, but the latter only if a
  // third number is there as the id. The mask keeps both within 0 to 7.
  if (numbers.size() >= 2) frame_ = numbers.back() & 7;
  if (numbers.size() >= 3) direction_ = numbers[numbers.size() - 2] & 7;
  pose_ = TakePose(action_, frame_, Craft::Sword);
  // Directions to the left are the mirrored others.
  turn_ = float(4 - (direction_ > 4 ? 8 - direction_ : direction_)) * kPi / 4;
  // Direction 6 is turned like direction 2, by 90 degrees, and then flipped around the feet. The
  // flip comes before the fall below, so a mirrored body also falls to the mirrored side.
  if (direction_ > 4) brush.Scale(-1, 1, {feet_.x, 0});
  if (pose_.fall > 0)  // seen from above, a body that lies is shorter
    brush.Move({-46 * unit * pose_.fall, 0})
        .Scale(1, 1 - 0.28f * pose_.fall, feet_)
        .Turn(pose_.fall * 86, {feet_.x, feet_.y - 6 * unit});
}

void Figure::Paint() {
  // Smaller depths are painted first. The sort is stable, so parts of equal depth keep the order
  // in which they were added.
  std::stable_sort(steps_.begin(), steps_.end(), [](auto& a, auto& b) { return a.depth < b.depth; });
  for (const Step& step : steps_) {
    pose_ = step.pose;
    step.paint();
  }
  // With the steps gone, a later Paint, such as the one in Take, does not paint them again.
  steps_.clear();
}

Image Figure::Take() {
  Paint();
  Image image = brush.Take();
  image.box.y += feet_.y - size_.height / 2;  // the feet stand in its middle
  return image;
}

void Figure::Sit(float height) {
  pose_.sits = true;
  pose_.lift += height;
  pose_.left_foot = {17, -3, 5}, pose_.right_foot = {-17, -3, 5};
  pose_.left_hand = {6, 43, 21}, pose_.right_hand = {-12, 44, 20};
  pose_.lean = 4;
}

void Figure::Float(float height) {
  // Hovers by 1.5 up and down over eight frames. The height shrinks as the body falls, so a dead
  // one ends on the ground.
  pose_.lift += (height + 1.5f * std::sin(GetFrame() * kPi / 4)) * (1 - pose_.fall);
}

Point Figure::Project(Joint joint) const {
  // Leaning moves a joint ahead in proportion to its height: with a lean of 10, a joint at height
  // 50 moves by 5. What is nearer to the viewer is then placed lower, as if seen from slightly
  // above.
  const float z = joint.z + pose_.lean * joint.y / 100;
  const float near = z * Ahead() - joint.x * Aside();
  return {feet_.x + (joint.x * Ahead() + z * Aside()) * unit,
          feet_.y - (joint.y + pose_.lift - near * 0.24f) * unit};
}

void Figure::Trace(const Part& part) {  // round at both ends
  const Point a = Project(part.from), b = Project(part.to);
  const double angle = std::atan2(b.y - a.y, b.x - a.x);
  cairo_t* cairo = brush.Cairo();
  // The two half circles are joined by straight edges. A new sub-path keeps this part from being
  // connected to the one before, as Limb gathers several parts in one path.
  cairo_new_sub_path(cairo);
  cairo_arc(cairo, a.x, a.y, part.thick * unit, angle + kPi / 2, angle + kPi * 1.5);
  cairo_arc(cairo, b.x, b.y, part.thin * unit, angle - kPi / 2, angle + kPi / 2);
  cairo_close_path(cairo);
}

void Figure::Limb(float depth, std::vector<Part> parts) {
  // The parts are moved into the step because it runs only later, in Paint. All outlines are drawn
  // before the first fill, so the fills cover the lines where two parts meet and the limb has one
  // outline around it.
  At(depth, [this, parts = std::move(parts)] {
    cairo_new_path(brush.Cairo());
    for (const Part& part : parts) Trace(part);
    brush.Own().Draw(kFigureLine, 2 * line);
    for (const Part& part : parts) {
      cairo_new_path(brush.Cairo());
      Trace(part);
      brush.Own().Fill(part.shade);
    }
  });
}

Brush& Figure::Round(Point at, float radius_x, float radius_y) {
  // Without a positive radius_y the shape is a circle.
  const float x = radius_x * unit, y = (radius_y > 0 ? radius_y : radius_x) * unit;
  return brush.Oval(at, x, y);
}

void Figure::Ball(float depth, Joint at, float radius, Ink ink) {
  At(depth, [=, this] { Round(Project(at), radius).Draw(kFigureLine, line).Fill(Lit(ink)); });
}

}  // namespace Painters
