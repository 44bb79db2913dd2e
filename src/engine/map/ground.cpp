/*
 * Paints the ground with cairo from the description in a Land: noise for the grass, then the
 * areas, small details and scenery, each over what came before. Colours and random choices depend
 * on places on the map, not in the picture, so pictures of neighbouring areas fit together at
 * their edges. On the map y goes up, in a picture it goes down; See converts between them. A
 * Ground lives for one picture and holds all that changes while painting. PaintShape and RoomOf
 * reuse the same stamps and rooms, so a thing's shape lies exactly over its picture in the ground.
 */
#include "engine/map/ground.h"

#include <cairo.h>

#include "engine/art/chance.h"
#include "engine/art/painters.h"

namespace {

using namespace Painters;

// Colours of a cover, from its lowest to its highest places.
struct Colours {
  Ink low, high;
};
struct Palette {
  const char* name;
  Colours grass, water, road, paved;
  Ink blade, stone;
};
// The first palette also serves a ground whose name is not in this list. PaintDetails compares
// with "ashes" itself, so that name has to be the same in both places.
const Palette kPalettes[] = {
    {"meadow",
     {0x1d2c22, 0x3a4c32},
     {0x12282e, 0x1f4248},
     {0x443a2c, 0x66563e},
     {0x46463f, 0x67645a},
     0x5f7a46,
     0x59605a},
    {"steppe",
     {0x2e281c, 0x4f4430},
     {0x1a2a2a, 0x2c4644},
     {0x54472f, 0x74624a},
     {0x46413a, 0x625c50},
     0x74683c,
     0x6e6550},
    {"frost",
     {0x18232b, 0x34474f},
     {0x10222e, 0x1e3e50},
     {0x3c4a50, 0x5a6a70},
     {0x3a444a, 0x56646c},
     0x567078,
     0x6a7a80},
    {"ashes",
     {0x201614, 0x3c2a24},
     {0x3a140a, 0x7a2c10},
     {0x46342a, 0x604838},
     {0x3a302c, 0x544844},
     0x5e4632,
     0x584c46},
};

// Blends two rows of one-dimensional noise. The weight 3t² - 2t³ is flat at both ends, so no edge
// shows where one pair of rows gives way to the next: t = 0.25 gives 0.156.
float Noise2(float x, float y, uint32_t seed) {
  const float row = std::floor(y), t = y - row, smooth = t * t * (3 - 2 * t);
  // The cast goes through int, as a negative float must not be converted to an unsigned number
  // directly. The next row adds the same constant once more, so neighbouring pairs share a row.
  const uint32_t at = seed + uint32_t(int(row)) * 0x632be5abu;
  return Noise(x, at) * (1 - smooth) + Noise(x, at + 0x632be5abu) * smooth;
}

// The middle of the front edge of the base. Rooms and stamps scale around this point, so a smaller
// thing still stands in its place.
Point FrontOf(const Scenery& thing) { return {thing.base.x + thing.base.width / 2, thing.base.y}; }

// The place of a thing's picture, `scale` times as large as for scale 1.
Rect RoomFor(const Scenery& thing, float scale) {
  const SceneryKind& kind = *thing.kind;
  // For a base of 100 x 40, a reach of 20 and a hides of 200: left is 70, low 30 and high 40 + 250
  // + 60 = 350, which makes a room of 140 x 380. At scale 0.5 it is 70 x 190 around the same front
  // point.
  const float left = thing.base.width / 2 + kind.reach, low = 20 + kind.reach / 2,
              high = thing.base.height + std::max(kind.hides * 1.25f, kind.reach) + 60;
  const Point front = FrontOf(thing);
  return {front.x - left * scale, front.y - low * scale, 2 * left * scale, (low + high) * scale};
}

// The picture of a thing, in the room for scale 1.
std::unique_ptr<Brush> PaintStamp(const Scenery& thing, float scale, float zoom) {
  // The size of the stamp does not depend on `scale`: a smaller thing just leaves more of it
  // empty. PaintThing relies on this when it places the stamp.
  const Rect room = RoomFor(thing, 1);
  const Point front = FrontOf(thing);
  auto stamp = std::make_unique<Brush>(Size{room.width, room.height}, 0, zoom);
  scale *= thing.kind->scale;
  // Moves the origin to the thing's front point, so that the kind's painter can draw around 0,0
  // without knowing the place on the map.
  stamp->Move({front.x - room.x, room.y + room.height - front.y}).Scale(scale, scale, {});
  thing.kind->paint(*stamp, thing);
  return stamp;
}

class Ground {
 public:
  // After the scaling here, drawing is in pixels of the map, whatever the size of the picture.
  // `land` is only referenced and has to outlive this object.
  Ground(const Land& land, const Rect& area, Size size, float scale)
      : land_(land), area_(area), zoom_(size.width / area.width * scale), brush_(size, 0, scale) {
    brush_.Scale(size.width / area.width, size.height / area.height, {});
    for (const Palette& palette : kPalettes)
      if (land.ground == palette.name) palette_ = palette;
  }

  Image Paint() {
    // PaintColours uses its seed and the next number, so the seeds of two covers have to be at
    // least 2 apart.
    PaintColours(palette_.grass, 0);
    // The margin is for what lies outside an area's box: half of the bank's 34 pixels, or the
    // shadow and the railing of a bridge.
    for (const Land::Area& area : land_.areas)
      if (Sees(area.box, 40)) PaintArea(area);
    // Below this zoom, as on a small map, a tuft of up to 11 pixels would be about 3 high.
    if (zoom_ > 0.3f) PaintDetails();
    // LandReader::Finish has sorted the things from back to front, so nearer ones cover those
    // behind.
    for (const Scenery& thing : land_.things) PaintThing(thing);
    return brush_.Take();
  }

 private:
  bool Sees(const Rect& box, float margin) const {
    return box.x < area_.x + area_.width + margin && box.x + box.width > area_.x - margin &&
           box.y < area_.y + area_.height + margin && box.y + box.height > area_.y - margin;
  }
  // For an area of 512 x 512 at 512,512, the point 600,600 becomes 88,424.
  Point See(Point p) const { return {p.x - area_.x, area_.y + area_.height - p.y}; }

  // Fills the brush's clip area with noise: one colour every few pixels, interpolated between them.
  void PaintColours(const Colours& colours, uint32_t seed) {
    cairo_t* cairo = brush_.Cairo();
    double left, top, right, low;
    cairo_clip_extents(cairo, &left, &top, &right, &low);
    // At least 8 pixels of the map, and at least 2 of the picture: a zoom of 0.1 gives 20.
    const float step = std::max(8.f, 2 / zoom_);
    // One more sample before the clip area and some after it, so that the interpolation has
    // neighbours at the edges. From 0 to 512 with a step of 8, the samples are -1 to 66.
    const int first_x = int(left / step) - 1, first_y = int(top / step) - 1;
    const int width = int(right / step) + 3 - first_x, height = int(low / step) + 3 - first_y;
    cairo_surface_t* small = cairo_image_surface_create(CAIRO_FORMAT_RGB24, width, height);
    uint8_t* bytes = cairo_image_surface_get_data(small);
    const int stride = cairo_image_surface_get_stride(small);
    for (int j = 0; j < height; ++j)
      for (int i = 0; i < width; ++i) {
        // Back to places on the map. As 512 is a multiple of 8, neighbouring pieces even share
        // their sample points at that step.
        const float x = area_.x + float(first_x + i) * step,
                    y = area_.y + area_.height - float(first_y + j) * step;
        // Longer in x than in y, so the patches look flattened like ground seen at an angle.
        const float wide = Noise2(x / 420, y / 300, seed), fine = Noise2(x / 70, y / 50, seed + 1);
        const Ink ink = colours.low.Mix(colours.high, 0.65f * wide + 0.35f * fine);
        // This format has 32 bits for a pixel, with red in bits 16 to 23, in the byte order of the
        // machine. Adding 0.5 rounds.
        const uint32_t pixel = uint32_t(ink.r * 255 + 0.5f) << 16 | uint32_t(ink.g * 255 + 0.5f) << 8 |
                               uint32_t(ink.b * 255 + 0.5f);
        std::memcpy(bytes + j * stride + i * 4, &pixel, 4);
      }
    // cairo has to be told about pixels that were written past it.
    cairo_surface_mark_dirty(small);
    cairo_save(cairo);
    cairo_scale(cairo, step, step);
    cairo_set_source_surface(cairo, small, first_x - 0.5,
                             first_y - 0.5);  // pixels have their colour in their middle
    cairo_pattern_set_filter(cairo_get_source(cairo), CAIRO_FILTER_BILINEAR);
    cairo_paint(cairo);
    cairo_restore(cairo);
    // Drops this function's own reference; the context's source is already back to the earlier
    // one.
    cairo_surface_destroy(small);
  }

  void PaintArea(const Land::Area& area) {
    std::vector<Point> outline;
    for (Point p : area.outline) outline.push_back(See(p));
    // The outline stays the current path for the strokes and the clip that follow.
    brush_.Polygon(outline);
    switch (area.cover) {
      case Land::Cover::Water:
        // These strokes lie half inside and half outside. The water then covers the inner half,
        // which leaves a bank of up to 17 pixels.
        brush_.Draw(Ink(0x0c1410, 0.25f), 34)
            .Draw(Ink(0x5a5238, 0.35f), 18)
            .Draw(Ink(0x1a1810, 0.6f), 7)
            .Clip();
        PaintColours(palette_.water, 11);
        // Within the clip only the inner halves show, as shallow water that fades over 45 pixels.
        // Restore has to follow, or all later painting would stay inside this area.
        brush_.Polygon(outline)
            .Draw(Ink(0x5c8c84, 0.12f), 90)
            .Draw(Ink(0x6aa096, 0.14f), 46)
            .Draw(Ink(0x9cc4b4, 0.25f), 12);
        brush_.Restore();
        break;
      case Land::Cover::Road:
        brush_.Draw(Ink(0x10140c, 0.16f), 26).Draw(palette_.road.low.Fade(0.35f), 14).Clip();
        PaintColours(palette_.road, 23);
        brush_.Polygon(outline).Draw(Ink(0x14120c, 0.2f), 18).Restore();
        break;
      case Land::Cover::Paved:
        brush_.Draw(Ink(0x0c0e0c, 0.3f), 14).Clip();
        PaintColours(palette_.paved, 31);
        // Has to come before Restore, as PaintSlabs fills the whole picture and relies on the
        // clip.
        if (zoom_ > 0.3f) PaintSlabs();
        brush_.Polygon(outline).Draw(Ink(0x14120e, 0.5f), 20).Draw(Ink(0x8a8674, 0.5f), 14).Restore();
        break;
      case Land::Cover::Bridge: PaintBridge(outline); break;
      // Only darkens the grass; the plants on it are things of their own.
      case Land::Cover::Thicket: brush_.Draw(Ink(0x08100c, 0.25f), 30).Fill(Ink(0x08100c, 0.5f)); break;
      default: break;
    }
  }

  // Diamond-shaped slabs, seen at an angle.
  void PaintSlabs() {
    constexpr float kWidth = 90, kHeight = 60;
    // The rows are half a slab apart and odd ones are shifted by half a width, so the diamonds
    // interlock: x = 0, y = 1 has its centre at 45,30. That is why y starts from twice `low`.
    const int left = int(std::floor(area_.x / kWidth)), low = int(std::floor(area_.y / kHeight));
    for (int y = 2 * low - 1; float(y) * kHeight / 2 < area_.y + area_.height + kHeight; ++y)
      for (int x = left - 1; float(x) * kWidth < area_.x + area_.width + kWidth; ++x) {
        // Made from the slab's number on the map, so a slab cut by the edge of a piece has the
        // same shade in both pictures.
        const uint32_t seed = Mix(uint32_t(x * 7919 + y));
        const Point at = See({(float(x) + float(y & 1) / 2) * kWidth, float(y) * kHeight / 2});
        brush_.Polygon({at + Point{-kWidth / 2, 0}, at + Point{0, -kHeight / 2}, at + Point{kWidth / 2, 0},
                        at + Point{0, kHeight / 2}});
        brush_.Fill(Chance(seed, 1) < 0.5f ? Ink(0x000000, 0.14f * Chance(seed, 2))
                                           : Ink(0xe8d8b0, 0.1f * Chance(seed, 2)));
        brush_.Draw(Ink(0x12120e, 0.2f), 1.6f);
      }
  }

  void PaintBridge(const std::vector<Point>& outline) {
    // The outline goes from bank to bank along the left side, and back along the right one.
    const size_t last = outline.size() - 1, half = outline.size() / 2;
    // The start and end of the left side, then the end and start of the right one. Planks and
    // railings run straight between these four, whatever points lie between.
    const Point a = outline[0], b = outline[half - 1], c = outline[half], d = outline[last];
    brush_.Save().Move({0, 14}).Polygon(outline).Fill(Ink(0x000000, 0.45f)).Restore();
    brush_.Polygon(outline).Fill(Ink(0x5e4427));
    // Planks are just under 16 pixels: a length of 200 gives 13 of 15.4 each. Adding 1 means that
    // even the shortest bridge has one.
    const int planks = int((b - a).Length() / 16) + 1;
    for (int i = 0; i < planks; ++i) {
      // The last 14% of a plank's share stay free, and the darker fill shows through as a gap.
      const float from = float(i) / float(planks), to = (float(i) + 0.86f) / float(planks);
      const uint32_t seed = Mix(uint32_t(i * 31));
      brush_.Polygon({a + (b - a) * from, a + (b - a) * to, d + (c - d) * to, d + (c - d) * from});
      brush_.Fill(Ink(0x7c5c36).Mix(0x4c3620, Chance(seed, 1)));
    }
    for (auto [from, to] : {std::pair{a, b}, {d, c}}) {
      // The number of gaps, not of posts: 200 pixels make 3 gaps, and the loop below sets 4 posts,
      // one at either end.
      const int posts = int((to - from).Length() / 70) + 1;
      const Point up{0, -20};
      brush_.Line(from + up, to + up).Draw(0x2b1a0c, 7).Draw(0x9a6a34, 4);
      for (int i = 0; i <= posts; ++i) {
        const Point foot = from + (to - from) * (float(i) / float(posts));
        brush_.Line(foot, foot + up * 1.25f).Draw(0x2b1a0c, 9).Draw(0x8a3a24, 6);
      }
    }
  }

  Land::Cover CoverAt(Point p) const {
    // Searches backwards, because a later area is painted over an earlier one.
    for (size_t i = land_.areas.size(); i-- > 0;)
      if (land_.areas[i].Contains(p)) return land_.areas[i].cover;
    return Land::Cover::Grass;
  }

  // Waves, water lilies, stones and grass, at most one in each square.
  void PaintDetails() {
    constexpr float kCell = 40;
    using enum Land::Cover;
    // Goes one square beyond the area on each side, since a detail may reach out of its square
    // into this picture.
    for (float y = std::floor(area_.y / kCell) - 1; y * kCell < area_.y + area_.height + kCell; ++y)
      for (float x = std::floor(area_.x / kCell) - 1; x * kCell < area_.x + area_.width + kCell; ++x) {
        // On the largest map, 1000 tiles of 512 pixels make 12800 squares a side, and the sum
        // stays near 1.44 billion, within an int.
        const uint32_t seed = Mix(uint32_t(int(x) * 7919 + int(y) * 104729));
        const Point at{(x + Chance(seed, 1)) * kCell, (y + Chance(seed, 2)) * kCell};
        const Land::Cover cover = CoverAt(at);
        // One number decides what a square gets, so the cases below share its range. On grass,
        // tufts take 35% of it where `lush` is 0 and 95% where it is 1, except for what stones
        // have taken before.
        const float kind = Chance(seed, 3), lush = Noise2(at.x / 330, at.y / 240, 77);
        if (cover == Water) {
          // Pads spread up to 35 pixels to the right and 21 down, so a point beyond that has to be
          // water, too, to keep them off the bank.
          const bool pads =
              kind < 0.3f && lush > 0.62f && land_.ground != "ashes" && CoverAt(at + Point{50, -30}) == Water;
          pads ? PaintPad(See(at), seed) : PaintWave(See(at), kind);
        } else if (kind > 0.94f && cover <= Road) {
          PaintStone(See(at), seed);
        } else if (cover == Grass && kind < 0.35f + 0.6f * lush) {
          PaintTuft(See(at), seed);
        }
      }
  }

  void PaintWave(Point at, float length) {
    brush_.Line(at, at + Point{10 + 26 * length, 0}).Draw(Ink(0xa8d0c8, 0.14f), 1.6f);
  }

  void PaintPad(Point at, uint32_t seed) {
    for (uint32_t i = 0; i < 4; ++i) {
      // The second argument selects a different number for the same seed. Two uses within one
      // square need different ones, or their values would be tied together.
      const Point pad = at + Point{26 * Chance(seed, 40 + i), 16 * Chance(seed, 50 + i)};
      brush_.Oval({pad.x - 9, pad.y - 5, 18, 10}).Fill({0x5c8450, 0x2c4c38});
      if (i == 0 && seed & 1) brush_.Oval({pad.x - 4, pad.y - 8, 8, 7}).Fill({0xf0c8d0, 0xb86a80});
    }
  }

  void PaintTuft(Point at, uint32_t seed) {
    for (uint32_t i = 0; i < 4; ++i) {
      // The blade leans by up to 4.5 pixels to either side and is 5 to 11 high. Up is towards
      // smaller y here.
      const float lean = (Chance(seed, 10 + i) - 0.5f) * 9, high = 5 + 6 * Chance(seed, 20 + i);
      brush_.Line({at.x + lean * 0.3f, at.y}, {at.x + lean, at.y - high})
          .Draw(palette_.blade.Fade(0.45f), 1.3f);
    }
  }

  void PaintStone(Point at, uint32_t seed) {
    const float size = 3 + 6 * Chance(seed, 30);
    brush_.Oval({at.x - size, at.y - size * 0.3f, size * 2.3f, size * 0.9f}).Fill(Ink(0x000000, 0.22f));
    brush_.Oval({at.x - size, at.y - size * 0.75f, size * 2, size * 1.2f})
        .Fill({palette_.stone.Fade(0.8f), palette_.stone.Mix(0x000000, 0.45f).Fade(0.8f)});
  }

  void PaintThing(const Scenery& thing) {
    // The room for scale 1 even if the thing is smaller, as that is the size of its stamp.
    const Rect room = RoomFor(thing, 1);
    if (!Sees(room, 0)) return;

    // Wild plants have few shapes, so each is only painted once.
    auto& stamp = stamps_[{thing.kind, thing.seed, thing.base.width, thing.scale}];
    // The key holds what the look depends on; the depth of the base follows from the kind.
    // Scattered plants only have seeds from 0 to 7, so many of them share a stamp.
    if (!stamp) stamp = PaintStamp(thing, thing.scale, zoom_);
    const Point corner = See({room.x, room.y + room.height}) * zoom_;
    cairo_t* cairo = brush_.Cairo();
    cairo_save(cairo);
    // The stamp already has the zoom of the picture, so it is copied pixel by pixel. The corner is
    // rounded because a fraction would blur it.
    cairo_identity_matrix(cairo);
    cairo_set_source_surface(cairo, cairo_get_target(stamp->Cairo()), std::round(corner.x),
                             std::round(corner.y));
    cairo_paint(cairo);
    cairo_restore(cairo);
  }

  const Land& land_;
  const Rect area_;
  const float zoom_;  // pixels of the picture for one of the map
  Brush brush_;
  Palette palette_ = kPalettes[0];
  std::map<std::tuple<const SceneryKind*, uint32_t, float, float>, std::unique_ptr<Brush>> stamps_;
};

}  // namespace

Image PaintGround(const Land& land, const Rect& area, Size size, float scale) {
  return Ground(land, area, size, scale).Paint();
}

// With the thing's own scale, while PaintShape paints at scale 1. Both rooms have the same
// proportions around the same front point, so the shape fits when drawn into this one.
Rect RoomOf(const Scenery& thing) { return RoomFor(thing, thing.scale); }

Image PaintShape(const Scenery& thing) {
  constexpr float kZoom = 0.35f;  // enough, as the outline is interpolated
  Image image = PaintStamp(thing, 1, kZoom)->Take();
  // Goes through the opacity of each pixel: 255 stays, 200 becomes 145, and 127 or less becomes 0.
  for (size_t i = 3; i < image.pixels.size(); i += 4)  // only opaque parts hide figures
    image.pixels[i] = uint8_t(std::max(0, 2 * image.pixels[i] - 255));
  return image;
}

// Shows the map's whole height, and the middle of its width.
Image Painters::PaintSmallMap(const Order& order) {
  const Land none, &land = order.land ? *order.land : none;
  const Size map = order.land ? land.GetSize() : Size{1200, 800};
  // The same proportions as the order, so that one zoom holds for both directions. A map of 2000 x
  // 1000 for 300 x 200 shows 1500 pixels from 250 on. If the map is narrower than that, grass
  // fills the sides.
  const float width = map.height * order.size.width / order.size.height;
  return PaintGround(land, {(map.width - width) / 2, 0, width, map.height}, order.size, order.scale);
}
