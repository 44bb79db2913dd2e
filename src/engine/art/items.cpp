// Paints item cells and icons, money, stars, labels and marks.
#include <cairo.h>

#include <map>

#include "engine/art/painters.h"
#include "engine/art/shapes.h"
#include "engine/art/style.h"
#include "engine/text/utf8.h"

namespace Painters {

namespace {

// The largest square in the middle of the box: 100 by 60 gives a side of 60, moved 20 to the
// right. It keeps shapes from being stretched.
Rect Square(const Rect& box) {
  const float side = std::min(box.width, box.height);
  return {box.x + (box.width - side) / 2, box.y + (box.height - side) / 2, side, side};
}

struct Coin {
  Shade shade;
  Ink edge;
};
// PaintCoin uses the kind of the order as an index, so the rows must stay in the order of those
// kinds.
const Coin kCoins[] = {
    {{0xfff3b0, 0xffca3b, 0.5f, 0x8a5a08, Shade::Out, {0.35f, 0.3f}}, 0xffe9a0},  // gold
    {{0xffffff, 0xc9ccd0, 0.5f, 0x5a5f66, Shade::Out, {0.35f, 0.3f}}, 0xf2f4f6},  // silver: bound
    {{0xeaffff, 0x53c8ff, 0.5f, 0x0a4a80, Shade::Out, {0.35f, 0.3f}}, 0xc8f2ff},  // diamond
    {{0xf2ffe8, 0x7fd36a, 0.5f, 0x1d5a20, Shade::Out, {0.35f, 0.3f}}, 0xd6ffc4},  // bound diamond
    {{0xffe8e0, 0xff5a48, 0.5f, 0x7a0f0a, Shade::Out, {0.35f, 0.3f}}, 0xffc4b8},  // red diamond
    {{0xf8e8ff, 0xb878ff, 0.5f, 0x4a1a86, Shade::Out, {0.35f, 0.3f}}, 0xe4ccff},  // experience
    {{0xfff3b0, 0xffca3b, 0.5f, 0x8a5a08, Shade::Out, {0.35f, 0.3f}}, 0xffe9a0},  // ingot
};

// This outline and the star below are in a square of 100 by 100, which Path fits to the box.
constexpr const char* kIngot =
    "M2 42 Q16 50 29 47 Q34 20 50 20 Q66 20 71 47 Q84 50 98 42 Q94 82 72 84 L28 84 Q6 82 2 42 Z";
constexpr const char* kStar = "M50 4 L61 37 L96 38 L68 59 L78 93 L50 73 L22 93 L32 59 L4 38 L39 37 Z";

// Draws the shape in one colour, with a little of its own ones.
void DrawFaint(Brush& brush, const Shape& shape, const Rect& box, float alpha) {
  // Paints the shape into a group first, so that its parts are faded as one picture and do not
  // show through each other.
  cairo_t* cairo = brush.Cairo();
  cairo_push_group(cairo);
  DrawShape(brush, shape, box);
  cairo_pattern_t* drawn = cairo_pop_group(cairo);
  const Ink ink = 0xc09a6a;
  // The mask takes just the opacity of the drawing, which gives a silhouette in one colour. Over
  // it the drawing itself is laid thinly: an alpha of 0.4 means 0.24 for the silhouette and 0.28
  // for the drawing.
  cairo_set_source_rgba(cairo, ink.r, ink.g, ink.b, alpha * 0.6f);
  cairo_mask(cairo, drawn);
  cairo_set_source(cairo, drawn);
  cairo_paint_with_alpha(cairo, alpha * 0.7f);
  // Popping the group handed its pattern over to this function, which has to release it.
  cairo_pattern_destroy(drawn);
}

}  // namespace

Ink ColorOf(int quality) { return QualityOf(quality).name; }

Image PaintCell(const Order& order) {
  // Lengths follow from the width, as cells are meant to be square.
  const float side = order.size.width, round = side / 10;
  // Other kinds are empty whatever their number, and a numbered cell is empty at 0 or less.
  const bool is_empty = order.kind != CellByNumber || order.number <= 0;
  Brush brush = order.Begin(is_empty ? 0 : 9);
  if (is_empty) {  // cut into the wood, like a well
    const Rect box = brush.All(0.5f);
    brush.Box(box, round).Fill(Ink(0x0a0605, 0.5f)).Clip();  // a hint may lie below
    // Shade under the upper rim gives the depth. The clip keeps this straight band inside the
    // round corners, and Restore ends it before the rim is drawn.
    brush.Box({0, 0, side, side / 7}).Fill({{0x000000, 0.6f}, {0x000000, 0}}).Restore();
    brush.Box(box, round).Edge({0x3b2a1e, 0x8d6a42, Shade::Aslant}, 1);
    if (const Shape* hint = FindShape(ItemShape, order.words)) {  // the item that belongs there
      // Slightly above the middle: 16 % of the side is left above the hint and 24 % below.
      DrawFaint(brush, *hint, {side * 0.2f, side * 0.16f, side * 0.6f, side * 0.6f}, 0.4f);
    } else if (!order.words.empty() && order.kind != SlotCell) {  // a slot has its name elsewhere
      // Words that name no shape are written out instead.
      brush.Letters(order.words, brush.All(), order.size.height * 0.33f).Fill(0x8d857a);
    }
    return brush.Take(12);
  }
  const Quality& quality = QualityOf(order.number);
  // The frame grows with the cell but never gets thinner than 1.5: a side of 54 gives 2, and from
  // about 40 down it stays at 1.5.
  const float line = std::max(1.5f, side / 27);
  brush.Box(brush.All(), round);
  // Set before the fill, which casts it as a glow around the cell.
  if (quality.rare) brush.Shadow(quality.middle.Fade(0.5f), 8);
  brush.Fill(quality.dark)
      .Fill({quality.dark.Mix(quality.middle, 0.35f), quality.ground, Shade::Out, {0.5f, 0.65f}});
  if (quality.rare) {  // rays
    brush.Clip();
    const Point c{side / 2, side / 2};
    // Twelve rays, 0.5236 radians or 30 degrees apart and about half as wide, so that rays and
    // gaps alternate evenly. They are as long as the side, which is more than the way to a corner,
    // and the clip trims them to the cell.
    for (int i = 0; i < 12; ++i) {
      const float from = float(i) * 0.5236f, to = from + 0.26f;
      brush.Polygon({c, c + Point{std::cos(from), std::sin(from)} * side,
                     c + Point{std::cos(to), std::sin(to)} * side});
      brush.Fill(quality.light.Fade(0.1f));
    }
    brush.Restore();
  }
  // A pale gloss over the upper left, under the frame that follows.
  brush.Path("M6 50 L6 12 Q6 6 12 6 L92 6 Q50 17 6 50 Z", {100, 100}, brush.All()).Fill(Ink(0xffffff, 0.12f));
  brush.Box(brush.All(0.5f), round).Draw(0x0b0605, 1);
  // The dark line above takes the outermost unit. The frame is moved in by that unit and half its
  // own width, so it lies just inside: with a side of 54 it covers 1 to 3.
  brush.Box(brush.All(1 + line / 2), round - 1);
  brush.Edge({quality.light, quality.middle, 0.5f, quality.dark.Mix(quality.middle, 0.4f), Shade::Aslant},
             line);
  if (quality.rare)
    for (float x : {4.f, side - 4})
      for (float y : {4.f, side - 4}) DrawStud(brush, {x, y}, side / 15, quality.light, 0x2b1406);
  return brush.Take(14);
}

// Three states share the box: a done piece is solid bronze with its full shape, the others are
// hollow with a faint one, and the next piece also gets a dashed green line and a stronger shape.
Image PaintPiece(const Order& order) {
  Brush brush = order.Begin(3);
  const Rect box = brush.All(1), middle = brush.All(order.size.height * 0.11f);
  brush.Notch(box, 5);
  if (order.kind == PieceDone)
    brush.Shadow({0x000000, 0.5f}, 2, {0, 1}).Fill(kBronze).Border({0xffe2a8, 0.55f}, 1);
  else
    brush.Fill(Ink(0x0a0605, 0.6f)).Border({0x8d6a42, 0.45f}, 1);
  if (order.kind == PieceNext) {
    constexpr double kDash[] = {5, 4};
    // The dashes belong to the cairo context and not to one line. They must be taken off again
    // below, or the lines of the shape would be dashed too.
    cairo_set_dash(brush.Cairo(), kDash, 2, 0);
    brush.Notch(box, 5).Draw(0x7be356, 2);
    cairo_set_dash(brush.Cairo(), nullptr, 0, 0);
  }
  // May be null, and then the first two characters of the words are shown, in a size that fits low
  // boxes too.
  const Shape* shape = FindShape(ItemShape, order.words);
  if (shape && order.kind == PieceDone)
    DrawShape(brush, *shape, Square(middle));
  else if (shape)
    DrawFaint(brush, *shape, Square(middle), order.kind == PieceNext ? 0.9f : 0.5f);
  else  // without a shape: two characters
    brush.Letters(ToUtf8(ToChars(order.words).substr(0, 2)), box, std::min(18.f, box.height * 0.6f), {"bold"})
        .Fill(order.kind == PieceDone ? Ink(0xfff2c4) : Ink(0xa78b6f, order.kind == PieceNext ? 1 : 0.7f));
  return brush.Take(8);
}

Image PaintTipHead(const Order& order) {
  const Quality& quality = QualityOf(order.number);
  Brush brush = order.Begin(4);
  brush.Notch(brush.All(1), 9);
  // Darkened by half, so that the name can be read on it.
  const Ink ground = quality.dark.Mix(0x120b06, 0.5f);  // the name has the same colour, and stands out
  // Fades to nothing towards its end, so the head runs into what lies below without an edge.
  brush.Fill({ground.Fade(0.9f), ground.Fade(0.5f), 0.6f, ground.Fade(0)});
  brush.Edge({quality.light, quality.middle, 0.45f, quality.middle.Fade(0)},
             2);  // its light runs down the sides
  return brush.Take(12);
}

// Keeps the last icons, as all grades of an item share one.
Image PaintIcon(const Order& order) {
  constexpr size_t kMostKept = 48;
  // Each thread has its own icons, so no lock is needed. The key holds the address of the shape,
  // which must not change while icons are kept. The words are not part of it: items with the same
  // shape and variety share a picture.
  thread_local std::map<std::tuple<const Shape*, Variety, float, float, float, int>, Image> kept;
  const Shape* shape = FindShape(ItemShape, order.words);
  // This shape has to exist, since the pointer is used below without another check.
  if (!shape) shape = FindShape(ItemShape, "包");  // a parcel for unknown items
  constexpr float kOnStage = 150;                  // larger icons glow in the colour of their quality
  // Small icons get 0 here whatever their quality, which is what lets the grades share one entry.
  const int light = order.size.height >= kOnStage ? order.quality : 0;
  const Variety variety = FindVariety(order.words);
  // Whatever changes the picture must be part of this key. If you let another field of the order
  // affect the painting, add it here, or a wrong icon may be returned.
  const std::tuple key(shape, variety, order.size.width, order.size.height, order.scale, light);
  if (auto found = kept.find(key); found != kept.end()) return found->second;
  Brush brush = order.Begin(4);
  constexpr int kColours = 6;  // higher stages repeat them, with sparks
  if (light > 1) {
    // Seven takes the colour of quality 2, eight that of 3, and so on. Quality 1 is left out, as
    // it has no glow of its own either.
    const Ink ink = QualityOf(light > kColours ? light - kColours + 1 : light).middle;
    const Rect box = Square(brush.All(0));
    brush.Oval(box).Fill({ink.Fade(0.9f), ink.Fade(0.6f), 0.55f, ink.Fade(0), Shade::Glow});
    // Eight sparks, 45 degrees apart and starting at 22.5, on a circle within the glow. The
    // condition on `light` skips the loop for the first six qualities.
    for (int i = 0; light > kColours && i < 8; ++i) {
      const float angle = (float(i) + 0.5f) * kPi / 4, way = box.width * 0.42f;
      DrawSpark(
          brush,
          {box.x + box.width / 2 + std::cos(angle) * way, box.y + box.height / 2 + std::sin(angle) * way},
          box.width * 0.06f);
    }
  }
  // Large icons are drawn 4 % of the height smaller on each side, small ones use the whole square.
  DrawShape(brush, *shape, Square(brush.All(order.size.height > 100 ? order.size.height * 0.04f : 0)),
            variety);  // lines extend beyond the shape
  // Drops the whole store when it is full, which needs no record of use. Callers hold copies, so
  // they keep their pictures.
  if (kept.size() >= kMostKept) kept.clear();
  return kept[key] = brush.Take();
}

Image PaintCoin(const Order& order) {
  // There is no check: the kind must be one of those in the table.
  const Coin& coin = kCoins[order.kind];
  Brush brush = order.Begin(3);
  const Rect box = Square(brush.All(order.size.height / 12));
  // Round for gold, silver and experience, an ingot with its own outline, and a rhombus for the
  // kinds of diamond.
  if (order.kind == Gold || order.kind == Silver || order.kind == Experience)
    brush.Oval(box);
  else if (order.kind == Ingot)
    brush.Path(kIngot, {100, 100}, box);
  else
    brush.Path("M50 2 L98 50 L50 98 L2 50 Z", {100, 100}, box);
  brush.Shadow({0x000000, 0.5f}, 3, {0, 1}).Fill(coin.shade).Border(coin.edge.Fade(0.6f), 1);
  // The square hole of an old coin: 0.38 on either side and 0.24 for the hole make up the width.
  if (order.kind == Gold || order.kind == Silver)
    brush
        .Box({box.x + box.width * 0.38f, box.y + box.height * 0.38f, box.width * 0.24f, box.height * 0.24f},
             1)
        .Fill(Ink(0x5a3505, 0.55f));
  if (order.kind == Experience)
    brush.Letters(order.words, box, box.width * 0.6f, {"bold"}).Fill(Ink(0xffffff, 0.95f));
  return brush.Take();
}

Image PaintStar(const Order& order) {
  // A numbered star has the colour of the name of its quality, the others are golden.
  const Ink ink = order.kind == StarByNumber ? QualityOf(order.number).name : Ink(0xffca3b);
  Brush brush = order.Begin(2);
  const Rect box = Square(brush.All(order.size.height / 30));
  brush.Path(kStar, {100, 100}, box);
  // A star not yet won is flat and grey, and is finished here without the shadow and gradient
  // below.
  if (order.kind == NoStar) {
    brush.Fill(0x4d4039).Border({0x000000, 0.35f}, 1);
    return brush.Take();
  }
  // Limits painting to the left half and then sets the full star again. Shadow, fill and border
  // are thus cut at the middle.
  if (order.kind == HalfStar)
    brush.Box({box.x, box.y, box.width / 2, box.height}).Clip().Path(kStar, {100, 100}, box);
  brush.Shadow({0x000000, 0.6f}, 3, {0, 1})
      .Fill({ink.Mix(0xffffff, 0.6f), ink, 0.5f, ink.Mix(0x7a3d05, 0.25f)});
  brush.Border(ink.Mix(0x3a1d05, 0.4f).Fade(0.8f), box.width / 30);
  return brush.Take();
}

// A ribbon, mostly in the corner of a cell, with vertical text.
Image PaintLabel(const Order& order) {
  // A label without a quality of its own uses its kind as the number of one.
  const Quality& quality = QualityOf(order.quality ? order.quality : order.kind);
  Brush brush = order.Begin(2);
  // Wider than high means a plain box with one line of text. Otherwise it is a ribbon with a
  // notched end and its characters one below the other.
  const bool lies = order.size.width > order.size.height;  // in a line of text
  lies ? brush.Box(brush.All(), 4)
       : brush.Path("M0 0 L100 0 L100 100 L50 88 L0 100 Z", {100, 100}, brush.All());
  brush.Shadow({0x000000, 0.5f}, 3, {0, 1})
      .Fill({quality.middle.Mix(0xffffff, 0.15f), quality.middle, 0.5f, quality.dark});
  brush.Border(quality.light.Mix(0xffe9b0, 0.4f).Fade(0.7f), 1);
  if (lies) {
    const float size = order.size.height * 0.72f, width = Brush::Measure(order.words, size, {"bold"});
    // Shrinks long text to 90 % of the width: if 120 is measured for a label of 100, the size is
    // multiplied by 90 / 120 = 0.75. Short text is not enlarged.
    brush.Letters(order.words, brush.All(), size * std::min(1.f, order.size.width * 0.9f / width), {"bold"})
        .Shadow({0x000000, 0.7f}, 2)
        .Fill(0xfff4d0);
    return brush.Take();
  }
  // At least 1, as empty words would otherwise cause a division by zero below.
  const float letters = float(std::max<size_t>(ToChars(order.words).size(), 1));
  // The smaller of what the width and the height allow, with 1.08 sizes for each line. Two
  // characters on 30 by 80 get min(18.6, 31.5) = 18.6.
  const float size = std::min(order.size.width * 0.62f, order.size.height * 0.85f / letters / 1.08f);
  // Centres the column in the upper 88 %, where the notch of the ribbon begins: in the same
  // example (70.4 - 40.2) / 2 = 15.1. A full column still starts 3 below the top.
  float y = std::max(3.f, (order.size.height * 0.88f - letters * size * 1.08f) / 2);
  // NextChar takes one character off `rest`, and the difference in length tells how many bytes it
  // had. So characters of several bytes stay whole, and the views just point into the words of the
  // order.
  for (std::string_view words = order.words; !words.empty(); y += size * 1.08f) {
    std::string_view rest = words;
    NextChar(rest);
    const std::string_view first = words.substr(0, words.size() - rest.size());
    brush.Letters(first, {0, y, order.size.width, size}, size, {"bold"})
        .Shadow({0x000000, 0.7f}, 2)
        .Fill(0xfff4d0);
    words = rest;
  }
  return brush.Take();
}

// A toothed coin of gold, silver or copper.
Image PaintMedal(const Order& order) {
  constexpr struct {
    Shade rim, face;
    Ink dark;
  } kMetals[] = {
      {{0xfff3c0, 0xf0b93c, 0.5f, 0x8f5a12, Shade::Aslant}, {0xffe08a, 0xc98218, Shade::Aslant}, 0x4d2a06},
      {{0xffffff, 0xb9c4d0, 0.5f, 0x59636f, Shade::Aslant}, {0xe9f0f6, 0x8793a1, Shade::Aslant}, 0x27303a},
      {{0xffdcb8, 0xcd8049, 0.5f, 0x6b3516, Shade::Aslant}, {0xf0ac7a, 0x9a5526, Shade::Aslant}, 0x40190a},
  };
  // Numbers below 1 count as gold and those above 3 as copper, so the index is valid for any
  // number.
  const auto& metal = kMetals[std::clamp(order.number, 1, 3) - 1];
  Brush brush = order.Begin(4);
  const Rect box = Square(brush.All(1));
  const Point c{box.x + box.width / 2, box.y + box.height / 2};
  constexpr int kTeeth = 16;
  std::vector<Point> edge;
  // Two points for each tooth, 32 in all and 11.25 degrees apart, alternating between the full
  // radius and 88 % of it. Sine for x and minus cosine for y let them start at the top.
  for (int i = 0; i < 2 * kTeeth; ++i) {
    const float angle = float(i) * 3.14159f / kTeeth, r = box.width / 2 * (i % 2 ? 0.88f : 1);
    edge.push_back({c.x + r * std::sin(angle), c.y - r * std::cos(angle)});
  }
  brush.Polygon(edge).Shadow({0x000000, 0.6f}, 4, {0, 2}).Draw(metal.dark, 2).Fill(metal.rim);
  brush.Oval(c, box.width * 0.34f).Fill(metal.face).Draw(metal.dark.Fade(0.7f), 1.2f);
  // A light copy one unit below, without blur, makes the dark text look engraved.
  brush.Letters(order.words, box, box.width * 0.5f, {"bold"}).Shadow({0xffffff, 0.45f}, 0, {0, 1});
  brush.Fill(metal.dark);
  return brush.Take();
}

// "Received", "done": a seal pressed on slantwise.
Image PaintStamp(const Order& order) {
  const Ink ink{0xe0604a, 0.95f};
  Brush brush = order.Begin(4);
  const Point centre{order.size.width / 2, order.size.height / 2};
  // The turn applies to the frame and the text alike, until the Restore after the letters.
  brush.Save().Turn(-9, centre);
  // The space around the frame leaves room for its corners, which move outwards when turned.
  const Rect box = brush.All(std::min(order.size.width, order.size.height) * 0.14f);
  brush.Box(box, 5).Fill(Ink(0x2a0d08, 0.35f)).Border(ink, 3);
  // Measured at size 1, so the result is the width for each unit of size.
  const float width = Brush::Measure(order.words, 1, {"title"});
  // Fits the text between the sides with 7 to spare on each: a box of 100 by 40 and a width of 4
  // give min(24, 86 / 4) = 21.5. The lower limit of 1 avoids dividing by zero for empty words.
  const float size = std::min(box.height * 0.6f, (box.width - 14) / std::max(width, 1.f));
  brush.Letters(order.words, box, size, {"title"}).Fill(ink).Restore();
  return brush.Take();
}

Image PaintDot(const Order& order) {
  Brush brush = order.Begin(9);
  const Rect box = Square(brush.All());
  // The blurred red shadow has no offset, so it surrounds the dot evenly like a glow.
  brush.Oval(box)
      .Shadow({0xff2814, 0.7f}, 8)
      .Fill({0xff9a8a, 0xee1212, 0.55f, 0x8c0505, Shade::Out, {0.35f, 0.3f}});
  brush.Border(0xffd0c4, 1);
  return brush.Take();
}

Image PaintBullet(const Order& order) {
  Brush brush = order.Begin(1);
  const Rect box = Square(brush.All(1));
  brush.Path("M5 0 L10 5 L5 10 L0 5 Z", {10, 10}, box).Shadow({0x000000, 0.6f}, 2);
  // The same grey and gold as in PaintStar, so bullets match the stars.
  brush.Fill(order.kind == NoStar ? Shade(0x4d4039) : Shade(0xffca3b));
  return brush.Take();
}

}  // namespace Painters
