/*
 * Paints the things that stand on a map, each by a function that gets a brush and the thing.
 * Heights are negative and count from a foot at 0, and what is painted later covers what came
 * before, so the order of the calls matters. The seed picks colours and shapes, while the base
 * gives buildings, walls and gates their size. The table at the end ties a name to its painter and
 * measures; FindScenery looks a name up there, and NameOf makes a label from the values of a
 * thing.
 */
#include "engine/map/scenery.h"

#include "engine/art/brush.h"
#include "engine/art/chance.h"

namespace {

using namespace Painters;

constexpr Ink kShadow{0x040806, 0.42f}, kLine{0x1c130c, 0.85f}, kLantern = 0xffb648, kStone = 0x6e6c60;

// A soft round of light or of shadow.
void Glow(Brush& brush, Point at, float width, float height, Ink ink) {
  // The point is the centre and the sizes are whole widths, not radii. The ink thins out to
  // nothing at the rim, so that no edge shows.
  brush.Oval({at.x - width / 2, at.y - height / 2, width, height});
  brush.Fill({ink, ink.Fade(0.45f), 0.5f, ink.Fade(0), Shade::Glow});
}

// --- what grows ---

struct Leaves {
  Ink light, dark, trunk;
};

void PaintCrown(Brush& brush, const Leaves& leaves, float width, float height, uint32_t seed) {
  constexpr int kBlobs = 9;
  for (int i = 0; i < kBlobs; ++i) {  // the lower and darker ones first
    // Steps of 2.4 radians, about 137.5 degrees, keep the blobs from lining up, and the seed turns
    // the whole crown. While up runs from 0 to 1, the blobs shrink from 0.62 to 0.38 of the width
    // and draw in towards the middle.
    const float up = float(i) / (kBlobs - 1), angle = float(i) * 2.4f + Chance(seed, 40) * 6;
    const float wide = width * (0.62f - 0.24f * up), x = std::cos(angle) * width * 0.28f * (1 - 0.55f * up);
    const float y = -height * (0.42f + 0.46f * up) + std::sin(angle) * height * 0.05f;
    const Ink top = leaves.dark.Mix(leaves.light, 0.25f + 0.75f * up);
    brush.Oval({x - wide / 2, y - wide * 0.36f, wide, wide * 0.72f})
        .Fill({top, leaves.dark, Shade::Out, {0.38f, 0.2f}});
  }
  // The second number keeps the draws for one seed apart: 40 for the turn, 50 to 63 across and 70
  // to 83 up. The willow adds its own with 0 to 25 and 90 to 115; numbers shared with these would
  // tie its twigs to the leaves.
  for (uint32_t i = 0; i < 14; ++i) {  // leaves that catch the light
    const Point at{(Chance(seed, 50 + i) - 0.55f) * width * 0.6f,
                   -height * (0.5f + 0.42f * Chance(seed, 70 + i))};
    brush.Oval({at.x, at.y, 5, 3}).Fill(leaves.light.Mix(0xfff4d0, 0.25f).Fade(0.5f));
  }
}

// Shared by the broad trees, which differ in their inks. The trunk reaches up to -58 and the
// lowest blobs sit around -0.42 * 124 = -52, so the crown, painted last, covers its upper end.
void PaintTree(Brush& brush, const Scenery& thing, const Leaves& leaves) {
  Glow(brush, {0, -4}, 96, 40, kShadow);
  brush.Path("M-5 0 Q-4 -30 -9 -58 L10 -58 Q4 -30 6 0 Q0 5 -5 0 Z", {1, 1}, {0, 0, 1, 1})
      .Fill({leaves.trunk, leaves.trunk.Mix(0x000000, 0.5f), Shade::Right});
  PaintCrown(brush, leaves, 104, 124, thing.seed);
}

void PaintMaple(Brush& brush, const Scenery& thing) {
  const Leaves kinds[] = {
      {0x9a5a2c, 0x43200f, 0x4a3524}, {0x8e3f28, 0x3a140e, 0x46301f}, {0x6f7a3a, 0x25341c, 0x463522}};
  // The divisor must be the number of kinds. A seed of 7 gives 7 % 3 = 1, the second set.
  PaintTree(brush, thing, kinds[thing.seed % 3]);
}
void PaintPlum(Brush& brush, const Scenery& thing) {
  PaintTree(brush, thing, {0xc88a96, 0x5a3040, 0x3a2620});
}
void PaintOak(Brush& brush, const Scenery& thing) {
  const Leaves kinds[] = {{0x5f7d48, 0x1c3022, 0x46341f}, {0x4d7350, 0x162b22, 0x3e2f20}};
  PaintTree(brush, thing, kinds[thing.seed % 2]);
}

void PaintWillow(Brush& brush, const Scenery& thing) {
  PaintTree(brush, thing, {0x7d9258, 0x2a4028, 0x46382a});
  for (uint32_t i = 0; i < 26; ++i) {
    // Twigs hang from x = -52 to 52. Their tops sink by half of the distance from the middle, from
    // -88 to -62 at the sides, to follow the round of the crown.
    const float x = (float(i) / 25 - 0.5f) * 104, top = -88 + std::fabs(x) * 0.5f,
                length = 34 + 26 * Chance(thing.seed, i);
    brush.Path("M0 0 Q3 5 1 10", {10, 10}, {x, top, 14, length});
    brush.Draw(Ink(0x8fa566).Mix(0x3a5434, Chance(thing.seed, 90 + i)).Fade(0.8f), 2);
  }
}

void PaintPine(Brush& brush, const Scenery& thing) {
  Glow(brush, {0, -4}, 84, 34, kShadow);
  brush.Box({-4, -26, 8, 28}).Fill({0x4a3524, 0x23180f, Shade::Right});
  const Ink light = Ink(0x47704f).Mix(0x53705e, Chance(thing.seed, 3)), dark = 0x10231c;
  // Four tiers from the ground up, 86, 69, 52 and 35 wide. Each is 46 high but starts only 25
  // above the last one, so it overlaps it by 21 and covers its tip. In the other order the tips
  // would show.
  for (int i = 0; i < 4; ++i) {
    const float wide = 86 - 17 * float(i), high = 46, low = -14 - 25 * float(i);
    brush.Path("M50 0 Q58 52 100 86 Q86 88 76 98 Q64 88 50 100 Q36 88 24 98 Q14 88 0 86 Q42 52 50 0 Z",
               {100, 100}, {-wide / 2, low - high, wide, high});
    brush.Fill({light.Mix(dark, 0.1f * float(3 - i)), dark, Shade::Out, {0.3f, 0.1f}});
  }
}

void PaintBamboo(Brush& brush, const Scenery& thing) {
  Glow(brush, {0, -4}, 80, 30, kShadow);
  for (uint32_t i = 0; i < 6; ++i) {
    const float x = (float(i) - 2.5f) * 9 + 4 * Chance(thing.seed, i),
                lean = (Chance(thing.seed, 10 + i) - 0.5f) * 26, high = 90 + 40 * Chance(thing.seed, 20 + i);
    const Ink ink = Ink(0x7d9a52).Mix(0x38543a, Chance(thing.seed, 30 + i));
    brush.Line({x, -2}, {x + lean, -high}).Draw(kLine, 5).Draw(ink, 3.4f);
    // Leaves sit from 0.4 to 0.94 of the height, on alternate sides, and follow the lean to stay
    // on the stem. i * 7 + k gives each leaf a number of its own; with more than 7 leaves,
    // neighbouring stems would share some.
    for (uint32_t k = 0; k < 7; ++k) {
      const float up = 0.4f + 0.09f * float(k), side = k % 2 ? 1.f : -1.f;
      const Point at{x + lean * up, -high * up},
          to = at + Point{side * (14 + 8 * Chance(thing.seed, 40 + i * 7 + k)), 7};
      brush.Smooth({at, at + Point{side * 8, -2}, to, at + Point{side * 7, 5}})
          .Fill(ink.Mix(0x1c3324, 0.45f * Chance(thing.seed, 90 + i * 7 + k)));
    }
  }
}

void PaintBush(Brush& brush, const Scenery& thing) {
  Glow(brush, {0, -3}, 72, 28, kShadow);
  // A crown without a trunk, set low. The black stands in the place of the trunk's ink, which
  // PaintCrown does not read.
  PaintCrown(brush, {0x5a7a46, 0x1a2d1f, 0x000000}, 62, 46, thing.seed);
}

void PaintRock(Brush& brush, const Scenery& thing) {
  const float wide = 58 + 26 * Chance(thing.seed, 1), high = 34 + 38 * Chance(thing.seed, 2);
  const bool turned = thing.seed & 1;
  Glow(brush, {4, -4}, wide * 1.5f, 30, kShadow);
  // Odd seeds give the mirror image. The shadow is painted before, so it falls to the same side
  // for both.
  brush.Save().Scale(turned ? -1 : 1, 1, {});
  // One box for the outline, the light top, the dark side and the moss. They share corners such as
  // 44 0 and 74 10, so a change to one needs the others. It ends 4 below the foot, which sinks the
  // rock into the ground.
  const Rect box{-wide / 2, -high, wide, high + 4};
  brush.Path("M4 96 L0 62 L18 24 L44 0 L74 10 L96 48 L100 90 L60 100 Z", {100, 100}, box)
      .Fill({0x6e6c5f, 0x2a2c27});
  brush.Path("M18 24 L44 0 L74 10 L58 40 L30 46 Z", {100, 100}, box).Fill(Ink(0x969280, 0.5f));
  brush.Path("M58 40 L74 10 L96 48 L100 90 L60 100 Z", {100, 100}, box).Fill(Ink(0x14160f, 0.4f));
  brush.Path("M18 24 Q30 14 44 0 Q62 4 74 10 Q60 22 50 18 Q34 30 18 24 Z", {100, 100}, box)
      .Fill(Ink(0x5c7442, 0.55f));
  brush.Restore();
}

void PaintFlowers(Brush& brush, const Scenery& thing) {
  const Ink kinds[] = {0xe0b84a, 0xc86a78, 0xb8c4e0, 0xe8e0c8};
  for (uint32_t i = 0; i < 16; ++i) {
    const Point at{(Chance(thing.seed, i) - 0.5f) * 62, -34 * Chance(thing.seed, 20 + i)};
    brush.Line(at, at + Point{0, -7}).Draw(Ink(0x4f6b3c, 0.8f), 1.4f);
    // i / 6 gives 6, 6 and 4 flowers a colour each, so a patch shows three of the four colours.
    brush.Oval({at.x - 2.5f, at.y - 10, 5, 4}).Fill(kinds[(thing.seed + i / 6) % 4].Fade(0.85f));
  }
}

// --- what people built ---

struct Style {
  Ink roof, ridge, wall, wood;
};
// Houses and inns choose with seed % 4, so that number must follow the count here. Others use a
// fixed index: gate and tower the first, the well the second, pagoda and pavilion the third. A new
// order recolours them.
const Style kStyles[] = {{0x46616a, 0xb89a5c, 0x8e7a5c, 0x6b2a1c},
                         {0x6a4632, 0xb89a5c, 0x94846a, 0x4a3020},
                         {0x3f6154, 0xc9a860, 0x86765e, 0x7a2f1e},
                         {0x4a4f5c, 0xa89468, 0x8a8070, 0x54382a}};

// A roof with raised corners that fills `box`.
void PaintRoof(Brush& brush, const Rect& box, const Style& style) {
  // in is how far the ridge falls short of the eaves on each side. It is at most 0.3 of the width,
  // so at least 0.4 is left for the ridge however high the roof is. A box of 386 by 108 gives
  // min(81, 115.8) = 81 and a ridge of 224.
  const float l = box.x, r = box.x + box.width, t = box.y, b = box.y + box.height,
              in = std::min(box.height * 0.75f, box.width * 0.3f);
  const std::vector<Point> edge{{l + in, t},
                                {l + in, t},
                                {r - in, t},
                                {r - in, t},
                                {r - in * 0.42f, t + box.height * 0.62f},
                                {r, b - 10},
                                {r, b - 10},
                                {r - 16, b},
                                {l + 16, b},
                                {l, b - 10},
                                {l, b - 10},
                                {l + in * 0.42f, t + box.height * 0.62f}};
  brush.Smooth(edge).Draw(kLine, 3).Fill({style.roof.Mix(0xd8e0d0, 0.2f), style.roof.Mix(0x080c0e, 0.5f)});
  // This clip and the Restore below belong together: the straight rows of tiles would cross the
  // curved sides, while the ridge and its horns, which rise 12 above the box, must not be cut.
  brush.Clip();
  for (float x = l + 5; x < r; x += 9) {  // rows of tiles run down to the eaves
    // Shrinks the distance from the middle by the ratio of ridge to eaves, 224 / 386 = 0.58 for
    // the box above, so the rows fan out: one that ends 100 from the middle starts 58 from it.
    const float middle = (l + r) / 2, top = middle + (x - middle) * (1 - 2 * in / box.width);
    brush.Line({top, t}, {x, b}).Draw(Ink(0x080c0e, 0.3f), 2.4f);
  }
  brush.Box({l, b - 7, box.width, 3}).Fill(Ink(0xe0d0a0, 0.18f));
  brush.Restore();
  brush.Line({l + in - 4, t}, {r - in + 4, t}).Draw(kLine, 8).Draw(style.ridge, 4.5f);
  for (float side : {-1.f, 1.f}) {
    const float x = side < 0 ? l + in - 4 : r - in + 4;
    brush.Smooth({{x, t + 3}, {x + side * 3, t - 5}, {x + side * 10, t - 12}, {x + side * 8, t - 2}})
        .Fill(style.ridge);
  }
}

// One storey: a front of that width whose foot is at `y`.
void PaintFront(Brush& brush, float width, float y, float height, const Style& style, uint32_t seed,
                bool door) {
  const float l = -width / 2;
  brush.Box({l, y - height, width, height})
      .Draw(kLine, 3)
      .Fill({style.wall.Mix(0x1a120a, 0.55f), style.wall.Mix(0x1a120a, 0.2f)});
  // The last bit makes the number odd, so that there is a middle bay for the door. A front of 334
  // gives 4, then 5 bays of 66.8, with the door in bay 5 / 2 = 2.
  const int bays = std::max(1, int(width / 78)) | 1;
  const float bay = width / float(bays);
  for (int i = 0; i < bays; ++i) {
    const bool is_door = door && i == bays / 2, lit = is_door || Chance(seed, 60 + uint32_t(i)) < 0.72f;
    // Doors and windows begin at the same height, 0.72 of the storey. A door reaches from there
    // down to the foot; a window is 0.44 high and ends 0.28 above it.
    const Rect box{l + bay * float(i) + bay * 0.2f, y - height * 0.72f, bay * 0.6f,
                   height * (is_door ? 0.72f : 0.44f)};
    if (lit)
      Glow(brush, {box.x + box.width / 2, box.y + box.height / 2}, box.width * 2, box.height * 2.2f,
           kLantern.Fade(0.3f));
    brush.Box(box).Fill(lit ? Shade{0xffd890, 0xc87a30} : Shade{0x2a2018, 0x1a130d});
    for (float x : {0.33f, 0.67f})
      brush.Line({box.x + box.width * x, box.y}, {box.x + box.width * x, box.y + box.height})
          .Draw(style.wood.Mix(0x000000, 0.3f), 2);
    brush.Line({box.x, box.y + box.height * 0.4f}, {box.x + box.width, box.y + box.height * 0.4f})
        .Draw(style.wood.Mix(0x000000, 0.3f), 2);
    brush.Box(box).Draw(style.wood.Mix(0x000000, 0.25f), 2.5f);
  }
  // Posts stand on the borders of the bays, so there is one more of them than of bays.
  for (int i = 0; i <= bays; ++i)
    brush.Box({l + bay * float(i) - 4, y - height, 8, height})
        .Fill({style.wood.Mix(0xffc080, 0.2f), style.wood.Mix(0x000000, 0.35f), Shade::Right});
}

void PaintBuilding(Brush& brush, const Scenery& thing, int storeys, const Style& style) {
  const float base = thing.base.width, depth = thing.base.height;
  Glow(brush, {0, -depth / 2 + 6}, base * 1.35f, depth * 1.7f, kShadow);
  brush.Box({-base / 2, -12, base, 14}, 2).Draw(kLine, 2).Fill({0x8a8676, 0x4a4840});  // a step of stone
  float width = base - 26, foot = -12, high = 112;
  // From the ground up, since each storey stands in front of the roof below. A roof hangs 18 over
  // the top of its front, and the next foot is 10 below that roof's top. For an inn the first
  // eaves are at -12 - 112 + 18 = -106, the roof ends at -146 and the second foot is at -136.
  for (int i = 0; i < storeys; ++i) {
    // Each storey gets another seed, so that its windows are lit independently of those below.
    PaintFront(brush, width, foot, high, style, thing.seed + uint32_t(i), i == 0);
    const bool last = i == storeys - 1;
    // Only the top roof grows with the depth of the base: a depth of 120 gives 60 + 48 = 108.
    // Lower ones stay at 40, as the next storey covers their middle.
    const float roof = last ? 60 + depth * 0.4f : 40, eaves = foot - high + 18;
    PaintRoof(brush, {-width / 2 - 26, eaves - roof, width + 52, roof}, style);
    foot = eaves - roof + 10;
    width *= 0.74f;
    high = 68;
  }
}

void PaintHouse(Brush& brush, const Scenery& thing) {
  PaintBuilding(brush, thing, 1, kStyles[thing.seed % 4]);
}
void PaintInn(Brush& brush, const Scenery& thing) { PaintBuilding(brush, thing, 2, kStyles[thing.seed % 4]); }
void PaintHall(Brush& brush, const Scenery& thing) {
  PaintBuilding(brush, thing, 2, {0x5c3a22, 0xe0b860, 0x9a7a4c, 0x8a2a1a});
}
// A base of 300 gives fronts of 274, 203, 150, 111 and 82, each 0.74 of the one below.
void PaintPagoda(Brush& brush, const Scenery& thing) { PaintBuilding(brush, thing, 5, kStyles[2]); }

void PaintPavilion(Brush& brush, const Scenery& thing) {
  const float half = thing.base.width / 2;
  Glow(brush, {0, -30}, half * 3, 110, kShadow);
  brush.Box({-half, -44, half * 2, 46}, 6).Draw(kLine, 2).Fill({0x8a8676, 0x55534a});
  // The outer posts stand near the front of the floor, the inner ones 26 higher and so farther
  // back, yet all end at -150. The roof comes down to -212 + 72 = -140 and covers their tops.
  for (float x : {-0.82f, -0.4f, 0.4f, 0.82f}) {
    const float foot = std::fabs(x) > 0.5f ? -12.f : -38.f;
    brush.Box({half * x - 5, -150, 10, 150 + foot})
        .Draw(kLine, 1.5f)
        .Fill({0x9a3c26, 0x54180e, Shade::Right});
  }
  Glow(brush, {0, -90}, half * 1.7f, 130, kLantern.Fade(0.35f));
  PaintRoof(brush, {-half - 24, -212, half * 2 + 48, 72}, kStyles[2]);
}

void PaintWall(Brush& brush, const Scenery& thing) {
  // Bricks and teeth both repeat every 40 from the left edge, so walls whose width is a multiple
  // of 40 join without a break: one of 600 has 15 teeth, and its neighbour starts with a new one.
  constexpr float kHigh = 128, kRow = 16, kBrick = 40, kTooth = 40;
  const float width = thing.base.width, l = -width / 2, depth = thing.base.height;
  brush.Box({l, -6, width, 26}).Fill({Ink(0x040806, 0.5f), Ink(0x040806, 0)});
  // The walkway on top. It reaches 8 below the upper edge of the front, which is painted next, so
  // no gap shows between them.
  brush.Box({l, -kHigh - depth, width, depth + 8}).Fill({0x7a776a, 0x5c5a50});
  brush.Box({l, -kHigh, width, kHigh}).Fill({0x6c6a5e, 0x33332c});
  for (float y = -kHigh; y < 0; y += kRow) {
    brush.Line({l, y}, {l + width, y}).Draw(Ink(0x14140f, 0.4f), 1.4f);
    // Every second row is shifted by half a brick. The top row has -y / kRow = 8 and starts at the
    // edge, the next has 7 and starts 20 further in.
    for (float x = l + (int(-y / kRow) % 2 ? kBrick / 2 : 0); x < l + width; x += kBrick)
      brush.Line({x, y}, {x, y + kRow}).Draw(Ink(0x14140f, 0.4f), 1.4f);
  }
  // The far tooth goes first, since the near one overlaps it when the depth is below 24. A rest of
  // 10 or less at the right end gets no tooth.
  for (float x = l; x < l + width - 10; x += kTooth) {
    brush.Box({x + 3, -kHigh - depth - 20, 26, 20}).Draw(kLine, 1.5f).Fill(0x6a685c);
    brush.Box({x + 3, -kHigh - 24, 26, 28}).Draw(kLine, 2).Fill({0x8e8a7a, 0x5e5c50});
  }
}

void PaintTower(Brush& brush, const Scenery& thing) {
  const float width = thing.base.width;
  PaintWall(brush, thing);
  // 128 is the height of the wall in PaintWall and must follow it. The 0.4 of the depth sets the
  // room back from the front edge: with a depth of 80 its foot is at -160.
  brush.Save().Move({0, -128 - thing.base.height * 0.4f});
  PaintFront(brush, width * 0.8f, 0, 70, kStyles[0], thing.seed, false);
  PaintRoof(brush, {-width * 0.4f - 28, -132, width * 0.8f + 56, 78}, kStyles[0]);
  brush.Restore();
}

// Spans a way, which stays passable.
void PaintGate(Brush& brush, const Scenery& thing) {
  // The posts stand on the edges of the base and leave the way between them free. The roof is
  // painted later and, with its eaves at -300 + 72 = -228, covers their tops at -232.
  const float half = thing.base.width / 2;
  for (float side : {-1.f, 1.f}) {
    brush.Box({side * half - 18, -10, 36, 18}, 3).Draw(kLine, 2).Fill({0x8a8676, 0x4a4840});
    brush.Box({side * half - 10, -232, 20, 226}).Draw(kLine, 2).Fill({0xa8442a, 0x5c1a10, Shade::Right});
  }
  brush.Box({-half, -206, half * 2, 20}).Draw(kLine, 2).Fill({0xa8442a, 0x5c1a10});
  brush.Box({-58, -226, 116, 42}, 3).Draw(0xc9a14a, 4).Fill({0x1f3a4a, 0x12222c});
  PaintRoof(brush, {-half - 36, -300, half * 2 + 72, 72}, kStyles[0]);
  for (float side : {-0.55f, 0.55f}) {
    Glow(brush, {side * half, -160}, 170, 170, kLantern.Fade(0.35f));
    brush.Oval({side * half - 14, -180, 28, 38})
        .Draw(kLine, 2)
        .Fill({0xffd080, 0xc8401c, Shade::Out, {0.5f, 0.4f}});
  }
}

void PaintLantern(Brush& brush, const Scenery& thing) {
  // Two lights: a wide, weak one on the ground beneath everything, and a strong one that also
  // falls on the pole, as it is painted after it. The lamp spans 3 to 21, so the strong light and
  // the tassel are centred on 12.
  Glow(brush, {0, -6}, 190, 110, kLantern.Fade(0.2f));
  Glow(brush, {0, -2}, 30, 12, kShadow);
  brush.Line({0, 0}, {0, -74}).Draw(kLine, 6).Draw(0x5c3a22, 3.5f);
  brush.Line({-2, -73}, {14, -73}).Draw(kLine, 5).Draw(0x5c3a22, 3);
  Glow(brush, {12, -58}, 90, 90, kLantern.Fade(0.5f));
  brush.Oval({3, -70, 18, 22}).Draw(kLine, 1.5f).Fill({0xffe0a0, 0xd0481e, Shade::Out, {0.5f, 0.4f}});
  brush.Line({12, -48}, {12, -40}).Draw(0xc8401c, 2);
}

void PaintStall(Brush& brush, const Scenery& thing) {
  constexpr float half = 42;
  Glow(brush, {0, -12}, half * 2.8f, 60, kShadow);
  for (float side : {-1.f, 1.f}) brush.Box({side * (half - 6) - 2.5f, -78, 5, 78}).Fill(0x5c3a22);
  Glow(brush, {0, -44}, half * 2, 60, kLantern.Fade(0.35f));
  brush.Box({-half, -32, half * 2, 32}, 2).Draw(kLine, 2).Fill({0x9a6c3c, 0x4a2e18});
  const Ink goods[] = {0xc86a3a, 0xd8b050, 0x7a9a4a, 0xb04a3a, 0xd8d0b0};
  // The goods lie 7.5 apart but are 12 wide, so they overlap. i / 2 colours them in pairs, so the
  // nine show all five colours, the last of them once.
  for (uint32_t i = 0; i < 9; ++i) {
    const float x = -half + 12 + (half * 2 - 24) * float(i) / 8;
    brush.Oval({x - 6, -42, 12, 11})
        .Fill({goods[(thing.seed + i / 2) % 5], goods[(thing.seed + i / 2) % 5].Mix(0x000000, 0.4f)});
  }
  const Ink cloth = thing.seed & 1 ? Ink(0x8e3a2a) : Ink(0x2f5a66);
  // Six strips of 100 / 6 = 16.7 each, which together reach 8 past the counter on both sides.
  for (int i = 0; i < 6; ++i) {
    const float x = -half - 8 + (half * 2 + 16) * float(i) / 6, w = (half * 2 + 16) / 6;
    brush.Path("M12 0 L88 0 L100 78 Q50 112 0 78 Z", {100, 100}, {x, -100, w, 34});
    brush.Fill({(i % 2 ? Ink(0xd8c8a0) : cloth), (i % 2 ? Ink(0x9a8a68) : cloth.Mix(0x000000, 0.4f))});
  }
}

void PaintWell(Brush& brush, const Scenery&) {
  Glow(brush, {0, -10}, 100, 46, kShadow);
  brush.Box({-26, -30, 52, 32}, 12).Draw(kLine, 2).Fill({0x8a8676, 0x45433b});
  brush.Oval({-24, -38, 48, 20}).Draw(kLine, 2).Fill(0x9a9684).Border(0x9a9684, 4).Fill({0x0c1a20, 0x24444e});
  // The posts go in before the roof, whose eaves at -72 hide their tops at -78.
  for (float x : {-24.f, 24.f}) brush.Box({x - 2.5f, -78, 5, 52}).Fill(0x5c3a22);
  PaintRoof(brush, {-40, -102, 80, 30}, kStyles[1]);
}

void PaintStatue(Brush& brush, const Scenery& thing) {
  Glow(brush, {0, -6}, 90, 40, kShadow);
  brush.Box({-24, -30, 48, 32}, 3).Draw(kLine, 2).Fill({0x94907e, 0x4a4840});
  // Only the lion is mirrored, until the Restore below. Its outline and the lines on it use the
  // same box, so that they fit together, and it ends at -92 + 64 = -28, just below the upper edge
  // of its stone.
  brush.Save().Scale(thing.seed & 1 ? -1 : 1, 1, {});  // a sitting lion
  brush.Path("M14 100 L10 60 Q6 34 26 24 Q30 2 56 4 Q78 4 80 24 Q88 34 76 44 Q78 60 74 72 L86 100 Z",
             {100, 100}, {-26, -92, 52, 64});
  brush.Draw(kLine, 2.5f).Fill({0xb0ac98, 0x5c5a50, Shade::Out, {0.35f, 0.2f}});
  brush
      .Path("M30 28 Q40 40 34 52 M46 34 Q52 44 46 58 M66 24 Q72 27 78 25 M62 16 L66 17", {100, 100},
            {-26, -92, 52, 64})
      .Draw(Ink(0x2a2820, 0.8f), 2);
  brush.Restore();
}

void PaintTent(Brush& brush, const Scenery& thing) {
  Glow(brush, {0, -14}, 220, 80, kShadow);
  const Ink cloth = thing.seed & 1 ? Ink(0x8a7450) : Ink(0x7a5a48);
  brush.Path("M0 96 L44 4 L56 4 L100 96 Q50 106 0 96 Z", {100, 100}, {-84, -118, 168, 120})
      .Draw(kLine, 3)
      .Fill({cloth.Mix(0xfff0c0, 0.2f), cloth.Mix(0x000000, 0.5f)});
  // The opening has the same left, top and width of its box as the cloth, so 50 is the middle in
  // both. Its box is 2 lower in height and ends at the ground, within the hem.
  brush.Path("M50 10 L36 100 L64 100 Z", {100, 100}, {-84, -118, 168, 118}).Fill({0xc87a30, 0x2a160a});
  brush.Line({-18, -122}, {0, -108}).Draw(0x4a3020, 4).Line({18, -122}, {0, -108}).Draw(0x4a3020, 4);
}

void PaintFire(Brush& brush, const Scenery&) {
  Glow(brush, {0, -10}, 280, 180, Ink(0xff9030, 0.32f));
  // 0.785 is about an eighth of a turn, and radii of 20 and 9 flatten the ring to lie on the
  // ground. The flame comes afterwards: it covers the farthest stone and ends at -4, above the
  // middle of the nearest at 2.
  for (int i = 0; i < 8; ++i) {
    const float angle = float(i) * 0.785f;
    brush.Oval({std::cos(angle) * 20 - 6, std::sin(angle) * 9 - 12, 12, 10}).Fill({0x8a8676, 0x3a3830});
  }
  brush.Path("M50 0 Q70 34 84 50 Q100 84 50 100 Q0 84 18 48 Q34 40 50 0 Z", {100, 100}, {-14, -46, 28, 42})
      .Fill({0xffe08a, 0xe0481a, Shade::Out, {0.5f, 0.75f}});
}

void PaintPillar(Brush& brush, const Scenery& thing) {  // of a ruin
  const float high = 44 + 60 * Chance(thing.seed, 1);
  Glow(brush, {0, -4}, 76, 30, kShadow);
  brush.Box({-20, -12, 40, 14}, 2).Draw(kLine, 2).Fill({0x8a8676, 0x4a4840});
  brush.Path("M0 100 L4 12 L30 0 L52 14 L76 4 L96 18 L100 100 Z", {100, 100}, {-13, -high, 26, high - 8})
      .Draw(kLine, 2)
      .Fill({0xa09c88, 0x4c4a42, Shade::Right});
  for (float x : {-5.f, 3.f}) brush.Line({x, -high + 16}, {x, -14}).Draw(Ink(0x2a2820, 0.4f), 2);
  // The moss has a fixed box of 36, which is the height of the shortest shaft, 44 - 8.
  brush.Path("M0 60 Q30 40 60 70 L70 100 L0 100 Z", {100, 100}, {-13, -44, 26, 36}).Fill(Ink(0x56703c, 0.6f));
}

void PaintPortal(Brush& brush, const Scenery&) {  // leads to another scene
  Glow(brush, {0, 0}, 320, 200, Ink(0x50c8e0, 0.3f));
  brush.Oval({-92, -46, 184, 92}).Draw(kLine, 4).Fill({0x7a786a, 0x4a4a42});
  brush.Oval({-76, -37, 152, 74}).Draw(Ink(0x8ff0ff, 0.9f), 3).Draw(Ink(0x50c8e0, 0.3f), 10);
  brush.Oval({-54, -26, 108, 52}).Fill({Ink(0xc8ffff, 0.85f), Ink(0x40b0d0, 0.2f), Shade::Glow});
  // Sparks sit midway between the pool and the bright rim around it: (54 + 76) / 2 = 65 and (26 +
  // 37) / 2 = 31.5. 0.39 shifts them by half a step.
  for (int i = 0; i < 8; ++i) {
    const float angle = float(i) * 0.785f + 0.39f;
    brush.Oval({std::cos(angle) * 65 - 4, std::sin(angle) * 31.5f - 3, 8, 6}).Fill(0xd8ffff);
  }
}

void PaintSeal(Brush& brush, const Scenery&) {  // in the pavement of a square
  // Each pale oval is followed by a smaller dark one, which leaves a ring: (400 - 372) / 2 = 14
  // wide at the sides, then 4 for the other two.
  for (auto [width, ink] : {std::pair{400.f, 0xb89a5c},
                            {372.f, 0x23241f},
                            {360.f, 0x8a7444},
                            {352.f, 0x3a3b35},
                            {200.f, 0x8a7444},
                            {192.f, 0x2c3a3c}})
    brush.Oval({-width / 2, -width / 3, width, width * 2 / 3}).Fill(Ink(uint32_t(ink), 0.75f));
  // Marks every 15 degrees; each third one starts at 112 instead of 150 and is thicker. y takes
  // the same 2 / 3 as the ovals, so the outer ends at 168 follow the oval of 352, whose half is
  // 176.
  for (int i = 0; i < 24; ++i) {  // the hours
    const float angle = float(i) * kPi / 12, in = i % 3 ? 150.f : 112.f;
    const Point out{std::cos(angle), std::sin(angle) * 2 / 3};
    brush.Line(out * in, out * 168).Draw(Ink(0xb89a5c, 0.7f), i % 3 ? 2.f : 5.f);
  }
  brush.Oval({-60, -40, 120, 80}).Fill({Ink(0xd8c890, 0.8f), Ink(0x8a7444, 0.8f)});
  // The right half is filled dark, then a dark round above and a pale one below bend the border
  // into an S. The clip keeps the box within the oval. The dots follow after Restore, each in the
  // tone opposite to its round.
  brush.Clip().Box({0, -40, 60, 80}).Fill(Ink(0x20282a, 0.9f));
  brush.Oval({-30, -40, 60, 40}).Fill(0x20282a).Oval({-30, 0, 60, 40}).Fill(0xc8b680).Restore();
  brush.Oval({-8, -25, 16, 11}).Fill(0xd8c890).Oval({-8, 14, 16, 11}).Fill(0x20282a);
}

// The first two numbers are tiles across and deep; a depth of 0, as for flowers, gate, seal and
// portal, blocks nothing. Painters that read the base have a scale of 1 here. Rock and crag share
// a painter and differ by their numbers. Names must match the words in map files.
const SceneryKind kKinds[] = {
    // name, tiles that it blocks, pixels that it hides, pixels to both sides, scale
    {"pine", 1, 1, 130, 80, 1.7f, PaintPine},      {"oak", 1, 1, 130, 80, 1.6f, PaintOak},
    {"maple", 1, 1, 130, 80, 1.6f, PaintMaple},    {"plum", 1, 1, 110, 70, 1.4f, PaintPlum},
    {"willow", 1, 1, 130, 80, 1.6f, PaintWillow},  {"bamboo", 1, 1, 110, 60, 1.5f, PaintBamboo},
    {"bush", 1, 1, 0, 50, 1.2f, PaintBush},        {"rock", 1, 1, 20, 50, 1.2f, PaintRock},
    {"crag", 1, 1, 90, 110, 2.8f, PaintRock},      {"flowers", 1, 0, 0, 40, 1.2f, PaintFlowers},
    {"house", 6, 3, 100, 60, 1, PaintHouse},       {"inn", 7, 3, 180, 60, 1, PaintInn},
    {"hall", 12, 4, 150, 90, 1, PaintHall},        {"pagoda", 5, 4, 420, 60, 1, PaintPagoda},
    {"pavilion", 3, 2, 130, 60, 1, PaintPavilion}, {"wall", 10, 1, 130, 4, 1, PaintWall},
    {"tower", 4, 2, 210, 60, 1, PaintTower},       {"gate", 6, 0, 210, 80, 1, PaintGate},
    {"lantern", 1, 1, 0, 150, 1.6f, PaintLantern}, {"stall", 2, 1, 70, 60, 1.4f, PaintStall},
    {"well", 1, 1, 90, 80, 1.4f, PaintWell},       {"statue", 1, 1, 70, 60, 1.4f, PaintStatue},
    {"tent", 3, 2, 60, 60, 1.3f, PaintTent},       {"fire", 1, 1, 0, 190, 1.3f, PaintFire},
    {"pillar", 1, 1, 60, 60, 1.5f, PaintPillar},   {"seal", 6, 0, 0, 260, 1, PaintSeal},
    {"portal", 3, 0, 0, 160, 1, PaintPortal},
};

}  // namespace

// Compares whole names, with case. The result points into the table above, so it lasts as long as
// the program and must not be freed. An unknown name gives null, which the caller has to check.
const SceneryKind* FindScenery(std::string_view name) {
  for (const SceneryKind& kind : kKinds)
    if (name == kind.name) return &kind;
  return nullptr;
}

// A house with seed 5 and a base 360 wide becomes house_5_360; a fraction of the width is cut off.
std::string NameOf(const Scenery& thing) {
  return thing.kind->name + ("_" + std::to_string(thing.seed)) + "_" + std::to_string(int(thing.base.width));
}
