// Paints the backgrounds of stages and other scenes in windows: dusk and ink hills, darker towards the floor
// so that texts stay readable.
#include "engine/art/chance.h"
#include "engine/art/painters.h"
#include "engine/art/style.h"

namespace Painters {

namespace {

// Three rounded bars: a long one and two shorter ones above and below it. Their offsets in x and
// their lengths are shares of `wide`, but the heights are fixed, so a wide cloud gets longer and
// not thicker.
void DrawCloud(Brush& brush, Point at, float wide, float alpha) {
  for (auto [x, y, share] : {std::array{0.f, 0.f, 1.f}, {0.22f, -10.f, 0.5f}, {0.34f, 9.f, 0.46f}})
    brush.Box({at.x + x * wide, at.y + y, share * wide, 10}, 5)
        .Fill({{0xffcf9a, alpha * 0.5f}, {0xffcf9a, alpha}, Shade::Right});
}

void DrawPagoda(Brush& brush, Point foot, float size, Ink ink) {
  // Half widths are 34, 28, 22 and 16, and a floor is 20 high, all times `size`. The wall is 22
  // high and thus reaches 2 into the next floor, which leaves no gap between them.
  for (int floor = 0; floor < 4; ++floor) {
    const float wide = (34 - 6 * float(floor)) * size, y = foot.y - 20 * float(floor) * size;
    brush
        .Polygon({{foot.x - wide, y},
                  {foot.x - wide * 0.45f, y - 9 * size},
                  {foot.x + wide * 0.45f, y - 9 * size},
                  {foot.x + wide, y}})
        .Fill(ink);
    brush.Box({foot.x - wide * 0.42f, y - 22 * size, wide * 0.84f, 22 * size}).Fill(ink);
  }
  brush
      .Polygon({{foot.x - 2 * size, foot.y - 80 * size},
                {foot.x, foot.y - 112 * size},
                {foot.x + 2 * size, foot.y - 80 * size}})
      .Fill(ink);
}

// A view in a frame. `draw` gets its brush, and a call that turns shares of its width and height, from below, into points.
template <class Draw>
Image PaintFramed(const Order& order, const Draw& draw) {
  // `draw` works inside a rounded clip. It must pair its own Save and Restore calls, since the
  // Restore after it is meant to lift that clip.
  Brush brush = order.Begin();
  const float w = order.size.width, h = order.size.height;
  const Rect all = brush.All(0.5f);
  brush.Box(all, 8).Clip();
  // Turns the height around: `up` 0 is the lower edge of the picture and 1 the upper one.
  draw(brush, [w, h](float x, float up) { return Point{x * w, h * (1 - up)}; });
  brush.Box({0, 0, w, 20}).Fill({{0x000000, 0.5f}, {0x000000, 0}});
  // The rim is drawn after the clip is gone; inside it, the outer part of the line would be cut
  // away.
  brush.Restore().Box(all, 8).Edge({0x120a07, {0xa87f4a, 0.3f}, 0.6f, {0xa87f4a, 0.75f}, Shade::Aslant},
                                   1.5f);
  return brush.Take(20);
}

}  // namespace

// Red lacquer with rows of studs. The right wing is the mirrored left one, so each has one half of the lock.
Image PaintDoor(const Order& order) {
  Brush brush = order.Begin();
  // At most 14 wide, and less on small doors, so the frame doesn't eat up the picture.
  const float w = order.size.width, h = order.size.height, frame = std::min({w / 14, h / 14, 14.f});
  brush.Box(brush.All()).Fill({0x7a2a1a, 0x54180f, 0.5f, 0x2e0c08, Shade::Aslant});
  for (int plank = 1; plank < 4; ++plank)
    brush.Line({w * float(plank) / 4, 0}, {w * float(plank) / 4, h}).Draw({0x1d0705, 0.5f}, 1.5f);
  // Four columns, each in the middle of a plank, with rows as far apart as the columns. For a
  // width of 160 the studs are at 20, 60, 100 and 140, and rows follow every 40. The minimum of 24
  // keeps the rows of a narrow door from crowding.
  const float step = std::max(w / 4, 24.f);
  for (float y = step / 2 + frame; y < h - frame; y += step)
    for (float x = w / 8; x < w; x += w / 4) {
      const float r = step / 9;
      brush.Oval({x, y}, r).Shadow({0x000000, 0.6f}, 3, {1, 2}).Fill(kBrass);
    }
  brush.Box(brush.All(frame / 2)).Edge(kRim, frame);
  brush.Box(brush.All(frame)).Draw(0x1a0805, 1.5f);
  // Kind 0 is a door without a lock.
  if (!order.kind) return brush.Take();
  const float r = std::min(w, h) * 0.2f;
  // Centred on the right edge, so only the left half of the lock is in the picture. The mirrored
  // wing brings the other half, and the two meet in the dark seam drawn at the end.
  brush.Oval({w, h / 2}, r).Shadow({0x000000, 0.7f}, 6, {0, 3}).Fill(kBrass).Draw(0x2b1406, 2);
  brush.Oval({w, h / 2}, r * 0.62f).Edge({0x8a5a24, 0x3d2109, Shade::Aslant}, r / 6);
  brush.Line({w - 1, 0}, {w - 1, h}).Draw(0x120504, 2);
  return brush.Take();
}

Image PaintStage(const Order& order) {
  return PaintFramed(order, [&](Brush& brush, auto p) {
    const float w = order.size.width, h = order.size.height;
    // One pixel higher than its share, so that no gap shows where the two boxes meet at a
    // fractional height. They also have the same colour there.
    brush.Box({0, 0, w, h * 0.45f + 1}).Fill({0x12131a, 0x3a2d2a});
    brush.Box({0, h * 0.45f, w, h * 0.55f}).Fill({0x3a2d2a, 0x93602f, 0.5f, 0x2a1710});
    // Pairs of control point and end after the start, as in the other hills. The corners at the
    // bottom are given twice, which makes the sides straight.
    brush.Bend({p(0, 0.3f), p(0.05f, 0.36f), p(0.1f, 0.42f), p(0.14f, 0.46f), p(0.18f, 0.4f), p(0.25f, 0.29f),
                p(0.34f, 0.25f), p(0.47f, 0.21f), p(0.6f, 0.25f), p(0.73f, 0.29f), p(0.8f, 0.38f),
                p(0.86f, 0.45f), p(0.91f, 0.38f), p(0.96f, 0.33f), p(1, 0.3f), p(1, 0), p(1, 0), p(0, 0),
                p(0, 0)});
    brush.Fill({{0x4d4238, 0.85f}, {0x7d5836, 0.85f}});
    // Between the far and the near hills: its foot is slightly below the ridge of the near ones,
    // which are drawn next and hide it.
    DrawPagoda(brush, p(0.84f, 0.235f), h / 430, 0x241c19);
    brush.Bend({p(0, 0.22f), p(0.14f, 0.3f), p(0.3f, 0.19f), p(0.46f, 0.1f), p(0.62f, 0.19f), p(0.76f, 0.28f),
                p(0.88f, 0.23f), p(0.95f, 0.2f), p(1, 0.21f), p(1, 0), p(1, 0), p(0, 0), p(0, 0)});
    brush.Fill({0x241c19, 0x3d2a1d});
    brush.Box({0, h * 0.68f, w, h * 0.32f}).Fill({{0x0c0605, 0}, {0x0c0605, 0.92f}});
  });
}

// A night sky behind the stars that the player lights.
Image PaintSky(const Order& order) {
  return PaintFramed(order, [&](Brush& brush, auto p) {
    brush.Box(brush.All()).Fill({0x0a0d1c, 0x1c2140, 0.6f, 0x4a3444});
    constexpr Ink kMilk{0xb4c0ff, 0.16f};  // the Milky Way
    brush.Box(brush.All()).Fill({kMilk.Fade(0), kMilk, 0.5f, kMilk.Fade(0), Shade::Aslant});
    // The number of stars follows the area, so small and large skies look equally dense: 360 x 500
    // has 100.
    const auto stars = uint32_t(order.size.width * order.size.height / 1800);
    for (uint32_t i = 0; i < stars; ++i)
      brush.Oval(p(Chance(1, i), 0.14f + 0.86f * Chance(2, i)), 0.5f + 0.9f * Chance(3, i))
          .Fill(Ink(i % 3 ? 0xdfe8ff : 0xffe0ae, 0.25f + 0.5f * Chance(4, i)));
    // These hills stay below 0.14 of the height, which is where the stars begin, so no star is
    // wasted behind them.
    brush.Bend({p(0, 0.07f), p(0.14f, 0.13f), p(0.3f, 0.06f), p(0.46f, 0.02f), p(0.62f, 0.08f),
                p(0.76f, 0.14f), p(0.88f, 0.09f), p(0.95f, 0.07f), p(1, 0.08f), p(1, 0), p(1, 0), p(0, 0),
                p(0, 0)});
    brush.Fill({0x17131c, 0x0d090c});
  });
}

// Coordinates: x from its middle, y from 222 to 500, scaled to the height. In a high picture the product floats above it, in a beam of
// light; else it is at the right, and cords lead from the ingredients at the left to there.
Image PaintCauldron(const Order& order) {
  constexpr Shade kPot{0xd9a860, 0x8d5f30, 0.35f, 0x2c190d, Shade::Aslant};
  constexpr Shade kHeat{0xfffbe0, 0xffc23a, 0.5f, 0xd8520f, Shade::Glow};
  constexpr Ink kLine = 0x1a0c06;
  // The high form starts at y 120 instead of 222 and so has room for the beam above the pot.
  // `edge` is half the picture's width in the units of the drawing: a square of 380 has a zoom of
  // 1 and an edge of 190.
  const bool is_high = order.size.height > 0.8f * order.size.width;
  const float top = is_high ? 120 : 222, zoom = order.size.height / (500 - top),
              edge = order.size.width / 2 / zoom;
  Brush brush = order.Begin(6);
  // Puts x 0 in the middle, `top` on the upper edge and 500 on the lower one.
  brush.Save().Move({order.size.width / 2, -top * zoom}).Scale(zoom, zoom, {});

  brush.Oval({-190, 440, 380, 74}).Fill({{0xff9a20, 0.45f}, {0xff9a20, 0}, Shade::Glow});
  brush.Oval({-170, 200, 340, 150}).Fill({{0xffb84a, 0.4f}, {0xff9a20, 0}, Shade::Glow});
  if (is_high) brush.Path("M-84 262 L-150 120 L150 120 L84 262 Z").Fill({{0xffd873, 0}, {0xffd873, 0.42f}});
  for (float side : {-1.f, 1.f}) {
    const Point from{side * edge, 356}, to{side * 92, 262};
    for (auto [ink, width] : {std::pair{Ink(0xff9a20, 0.35f), 12.f}, {Ink(0xffdf8a), 4.f}}) {
      if (is_high) break;
      // The cords are faint at the picture's edge and bright at the pot, so the two colours change
      // places between left and right.
      const Ink dim = ink.Fade(0.15f);
      brush.Bend({from, {side * (edge - 10), 250}, to}, false)
          .Edge({side < 0 ? dim : ink, side < 0 ? ink : dim, Shade::Right}, width);
    }
    brush.Bend({{side * 78, 264}, {side * 78, 226}, {side * 66, 226}, {side * 54, 226}, {side * 54, 262}},
               false);
    // A wide dark line under a narrower brass one leaves an outline of 3 on either side.
    brush.Draw(kLine, 14).Edge(kBrass, 8);
  }
  const char* flame =
      "M-62 486 C-78 464 -54 452 -58 424 C-42 436 -38 446 -36 458 C-34 438 -18 430 -22 402 C-2 416 -2 434 0 "
      "446 C6 432 20 424 16 398 "
      "C38 420 32 440 36 456 C40 442 50 438 54 422 C62 444 76 468 60 486 Z";
  // Before the feet and the pot, which stand in front of the fire.
  brush.Path(flame).Shadow({0xff7a1a, 0.8f}, 8).Draw(0x8a2a08, 3).Fill(kHeat);
  for (float side : {-1.f, 1.f}) {  // feet
    // The path describes the right foot; a scale of -1 mirrors it for the left.
    brush.Save().Scale(side, 1, {});
    brush.Path(
        "M46 400 C50 430 62 450 60 478 C58 488 66 492 78 492 L98 492 C104 486 98 478 92 474 C90 450 98 420 "
        "94 366 Z");
    brush.Draw(kLine, 5).Fill(kPot).Restore();
  }
  brush.Path("M-94 274 C-122 340 -96 424 0 428 C96 424 122 340 94 274 Z").Draw(kLine, 6).Fill(kPot);
  brush.Path("M-88 292 C-104 340 -86 396 -40 414").Draw({0xffe9b8, 0.4f}, 3);
  // Seven equal figures, 24 apart and 18 wide, each a hook of five strokes.
  for (int i = -3; i <= 3; ++i) {  // a meander
    const float x = float(i) * 24;
    for (auto [a, b] : {std::pair{Point{-9, 326}, Point{-9, 310}},
                        {{-9, 310}, {9, 310}},
                        {{9, 310}, {9, 324}},
                        {{9, 324}, {0, 324}},
                        {{0, 324}, {0, 317}}})
      brush.Line({x + a.x, a.y}, {x + b.x, b.y}).Draw({0xe9bd72, 0.75f}, 2.5f);
  }
  brush.Path("M-104 262 L104 262 L104 278 Q0 292 -104 278 Z").Draw(kLine, 5).Fill(kBrass);
  brush.Oval({-104, 247, 208, 30}).Fill(0x3a1a08).Draw(0xf0cf8e, 2.5f);
  brush.Oval({-90, 252, 180, 22}).Fill(kHeat);
  if (is_high)
    for (auto [x, y, size] : {std::array{-84.f, 136.f, 16.f}, {88, 188, 11}}) DrawSpark(brush, {x, y}, size);
  else
    DrawSpark(brush, {edge - 12, 352}, 14);
  brush.Restore();
  return brush.Take();
}

// The forged item is shown on it. Coordinates: 280 x 160, scaled.
Image PaintAnvil(const Order& order) {
  constexpr Shade kIron{0xa9b6be, 0x56646e, 0.45f, 0x1d242b, Shade::Aslant};
  constexpr Shade kHeat{0xfffbe0, 0xffc23a, 0.5f, 0xd8520f, Shade::Glow};
  constexpr Ink kLine = 0x140c08;
  // The smaller scale fits the whole drawing in. It starts at the upper left corner, so spare room
  // is at the right or below: 560 x 400 has a zoom of 2 and leaves 80 free at the bottom.
  const float zoom = std::min(order.size.width / 280, order.size.height / 160);
  Brush brush = order.Begin(6);
  brush.Save().Scale(zoom, zoom, {});

  brush.Oval({10, -4, 260, 166})
      .Fill({{0xffb84a, 0.5f}, {0xff9a20, 0.18f}, 0.6f, {0xff9a20, 0}, Shade::Glow});
  // The same beam turned around a point on the anvil's top. The iron is painted later and hides
  // where they meet.
  for (float turn : {-60.f, -30.f, 0.f, 30.f, 60.f}) {  // beams
    brush.Save().Turn(turn, {140, 96});
    brush.Path("M132 96 L148 96 L162 0 L118 0 Z").Fill({{0xffd873, 0}, {0xffd873, 0.2f}});
    brush.Restore();
  }
  brush.Oval({50, 138, 180, 20}).Fill({{0x000000, 0.8f}, {0x000000, 0}, Shade::Glow});
  brush.Path("M84 158 L92 138 L188 138 L196 158 Z")
      .Draw(kLine, 4)
      .Fill({0x8a5a30, 0x54331a, 0.5f, 0x2a160a, Shade::Aslant});
  brush.Path(
      "M36 92 L224 92 L224 106 L184 110 Q168 122 180 134 L192 144 L88 144 L100 134 Q112 122 98 112 Q60 110 "
      "36 92 Z");
  brush.Draw(kLine, 5).Fill(kIron);
  brush.Path("M44 95 L221 95").Draw({0xffffff, 0.5f}, 2);
  brush.Oval({92, 86, 96, 12}).Shadow({0xff7a1a, 0.9f}, 8).Fill(kHeat);
  for (auto [x, y, size] :
       {std::array{62.f, 62.f, 8.f}, {84, 30, 6}, {204, 70, 9}, {222, 34, 6}, {44, 34, 4}})
    DrawSpark(brush, {x, y}, size, 0xffdf8a);
  brush.Restore();
  return brush.Take();
}

// The moon behind a figure's head, or the lacquered dais below its feet.
Image PaintStagePart(const Order& order) {
  // The shadow of the dais goes 12 beyond both sides and below the picture; the moon's halo ends
  // within its own.
  Brush brush = order.Begin(order.kind == StageDais ? 20 : 0);
  const float w = order.size.width, h = order.size.height;
  if (order.kind == StageMoon) {
    const float r = w / 4;
    const Point moon{w / 2, h / 2};
    brush.Oval(brush.All()).Fill({{0xffd873, 0.6f}, {0xffa62e, 0.24f}, 0.5f, {0xff9a20, 0}, Shade::Glow});
    brush.Oval(moon, r).Fill({0xfffbe8, 0xffe2a0, 0.55f, 0xeda04a, Shade::Out, {0.36f, 0.32f}});
    DrawCloud(brush, {moon.x - r * 1.35f, moon.y + r * 0.42f}, r * 1.1f, 0.4f);
    DrawCloud(brush, {moon.x + r * 0.35f, moon.y - r * 0.2f}, r * 1.05f, 0.3f);
    return brush.Take();
  }
  // For a height of 100 the upper side goes from 8 to 92, and the lower oval, 16 further down,
  // ends at 108.
  const float deep = h * 0.16f, high = (h - deep) / 2;  // half the height of its upper side
  const Rect top{1, h / 2 - high, w - 2, 2 * high};
  brush.Oval({-12, top.y + deep + 4, w + 24, 2 * high + 8})
      .Fill({{0x000000, 0.75f}, {0x000000, 0.5f}, 0.7f, {0x000000, 0}, Shade::Glow});
  Rect low = top;
  low.y += deep;
  brush.Oval(low).Draw(0x1a0c06, 3).Fill({0xc48f49, 0x915a26, 0.5f, 0x4d2c10, Shade::Right});
  // Fills the side between the two ovals, from the middle of the upper one downwards. The upper
  // oval comes next and covers what is too much.
  brush.Box({top.x, top.y + high, top.width, deep}).Fill({0xc48f49, 0x915a26, 0.5f, 0x4d2c10, Shade::Right});
  brush.Oval(top).Fill({0x6b2c1e, 0x4c1d15, 0.5f, 0x34140f}).Draw(0xf0cf8e, 2);
  // An oval with the same centre and proportions as the upper side; a share of 0.5 would be nearly
  // all of it, 0.4 is four fifths of the width.
  auto within = [&](float share) {
    return Rect{w / 2 - share * w, h / 2 - share * high * 2, 2 * share * w, share * high * 4};
  };
  brush.Oval(within(0.4f)).Draw({0xe0b25e, 0.7f}, 1.2f);
  brush.Oval(within(0.36f)).Fill({{0xffd873, 0.75f}, {0xffa62e, 0.28f}, 0.5f, {0xff9a20, 0}, Shade::Glow});
  return brush.Take();
}

}  // namespace Painters
