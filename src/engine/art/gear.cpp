// What people carry and ride: weapons, wings, mounts, and the beasts at their heels.
#include <cairo.h>

#include "engine/art/figure.h"

namespace Painters {

namespace {

const Ink kGlows[] = {0x9fd8ff, 0xffca3b, 0xff7a4a, 0xc890ff};

}  // namespace

Image PaintWeapon(const Order& order) {
  Figure f(order);
  Brush& brush = f.brush;
  const Joint hand = f.GetPose().right_hand, way = f.GetPose().blade;
  const Point a = f.See(hand + way * 5), b = f.See(hand + way * 50), along = b - a;
  const float length = std::max(along.Length(), 0.01f);
  const Point side{-along.y / length * 1.7f * f.unit, along.x / length * 1.7f * f.unit};
  brush.Polygon({a + side, a + along * 0.88f + side, b, a + along * 0.88f - side, a - side});
  brush.Drop(kGlows[f.GetId() % 4].Fade(0.6f), 5).Draw(0x27323a, 1.6f * f.line).Fill({0xf4fbff, 0xa8c4d2});
  brush.Line(a, a + along * 0.86f).Draw({0x5a7a8a, 0.6f}, 0.5f * f.line);
  brush.Line(a + side * 2.6f, a - side * 2.6f).Draw(kFigureLine, 3.4f * f.line).Draw(0xcfa860, 2 * f.line);
  brush.Line(f.See(hand - way * 4), a).Draw(kFigureLine, 3 * f.line).Draw(0x6b1f18, 1.8f * f.line);
  if (f.IsStriking()) {  // the way that the blade took
    const Point c = f.See({-8, 56, 6});
    const double angle = std::atan2(b.y - c.y, b.x - c.x), back = f.Aside() >= 0 ? -1.9 : 1.9;
    cairo_new_path(brush.Cairo());
    cairo_arc(brush.Cairo(), c.x, c.y, (b - c).Length(), std::min(angle, angle + back),
              std::max(angle, angle + back));
    brush.Own().Draw({0xdff2ff, 0.25f}, 5 * f.unit).Draw({0xffffff, 0.55f}, 1.4f * f.unit);
  }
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

Image PaintBeast(const Order& order) {
  Figure figure(order);
  DrawBeast(figure, order.kind);
  return figure.Take();
}

void DrawBeast(Figure& f, int kind) {
  const Ink inks[] = {0x8a5a34, 0x4a423a, 0xc8beb0, 0x7a3a2a, 0x4a6a86};
  const Ink ink = inks[f.GetId() % 5], mane = ink.Mix(0x120a06, 0.6f), far = ink.Mix(0x000000, 0.35f);
  const bool small = kind == Pet;
  const float size = small ? 0.62f : 1, step = (f.GetPose().left_foot.z - f.GetPose().right_foot.z) * 0.5f;
  auto part = [&](Joint from, Joint to, float thick, float thin, Ink shade) {
    return Figure::Part{from * size, to * size, thick * size, thin * size, shade};
  };
  auto legs = [&](float side, Ink shade) {
    std::vector<Figure::Part> parts;
    for (float end : {-1.f, 1.f}) {
      const Joint knee{side * 6, 17, end * 21 + side * end * step * 0.5f + 2},
          hoof{side * 6, 2, end * 21 + side * end * step};
      parts.push_back(part({side * 6, 32, end * 20}, knee, 5.4f, 3, shade));
      parts.push_back(part(knee, hoof, 3, 2.4f, shade));
    }
    return parts;
  };
  const float near_side = f.Near({1, 0, 0}) >= 0 ? 1 : -1;
  auto tail = part({0, 42, -30}, {0, small ? 52.f : 18.f, -42}, 3, 1.6f, small ? ink : mane);
  auto body = legs(near_side, ink);
  for (auto& p :
       {part({0, 37, -20}, {0, 38, 0}, 11, 10, ink), part({0, 38, 0}, {0, 39, 21}, 10, 11, ink),
        part({0, 42, 24}, {0, 63, 35}, 8, 5, ink), part({0, 64, 35}, {0, 57, 49}, 5.2f, 3.2f, ink),
        part({3, 66, 34}, {4, 73, 33}, 1.9f, 0.5f, ink), part({-3, 66, 34}, {-4, 73, 33}, 1.9f, 0.5f, ink)})
    body.push_back(p);
  f.Draw(legs(-near_side, far));
  const bool away = f.Ahead() < -0.1f;
  if (!away) f.Draw({tail});
  if (away) std::reverse(body.begin(), body.end());
  f.Draw(body);
  f.Draw({part({0, 68, 31}, {0, 46, 20}, 2.6f, 2, mane)});
  if (away) f.Draw({tail});
  for (float side : {-1.f, 1.f}) {
    const Joint eye = Joint{side * 4, 63, 41} * size;
    if (f.Near(eye) < -1 || away) continue;
    const Point e = f.See(eye);
    f.brush.Oval({e.x - f.unit, e.y - f.unit, 2 * f.unit, 2 * f.unit}).Fill(small ? 0xffd23a : 0x120a06);
  }
}

}  // namespace Painters
