// What people in the scene carry and ride, and what they fight.
#include <cairo.h>

#include "engine/art/hero.h"

namespace Painters {

namespace {

const Ink kGlows[] = {0x9fd8ff, 0xffca3b, 0xff7a4a, 0xc890ff};

// The trail of what the hand swings: nothing where the swing began, white where the blade is now.
void DrawTrail(Figure& f, Joint hand, Joint way, Ink ink) {
  constexpr int kSteps = 14;
  const float reach = 47, sweep = 2.5f, flat = std::max(std::hypot(way.x, way.z), 0.1f);
  std::vector<Point> edge, inner;
  for (int i = 0; i <= kSteps; ++i) {
    const float share = float(i) / kSteps, turn = sweep * share;
    const float up = way.y * std::cos(turn) + flat * std::sin(turn),
                out = flat * std::cos(turn) - way.y * std::sin(turn);
    const Joint to{way.x / flat * out, up, way.z / flat * out};
    edge.push_back(f.See(hand + to * reach));
    inner.insert(inner.begin(), f.See(hand + to * (reach * (0.5f + 0.47f * share))));
  }
  const bool runs_right = edge.back().x > edge[0].x;
  edge.insert(edge.end(), inner.begin(), inner.end());
  Shade shade{{0xffffff, 0.95f}, ink.Fade(0.75f), 0.3f, ink.Fade(0), Shade::Right};
  if (!runs_right) shade = {ink.Fade(0), ink.Fade(0.75f), 0.7f, {0xffffff, 0.95f}, Shade::Right};
  f.brush.Polygon(edge).Fill(shade);
}

void DrawSword(Figure& f, Joint hand, Joint way) {
  Brush& brush = f.brush;
  const float u = f.unit;
  const Point tip = f.See(hand + way * 46), guard = f.See(hand + way * 4), neck = f.See(hand + way * 39);
  const Point along = tip - f.See(hand),
              side = Point{-along.y, along.x} * (u / std::max(along.Length(), 0.01f));
  brush.Polygon({guard + side * 2.7f, neck + side * 3.3f, tip, neck - side * 3.3f, guard - side * 2.7f});
  brush.Draw(0x1c2630, 2 * f.line).Fill(0x8fb0c4);
  brush.Polygon({guard + side * 2.7f, neck + side * 3.3f, tip, guard}).Fill(0xf4fbff);
  brush.Line(f.See(hand - way * 7), guard).Draw(kFigureLine, 4 * u).Draw(0x8e2318, 2.3f * u);
  brush.Line(guard + side * 6, guard - side * 6).Draw(kFigureLine, 4.6f * u).Draw(0xf0c65a, 2.7f * u);
}

// A moon of gold holds a drop of light.
void DrawStaff(Figure& f, Joint hand, Joint way) {
  Brush& brush = f.brush;
  const Point top = f.See(hand + way * 43);
  const float r = 8;
  f.Round(top, r * 2.3f).Fill({{0xd8ecff, 0.7f}, {0x5aa8ff, 0.35f}, 0.35f, {0x5aa8ff, 0}, Shade::Glow});
  const float x = r * 1.3f * f.unit;
  brush.Path("M80 24 C60 0 14 4 6 42 C0 78 34 104 66 92 C40 88 26 70 30 48 C34 30 54 20 80 24 Z", {100, 100},
             {top.x - x, top.y - x, 2 * x, 2 * x});
  brush.Draw(kFigureLine, 1.6f * f.line).Fill(Lit(0xf0c65a));
  f.Round(top, r * 0.52f)
      .Draw(0x14304e, f.line)
      .Fill({0xffffff, 0xa8e0ff, 0.5f, 0x2f7ae0, Shade::Out, {0.4f, 0.35f}});
}

void DrawFan(Figure& f, Joint hand, Joint way) {
  Brush& brush = f.brush;
  const Point at = f.See(hand), to = f.See(hand + way * 10);
  const float turn = std::atan2(to.y - at.y, to.x - at.x) * 180 / kPi, u = f.unit;
  for (int i = -3; i <= 3; ++i) {
    brush.Enter().Turn(turn + float(i) * 19, at);
    auto p = [&](float x, float y) { return Point{at.x + x * u, at.y + y * u}; };
    brush.Bend({at, p(9, -4.4f), p(23, -3), p(28, 0), p(23, 3), p(9, 4.4f), at})
        .Draw(kFigureLine, 1.8f * f.line);
    brush.Fill({0xd8c8a8, 0xfffaf0, 0.55f, 0xffffff, Shade::Right});
    brush.Bend({p(18.5f, -3.4f), p(21, -3.2f), p(23, -3), p(28, 0), p(23, 3), p(21, 3.2f), p(18.5f, 3.4f)})
        .Fill(0x2f9a7a);
    brush.Leave();
  }
  f.Round(at, 2.6f).Draw(kFigureLine, f.line).Fill(Lit(0xf0c65a));
}

}  // namespace

Image PaintWeapon(const Order& order) {
  Figure f(order);
  const int id = std::max(f.GetId(), 1);
  const Craft craft = Craft((id - 1) % 3);  // the first three are those that the classes begin with
  f.SetCraft(craft);
  const Joint hand = f.GetPose().right_hand, way = f.GetPose().blade;
  if (id > 3) {  // better ones shine
    const Ink ink = kGlows[(id / 24 + id) % 4];
    f.At(0, [&, ink] {
      const Point middle = f.See(hand + way * 26);
      f.Round(middle, 26).Fill({ink.Fade(0.4f), ink.Fade(0), Shade::Glow});
    });
  }
  if (f.IsStriking() && craft != Craft::Staff)
    f.At(1, [&] { DrawTrail(f, hand, way, craft == Craft::Sword ? 0xffe9a8 : 0xc8ffe8); });
  if (craft == Craft::Staff) f.Limb(2, {{hand + way * -42, 1.5f, hand + way * 36, 1.7f, Lit(0x7a4a26)}});
  f.At(3, [&] {
    (craft == Craft::Sword ? DrawSword : craft == Craft::Staff ? DrawStaff : DrawFan)(f, hand, way);
  });
  if (craft == Craft::Staff && f.GetAction() == Action::Attack)  // what the other hand throws
    f.At(4, [&] {
      f.Round(f.See(f.GetPose().left_hand + Joint{0, 4, 6}), 11)
          .Fill({{0xffffff, 0.9f}, {0x6fb4ff, 0.5f}, 0.35f, {0x6fb4ff, 0}, Shade::Glow});
    });
  return f.Take();
}

Image PaintWings(const Order& order) {
  Figure f(order);
  const Ink ink = kGlows[f.GetId() % 4];
  const float flap = 0.85f + 0.15f * std::sin(f.GetFrame() * kPi / 4);
  for (float side : {-1.f, 1.f})
    for (int i = 7; i >= 0; --i) {  // feathers, the long ones above
      const float angle = (0.95f - 0.21f * float(i)) * flap, length = 50 - 3.6f * float(i);
      const Joint root{side * 4, 60 - float(i), -8};
      const Point a = f.See(root),
                  b = f.See(root + Joint{side * std::cos(angle) * length, std::sin(angle) * length, -10});
      const Point out = (b - a) * 0.2f, up{(b.y - a.y) * 0.13f * side, -(b.x - a.x) * 0.13f * side};
      f.brush.Smooth({a, a, a + out * 2 + up, a + out * 4 + up * 0.9f, b, b, a + out * 3.6f - up * 0.5f,
                      a + out * 1.6f - up * 0.6f});
      if (i == 0) f.brush.Drop(ink.Fade(0.55f), 8);
      f.brush.Draw(ink.Mix(0x1a1208, 0.55f), f.line * 0.8f)
          .Fill({Ink(0xffffff, 0.95f).Mix(ink, 0.15f), ink.Mix(0x000000, 0.1f)});
    }
  return f.Take();
}

Image PaintHorse(const Order& order) {
  Figure figure(order);
  DrawHorse(figure, figure.GetId());
  return figure.Take();
}

// With a saddle and a cloth under it.
void DrawHorse(Figure& f, int mount) {
  const MountLook& look = MountOf(mount);
  const Shade coat = Lit(look.coat), mane = Lit(look.mane.Mix(look.coat, 0.25f)), hoof = Lit(0x3a2a20),
              cloth = Lit(0x8e2318);
  const float stride = f.GetPose().left_foot.z * 0.6f;
  for (float side : {1.f, -1.f})
    for (float end : {-1.f, 1.f}) {
      const float z = end * 23, step = side * end * stride, high = std::max(0.f, step) * 0.4f;
      const Joint knee{8 * side, 24, z + 3 + step * 0.5f}, ankle{8 * side, 6 + high, z + 1 + step};
      f.Limb(-20 + f.Near({side, 0, 0}) * 10, {{{7 * side, 44, z}, 7, knee, 3.8f, coat},
                                               {knee, 3.6f, ankle, 2.7f, coat},
                                               {ankle, 3, ankle + Joint{0, -4, 2}, 4, hoof}});
    }
  f.Limb(f.Ahead() > 0 ? -9 : 9,
         {{{0, 56, -32}, 4, {0, 46, -45}, 5.4f, mane}, {{0, 46, -45}, 5.4f, {0, 20, -48}, 1, mane}});
  f.Limb(0, {{{0, 49, -22}, 14.5f, {0, 48, 2}, 13, coat},
             {{0, 48, 2}, 13, {0, 50, 22}, 13.5f, coat},
             {{0, 54, 26}, 11, {0, 80, 42}, 7, coat}});
  f.Limb(0.1f, {{{0, 53, -9}, 12.4f, {0, 53, 5}, 12, cloth}});
  f.Limb(0.2f, {{{0, 63, -9}, 5, {0, 62, 4}, 4.4f, Lit(0x6a3a1e)}});
  const float head = f.Ahead() > -0.2f ? 2 : -1;
  f.Limb(1, {{{0, 88, 36}, 3, {0, 74, 27}, 5, mane}, {{0, 74, 27}, 5, {0, 62, 19}, 3, mane}});
  f.Limb(head, {{{0, 83, 43}, 7.2f, {0, 70, 59}, 4.4f, coat}});
  for (float side : {1.f, -1.f}) {
    f.Limb(head + 0.1f, {{{3.5f * side, 89, 40}, 2.6f, {4.5f * side, 97, 40}, 0.5f, coat}});
    const Joint eye{6 * side, 81, 50};
    if (f.Near(eye) > 3) f.At(head + 0.2f, [&f, eye] { f.Round(f.See(eye), 1.3f, 1.7f).Fill(0x140a06); });
  }
}

// A wolf that walks upright: bent back, long arms, a mane and a tail of fire.
void DrawMonster(Figure& f) {
  struct Look {
    Ink fur, dark, fire, eye;
  };
  const Look looks[] = {{0x8f3322, 0x4e1a18, 0xff8a2a, 0xffe25a},
                        {0x5f7a34, 0x2c3a18, 0x9adf4a, 0xffd23a},
                        {0x5c3a68, 0x2b1a34, 0xff4a2a, 0xffd23a},
                        {0x3f6a86, 0x1a2c3c, 0x6ad8ff, 0xfff0a0}};
  const Look& look = looks[f.GetId() % 4];
  const bool horned = f.GetId() % 4 >= 2, front = f.Ahead() > -0.2f;
  const Pose& pose = f.GetPose();
  const Shade fur = Lit(look.fur), dark = Lit(look.dark), belly = Lit(look.fur.Mix(0xf0c090, 0.38f));
  const Shade flame{0xffe27a, look.fire, 0.45f, look.fire.Mix(0x7a1010, 0.7f)};
  const float raise =
      f.GetAction() == Action::Attack ? std::clamp((pose.right_hand.y - 46) / 30, 0.f, 1.f) : pose.fall;
  for (float s : {1.f, -1.f}) {
    const float z = (s > 0 ? pose.left_foot : pose.right_foot).z,
                up = (s > 0 ? pose.left_foot : pose.right_foot).y;
    f.Limb(-30 + f.Near({s * 9, 0, z}) * 0.3f,
           {{{7 * s, 34, -5}, 7, {11 * s, 21 + up, 8 + z}, 5, fur},
            {{11 * s, 21 + up, 8 + z}, 4.2f, {11 * s, 8 + up, -2 + z}, 3, fur},
            {{11 * s, 8 + up, -2 + z}, 3, {11 * s, 3 + up, 8 + z}, 3.6f, dark}});
  }
  f.Limb(f.Ahead() > 0 ? -20 : 20,
         {{{0, 36, -11}, 4, {3, 38, -28}, 6, flame}, {{3, 38, -28}, 6, {5, 56, -38}, 0.6f, flame}});
  f.Limb(0, {{{0, 38, -6}, 9.5f, {0, 57, 5}, 15, fur}});
  f.Limb(1, {{{0, 41, 1}, 6, {0, 55, 13}, 9, belly}});
  f.Limb(f.Ahead() > 0 ? -4 : 9, {{{0, 66, -2}, 8, {0, 88, -22}, 0.5f, flame},
                                  {{6, 64, -4}, 8, {13, 82, -20}, 0.5f, flame},
                                  {{-6, 64, -4}, 8, {-13, 82, -20}, 0.5f, flame},
                                  {{0, 56, -9}, 8, {0, 68, -30}, 0.5f, flame},
                                  {{8, 70, 4}, 8, {19, 84, -8}, 0.5f, flame},
                                  {{-8, 70, 4}, 8, {-19, 84, -8}, 0.5f, flame}});
  for (float s : {1.f, -1.f}) {
    const float up = s < 0 ? raise : raise * 0.35f;
    const Joint shoulder{15 * s, 61, 6}, elbow = Joint{23 * s, 45, 8}.To({25 * s, 70, 14}, up);
    const Joint hand = Joint{19 * s, 31, 23}.To({20 * s, 84, 22}, up);
    const float depth = f.Near({s * 8, 0, 4}) + f.Near(hand) * 0.3f;
    f.Limb(depth, {{shoulder, 6.4f, elbow, 4.6f, fur}, {elbow, 4.6f, hand, 5.4f, dark}});
    for (float claw : {-3.6f, 0.f, 3.6f})
      f.Limb(depth + 0.1f, {{hand + Joint{claw * 0.6f, -1 + 3 * up, 3}, 1.5f,
                             hand + Joint{claw, -8 + 9 * up, 10}, 0.3f, Lit(0xf6ead0)}});
    if (!horned) continue;
    f.Limb(depth + 0.2f, {{shoulder + Joint{0, 2, 0}, 9, shoulder + Joint{4 * s, 5, 0}, 7, Lit(0x5a5660)}});
    f.Limb(depth + 0.3f,
           {{shoulder + Joint{3 * s, 9, 0}, 3, shoulder + Joint{9 * s, 24, -3}, 0.4f, Lit(0xf0c65a)}});
  }
  const float head = front ? 14 : 1;
  for (float s : {1.f, -1.f}) {
    f.Limb(head - 0.2f, {{{5.5f * s, 77, 14}, 3.6f, {9.5f * s, 92, 8}, 0.5f, fur}});
    if (horned)
      f.Limb(head - 0.1f, {{{5 * s, 80, 12}, 3, {15 * s, 89, 9}, 2.4f, Lit(0xeadcb8)},
                           {{15 * s, 89, 9}, 2.4f, {14 * s, 104, 14}, 0.4f, Lit(0xeadcb8)}});
  }
  f.Limb(head - 0.05f, {{{0, 60, 20}, 4, {0, 55, 32}, 2, dark}});
  f.Limb(head, {{{0, 69, 15}, 10, {0, 69, 19}, 9, fur},
                {{0, 66, 22}, 6, {0, 62, 36}, 3.4f, Lit(look.fur.Mix(0xf0c090, 0.25f))}});
  if (!front) return;
  f.At(head + 0.1f, [&f, eye = look.eye] {
    f.Round(f.See({0, 64, 38.5f}), 2.2f, 1.8f).Fill(0x160a08);
    const float u = f.unit;
    for (float s : {1.f, -1.f}) {
      if (f.Near({5 * s, 72, 24}) < 2) continue;
      const Point e = f.See({5 * s, 72, 24}), tooth = f.See({2.6f * s, 60, 31});
      f.Round(e, 6).Fill({eye.Fade(0.7f), eye.Fade(0.3f), 0.3f, eye.Fade(0), Shade::Glow});
      f.brush.Polygon(
          {f.See({2 * s, 69.5f, 27}), {e.x, e.y - 2 * u}, f.See({7 * s, 75, 22}), {e.x, e.y + 1.2f * u}});
      f.brush.Draw(kFigureLine, 0.6f * f.line).Fill(eye);
      f.brush.Polygon(
          {{tooth.x - 1.3f * u, tooth.y}, {tooth.x + 1.3f * u, tooth.y}, {tooth.x, tooth.y + 5 * u}});
      f.brush.Draw(kFigureLine, 0.5f * f.line).Fill(0xfff6e0);
    }
  });
}

}  // namespace Painters
