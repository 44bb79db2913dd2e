// Paints weapons, wings and horses of figures in the scene.
#include "engine/art/hero.h"

namespace Painters {

namespace {

// Paints the things a figure carries, wears or rides, placed by the joints of its pose. Weapons
// and horses queue their pieces on the Figure with At and Limb, each with a depth, so the order of
// painting comes from those numbers and not from the order of calls. Wings go straight to the
// brush in the order of the loop. DrawHorse and DrawBlade add to a figure that the caller owns, so
// their depths share one scale. The craft must be set before the hand and blade are read, because
// it replaces the pose.
const Ink kGlows[] = {0x9fd8ff, 0xffca3b, 0xff7a4a, 0xc890ff};

// The trail of a swung weapon: transparent where the swing began, white at the blade.
void DrawTrail(Figure& f, Joint hand, Joint way, Ink ink) {
  constexpr int kSteps = 14;
  // Splits the blade into its upward and level parts, to turn it back over the head by up to 2.5
  // radians. The minimum keeps the divisions by flat valid for an upright blade.
  const float reach = 47, sweep = 2.5f, flat = std::max(std::hypot(way.x, way.z), 0.1f);
  std::vector<Point> edge, inner;
  for (int i = 0; i <= kSteps; ++i) {
    const float share = float(i) / kSteps, turn = sweep * share;
    const float up = way.y * std::cos(turn) + flat * std::sin(turn),
                out = flat * std::cos(turn) - way.y * std::sin(turn);
    const Joint to{way.x / flat * out, up, way.z / flat * out};
    edge.push_back(f.Project(hand + to * reach));
    // Added at the front, so the inner edge runs backwards and closes the outer one into a band.
    // It narrows from half the reach at the blade to 3% where the swing began.
    inner.insert(inner.begin(), f.Project(hand + to * (reach * (0.5f + 0.47f * share))));
  }
  // The last point is the start of the swing. If it lies to the right, the blade is on the left
  // and the white end must be there too; otherwise the gradient is reversed.
  const bool runs_right = edge.back().x > edge[0].x;
  edge.insert(edge.end(), inner.begin(), inner.end());
  Shade shade{{0xffffff, 0.95f}, ink.Fade(0.75f), 0.3f, ink.Fade(0), Shade::Right};
  if (!runs_right) shade = {ink.Fade(0), ink.Fade(0.75f), 0.7f, {0xffffff, 0.95f}, Shade::Right};
  f.brush.Polygon(edge).Fill(shade);
}

void DrawSword(Figure& f, Joint hand, Joint way) {
  Brush& brush = f.brush;
  const float u = f.unit;
  const Point tip = f.Project(hand + way * 46), guard = f.Project(hand + way * 4),
              neck = f.Project(hand + way * 39);
  // side is one unit long in the picture, across the blade. The minimum covers a blade that points
  // at the viewer.
  const Point along = tip - f.Project(hand),
              side = Point{-along.y, along.x} * (u / std::max(along.Length(), 0.01f));
  brush.Polygon({guard + side * 2.7f, neck + side * 3.3f, tip, neck - side * 3.3f, guard - side * 2.7f});
  brush.Draw(0x1c2630, 2 * f.line).Fill(0x8fb0c4);
  // Paints one half again in a lighter tone, which leaves a ridge from guard to tip.
  brush.Polygon({guard + side * 2.7f, neck + side * 3.3f, tip, guard}).Fill(0xf4fbff);
  brush.Line(f.Project(hand - way * 7), guard).Draw(kFigureLine, 4 * u).Draw(0x8e2318, 2.3f * u);
  brush.Line(guard + side * 6, guard - side * 6).Draw(kFigureLine, 4.6f * u).Draw(0xf0c65a, 2.7f * u);
}

// A golden crescent around a ball of light.
void DrawStaff(Figure& f, Joint hand, Joint way) {
  Brush& brush = f.brush;
  const Point top = f.Project(hand + way * 43);
  const float r = 8;
  f.Round(top, r * 2.3f).Fill({{0xd8ecff, 0.7f}, {0x5aa8ff, 0.35f}, 0.35f, {0x5aa8ff, 0}, Shade::Glow});
  // Round takes its radii in units, but the box of the path is in picture coordinates, hence the
  // factor.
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
  const Point at = f.Project(hand), to = f.Project(hand + way * 10);
  // Turn takes degrees. The fan opens along the weapon as it appears in the picture.
  const float turn = std::atan2(to.y - at.y, to.x - at.x) * 180 / kPi, u = f.unit;
  for (int i = -3; i <= 3; ++i) {
    // Seven leaves, 19 degrees apart, spread 57 to either side. Saving and restoring around each
    // one keeps the turns from adding up.
    brush.Save().Turn(turn + float(i) * 19, at);
    auto p = [&](float x, float y) { return Point{at.x + x * u, at.y + y * u}; };
    brush.Bend({at, p(9, -4.4f), p(23, -3), p(28, 0), p(23, 3), p(9, 4.4f), at})
        .Draw(kFigureLine, 1.8f * f.line);
    brush.Fill({0xd8c8a8, 0xfffaf0, 0.55f, 0xffffff, Shade::Right});
    brush.Bend({p(18.5f, -3.4f), p(21, -3.2f), p(23, -3), p(28, 0), p(23, 3), p(21, 3.2f), p(18.5f, 3.4f)})
        .Fill(0x2f9a7a);
    brush.Restore();
  }
  f.Round(at, 2.6f).Draw(kFigureLine, f.line).Fill(Lit(0xf0c65a));
}

// The weapon id of the pickaxe, for mining and digging.
constexpr int kPick = 20;
void DrawPick(Figure& f) {
  f.SetCraft(Craft::Sword);
  const Joint hand = f.GetPose().right_hand, way = f.GetPose().blade, top = hand + way * 34;
  // At right angles to the handle: the products -y * z and z * y cancel out.
  const Joint across{0, -way.z, way.y};
  const Shade steel = Lit(0x9fb0bc);
  f.Limb(2, {{hand - way * 9, 1.8f, top + way * 3, 2, Lit(0x8a5a34)}});
  // Both spikes go into one call, so a single outline surrounds them with no seam in the middle.
  f.Limb(3, {{top, 3.4f, top + across * 18 - way * 6, 0.6f, steel},
             {top, 3.4f, top - across * 18 - way * 6, 0.6f, steel}});
}

}  // namespace

Image PaintWeapon(const Order& order) {
  Figure f(order);
  const int id = std::max(f.GetId(), 1);
  // Comes before the choice of craft, as (20 - 1) % 3 would make it a staff.
  if (id == kPick) return DrawPick(f), f.Take();
  // Weapon 5 gives 4 % 3 = 1, a staff. A missing id counts as 1, a sword.
  const Craft craft = Craft((id - 1) % 3);  // 1 to 3: the first weapons of the classes
  f.SetCraft(craft);
  const Joint hand = f.GetPose().right_hand, way = f.GetPose().blade;
  if (id > 3) {  // better ones shine
    // Weapon 5 gets colour 5 % 4 = 1. The division shifts the colours after 24 ids, so weapon 29,
    // also a staff, gets colour 2.
    const Ink ink = kGlows[(id / 24 + id) % 4];
    // The step runs later, when this block has ended, so ink is copied. The other locals live
    // until Take and may be referred to.
    f.At(0, [&, ink] {
      const Point middle = f.Project(hand + way * 26);
      f.Round(middle, 26).Fill({ink.Fade(0.4f), ink.Fade(0), Shade::Glow});
    });
  }
  if (f.IsStriking() && craft != Craft::Staff)
    f.At(1, [&] { DrawTrail(f, hand, way, craft == Craft::Sword ? 0xffe9a8 : 0xc8ffe8); });
  if (craft == Craft::Staff) f.Limb(2, {{hand + way * -42, 1.5f, hand + way * 36, 1.7f, Lit(0x7a4a26)}});
  f.At(3, [&] {
    (craft == Craft::Sword ? DrawSword : craft == Craft::Staff ? DrawStaff : DrawFan)(f, hand, way);
  });
  if (craft == Craft::Staff && f.GetAction() == Action::Attack)  // the ball of light
    f.At(4, [&] {
      f.Round(f.Project(f.GetPose().left_hand + Joint{0, 4, 6}), 11)
          .Fill({{0xffffff, 0.9f}, {0x6fb4ff, 0.5f}, 0.35f, {0x6fb4ff, 0}, Shade::Glow});
    });
  return f.Take();
}

Image PaintWings(const Order& order) {
  Figure f(order);
  const Ink ink = LightOfWings(f.GetId());
  const float flap = 0.85f + 0.15f * std::sin(f.GetFrame() * kPi / 4);
  for (float side : {-1.f, 1.f})
    for (int i = 7; i >= 0; --i) {  // feathers, the long ones above
      const float angle = (0.95f - 0.21f * float(i)) * flap, length = 50 - 3.6f * float(i);
      const Joint root{side * 4, 60 - float(i), -8};
      const Point a = f.Project(root),
                  b = f.Project(root + Joint{side * std::cos(angle) * length, std::sin(angle) * length, -10});
      // The factor side makes the feathers of both wings bulge upwards when seen from the front.
      const Point out = (b - a) * 0.2f, up{(b.y - a.y) * 0.13f * side, -(b.x - a.x) * 0.13f * side};
      f.brush.Smooth({a, a, a + out * 2 + up, a + out * 4 + up * 0.9f, b, b, a + out * 3.6f - up * 0.5f,
                      a + out * 1.6f - up * 0.6f});
      if (i == 0) f.brush.Shadow(ink.Fade(0.55f), 8);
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
      // Diagonal legs move together, and just those that step forward are lifted. With a foot at z
      // 10 the stride is 6: one front ankle rises by 2.4 and the other stays at 6.
      const float z = end * 23, step = side * end * stride, high = std::max(0.f, step) * 0.4f;
      const Joint knee{8 * side, 24, z + 3 + step * 0.5f}, ankle{8 * side, 6 + high, z + 1 + step};
      // Gives depths from -30 to -10, the far side first, so the legs stay behind the body at 0.
      f.Limb(-20 + f.GetDepth({side, 0, 0}) * 10, {{{7 * side, 44, z}, 7, knee, 3.8f, coat},
                                                   {knee, 3.6f, ankle, 2.7f, coat},
                                                   {ankle, 3, ankle + Joint{0, -4, 2}, 4, hoof}});
    }
  // Seen from the front the tail is behind the body, otherwise over it.
  f.Limb(f.Ahead() > 0 ? -9 : 9,
         {{{0, 56, -32}, 4, {0, 46, -45}, 5.4f, mane}, {{0, 46, -45}, 5.4f, {0, 20, -48}, 1, mane}});
  f.Limb(0, {{{0, 49, -22}, 14.5f, {0, 48, 2}, 13, coat},
             {{0, 48, 2}, 13, {0, 50, 22}, 13.5f, coat},
             {{0, 54, 26}, 11, {0, 80, 42}, 7, coat}});
  f.Limb(0.1f, {{{0, 53, -9}, 12.4f, {0, 53, 5}, 12, cloth}});
  f.Limb(0.2f, {{{0, 63, -9}, 5, {0, 62, 4}, 4.4f, Lit(0x6a3a1e)}});
  // From behind, the head goes under the body. The limit is below 0 so that a side view, with
  // Ahead about 0, keeps it in front.
  const float head = f.Ahead() > -0.2f ? 2 : -1;
  f.Limb(1, {{{0, 88, 36}, 3, {0, 74, 27}, 5, mane}, {{0, 74, 27}, 5, {0, 62, 19}, 3, mane}});
  f.Limb(head, {{{0, 83, 43}, 7.2f, {0, 70, 59}, 4.4f, coat}});
  for (float side : {1.f, -1.f}) {
    f.Limb(head + 0.1f, {{{3.5f * side, 89, 40}, 2.6f, {4.5f * side, 97, 40}, 0.5f, coat}});
    const Joint eye{6 * side, 81, 50};
    // In a side view the near eye has depth 6 and the far one -6, so one is left; from behind
    // there is none.
    if (f.GetDepth(eye) > 3)
      f.At(head + 0.2f, [&f, eye] { f.Round(f.Project(eye), 1.3f, 1.7f).Fill(0x140a06); });
  }
}

void DrawBlade(Figure& f) {
  const Joint hand = f.GetPose().right_hand, way = f.GetPose().blade;
  // The steps run after this function has returned, so hand and way are copied. 19 and 20 lie
  // above the depths of the horse, which end at 9.
  if (f.IsStriking()) f.At(19, [&f, hand, way] { DrawTrail(f, hand, way, 0xffe9a8); });
  f.At(20, [&f, hand, way] { DrawSword(f, hand, way); });
}

}  // namespace Painters
