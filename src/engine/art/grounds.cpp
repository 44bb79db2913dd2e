// Paints backgrounds of windows, panels and rows, selection frames, separators and bars.
#include "engine/art/chance.h"
#include "engine/art/painters.h"
#include "engine/art/style.h"

namespace Painters {

namespace {

// PaintBar takes `order.kind` itself as the index, so the order here must follow the values of the
// kinds.
const Shade kBars[] = {{0xf8cf70, 0xcf8a1c, 0.5f, 0x8a500c}, {0xff9a80, 0xe0321e, 0.5f, 0x9a1206},
                       {0x9ad6ff, 0x2f86d6, 0.5f, 0x0f4a92}, {0xc4ff9a, 0x5cc035, 0.5f, 0x2c7a18},
                       {0xc896f0, 0x8a48c4, 0.5f, 0x4a1a7a}, {0xfffbe8, 0xfff2cd, 0.5f, 0xe0cc9a}};

// Hides the colour banding of dark gradients with a fine grain.
Image Roughen(Image image) {
  // The grain comes from the byte's place, not from a running state, so the same image gets the
  // same grain each time. The fourth byte of a pixel stays as it is.
  for (size_t i = 0; i + 3 < image.pixels.size(); i += 4) {
    const uint32_t chance = Mix(uint32_t(i));
    for (size_t part = 0; part < 3; ++part) {
      uint8_t& value = image.pixels[i + part];
      // Takes two bits from another byte of `chance` for each part. A chance of 0x000102 gives 2,
      // 1 and 0: the first part stays, the second rises and the third falls by one. The checks for
      // 0 and 255 below keep a byte from wrapping round.
      const uint32_t grain = chance >> (8 * part) & 3;  // 2 and 3 change nothing
      if (grain == 0 && value > 0) --value;
      if (grain == 1 && value < 255) ++value;
    }
  }
  return image;
}

// A brass fitting on the corner of a window. `x` and `y`: -1 if mirrored.
void DrawFitting(Brush& brush, Point corner, float x, float y, const Shade& brass) {
  constexpr Size kView{76, 76};
  // With x or y at -1 the box has a negative side and runs back from the corner, which mirrors the
  // path. One drawing thus serves four corners. The path begins at -2 in its view, so the fitting
  // laps over the corner by about 1.2 points.
  const Rect box{corner.x, corner.y, 46 * x, 46 * y};
  brush.Path("M-2 8 Q-2 -2 8 -2 L74 -2 C74 10 58 18 45 12 C52 34 34 52 12 45 C18 58 10 74 -2 74 Z", kView,
             box);
  brush.Shadow({0x000000, 0.55f}, 4, {2, 3}).Fill(brass).Draw(0x1a0e07, 1);
  brush.Path(
      "M62 4 C58 9 50 9 44 5 C38 1 30 4 33 10 C35 14 41 12 39 9 M4 62 C9 58 9 50 5 44 C1 38 4 30 10 33 C14 "
      "35 12 41 "
      "9 39 M24 38 C34 36 38 30 38 22",
      kView, box);
  brush.Draw({0x4f3216, 0.85f}, 1.3f);
  // The nail's place is mirrored by hand, since ovals don't go through the box. The light oval
  // sits a quarter of a point up and left of the dark one's middle, which leaves a wider dark rim
  // at the lower right.
  const Point nail{corner.x + 11.5f * x, corner.y + 11.5f * y};
  brush.Oval({nail.x - 4, nail.y - 4, 8, 8}).Fill(0x4f3216);
  brush.Oval({nail.x - 3.5f, nail.y - 3.5f, 6.5f, 6.5f}).Fill({0xfff0bd, 0xa8763a, Shade::Aslant});
}

// Works from the ground up: wood, grain, glow and head inside a clip, then the borders, then the
// fittings. Small frames leave before the fittings, and the head is kept for large ones of the
// kind Frame.
Image PaintFrame(const Order& order) {
  constexpr float kRound = 12, kHead = 72;
  Brush brush = order.Begin(60);
  const Rect all = brush.All();
  const Size size = order.size;
  brush.Box(all, kRound).Shadow({0x000000, 0.75f}, 44, {0, 12});
  // The clip holds grain, glow and head within the round corners. It lasts until the Restore
  // below, which must stay its partner.
  brush.Fill({0x4a2c20, 0x2f1b14, 0.38f, 0x1c100c, Shade::Aslant}).Clip();
  const uint32_t seed = HashOf("grain");
  // One line begins in every 24 points, moved down by chance. A height of 100 gives five lines,
  // from i = 0 to 4. The fixed seed gives frames of one size the same grain.
  for (uint32_t i = 0; i * 24 < uint32_t(size.height); ++i) {  // grain of the wood
    const float y = float(i * 24) + 10 * Chance(seed, i), bend = 22 * Chance(seed, i + 99) - 11;
    const Point a{0, y}, b{size.width / 3, y + bend}, c{size.width * 2 / 3, y - bend},
        d{size.width, y + bend / 2};
    // The points run to the right edge and back over themselves, so the curve encloses nothing and
    // shows as a line. Each third line is black, the others light.
    brush.Smooth({a, b, c, d, d, c, b, a}).Draw({i % 3 ? 0xffb98au : 0u, 0.045f}, 1);
  }
  // Larger than the frame on purpose: its middle lies at 0.125 of the width on the upper edge, so
  // the light seems to fall from there and the clip cuts off the rest.
  brush.Box({-size.width * 0.6f, -size.height * 0.75f, size.width * 1.45f, size.height * 1.5f});
  brush.Fill({{0xffcf9a, 0.2f}, {0xffcf9a, 0}, Shade::Glow});
  const bool is_large = size.height >= 200, has_head = is_large && order.kind == Frame;
  if (has_head) {
    brush.Box({0, 0, size.width, kHead}).Fill({0x6b2c1e, 0x4c1d15, 0.5f, 0x34140f});
    brush.Box({0, kHead, size.width, 14}).Fill({{0x000000, 0.55f}, {0x000000, 0}});
    brush.Box({0, kHead - 3, size.width, 2}).Fill(Ink(0xc29552, 0.7f));
    brush.Box({0, kHead - 1, size.width, 1}).Fill(0x0f0705);
  }
  // Borders and fittings come after the clip, since the fittings reach past the frame's edge and
  // would be cut.
  brush.Restore();
  brush.Box(all, kRound).Border(0x120a06, 1);
  brush.Box(brush.All(2.5f), kRound - 2).Edge(kRim, 3.5f);
  brush.Box(brush.All(8), 7).Draw({0xc29552, 0.28f}, 1);
  if (!is_large) return Roughen(brush.Take(24));
  // The upper corners get the bright brass and the lower ones the dull one, as if lit from above.
  const Shade lit{0xfff0bd, 0xdcae60, 0.35f, 0x7d5427, Shade::Aslant},
      dim{0xeccb86, 0x9a6c34, 0.5f, 0x49301a};
  DrawFitting(brush, {0, 0}, 1, 1, lit);
  DrawFitting(brush, {0, size.height}, 1, -1, dim);
  DrawFitting(brush, {size.width, size.height}, -1, -1, dim);
  if (!has_head) DrawFitting(brush, {size.width, 0}, -1, 1, lit);  // else the close button is there
  // 48 is just above the 46 of a fitting, and kHead + 16 = 88 just above the head with the shade
  // below it, 72 + 14 = 86. Change these together.
  return Roughen(brush.Take(48, kHead + 16));
}

// Behind the player's head and bars.
Image PaintHeadFrame(const Order& order) {
  Brush brush = order.Begin(20);
  // The radii shrink by the same amount as the boxes below move inwards, such as 14 to 7 for
  // All(7), so the outlines keep an even distance round the corners.
  const float left = order.size.height / 2;  // round, for the portrait
  brush.Box(brush.All(), {left, 14, 14, left}).Shadow({0x000000, 0.65f}, 16, {0, 5});
  brush.Fill({0x3a281d, 0x241812, 0.5f, 0x160e0a, Shade::Aslant}).Border(0x120a06, 1);
  brush.Box(brush.All(2), {left - 2, 12, 12, left - 2}).Edge(kRim, 2);
  brush.Box(brush.All(7), {left - 7, 7, 7, left - 7}).Draw({0xc29552, 0.25f}, 1);
  return Roughen(brush.Take());
}

// Cut into the wood: dark below the upper left edges, light on the lower right ones.
void DrawWell(Brush& brush, const Rect& box, float radius = 8, float cover = 0.72f) {
  // The two shades are plain boxes, and the clip gives them the well's round corners. The edge is
  // drawn after Restore so that it isn't cut.
  brush.Box(box, radius).Fill(Ink(0x0c0706, cover)).Clip();
  brush.Box({box.x, box.y, box.width, 16}).Fill({{0x000000, 0.6f}, {0x000000, 0}});
  brush.Box({box.x, box.y, 12, box.height}).Fill({{0x000000, 0.45f}, {0x000000, 0}, Shade::Right});
  brush.Restore()
      .Box(box, radius)
      .Edge({0x120a07, {0xa87f4a, 0.3f}, 0.6f, {0xa87f4a, 0.75f}, Shade::Aslant}, 1);
}

// The plate of one row in a table.
void DrawRow(Brush& brush, const Rect& box) {
  brush.Box(box, 6).Fill({{0x4a3628, 0.5f}, {0x2a1d15, 0.45f}, Shade::Aslant}).Border({0xffe9b8, 0.05f}, 1);
}

}  // namespace

Image PaintGround(const Order& order) {
  constexpr float kCardHeight = 60;  // lower ones are rows
  // This test and `>= Row` below rely on the order of the kinds, so a new kind has to be put in
  // with care.
  if (order.kind <= PlainFrame) return PaintFrame(order);
  if (order.kind == HeadFrame) return PaintHeadFrame(order);
  const float height = order.size.height;
  const bool is_tip = order.kind == Tip || order.kind == ItemTip;
  // Tips are asked first, as they might also pass the test for Row and would then get 12 instead
  // of 30.
  Brush brush = order.Begin(is_tip ? 30 : order.kind == Card || order.kind >= Row ? 12 : 0);
  const Rect all = brush.All();
  switch (order.kind) {
    case Panel: DrawWell(brush, brush.All(0.5f)); return brush.Take(20);
    case Cover: DrawWell(brush, brush.All(0.5f), 8, 0.92f); return brush.Take(20);
    case Card: DrawCard(brush, all, false); return brush.Take(16);
    case Shadow: return brush.Take();  // empty: its content has wells and cards of its own
    case Row:                          // no card for low ones, nor for high ones with long texts
      // Heights from 60 to 150 get a card; 59 and 151 get the plain plate.
      if (height < kCardHeight || height > 2.5f * kCardHeight)
        DrawRow(brush, all);
      else
        DrawCard(brush, brush.All(1.5f), false);
      return brush.Take(12);
    case RowChosen: DrawCard(brush, all, true); return brush.Take(16);
    case RowOfMetal: {  // of the first three in a ranking
      constexpr Ink kMetals[] = {0xa67c22, 0x77747a, 0x8a4e2a};
      DrawCard(brush, all, false);
      // Numbers outside 1 to 3 take the nearest metal, so 0 counts as first and 7 as third.
      const Ink metal = kMetals[std::clamp(order.number, 1, 3) - 1];
      // Bright under the medal, dark under the name.
      brush.Notch(brush.All(1.5f), 5)
          .Fill({metal.Fade(0.95f), metal.Fade(0.4f), 0.16f, metal.Fade(0.05f), Shade::Right});
      return brush.Take(16);
    }
    case Strip: {  // fades at both ends; dark enough to hide texts below
      // A quarter of the width, but 96 at most: 300 gives 75 and 1000 gives 96. It is rounded down
      // so that the three boxes of `paint` meet on a whole point, without a seam.
      const float fade = std::floor(std::min(all.width / 4, 96.f)), right = all.width - fade;
      auto paint = [&](float y, float high, Ink ink) {
        brush.Box({0, y, fade, high}).Fill({ink.Fade(0), ink, Shade::Right});
        brush.Box({fade, y, right - fade, high}).Fill(ink);
        brush.Box({right, y, fade, high}).Fill({ink, ink.Fade(0), Shade::Right});
      };
      paint(0, height, {0x0a0705, 0.85f});
      for (float y : {0.f, height - 1}) paint(y, 1, {0xc29552, 0.55f});
      return brush.Take();
    }
    case Pill:
      brush.Box(all, height / 2).Fill(Ink(0x0c0605, 0.75f)).Border(0x8d6a42, 1);
      brush.Box({4, 1, all.width - 8, 8}, 6).Fill({{0x000000, 0.6f}, {0x000000, 0}});
      return brush.Take(height / 2);
    case Tip:
    case ItemTip: {
      // For an ItemTip the number is a quality, which colours the edge. A Tip returns before the
      // quality is used.
      const Quality& quality = QualityOf(order.number);
      brush.Notch(all, 10).Shadow({0x000000, 0.8f}, 22, {0, 7});
      brush.Fill({0x4a3729, 0x35261c, 0.3f, 0x261a13, Shade::Aslant}).Border(0x120a06, 1);
      // Both kinds of tip draw their edge along this path, so it has to stay before the branch.
      brush.Notch(brush.All(2), 9);
      if (order.kind == Tip) return Roughen(brush.Edge(kRim, 2).Take(24));
      brush.Edge({quality.light, quality.middle, 0.5f, quality.dark, Shade::Aslant}, 2.5f);
      brush.Notch(brush.All(6), 7).Draw(Ink(0xffe0a0, 0.22f), 1);
      return Roughen(brush.Take(24));
    }
    case Bubble: brush.Box(all, 10).Fill(Ink(0x0a0705, 0.88f)).Edge(kRim, 1.5f); return brush.Take(14);
    case Dim: brush.Box(all).Fill(Ink(0x000000, 0.55f)); return brush.Take(1);
    default: return brush.Take();
  }
}

Image PaintMessage(const Order& order) {
  constexpr float kHeight = 76, kWords = 316;  // from the left
  Brush brush = order.Begin();
  // Centred in the height: an order 100 high puts the box at y = 12. The words get 300 points from
  // x = 16, and what is right of them stays free.
  const Rect box{0, (order.size.height - kHeight) / 2, order.size.width, kHeight};
  brush.Box(box, 10).Fill(Ink(0x0a0705, 0.85f)).Border({0xaf8e58, 0.7f}, 1);
  brush.Letters(order.words, {box.x + 16, box.y, kWords - 16, kHeight}, 26).Fill(0xedd9b2);
  return brush.Take();
}

// A QR code that leads nowhere: channels replace the picture.
Image PaintCode(const Order& order) {
  constexpr int kCells = 21, kMark = 7;
  const Ink black = 0x1a1410, white = 0xffffff;
  Brush brush = order.Begin();
  brush.Box(brush.All(), 4).Fill(white);
  // One empty cell is left on each side, so a width of 230 gives cells of 10. The height isn't
  // looked at, so the order should be square.
  const float cell = order.size.width / (kCells + 2);
  auto fill = [&](int x, int y, int size, Ink ink) {
    brush.Box({cell * float(x + 1), cell * float(y + 1), cell * float(size), cell * float(size)}, 0)
        .Fill(ink);
  };
  // The name is the seed, so a name keeps its picture while the program runs.
  uint64_t dots = std::hash<std::string>()(order.name);
  for (int i = 0; i < kCells * kCells; ++i) {
    dots = dots * 6364136223846793005u + 1442695040888963407u;
    // The highest bit decides, because the low bits of such a generator repeat after a few steps.
    // The product is meant to overflow.
    if (dots >> 63) fill(i % kCells, i / kCells, 1, black);
  }
  constexpr int kLast = kCells - kMark;
  // Three corners get a mark of 7 black, 5 white and 3 black cells, each laid over the last. They
  // come after the dots, which they have to cover.
  for (auto [x, y] : {std::pair(0, 0), {kLast, 0}, {0, kLast}}) {
    fill(x, y, kMark, black);
    fill(x + 1, y + 1, kMark - 2, white);
    fill(x + 2, y + 2, kMark - 4, black);
  }
  return brush.Take();
}

Image PaintSelection(const Order& order) {
  Brush brush = order.Begin(16);
  const Ink light = 0xffe27a;
  constexpr float kItem = 110;  // largest item cell; on larger rows and cards the frame covers the edge
  // A cell of 100 by 100 gets the ring below. One of 160 by 100 is too wide and one of 120 by 120
  // too large, so these get the filled frame.
  if (order.size.width > 1.5f * order.size.height || order.size.height > kItem) {
    brush.Notch(brush.All(6), 6).Shadow({0xffb739, 0.45f}, 8);
    brush.Fill({{0xe0963a, 0.14f}, {0x8a5216, 0.08f}, Shade::Aslant}).Border(light, 2);
    return brush.Take(18);
  }
  brush.Box(brush.All(1), 11).Shadow({0xffcf4a, 0.75f}, 12).Border(light, 3);
  return brush.Take(14);
}

Image PaintSeparator(const Order& order) {
  Brush brush = order.Begin(4);
  // Rounded down so that the thin line doesn't blur over two rows of points: a height of 9 gives
  // 4.
  const float y = std::floor(order.size.height / 2);
  const Ink gold = 0xe5c685;
  if (order.kind == HeadingLine) {  // below a heading, which begins at its left end
    brush.Box({0, y, order.size.width, 1.5f}).Fill({gold.Fade(0.65f), gold.Fade(0), Shade::Right});
    return brush.Take();
  }
  brush.Box({0, y, order.size.width, 1})
      .Fill({gold.Fade(0), gold.Fade(0.7f), 0.5f, gold.Fade(0), Shade::Right});
  return brush.Take(0);
}

Image PaintBar(const Order& order) {
  Brush brush = order.Begin();
  const float height = order.size.height, half = height / 2;
  if (order.kind == BarGround) {
    brush.Box(brush.All(), half).Fill(0x0a0605).Border(height > 10 ? 0x7d5f3d : 0x000000, 1);
  } else {
    // The filling is smaller than its ground by 2 points a side, or 1 on low bars, so the border
    // of the ground stays in sight.
    const Rect box = brush.All(height > 10 ? 2 : 1);
    brush.Box(box, half).Fill(kBars[order.kind]);
    const float shine = std::max(1.f, height / 8), side = half * 0.6f;  // along its upper edge
    // A short filling has no room between its round ends. At height 16, `side` is 4.8 and the
    // shine needs a box wider than 14.4, which also keeps its width above 0.
    if (box.width > 3 * side)
      brush.Box({box.x + side, box.y + shine * 0.7f, box.width - 2 * side, shine}, shine / 2)
          .Fill(Ink(0xffffff, 0.5f));
  }
  return brush.Take(half + 1, half - 0.5f);
}

Image PaintBall(const Order& order) {
  Brush brush = order.Begin(12);
  brush.Oval(brush.All())
      .Shadow({0x000000, 0.6f}, 12, {0, 4})
      .Fill({0xf0d196, 0xb5833f, 0.5f, 0x6f4a1e, Shade::Out, {0.4f, 0.35f}});
  return brush.Take();
}

Image PaintOrb(const Order& order) {
  Brush brush = order.Begin(8);
  const float w = order.size.width, h = order.size.height;
  brush.Oval(brush.All(1)).Shadow({0x000000, 0.6f}, 8, {0, 3});
  // The glow has its middle low in the orb, and the pale oval drawn later over the upper part
  // looks like a reflection on glass. The rim is a fortieth of the width but at least 2, so 160
  // gives 4.
  brush.Fill({0xff9c4a, 0xb8301a, 0.55f, 0x2a0806, Shade::Out, {0.5f, 0.75f}})
      .Edge(kBrass, std::max(2.f, w / 40));
  brush.Oval({w * 0.2f, h * 0.07f, w * 0.6f, h * 0.4f}).Fill({{0xffffff, 0.6f}, {0xffffff, 0.03f}});
  brush.Oval({w * 0.3f, h * 0.84f, w * 0.4f, h * 0.08f}).Fill(Ink(0xffe9b0, 0.3f));
  return brush.Take();
}

Image PaintStick(const Order& order) {
  Brush brush = order.Begin();
  const Ink gold = 0xe5c685;
  brush.Oval(brush.All()).Fill({gold.Fade(0.12f), gold.Fade(0.05f), 0.6f, gold.Fade(0), Shade::Glow});
  // Follows the oval that Fill has just used; a new shape in between would move the border.
  brush.Border(gold.Fade(0.4f), 2);
  return brush.Take();
}

}  // namespace Painters
