// Who lives in the scene. One body for all: its joints stand in space and are seen from eight sides, so every
// action needs only its pose. x is the figure's left, y up from the ground, z forward, all in hundredths of
// its height.
#include <cairo.h>

#include "engine/art/chance.h"
#include "engine/art/painters.h"

namespace Painters {

namespace {

// Turns the name of an animation into one picture of a person, monster, beast, weapon or pair of
// wings. PaintFigure parses the name into a Request, TakePose turns its action and frame into
// joints, and Figure projects them with See and paints them onto one brush. What is painted later
// covers what came before, so the order of calls decides what is in front, with Near to tell which
// side is closer. Body and Sword read the same right hand, so a weapon fits its bearer. The types
// are local and separate from those of figure.h.
constexpr float kPi = 3.14159265f;
constexpr Ink kLine = 0x2b1a0c;

// Serves for positions and directions alike, so a blade can be scaled and added to a hand: {0,
// 0.94, 0.34} times 44 puts the tip about 41 above the hand and 15 ahead of it.
struct Joint {
  float x = 0, y = 0, z = 0;
  Joint operator+(Joint o) const { return {x + o.x, y + o.y, z + o.z}; }
  Joint operator-(Joint o) const { return {x - o.x, y - o.y, z - o.z}; }
  Joint operator*(float f) const { return {x * f, y * f, z * f}; }
};

enum class Action { Stand, Walk, Run, Attack, Wait, Dead };

// What is asked for: "role/1203/atk3_2/role_1203_atk3_2_5".
struct Request {
  // Names with too few numbers keep these values. Direction 4 faces the viewer.
  int id = 0, direction = 4, frame = 0;
  Action action = Action::Stand;

  explicit Request(const std::string& name) {
    std::vector<std::string> parts;  // of the animation's name: role 1203 atk3 2 5
    // Without a slash rfind gives npos, and npos + 1 wraps to 0, so a bare name is read whole.
    std::string_view rest = std::string_view(name).substr(name.rfind('/') + 1);
    while (!rest.empty()) {
      // After the last underscore find gives npos. Both limits then stop at the end of the text,
      // since remove_prefix must not go beyond it, and the loop ends.
      const size_t end = std::min(rest.find('_'), rest.size());
      parts.emplace_back(rest.substr(0, end));
      rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    std::vector<int> numbers;
    for (const std::string& part : parts) {
      // Only the first character counts, so atk3 adds no number and role_1203_atk3_2_5 yields
      // 1203, 2 and 5.
      if (!part.empty() && part[0] >= '0' && part[0] <= '9') numbers.push_back(std::atoi(part.c_str()));
      // Compares beginnings, so that atk3 is still an attack. A later part overrides an earlier
      // one, and without a match the figure stands.
      for (auto [text, kind] : {std::pair{"run", Action::Run},
                                {"move", Action::Walk},
                                {"walk", Action::Walk},
                                {"atk", Action::Attack},
                                {"attack", Action::Attack},
                                {"wait", Action::Wait},
                                {"dead", Action::Dead},
                                {"die", Action::Dead}})
        if (part.starts_with(text)) action = kind;
    }
    if (!numbers.empty()) id = numbers[0];
    // Counted from the end. With just two numbers the first is the id and the last the frame, so
    // the direction keeps its default. The mask wraps into 0 to 7: 9 becomes 1.
    if (numbers.size() >= 3) direction = numbers[numbers.size() - 2] & 7;
    if (numbers.size() >= 2) frame = numbers.back() & 7;
  }
};

struct Pose {
  float lift = 0, lean = 0, fall = 0;  // up, forward, to the ground from 0 to 1
  Joint left_foot{9, 0, 0}, right_foot{-9, 0, 0};
  Joint left_hand{21, 36, 3}, right_hand{-21, 36, 3};
  Joint blade{0, 0.94f, 0.34f};  // where the weapon in the right hand points
};

Pose TakePose(Action action, int frame) {
  Pose pose;
  // Eight frames make a full circle, so frame 7 leads back to frame 0 without a jump.
  const float t = float(frame) / 8, swing = std::sin(2 * kPi * t);
  if (action == Action::Stand || action == Action::Wait) {
    const float breath = std::sin(2 * kPi * t) * 0.6f;
    pose.left_hand.y += breath;
    pose.right_hand.y += breath;
    pose.lift = breath * 0.5f;
    if (action == Action::Wait) {  // ready to fight
      pose.right_hand = {-17, 50 + breath, 18};
      pose.left_hand = {16, 46 + breath, 14};
      pose.blade = {0.3f, 0.8f, 0.5f};
      pose.lean = 4;
    }
  } else if (action == Action::Walk || action == Action::Run) {
    const float step = action == Action::Run ? 17 : 11;
    // The cosine is positive while swing grows, so a foot is in the air as it moves forward and on
    // the ground as it moves back. In a walk the left foot is 4.4 up at z 0 in frame 0, and down
    // at z 11 in frame 2 with the right one at -11.
    pose.left_foot = {7, std::max(0.f, std::cos(2 * kPi * t)) * step * 0.4f, swing * step};
    pose.right_foot = {-7, std::max(0.f, -std::cos(2 * kPi * t)) * step * 0.4f, -swing * step};
    // Each hand swings against the foot of its own side.
    pose.left_hand = {19, 38, -swing * step * 1.1f};
    pose.right_hand = {-19, 38, swing * step * 1.1f};
    pose.lift = std::fabs(std::cos(2 * kPi * t)) * step * 0.12f;
    pose.lean = action == Action::Run ? 9 : 3;
    pose.blade = {0, 0.5f, -0.85f};
  } else if (action == Action::Attack) {
    // Draws back over three frames, strikes in two, and comes to rest.
    const float raise = t < 0.375f ? t / 0.375f : std::max(0.f, 1 - (t - 0.375f) / 0.25f);
    // Over the eight frames raise is 0, 1/3, 2/3, 1, 1/2, 0, 0, 0. The blade thus goes from 27
    // degrees above straight ahead to about 139, up and behind, and is back at 27 in frame 5.
    const float angle = kPi * (0.15f + 0.62f * raise);  // of the blade, from straight ahead
    pose.right_hand = {-14, 42 + 34 * raise, 22 - 24 * raise};
    pose.left_hand = {17, 44, 10 - 8 * raise};
    pose.blade = {0.1f, std::sin(angle), std::cos(angle)};
    pose.left_foot.z = 9;
    pose.right_foot.z = -9;
    pose.lean = 10 - 14 * raise;
  } else {
    // Falls by a fifth per frame. From frame 5 on the body lies still.
    pose.fall = std::min(1.f, float(frame) / 5);
    pose.left_hand = {26, 40, 6};
    pose.right_hand = {-26, 40, 6};
    pose.blade = {-0.4f, -0.9f, 0.1f};
  }
  return pose;
}

struct Dress {
  Ink robe, sleeve, belt, hair, skin, jewel;
};
// Chosen by id modulo the number of rows: 1203 % 4 is 3, the last one. A new row therefore changes
// the look of existing ids.
const Dress kRoles[] = {
    {0xd9b36a, 0xa8763a, 0x6b1f18, 0x241712, 0xe8c39a, 0xffca3b},
    {0x3c6a86, 0xa8763a, 0x6b1f18, 0x241712, 0xe8c39a, 0xffca3b},
    {0xcfd6dc, 0x7f93a6, 0x2f4a6b, 0x1a1a20, 0xf0cfaa, 0x8fe0ff},
    {0x7a4a86, 0x56336a, 0xc9974a, 0x20141c, 0xf0cfaa, 0xffb0e0},
};
const Dress kMonsters[] = {
    {0x7a2f26, 0x5a1e18, 0x241210, 0x1a0f0c, 0xc98a6a, 0xff5a2a},
    {0x4a5a34, 0x364426, 0x1e2414, 0x10160c, 0x8fa86a, 0xd8ff4a},
    {0x4a3a5e, 0x352846, 0x1c1428, 0x120c1a, 0xa890c0, 0xd070ff},
    {0x3a4a56, 0x28363f, 0x141c22, 0x0c1216, 0x90a8b4, 0x7ae0ff},
};
const Dress kNpcs[] = {
    {0x4f7a52, 0x3a5c3e, 0x8a6a34, 0x2a2018, 0xe8c39a, 0xe5c685},
    {0x8a6a44, 0x6b5030, 0x3a2a18, 0xd8d2c8, 0xe8c39a, 0xe5c685},
    {0x86505a, 0x683c46, 0xc9a86a, 0x241712, 0xf0cfaa, 0xffd0d8},
};

class Figure {
 public:
  // Holds references to both arguments, so they must outlive it. A hundred units take 88% of the
  // height: at 200 a unit is 1.76 and the feet stand at y 196.
  Figure(const Order& order, const Request& request)
      : order_(order),
        request_(request),
        brush_(order.Begin(std::ceil(order.size.height * 0.4f))),
        unit_(order.size.height * 0.0088f),
        feet_{order.size.width / 2, order.size.height * 0.98f},
        pose_(TakePose(request.action, request.frame)) {
    // Left-facing directions are the mirrored right-facing ones.
    const int painted = request.direction > 4 ? 8 - request.direction : request.direction;
    // Direction 4 gives 0, seen from the front, 2 gives a quarter turn, looking right, and 0 gives
    // half a turn, seen from behind. 5, 6 and 7 are painted as 3, 2 and 1, so turn_ stays between
    // 0 and half a turn.
    turn_ = float(4 - painted) * kPi / 4;
    if (request.direction > 4) brush_.Scale(-1, 1, {feet_.x, 0});
    // Tips the whole picture instead of the joints, so See and Near need no case for a fallen
    // body.
    if (pose_.fall > 0) brush_.Turn(pose_.fall * 84, {feet_.x, feet_.y - 6 * unit_});
  }

  Image Paint() {
    switch (order_.kind) {
      case Weapon: Sword(); break;
      case Wings: PaintWings(); break;
      case Mount:
      case Pet: Beast(); break;
      default: Body();
    }
    Image image = brush_.Take();
    // Adds feet_.y minus half the height: 196 - 100 = 96 for a height of 200.
    image.box.y += order_.size.height / 2 - (order_.size.height - feet_.y);  // the feet into the middle
    return image;
  }

 private:
  // Turns x and z around the upright axis, then flattens. Nearer joints land lower, by 0.22 of
  // their distance, as if seen from slightly above. The lean grows with height: feet at y 0 keep
  // their place, while a head at 79 moves 7.1 forward with a lean of 9.
  Point See(Joint j) const {
    const float lean = pose_.lean * j.y / 100;
    const float across = j.x * std::cos(turn_) + (j.z + lean) * std::sin(turn_);
    const float near = (j.z + lean) * std::cos(turn_) - j.x * std::sin(turn_);
    return {feet_.x + across * unit_, feet_.y - (j.y + pose_.lift) * unit_ + near * unit_ * 0.22f};
  }
  // Larger is closer to the viewer. It leaves out the lean that See adds, so compare its results
  // only with each other or with fixed limits.
  float Near(Joint j) const { return j.z * std::cos(turn_) - j.x * std::sin(turn_); }

  // Round at both ends.
  void Limb(Joint from, Joint to, float thick, float thin, Ink ink) {
    const Point a = See(from), b = See(to);
    const double angle = std::atan2(b.y - a.y, b.x - a.x);
    cairo_t* cairo = brush_.Cairo();
    cairo_new_path(cairo);
    // Half a circle around the outer side of each end. Cairo joins the first arc to the second
    // with a straight line, and closing the path adds the other side.
    cairo_arc(cairo, a.x, a.y, thick * unit_, angle + kPi / 2, angle + kPi * 1.5);
    cairo_arc(cairo, b.x, b.y, thin * unit_, angle - kPi / 2, angle + kPi / 2);
    cairo_close_path(cairo);
    // The stroke is centred on the edge and the fill covers its inner half, so a width of 2 *
    // line_ shows as line_.
    brush_.Own().Draw(kLine, 2 * line_).Fill({ink.Mix(0xffffff, 0.14f), ink.Mix(0x000000, 0.18f)});
  }

  void Ball(Joint at, float radius, Ink ink) {
    const Point c = See(at);
    const float r = radius * unit_;
    brush_.Oval({c.x - r, c.y - r, 2 * r, 2 * r})
        .Draw(kLine, 2 * line_)
        .Fill({ink.Mix(0xffffff, 0.15f), ink, Shade::Out, {0.4f, 0.3f}});
  }

  void Body() {
    const size_t id = size_t(std::max(request_.id, 0));
    const Dress& dress = order_.kind == Monster ? kMonsters[id % std::size(kMonsters)]
                         : order_.kind == Npc   ? kNpcs[id % std::size(kNpcs)]
                                                : kRoles[id % std::size(kRoles)];
    const Joint left{13, 62, 0}, right{-13, 62, 0};
    // The farther arm is painted before the robe and the nearer one after the head.
    const bool left_first = Near(left) < Near(right);
    auto arm = [&](bool is_left) {
      const Joint shoulder = is_left ? left : right, hand = is_left ? pose_.left_hand : pose_.right_hand;
      // Halfway, then outwards, down and back, so that the arm bends. At rest the left middle {17,
      // 49, 1.5} becomes an elbow at {21, 47, -1.5}.
      const Joint elbow = (shoulder + hand) * 0.5f + Joint{is_left ? 4.f : -4.f, -2, -3};
      Ball(hand, 2.6f, dress.skin);
      Limb(elbow, hand + (elbow - hand) * 0.12f, 4.2f, 4.8f, dress.sleeve);
      Limb(shoulder, elbow, 3.6f, 4.2f, dress.sleeve);
    };
    const Ink boots = order_.kind == Monster ? dress.skin.Mix(0x000000, 0.3f) : Ink(0x3a2416);
    // The upper end follows its foot by 0.7, so the legs spread less at the top: a foot at x 9
    // hangs from x 6.3. The robe comes later and hides that end.
    for (Joint foot : {pose_.left_foot, pose_.right_foot})
      Limb(foot * 0.7f + Joint{0, 24, 0}, foot + Joint{0, 2, 2.5f}, 4, 3.2f, boots);
    // In a side view the cosine is about 0 and rounding may push it just below. The margin keeps
    // that view among those with a face.
    const bool from_behind = std::cos(turn_) < -0.1f;
    arm(left_first);
    if (!from_behind) Tail(dress);
    Robe(dress);
    // The two calls share the horns: those with Near below 0 go under the head here, the others
    // over it afterwards.
    if (order_.kind == Monster) Horns(dress, true);
    Head(dress, from_behind);
    if (from_behind) Tail(dress);
    if (order_.kind == Monster) Horns(dress, false);
    arm(!left_first);
  }

  void Robe(const Dress& dress) {
    const float slim = 0.82f + 0.18f * std::fabs(std::cos(turn_));
    const float high = order_.kind == Monster ? 20 : 5;  // monsters show their legs
    const Point neck = See({0, 68, 0}), waist = See({0, 42, 0});
    const Point left = See(pose_.left_foot), right = See(pose_.right_foot);
    const Point hem{(left.x + right.x) / 2, See({0, high, 0}).y};  // follows the feet
    const float top = 12 * slim * unit_, middle = 10 * slim * unit_;
    // Half the width of the hem, wide enough for the stride. Standing, seen from the front, it is
    // max(17, 9 + 9) = 18 units times 1 - 5 / 120, or 17.25. Running sideways with the feet 34
    // apart it grows to about 25.
    const float low =
        std::max(17 * slim * unit_, std::fabs(left.x - right.x) / 2 + 9 * unit_) * (1 - high / 120);
    cairo_t* cairo = brush_.Cairo();
    cairo_new_path(cairo);
    // One closed outline: over the shoulders, down one side to the hem, and back up the other.
    // Each piece starts where the last one ended, so they cannot be reordered.
    cairo_move_to(cairo, neck.x - top, neck.y + 4 * unit_);
    cairo_curve_to(cairo, neck.x - top * 0.5f, neck.y - 3 * unit_, neck.x + top * 0.5f, neck.y - 3 * unit_,
                   neck.x + top, neck.y + 4 * unit_);
    cairo_curve_to(cairo, waist.x + middle, waist.y - 6 * unit_, waist.x + middle, waist.y, waist.x + middle,
                   waist.y);
    cairo_line_to(cairo, hem.x + low, hem.y);
    cairo_curve_to(cairo, hem.x + low * 0.4f, hem.y + 5 * unit_, hem.x - low * 0.4f, hem.y + 5 * unit_,
                   hem.x - low, hem.y);
    cairo_line_to(cairo, waist.x - middle, waist.y);
    cairo_curve_to(cairo, waist.x - middle, waist.y, waist.x - middle, waist.y - 6 * unit_, neck.x - top,
                   neck.y + 4 * unit_);
    cairo_close_path(cairo);
    brush_.Own().Draw(kLine, 2 * line_).Fill({dress.robe, dress.robe.Mix(0x1a0d06, 0.58f)});
    if (std::cos(turn_) > 0.1f) {  // the collar and the fold
      const Point chest = See({0, 52, 9});
      brush_.Polygon({{neck.x - 4 * unit_, neck.y}, chest, {neck.x + 4 * unit_, neck.y}})
          .Fill(dress.sleeve.Mix(0xffffff, 0.35f));
      brush_.Line(See({0, 38, 9}), See({1, 8, 14})).Draw(kLine.Fade(0.35f), line_);
    }
    // Slightly wider than the waist and painted after the robe, to cover the bend where its upper
    // and lower halves meet.
    brush_.Box({waist.x - middle * 1.04f, waist.y - 2.4f * unit_, middle * 2.08f, 4.8f * unit_}, unit_);
    brush_.Draw(kLine, 1.4f * line_).Fill({dress.belt.Mix(0xffffff, 0.15f), dress.belt});
  }

  void Head(const Dress& dress, bool from_behind) {
    const Joint middle{0, 79, 1};
    const Point c = See(middle);
    const float r = 10.4f * unit_;
    const Rect box{c.x - r, c.y - r, 2 * r, 2 * r};
    brush_.Oval(box)
        .Draw(kLine, 2 * line_)
        .Fill({dress.skin.Mix(0xffffff, 0.15f), dress.skin.Mix(0x8a4a20, 0.15f)});
    if (from_behind) {
      // The same circle again, so hair replaces the skin but leaves the outer half of the outline.
      brush_.Oval(box).Fill({dress.hair.Mix(0xffffff, 0.14f), dress.hair});
    } else {
      for (float side : {-3.8f, 3.8f}) {
        const Joint eye = middle + Joint{side, -1.5f, 9.4f};
        // Drops an eye that has turned away. From the front both are at 10.4; in a side view one
        // is at 3.8 and stays, the other at -3.8 and goes.
        if (Near(eye) < 3) continue;
        const Point e = See(eye);
        brush_.Oval({e.x - 0.9f * unit_, e.y - 1.5f * unit_, 1.8f * unit_, 3 * unit_});
        brush_.Fill(order_.kind == Monster ? dress.jewel : Ink(0x1c0f08));
      }
      // Hair from the crown down to the side that looks away.
      const float shift = std::sin(turn_) * r;
      // Clips to the head until Leave, so the polygon may reach far outside. Both calls belong
      // together, or the bun would be cut off as well.
      brush_.Oval(box).Within();
      // From the front the sine is 0 and the hairline crosses the forehead. In a side view it is
      // 1, and the left edge drops to 2 * r below the centre to cover the back of the head.
      brush_.Polygon({{c.x - 2 * r, c.y - 2 * r},
                      {c.x + 2 * r, c.y - 2 * r},
                      {c.x + r - std::min(0.f, shift), c.y - 0.35f * r},
                      {c.x + shift * 0.5f, c.y - 0.5f * r},
                      {c.x - r * 0.82f + shift * 0.75f, c.y + (0.1f + 0.5f * std::sin(turn_)) * r},
                      {c.x - r * 0.9f + shift * 0.6f, c.y + 2 * r * std::sin(turn_)},
                      {c.x - 2 * r, c.y + 2 * r * std::sin(turn_)}});
      brush_.Fill({dress.hair.Mix(0xffffff, 0.14f), dress.hair}).Leave();
    }
    if (order_.kind == Monster) return;
    Ball({0, 91.5f, -1}, 3.6f, dress.hair);
    const Point top = See({0, 94, 0});
    if (order_.kind == Role) {
      brush_.Polygon({{top.x - 3 * unit_, top.y + unit_},
                      {top.x, top.y - 6.5f * unit_},
                      {top.x + 3 * unit_, top.y + unit_}});
      brush_.Draw(kLine, 1.2f * line_).Fill({0xfff0b0, dress.jewel});
    } else {
      brush_.Line({top.x - 6 * unit_, top.y + 2 * unit_}, {top.x + 6 * unit_, top.y + unit_})
          .Draw(dress.jewel, unit_);
    }
  }

  void Tail(const Dress& dress) {
    // The lower end trails with the lean: 12 behind at rest, 17.4 in a run.
    if (order_.kind != Monster) Limb({0, 82, -9}, {0, 54, -12 - pose_.lean * 0.6f}, 4.2f, 1.8f, dress.hair);
  }

  void Horns(const Dress& dress, bool behind) {
    for (float side : {-1.f, 1.f}) {
      const Joint root{side * 6, 87, 0};
      if ((Near(root) < 0) == behind)
        Limb(root, root + Joint{side * 6, 11, -2}, 2.2f, 0.5f, dress.skin.Mix(0xffffff, 0.5f));
    }
  }

  void Sword() {
    const Joint hand = pose_.right_hand, tip = hand + pose_.blade * 44, guard = hand + pose_.blade * 5;
    const Point a = See(guard), b = See(tip), along = b - a;
    // The minimum avoids a division by zero when the blade points straight at the viewer and has
    // no length in the picture.
    const float length = std::max(along.Length(), 0.01f), wide = 1.7f * unit_;
    const Point side{-along.y / length * wide, along.x / length * wide};
    const Ink glow[] = {0x9fd8ff, 0xffca3b, 0xff7a4a, 0xc890ff};
    brush_.Polygon({a + side, a + along * 0.88f + side, b, a + along * 0.88f - side, a - side});
    if (request_.id > 0) brush_.Drop(glow[request_.id % 4].Fade(0.6f), 5);
    brush_.Draw(0x27323a, 1.6f * line_).Fill({0xf4fbff, 0xa8c4d2});
    brush_.Line(a + side * 2.6f, a - side * 2.6f).Draw(kLine, 3.4f * line_).Draw(0xcfa860, 2 * line_);
    brush_.Line(See(hand + pose_.blade * -4), a).Draw(kLine, 3 * line_).Draw(0x6b1f18, 1.8f * line_);
    if (request_.action == Action::Attack &&
        (request_.frame == 4 || request_.frame == 5)) {  // the way of the blade
      const Point c = See({-8, 56, 6}), e = See(tip);
      const float r = (e - c).Length();
      cairo_t* cairo = brush_.Cairo();
      cairo_new_path(cairo);
      // The trail reaches 1.9 radians back from the tip, on the side it came from. cairo_arc runs
      // towards growing angles, so the smaller one must come first, or it would draw the rest of
      // the circle.
      const double angle = std::atan2(e.y - c.y, e.x - c.x), back = std::sin(turn_) >= 0 ? -1.9 : 1.9;
      cairo_arc(cairo, c.x, c.y, r, std::min(angle, angle + back), std::max(angle, angle + back));
      brush_.Own().Draw({0xdff2ff, 0.25f}, 5 * unit_).Draw({0xffffff, 0.55f}, 1.4f * unit_);
    }
  }

  void PaintWings() {
    const Ink inks[] = {0xffca3b, 0x8fe0ff, 0xff7a9a, 0xb8ff8a};
    const Ink ink = inks[size_t(std::max(request_.id, 0)) % 4];
    // Between 0.7 and 1, over a cycle of eight frames.
    const float flap = 0.85f + 0.15f * std::sin(float(request_.frame) * kPi / 4);
    for (float side : {-1.f, 1.f})
      for (int i = 5; i >= 0; --i) {  // feathers
        // Counting down puts the longest feather, 46 units, on top of the shorter ones, which go
        // down to 23.5.
        const float angle = (0.15f + 0.2f * float(i)) * flap, length = 46 - 4.5f * float(i);
        const Joint root{side * 4, 58, -8}, tip = root + Joint{side * std::cos(angle - 0.5f) * length,
                                                               -std::sin(angle - 0.5f) * length + 6, -10};
        const Point a = See(root), b = See(tip), m = (a + b) * 0.5f;
        const Point across = Point{-(b.y - a.y), b.x - a.x} * 0.16f;
        brush_.Polygon({a, m + across, b, m - across});
        if (i == 0) brush_.Drop(ink.Fade(0.5f), 8);
        brush_.Draw(ink.Mix(0x2b1a0c, 0.6f), line_)
            .Fill({Ink(0xffffff, 0.9f).Mix(ink, 0.3f), ink.Fade(0.75f)});
      }
  }

  // A horse, or a smaller beast at the heels of its master.
  void Beast() {
    const Ink inks[] = {0x8a5a34, 0x3c3630, 0xd8d0c4, 0x7a2f26, 0x4a6a86};
    const Ink ink = inks[size_t(std::max(request_.id, 0)) % 5], mane = ink.Mix(0x120a06, 0.6f);
    const float size = order_.kind == Pet ? 0.62f : 1;
    auto at = [&](float x, float y, float z) { return Joint{x * size, y * size, z * size}; };
    // Half the distance between the feet of the pose, so the legs keep pace with a rider in the
    // same frame: 11 in frame 2 of a walk.
    const float step = (pose_.left_foot.z - pose_.right_foot.z) * 0.5f;
    struct Part {
      Joint from, to;
      float thick, thin;
      Ink ink;
    };
    std::vector<Part> parts;
    // The product of side and end moves diagonal pairs of legs together.
    for (float side : {-1.f, 1.f})
      for (float end : {-1.f, 1.f})
        parts.push_back({at(side * 6, 30, end * 20), at(side * 6, 2, end * 20 + side * end * step), 4.4f,
                         2.6f, ink.Mix(0x000000, 0.15f)});
    parts.push_back({at(0, 36, -22), at(0, 38, 22), 11, 10.5f, ink});
    parts.push_back({at(0, 40, 24), at(0, 62, 36), 7, 5, ink});
    parts.push_back({at(0, 62, 34), at(0, 56, 50), 5, 3.4f, ink});
    parts.push_back({at(0, 64, 28), at(0, 44, 20), 3, 2.4f, mane});
    parts.push_back({at(0, 40, -30), at(0, 16, -38), 3, 1.4f, mane});
    for (float side : {-1.f, 1.f})
      parts.push_back({at(side * 3, 65, 35), at(side * 4, 72, 34), 1.8f, 0.4f, ink});
    // The sum of both ends orders parts by their middle. The sort is stable, so parts at equal
    // depth stay in the order of the list.
    std::stable_sort(parts.begin(), parts.end(),
                     [&](const Part& a, const Part& b) { return Near(a.from + a.to) < Near(b.from + b.to); });
    for (const Part& part : parts) Limb(part.from, part.to, part.thick * size, part.thin * size, part.ink);
  }

  const Order& order_;
  const Request& request_;
  Brush brush_;
  const float unit_;
  const Point feet_;
  const Pose pose_;
  float turn_;
  // Reads unit_, which must stay declared above it to be set first. At a height of 100 the outline
  // would be 0.66, so the minimum of 0.7 applies.
  const float line_ = std::max(0.7f, unit_ * 0.75f);
};

}  // namespace

Image PaintFigure(const Order& order) {
  const Request request(order.name);
  // The figure refers to request, which lives until the picture is returned.
  return Figure(order, request).Paint();
}

}  // namespace Painters
