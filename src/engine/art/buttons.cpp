// Paints buttons, tabs, check boxes and signs.
#include "engine/art/painters.h"
#include "engine/art/shapes.h"
#include "engine/art/style.h"

namespace Painters {

namespace {

// One look for both uses of the colours: PaintButton paints with all four, LettersOn hands out
// only `words` and `around`.
struct ButtonLook {
  Shade face;
  Ink edge, words, around;  // outline of the words
};
// Indexed by a button's kind, so the rows must keep the order of the kinds' values; a new kind
// needs its row at the same place.
const ButtonLook kButtons[] = {
    {kBronze, 0xf0cf8e, 0xfff6e0, 0x3a1d05},
    {{0x5e8c9c, 0x365e70, 0.5f, 0x233f4d}, 0xa8d3df, 0xf1fbff, 0x0e222b},
    {{0x67615a, 0x48433e}, 0x8a857c, 0xc4bdb0, 0x26221f},
    {{0x6d3f17, 0x915a26}, 0xf0cf8e, 0xfff6e0, 0x3a1d05},
    {{0xfff1b4, 0xf0b648, 0.45f, 0xb56d1c}, 0xfff3c4, 0x4d1c05, 0xffe9a8},
};

// The main button of a page, which glows.
void DrawMainButton(Brush& brush, const Rect& box) {
  // The glow is an oval 1.4 times as wide and 2.2 times as high as the box: for a box of 200 by 50
  // it measures 280 by 110, centred 4 points below the box's middle.
  const float middle = box.y + box.height / 2, reach_x = box.width * 0.7f, reach_y = box.height * 1.1f;
  const float right = box.x + box.width;
  brush.Oval({box.x + box.width / 2 - reach_x, middle + 4 - reach_y, 2 * reach_x, 2 * reach_y});
  // The last ink has no alpha, and Glow ends at the nearest sides, so the light fades out before
  // the oval's edge could show.
  brush.Fill({{0xffd873, 0.7f}, {0xffa62e, 0.24f}, 0.5f, {0xff9a20, 0}, Shade::Glow});
  // A dark copy 4 points lower is painted first; the face then covers all but its lower rim, which
  // gives the button its thickness.
  brush.Notch({box.x, box.y + 4, box.width, box.height}, 10).Fill(0x4e2508).Draw(0x1f0d03, 1.5f);
  brush.Notch(box, 10).Fill(kButtons[Main].face).Edge(kButtons[Main].edge, 2);
  brush.Notch({box.x + 5, box.y + 5, box.width - 10, box.height - 10}, 8).Draw({0x8c4f12, 0.7f}, 1.2f);
  // The sheen's box ends 2 points above the middle: at a height of 50 it runs from 7 to 23 below
  // the upper edge.
  brush.Path("M0 0 L100 0 Q60 80 0 90 Z", {100, 100},
             {box.x + 14, box.y + 7, box.width - 28, box.height / 2 - 9});
  brush.Fill(Ink(0xffffff, 0.35f));
  // Narrower buttons go without studs, which would crowd the words.
  if (box.width > 110)
    for (float x : {box.x + 19, right - 19}) DrawStud(brush, {x, middle}, 4.5f, 0x8c3a12, {});
  DrawSpark(brush, {box.x + 12, box.y + 3}, 12);
}

}  // namespace

Image PaintButton(const Order& order) {
  const ButtonLook& look = kButtons[order.kind];
  const bool is_main = order.kind == Main;
  // The main button's glow hangs far out of the picture: at a height of 60 it reaches nearly 38
  // points below it. The others need room only for a small drop.
  Brush brush = order.Begin(is_main ? order.size.height : 6);
  // One point is left free for the outer half of the edge line.
  const Rect box = brush.All(1);
  if (is_main) {
    DrawMainButton(brush, box);
  } else {
    // Low buttons get smaller notches: 5 at a height of 30, and 7 from 42 upwards.
    const float notch = std::min(7.f, order.size.height / 6);
    // The kind Down has no dark copy beneath it and gets an inner shadow instead of the light
    // line, so it looks sunk.
    if (order.kind != Down)
      brush.Notch({box.x, box.y + 3, box.width, box.height}, notch).Fill(Ink(0x120a06, 0.8f));
    brush.Notch(box, notch).Fill(look.face);
    if (order.kind == Down)
      brush.InnerShadow({0x000000, 0.5f}, 6, {0, 2});
    else
      brush.Line({box.x + notch + 2, box.y + 2}, {box.x + box.width - notch - 2, box.y + 2})
          .Draw({0xffffff, 0.45f}, 1);
    // The notched shape is set again because Line has replaced it; drawn last, the edge lies over
    // the shading.
    brush.Notch(box, notch).Draw(look.edge, 1.5f);
  }
  if (!order.words.empty()) {
    // Half the height, but no more than 22, which is reached at a height of 44.
    const float size = std::min(22.f, order.size.height * 0.5f);
    // Fill comes after Draw so that it covers the inner half of the 3 point outline and leaves the
    // letters at full weight.
    brush.Letters(order.words, box, size, {"bold"}).Draw(look.around, 3).Fill(look.words);
  }
  return brush.Take(is_main ? 24 : 12);
}

// Gives the inks that PaintButton would use, as bytes and without alpha, so that other lettering
// can match a painted button.
Art::Letters LettersOn(const std::string& button) {
  auto color = [](Ink ink) {
    // Adding 0.5 rounds to the nearest byte; a plain cast would drop a value that lies just below
    // a whole number to the one beneath.
    auto part = [](float value) { return uint8_t(value * 255 + 0.5f); };
    return Color4B(part(ink.r), part(ink.g), part(ink.b));
  };
  const Rule& rule = FindRule(button);
  // `kind` is a row of kButtons only for rules that PaintButton paints; all others take the row
  // Yellow.
  const ButtonLook& look = kButtons[rule.painter == PaintButton ? rule.kind : int(Yellow)];
  return {color(look.words), color(look.around)};
}

// Tabs beside a window look like flags, as the frame hides their left edge.
Image PaintTab(const Order& order) {
  // Odd kinds are the chosen ones and share the shape of the even kind before them: 3 is shape 2,
  // chosen. So the shapes' own values must be even.
  const bool chosen = order.kind % 2 == 1;
  const int shape = order.kind - chosen;
  const Size size = order.size;
  const Shade& face = chosen ? kBronze : kCard;
  Brush brush = order.Begin(12);
  // Doubled points stay corners. The single ones, 0.7 of the notch in from both sides, lie about
  // one notch from the missing corner and so bend the line into a quarter circle.
  auto flag = [&](const Rect& box, float notch) {  // with notches at the right only
    const float x = box.x, y = box.y, right = x + box.width, low = y + box.height, n = notch;
    brush.Smooth({{x, y},
                  {x, y},
                  {right - n, y},
                  {right - n, y},
                  {right - n * 0.7f, y + n * 0.7f},
                  {right, y + n},
                  {right, y + n},
                  {right, low - n},
                  {right, low - n},
                  {right - n * 0.7f, low - n * 0.7f},
                  {right - n, low},
                  {right - n, low},
                  {x, low},
                  {x, low}});
  };
  Rect box = brush.All(1);
  if (shape == Tab) {
    brush.Notch(box, std::min(6.f, size.height / 7));
  } else if (shape == Pennant) {
    // The tip needs 24 points at the right, and 20 stay free above and below, so the height must
    // exceed 40.
    const float top = 20, bottom = size.height - top, tip = size.width - 24;
    brush.Polygon({{0, top}, {tip, top}, {size.width, size.height / 2}, {tip, bottom}, {0, bottom}});
  } else {
    // Leaves room to grow: at 100 by 50 the box is 86 by 46, and when chosen 96 by 50, its lower
    // edge then 2 points out of the picture.
    if (shape == InsetTab) box = {0, 4, size.width - 14, size.height - 4};
    if (chosen)  // the chosen tab is larger
      box = {box.x, box.y - 2, box.width + 10, box.height + 4};
    flag(box, 10);
  }
  if (chosen) brush.Shadow({0xffb739, 0.4f}, 10);
  brush.Shadow({0x000000, 0.5f}, 4, {2, 3})
      .Fill(face)
      .Draw(chosen ? Ink(0xffe6a2) : Ink(0x120a07), chosen ? 2 : 1.5f);
  // The pennant leaves here, since its outline doesn't follow `box`, on which the lines below
  // rely.
  if (shape == Pennant) return brush.Take(14);
  const float top = box.y + 2;
  brush.Line({box.x + 8, top}, {box.x + box.width - 12, top}).Draw({0xffe9b8, chosen ? 0.55f : 0.35f}, 1);
  if (shape == Tab) return brush.Take(14);
  // At the left, a chosen tab gets a bright strip, any other a darkness that fades out over 20
  // points.
  if (chosen)
    brush.Box({box.x, box.y + 1, 7, box.height - 2}).Fill({0xfff0bd, 0xd9a850});
  else
    brush.Box({box.x, box.y + 1, 20, box.height - 2}).Fill({{0x000000, 0.5f}, {0x000000, 0}, Shade::Right});
  return brush.Take(16);
}

static Shade DiscOf(std::string_view color) {
  constexpr struct {
    std::string_view name;
    uint32_t light, dark;
  } kDiscs[] = {{"blue", 0x2f6f9c, 0x0a1c2c},
                {"purple", 0x6a3a92, 0x1c0b2a},
                {"red", 0xa83a22, 0x2c0806},
                {"green", 0x3f7a36, 0x0c200c},
                {"gold", 0x8a5a24, 0x24120a}};
  for (auto& [name, light, dark] : kDiscs)
    if (name == color) return {light, dark, Shade::Out, {0.5f, 0.4f}};
  // For names not in the table. As above, the gradient's centre sits over the middle, so the disc
  // seems lit from above.
  return {0x5a3421, 0x1d0f09, Shade::Out, {0.5f, 0.35f}};
}

Image PaintRoundButton(const Order& order) {
  const float side = std::min(order.size.width, order.size.height);
  // The largest square in the middle: a size of 120 by 100 gives one of 100 that starts at x 10.
  const Rect box{(order.size.width - side) / 2, (order.size.height - side) / 2, side, side};
  const bool is_skill = order.kind == SkillShape;
  // A skill's rim is thicker: 4 points at a side of 84, where others get about 2.6; neither falls
  // below 1.5.
  const float rim = std::max(1.5f, side / (is_skill ? 21 : 32));
  // The shapes of the button's own kind come first, then those of items; if neither has the name,
  // the words themselves are written on the disc.
  const Shape* shape = FindShape(ShapeKind(order.kind), order.words);
  if (!shape) shape = FindShape(ItemShape, order.words);
  Brush brush = order.Begin(6);
  brush.Oval(box).Shadow({0x000000, 0.55f}, 6, {0, 3});
  brush.Fill(DiscOf(is_skill && shape ? shape->disc : ""));
  brush.InnerShadow({0x000000, 0.55f}, 10);
  // Edge lies half in and half out, so the oval is inset by half the rim and the rim ends exactly
  // at the disc's edge.
  brush.Oval({box.x + rim / 2, box.y + rim / 2, side - rim, side - rim}).Edge(kRim, rim);
  const float icon = side * (is_skill ? 0.72f : 0.76f), gap = (side - icon) / 2;
  if (shape) {
    DrawShape(brush, *shape, {box.x + gap, box.y + gap - side / 60, icon, icon});
    return brush.Take();
  }
  // size() counts bytes: two Chinese characters in UTF-8 are six and already get the smaller
  // letters.
  brush.Letters(order.words, box, side * (order.words.size() > 4 ? 0.3f : 0.42f));
  brush.Shadow({0x000000, 0.6f}, 4, {0, 2}).Fill(0xffe9b0);
  return brush.Take();
}

Image PaintClose(const Order& order) {
  // Two points more than the picture, so the disc hangs over its edge by one on each side, within
  // the margin.
  const float side = std::min(order.size.width, order.size.height) + 2, half = side / 2;
  Brush brush = order.Begin(10);
  const Point c{order.size.width / 2, order.size.height / 2};
  brush.Oval(c, half).Shadow({0x000000, 0.6f}, 6, {0, 3}).Fill(kBrass).Draw(0x1a0e07, 1.5f);
  brush.Oval(c, half * 0.79f).Fill({0xffb3a0, 0xdc2f22, 0.5f, 0x9a241c, Shade::Aslant}).Draw(0x3a0d08, 1.5f);
  const float arm = half / 3;
  brush.Path("M0 0 L10 10 M10 0 L0 10", {10, 10}, Around(c, arm, arm));
  // The same cross twice, the wide dark one first: at a side of 42 the strokes are 6 and 3.5 wide,
  // which leaves a dark rim of 1.25.
  brush.Draw(0x3a0d08, side / 7).Draw(0xfff1cf, side / 12);
  return brush.Take();
}

Image PaintRules(const Order& order) {
  Brush brush = order.Begin(4);
  // The disc leaves 3 points above and below, and the words start 8 to its right: at a height of
  // 36 it is 30 wide and they begin at 38.
  const float side = order.size.height - 6, left = side + 8;
  const Rect disc{0, 3, side, side};
  brush.Oval(disc).Shadow({0x000000, 0.5f}, 4, {0, 2}).Fill(kBrass).Draw(0x1a0e07, 1.5f);
  brush.Oval({3.5f, 6.5f, side - 7, side - 7}).Fill(0x3a1810).Draw(0x1a0e07, 1);
  brush.Letters("?", disc, 20, {"bold"}).Fill(0xffe9b0);
  brush.Letters("规则", {left, 0, order.size.width - left, order.size.height}, 20);
  // Without blur the shadow is a sharp copy one point lower.
  brush.Shadow({0x1a0703, 0.8f}, 0, {0, 1}).Fill(0xe6c898);
  return brush.Take();
}

Image PaintCheckBox(const Order& order) {
  Brush brush = order.Begin();
  brush.Box(brush.All(1), 5).Fill(0x0c0706).Border(0xb5833f, 2);
  return brush.Take(8);
}

Image PaintTick(const Order& order) {
  Brush brush = order.Begin(4);
  brush.Path("M6 14 L11 19 L20 7", {26, 26}, brush.All());
  // Both widths follow the picture's width: at 45 the dark stroke is 9 and the green one over it
  // 5.
  brush.Draw({0x000000, 0.6f}, order.size.width / 5).Draw(0x48eb00, order.size.width / 9);
  return brush.Take();
}

Image PaintSign(const Order& order) {
  struct Look {
    const char* path;
    Shade fill;
  };
  constexpr Shade kGold{0xffe9b0, 0xc9974a};
  // Indexed by the order's kind, so the rows must keep the kinds' order. The points stay between 6
  // and 92 of 100, which leaves room for the outline.
  static const Look kLooks[] = {
      {"M40 14 L60 14 L60 40 L86 40 L86 60 L60 60 L60 86 L40 86 L40 60 L14 60 L14 40 L40 40 Z", kGold},
      {"M14 40 L86 40 L86 60 L14 60 Z", kGold},
      {"M66 10 L80 22 L48 50 L80 78 L66 90 L20 50 Z", kGold},
      {"M34 10 L20 22 L52 50 L20 78 L34 90 L80 50 Z", kGold},
      {"M50 8 L86 50 L64 50 L64 92 L36 92 L36 50 L14 50 Z", {0xb6ff8a, 0x2f9a12}},
      {"M14 34 L28 22 L50 48 L72 22 L86 34 L50 78 Z", kGold},
      {"M50 6 L88 46 L66 46 L66 64 L34 64 L34 46 L12 46 Z M34 72 L66 72 L66 90 L34 90 Z",
       {0xb6ff8a, 0x2f9a12}},
      {"M18 44 L82 44 L82 92 L18 92 Z M28 44 L28 30 Q28 8 50 8 Q72 8 72 30 L72 44 L62 44 L62 31 Q62 18 50 18 "
       "Q38 18 38 "
       "31 L38 44 Z",
       {0xd9c7a0, 0x8d7a5c}},
      {"M32 34 Q32 12 52 12 Q74 12 74 32 Q74 46 60 52 L60 64 L44 64 L44 44 Q58 42 58 32 Q58 26 52 26 Q46 26 "
       "46 34 Z M44 "
       "74 L60 74 L60 90 L44 90 Z",
       kGold},
      {"M42 10 Q74 10 74 42 Q74 54 68 62 L90 82 L80 92 L60 70 Q52 74 42 74 Q10 74 10 42 Q10 10 42 10 Z M42 "
       "24 Q24 24 24 "
       "42 Q24 60 42 60 Q60 60 60 42 Q60 24 42 24 Z",
       kGold},
      {"M10 16 L90 16 L90 68 L50 68 L28 88 L32 68 L10 68 Z", kGold},
  };
  const Look& look = kLooks[order.kind];
  Brush brush = order.Begin(4);
  const float side = std::min(order.size.width, order.size.height);
  const Rect box{(order.size.width - side) / 2, (order.size.height - side) / 2, side, side};
  // Fill comes last and hides the inner half of the outline: at a side of 28 it is 2 wide, of
  // which 1 shows.
  brush.Path(look.path, {100, 100}, box)
      .Shadow({0x000000, 0.7f}, 4, {0, 1})
      .Draw(0x2b1a0c, side / 14)
      .Fill(look.fill);
  return brush.Take();
}

}  // namespace Painters
