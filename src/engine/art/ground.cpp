// The ground of scenes. Neighbouring tiles fit, since every patch and blade has its place on the whole map.
// Row 0 is the lowest.
#include <cairo.h>

#include "engine/art/chance.h"
#include "engine/art/painters.h"

namespace Painters {

namespace {

// Side of a tile in points of the map. PaintTile draws in these points and scales them to the size
// ordered.
constexpr float kTile = 512;

struct Land {
  Ink low, high, path, grass, stone;
};
// A scene takes the entry at its number modulo the length, so scene 5 is steppe. A new entry would
// move scenes to other lands.
const Land kLands[] = {
    {0x1b2820, 0x35462f, 0x4a4030, 0x5a7042, 0x59605a},  // meadow
    {0x2e281c, 0x4f4430, 0x5f5138, 0x74683c, 0x6e6550},  // steppe
    {0x18232b, 0x34474f, 0x46545a, 0x567078, 0x6a7a80},  // frost
    {0x201614, 0x3c2a24, 0x54382a, 0x5e4632, 0x584c46},  // ashes
};

// Blends two rows of one-dimensional noise. The upper row's seed is what the next `row` starts
// with, so values join where y is whole; at y = 2.5, rows 2 and 3 count half each.
float Noise2(float x, float y, uint32_t seed) {
  const float row = std::floor(y), t = y - row, smooth = t * t * (3 - 2 * t);
  const uint32_t at = seed + uint32_t(int(row)) * 0x632be5abu;
  return Noise(x, at) * (1 - smooth) + Noise(x, at + 0x632be5abu) * smooth;
}

Ink InkAt(const Land& land, float x, float y, uint32_t seed) {  // in points of the map, y upwards
  const float wide = Noise2(x / 420, y / 300, seed), fine = Noise2(x / 90, y / 64, seed + 1);
  const float way = std::fabs(Noise2(x / 900, y / 640, seed + 2) - 0.5f) * 26 + (fine - 0.5f) * 0.5f;
  const Ink ground = land.low.Mix(land.high, std::clamp(0.65f * wide + 0.35f * fine, 0.f, 1.f));
  return ground.Mix(land.path, std::clamp(1.2f - way, 0.f, 0.75f));
}

// Colours each `step` points, and smoothly between them.
void PaintColours(const Order& order, Brush& brush, const Land& land, uint32_t seed, Point corner, float zoom,
                  float step) {
  // The spare pixels give the filter neighbours beyond both edges: 512 points at step 8 make 67
  // pixels, which stand for -8 to 520.
  const int width = int(std::ceil(order.size.width / step)) + 3,
            height = int(std::ceil(order.size.height / step)) + 3;
  cairo_surface_t* small = cairo_image_surface_create(CAIRO_FORMAT_RGB24, width, height);
  uint8_t* bytes = cairo_image_surface_get_data(small);
  const int stride = cairo_image_surface_get_stride(small);
  for (int j = 0; j < height; ++j)
    for (int i = 0; i < width; ++i) {
      const Ink ink =
          InkAt(land, corner.x + float(i - 1) * step * zoom, corner.y - float(j - 1) * step * zoom, seed);
      const uint32_t pixel = uint32_t(ink.r * 255 + 0.5f) << 16 | uint32_t(ink.g * 255 + 0.5f) << 8 |
                             uint32_t(ink.b * 255 + 0.5f);
      std::memcpy(bytes + j * stride + i * 4, &pixel, 4);
    }
  // The bytes were written past cairo, which has to be told before it reads them.
  cairo_surface_mark_dirty(small);
  cairo_t* cairo = brush.Cairo();
  cairo_save(cairo);
  cairo_scale(cairo, step, step);
  // Pixel i has its middle at (i + 0.5 - 1.5) * step, so pixel 1 stands on the corner, as `i - 1`
  // above expects.
  cairo_set_source_surface(cairo, small, -1.5, -1.5);  // pixels have their colour in their middle
  cairo_pattern_set_filter(cairo_get_source(cairo), CAIRO_FILTER_BILINEAR);
  cairo_paint(cairo);
  cairo_restore(cairo);
  cairo_surface_destroy(small);
}

// The numbers given to Chance differ from those of PaintTile and PaintStone, which use the same
// seed, so the blades don't depend on the choice of kind.
void PaintTuft(Brush& brush, Point at, const Land& land, uint32_t seed) {
  for (uint32_t i = 0; i < 4; ++i) {
    const float lean = (Chance(seed, 10 + i) - 0.5f) * 9, high = 5 + 6 * Chance(seed, 20 + i);
    brush.Line({at.x + lean * 0.3f, at.y}, {at.x + lean, at.y - high}).Draw(land.grass.Fade(0.45f), 1.3f);
  }
}

void PaintStone(Brush& brush, Point at, const Land& land, uint32_t seed) {
  const float size = 4 + 8 * Chance(seed, 30);
  brush.Oval({at.x - size, at.y - size * 0.3f, size * 2.3f, size * 0.9f}).Fill(Ink(0x000000, 0.22f));
  brush.Oval({at.x - size, at.y - size * 0.75f, size * 2, size * 1.2f})
      .Fill({land.stone.Fade(0.8f), land.stone.Mix(0x000000, 0.45f).Fade(0.8f)});
}

// Gives 0 for a place past the end, npos included. atoi doesn't know the view's length, so the
// text behind it must end in a character that is no digit.
int ReadNumber(std::string_view name, size_t at) {
  return at < name.size() ? std::atoi(name.data() + at) : 0;
}

}  // namespace

Image PaintTile(const Order& order) {
  const int scene = ReadNumber(order.name, 6);  // "scene/3/front/pic0_1"
  const size_t pic = order.name.find("pic");
  // npos + 3 would wrap to 2 and read inside the name, so npos is passed on as it is. The corner
  // is the upper left one, hence row 0 begins at y = 512.
  const Point corner{kTile * float(ReadNumber(order.name, pic == order.name.npos ? pic : pic + 3)),
                     kTile * float(order.number + 1)};
  const Land& land = kLands[size_t(std::abs(scene)) % std::size(kLands)];
  // PaintSmallMap must derive seed and land in the same way, or the map would show other ground
  // than the tiles.
  const uint32_t seed = Mix(uint32_t(scene) + 77);
  Brush brush = order.Begin();
  brush.Enter().Scale(order.size.width / kTile, order.size.height / kTile, {});
  Order whole = order;
  whole.size = {kTile, kTile};
  PaintColours(whole, brush, land, seed, corner, 1, 8);
  const float cell = 64;  // one thing at most in each
  // A tile has 8 cells a side. One more ring is drawn so that a thing across an edge appears in
  // both tiles.
  for (int j = -1; j <= 8; ++j)
    for (int i = -1; i <= 8; ++i) {
      // Counts cells on the whole map: cell 8 is i = 8 in column 0 and i = 0 in column 1. j runs
      // downwards, so it is subtracted.
      const uint32_t here = Mix(seed + uint32_t(int(corner.x / cell) + i) * 0x9e3779b1u +
                                uint32_t(int(corner.y / cell) - j) * 0x85ebca6bu);
      const Point at{(float(i) + Chance(here, 1)) * cell, (float(j) + Chance(here, 2)) * cell};
      const float kind = Chance(here, 3);
      if (kind < 0.55f)
        PaintTuft(brush, at, land, here);
      else if (kind < 0.62f)
        PaintStone(brush, at, land, here);
    }
  brush.Leave();
  return brush.Take();
}

// With zoom 8, a picture 512 points high reaches from 4096 down to 0, which is 8 tiles. Tufts and
// stones are left out.
Image PaintSmallMap(const Order& order) {
  const int scene = ReadNumber(order.name, 6);
  Brush brush = order.Begin();
  PaintColours(order, brush, kLands[size_t(std::abs(scene)) % std::size(kLands)], Mix(uint32_t(scene) + 77),
               {0, 4096}, 8, 4);
  return brush.Take();
}

}  // namespace Painters
