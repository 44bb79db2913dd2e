// Players, monsters and those who stand in towns.
#include "engine/art/figure.h"

namespace Painters {

namespace {

struct Dress {
  Ink robe, sleeve, belt, hair, skin, jewel;
};
const Dress kRoles[] = {{0xd9b36a, 0xa8763a, 0x6b1f18, 0x241712, 0xe8c39a, 0xffca3b},
                        {0x3c6a86, 0xa8763a, 0x6b1f18, 0x241712, 0xe8c39a, 0xffca3b},
                        {0x7a4a86, 0x56336a, 0xc9974a, 0x20141c, 0xf0cfaa, 0xffb0e0},
                        {0xc4ccd4, 0x6f8499, 0x2f4a6b, 0x1a1a20, 0xf0cfaa, 0x8fe0ff}};
const Dress kMonsters[] = {{0x5a1e18, 0x9a4a34, 0x241210, 0x1a0f0c, 0xa85a40, 0xffd23a},
                           {0x3a3020, 0x6a7a44, 0x1e2414, 0x10160c, 0x7a8a50, 0xff6a2a},
                           {0x30243e, 0x6a5484, 0x1c1428, 0x120c1a, 0x806a9c, 0xffb03a},
                           {0x28343c, 0x5a7684, 0x141c22, 0x0c1216, 0x6a8896, 0xff4a3a}};
const Dress kNpcs[] = {{0x4f7a52, 0x3a5c3e, 0x8a6a34, 0x2a2018, 0xe8c39a, 0xe5c685},
                       {0x8a6a44, 0x6b5030, 0x3a2a18, 0xb8b2a8, 0xe8c39a, 0xe5c685},
                       {0x86505a, 0x683c46, 0xc9a86a, 0x241712, 0xf0cfaa, 0xffd0d8}};

class Person {
 public:
  Person(Figure& figure, int kind)
      : f_(figure),
        wild_(kind == Monster),
        town_(kind == Npc),
        woman_(kind == Role && figure.GetId() % 2),
        dress_(wild_   ? kMonsters[figure.GetId() % std::size(kMonsters)]
               : town_ ? kNpcs[figure.GetId() % std::size(kNpcs)]
                       : kRoles[figure.GetId() / 2 % std::size(kRoles)]) {}

  void Paint() {
    const bool left_behind = f_.Near({1, 0, 0}) < 0, back = f_.Ahead() < -0.1f;
    const Pose& pose = f_.GetPose();
    const Ink boots = wild_ ? dress_.skin.Mix(0x000000, 0.3f) : Ink(0x3a2416);
    for (Joint foot : {pose.left_foot, pose.right_foot})
      f_.Draw({{foot * 0.7f + Joint{0, 24, 0}, foot + Joint{0, 3, 0}, 4, 2.8f, boots},
               {foot + Joint{0, 2.4f, 0}, foot + Joint{0, 2, 5}, 2.6f, 2.2f, boots}});
    Arm(left_behind);
    if (!back) Tail();
    Robe();
    Head();
    if (back) Tail();
    Arm(!left_behind);
  }

 private:
  void Arm(bool left) {
    const float side = left ? 1 : -1, wide = wild_ ? 4.6f : 3.8f;
    const Joint shoulder{13 * side, 62, 0}, hand = left ? f_.GetPose().left_hand : f_.GetPose().right_hand;
    const Joint elbow = (shoulder + hand) * 0.5f + Joint{4 * side, -1, -3},
                cuff = hand + (elbow - hand) * 0.3f;
    f_.Ball(hand, 3, dress_.skin);
    f_.Draw({{shoulder, elbow, wide, wide, dress_.sleeve},
             {elbow, cuff, wide, wild_ ? 3.4f : 4.8f, dress_.sleeve}});
    if (!wild_) return;
    for (float claw : {-2.f, 0.f, 2.f})
      f_.Draw({{hand + Joint{claw, -2, 1}, hand + Joint{claw * 1.4f, -6, 3}, 0.9f, 0.3f, 0xf4ead0}});
    f_.Draw({{shoulder + Joint{2 * side, 1, 0}, shoulder + Joint{8 * side, 9, 0}, 3, 0.5f, 0xd8ccb0}});
  }

  void Robe() {
    const Pose& pose = f_.GetPose();
    const float u = f_.unit, slim = 0.82f + 0.18f * std::fabs(f_.Ahead());
    const float high = wild_ ? 20 : 5 + std::fabs(pose.left_foot.z) * 0.3f;
    const Point neck = f_.See({0, 68, 0}), waist = f_.See({0, 42, 0});
    const Point left = f_.See(pose.left_foot), right = f_.See(pose.right_foot);
    const Point hem{(left.x + right.x) / 2, f_.See({0, high, 0}).y};  // follows the feet
    const float top = 12.5f * slim * u, middle = 9.5f * slim * u;
    const float low = std::max(17 * slim * u, std::fabs(left.x - right.x) / 2 + 9 * u) * (1 - high / 120);

    std::vector<Point> edge{{neck.x - top, neck.y + 4 * u},
                            {neck.x, neck.y - u},
                            {neck.x + top, neck.y + 4 * u},
                            {waist.x + middle, waist.y},
                            {waist.x + middle, waist.y},
                            {hem.x + low, hem.y},
                            {hem.x + low, hem.y}};
    for (int i = 1; i < 8; ++i) {  // torn where nobody mends it
      const float share = float(i) / 4 - 1;
      edge.push_back(
          {hem.x - low * share, hem.y + 4 * u * (1 - share * share) - (wild_ && i % 2 ? 6 * u : 0)});
    }
    edge.insert(edge.end(), {{hem.x - low, hem.y},
                             {hem.x - low, hem.y},
                             {waist.x - middle, waist.y},
                             {waist.x - middle, waist.y}});
    Brush& brush = f_.brush;
    brush.Smooth(edge)
        .Draw(kFigureLine, 2 * f_.line)
        .Fill({dress_.robe.Mix(0xffffff, 0.08f), dress_.robe.Mix(0x1a0d06, 0.6f)});
    brush.Within();
    if (!wild_)
      brush.Line({hem.x - low, hem.y + u}, {hem.x + low, hem.y + u}).Draw(dress_.belt.Fade(0.6f), 3 * u);
    if (f_.Ahead() > 0.1f) {  // where the robe closes
      const Point chest = f_.See({0, 50, 10}), knot = f_.See({0, 40, 10}), fold = f_.See({2, 6, 15});
      brush.Polygon({{neck.x - 5 * u, neck.y - u}, chest, {neck.x + 5 * u, neck.y - u}})
          .Fill(wild_ ? dress_.skin : Ink(0xf4ead0));
      brush.Line({neck.x - 5.5f * u, neck.y}, chest).Draw(dress_.belt, 1.6f * u);
      brush.Line({neck.x + 5.5f * u, neck.y}, knot).Draw(dress_.belt, 1.6f * u);
      brush.Line(knot, fold).Draw(kFigureLine.Fade(0.35f), f_.line);
    }
    brush.Leave();
    brush.Box({waist.x - middle * 1.06f, waist.y - 2.6f * u, middle * 2.12f, 5.2f * u}, u);
    brush.Draw(kFigureLine, 1.6f * f_.line).Fill({dress_.belt.Mix(0xffffff, 0.2f), dress_.belt});
  }

  void Head() {
    const Joint middle{0, 79, 1};
    const Point c = f_.See(middle);
    const float u = f_.unit, r = 10.4f * u;
    Brush& brush = f_.brush;
    if (wild_) {
      Mane(c, r);
      Horns(true);
    }
    if (woman_)
      for (float side : {-1.f, 1.f})
        f_.Draw({{{side * 8, 82, -1}, {side * 10.5f, 70, 1}, 4.6f, 4, dress_.hair},
                 {{side * 10.5f, 70, 1}, {side * 9, 52, 6}, 4, 1.4f, dress_.hair}});
    const Rect round{c.x - r, c.y - r, 2 * r, 2 * r};
    brush.Oval(round).Draw(kFigureLine, 2 * f_.line).Fill({dress_.hair.Mix(0xffffff, 0.18f), dress_.hair});
    if (f_.Ahead() > -0.1f) {
      const Point face{c.x + f_.Aside() * r * 0.62f, c.y + r * 0.3f};
      const float width = r * (0.92f - 0.16f * std::fabs(f_.Aside()));
      brush.Within().Oval({face.x - width, face.y - r * 0.8f, 2 * width, 1.7f * r});
      brush.Fill({dress_.skin.Mix(0xffffff, 0.15f), dress_.skin.Mix(0x8a4a20, 0.18f)}).Leave();
      for (float side : {-1.f, 1.f}) Eye(middle + Joint{3.9f * side, -1.8f, 9.2f}, side);
      if (wild_)
        Fangs(f_.See({0, 73, 10}));
      else if (u > 1.6f)
        brush.Line(f_.See({-1.6f, 72.4f, 10}), f_.See({1.6f, 72.4f, 10})).Draw(0x9a4a34, 0.8f * u);
    }
    if (wild_) return Horns(false);
    f_.Ball({0, 91.5f, -1}, 3.6f, dress_.hair);
    const Point top = f_.See({0, 94, 0});
    if (woman_) {  // flowers
      for (Joint petal : {Joint{6, 89, 3}, Joint{9, 87, 2}, Joint{8, 84, 4}}) f_.Ball(petal, 2.2f, 0xff9ab0);
    } else if (town_) {
      brush.Line({top.x - 6 * u, top.y + 2 * u}, {top.x + 6 * u, top.y + u}).Draw(dress_.jewel, u);
    } else {
      brush.Polygon({{top.x - 3 * u, top.y + u}, {top.x, top.y - 6.5f * u}, {top.x + 3 * u, top.y + u}});
      brush.Draw(kFigureLine, 1.2f * f_.line).Fill({0xfff0b0, dress_.jewel});
    }
  }

  void Eye(Joint at, float side) {
    if (f_.Near(at) < 3) return;
    const float u = f_.unit;
    const Point e = f_.See(at);
    if (wild_) {  // slanted, and it glows
      f_.brush.Polygon({{e.x - side * 1.6f * u, e.y + 0.9f * u},
                        {e.x + side * 2.4f * u, e.y - 1.8f * u},
                        {e.x + side * 1.6f * u, e.y + 1.4f * u}});
      f_.brush.Drop(dress_.jewel.Fade(0.8f), 3 * u).Fill(dress_.jewel);
      return;
    }
    f_.brush.Oval({e.x - 0.95f * u, e.y - 1.6f * u, 1.9f * u, 3.2f * u}).Fill(0x1c0f08);
    if (u > 1.6f)
      f_.brush.Line({e.x - 2 * u, e.y - 3.6f * u}, {e.x + 2 * u, e.y - 3.8f * u}).Draw(dress_.hair, 0.8f * u);
  }

  void Fangs(Point at) {
    const float u = f_.unit;
    f_.brush
        .Polygon({{at.x - 3 * u, at.y - u},
                  {at.x + 3 * u, at.y - u},
                  {at.x + 2 * u, at.y + 2 * u},
                  {at.x - 2 * u, at.y + 2 * u}})
        .Fill(0x1a0806);
    for (float side : {-1.8f, 1.8f})
      f_.brush
          .Polygon({{at.x + (side - 0.8f) * u, at.y - u},
                    {at.x + side * u, at.y + 2 * u},
                    {at.x + (side + 0.8f) * u, at.y - u}})
          .Fill(0xfff4e0);
  }

  void Mane(Point c, float r) {
    std::vector<Point> spikes;
    for (int i = 0; i < 18; ++i) {
      const float angle = float(i) * kPi / 9, reach = r * (i % 2 ? 1.05f : 1.42f);
      spikes.push_back({c.x + std::sin(angle) * reach, c.y - std::cos(angle) * reach + r * 0.1f});
    }
    f_.brush.Polygon(spikes)
        .Draw(kFigureLine, 2 * f_.line)
        .Fill({dress_.hair.Mix(0xffffff, 0.2f), dress_.hair});
  }

  void Horns(bool behind) {
    for (float side : {-1.f, 1.f}) {
      const Joint root{side * 6, 86, 0}, bend = root + Joint{side * 6, 5, 0};
      if ((f_.Near(root) < 0) == behind)
        f_.Draw({{root, bend, 2.4f, 1.8f, 0xd8ccb0},
                 {bend, bend + Joint{side * 1.5f, 9, -1}, 1.8f, 0.4f, 0xd8ccb0}});
    }
  }

  void Tail() {
    if (!wild_) f_.Draw({{{0, 84, -9}, {0, 54, -12 - f_.GetPose().lean * 0.6f}, 4.4f, 1.6f, dress_.hair}});
  }

  Figure& f_;
  const bool wild_, town_, woman_;
  const Dress& dress_;
};

}  // namespace

// Players of these numbers are drawn with what they ride.
static bool Rides(int id) { return (id >= 90040 && id < 90130) || (id >= 99000 && id < 99040); }

Image PaintPerson(const Order& order) {
  constexpr float kSaddle = 28;
  Figure figure(order);
  const bool rides = order.kind == Role && Rides(figure.GetId());
  if (rides) figure.Lift(kSaddle);
  Person(figure, order.kind).Paint();
  if (rides) {
    figure.Lift(-kSaddle);
    DrawBeast(figure, Mount);
  }
  return figure.Take();
}

}  // namespace Painters
