#include "engine/art/figure.h"

#include <cairo.h>

namespace Painters {

namespace {

const std::pair<const char*, Action> kActions[] = {
    {"run", Action::Run},       {"move", Action::Walk}, {"walk", Action::Walk}, {"atk", Action::Attack},
    {"attack", Action::Attack}, {"wait", Action::Wait}, {"dead", Action::Dead}, {"die", Action::Dead}};

}  // namespace

Pose TakePose(Action action, int frame) {
  Pose pose;
  const float t = float(frame) / 8, wave = std::sin(2 * kPi * t), turn = std::cos(2 * kPi * t);
  switch (action) {
    case Action::Wait:  // ready to fight
      pose.right_hand = {-17, 50 + wave * 0.8f, 18};
      pose.left_hand = {16, 46 + wave * 0.8f, 14};
      pose.blade = {0.3f, 0.8f, 0.5f};
      pose.lean = 4;
      break;
    case Action::Walk:
    case Action::Run: {
      const float step = action == Action::Run ? 17 : 11;
      pose.left_foot = {7, std::max(0.f, turn) * step * 0.4f, wave * step};
      pose.right_foot = {-7, std::max(0.f, -turn) * step * 0.4f, -wave * step};
      pose.left_hand = {20, 39, -wave * step * 1.1f};
      pose.right_hand = {-20, 39, wave * step * 1.1f};
      pose.lift = std::fabs(turn) * step * 0.12f;
      pose.lean = action == Action::Run ? 9 : 3;
      pose.blade = {0, 0.5f, -0.85f};
      break;
    }
    case Action::Attack: {  // draws back over three frames, strikes in two, and comes to rest
      const float raise = t < 0.375f ? t / 0.375f : std::max(0.f, 1 - (t - 0.375f) / 0.25f);
      const float angle = kPi * (0.15f + 0.62f * raise);  // of the blade, from straight ahead
      pose.right_hand = {-14, 42 + 34 * raise, 22 - 24 * raise};
      pose.left_hand = {17, 44, 10 - 8 * raise};
      pose.blade = {0.1f, std::sin(angle), std::cos(angle)};
      pose.left_foot.z = 9;
      pose.right_foot.z = -9;
      pose.lean = 10 - 14 * raise;
      break;
    }
    case Action::Dead:
      pose.fall = std::min(1.f, float(frame) / 5);
      pose.left_hand = {26, 42, 6};
      pose.right_hand = {-26, 42, 6};
      pose.blade = {-0.4f, -0.9f, 0.1f};
      break;
    default:
      pose.lift = wave * 0.3f;
      pose.left_hand.y += wave * 0.6f;
      pose.right_hand.y += wave * 0.6f;
  }
  return pose;
}

// "role/1203/atk3_2/role_1203_atk3_2_5": the animation's name tells the id, the action, the direction and the
// frame.
Figure::Figure(const Order& order)
    : brush(order.Begin(order.size.height * 0.4f)),
      unit(order.size.height * 0.0088f),
      line(std::max(0.7f, unit * 0.75f)),
      size_(order.size),
      feet_{order.size.width / 2, order.size.height * 0.98f} {
  std::vector<int> numbers;
  for (std::string_view rest = std::string_view(order.name).substr(order.name.rfind('/') + 1);
       !rest.empty();) {
    const std::string part(rest.substr(0, rest.find('_')));
    rest.remove_prefix(std::min(part.size() + 1, rest.size()));
    if (!part.empty() && part[0] >= '0' && part[0] <= '9') numbers.push_back(std::atoi(part.c_str()));
    for (auto [name, action] : kActions)
      if (part.starts_with(name)) action_ = action;
  }
  if (!numbers.empty()) id_ = std::max(numbers.front(), 0);
  if (numbers.size() >= 2) frame_ = numbers.back() & 7;
  if (numbers.size() >= 3) direction_ = numbers[numbers.size() - 2] & 7;
  pose_ = TakePose(action_, frame_);
  // Those that look to the left are the mirrored others.
  turn_ = float(4 - (direction_ > 4 ? 8 - direction_ : direction_)) * kPi / 4;
  if (direction_ > 4) brush.Scale(-1, 1, {feet_.x, 0});
  if (pose_.fall > 0) brush.Turn(pose_.fall * 84, {feet_.x, feet_.y - 6 * unit});
}

Image Figure::Take() {
  Image image = brush.Take();
  image.box.y += feet_.y - size_.height / 2;  // the feet stand in its middle
  return image;
}

Point Figure::See(Joint joint) const {
  const float z = joint.z + pose_.lean * joint.y / 100;
  const float near = z * Ahead() - joint.x * Aside();
  return {feet_.x + (joint.x * Ahead() + z * Aside()) * unit,
          feet_.y - (joint.y + pose_.lift - near * 0.22f) * unit};
}

void Figure::Trace(const Part& part) {  // round at both ends
  const Point a = See(part.from), b = See(part.to);
  const double angle = std::atan2(b.y - a.y, b.x - a.x);
  cairo_t* cairo = brush.Cairo();
  cairo_new_sub_path(cairo);
  cairo_arc(cairo, a.x, a.y, part.thick * unit, angle + kPi / 2, angle + kPi * 1.5);
  cairo_arc(cairo, b.x, b.y, part.thin * unit, angle - kPi / 2, angle + kPi / 2);
  cairo_close_path(cairo);
}

void Figure::Draw(const std::vector<Part>& parts) {
  cairo_new_path(brush.Cairo());
  for (const Part& part : parts) Trace(part);
  brush.Own().Draw(kFigureLine, 2 * line);
  for (size_t i = 0; i < parts.size();) {  // neighbours of one colour become one body
    const Ink ink = parts[i].ink;
    cairo_new_path(brush.Cairo());
    while (i < parts.size() && parts[i].ink == ink) Trace(parts[i++]);
    brush.Own().Fill({ink.Mix(0xffffff, 0.14f), ink.Mix(0x000000, 0.2f)});
  }
}

void Figure::Ball(Joint at, float radius, Ink ink) {
  const Point c = See(at);
  const float r = radius * unit;
  brush.Oval({c.x - r, c.y - r, 2 * r, 2 * r}).Draw(kFigureLine, 2 * line);
  brush.Fill({ink.Mix(0xffffff, 0.15f), ink, Shade::Out, {0.4f, 0.3f}});
}

}  // namespace Painters
