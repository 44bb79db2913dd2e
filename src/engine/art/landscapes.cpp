// Large pictures: mountains in mist under a low moon, each name with a view of its own.
#include "engine/art/chance.h"
#include "engine/art/painters.h"

namespace Painters {

namespace {

// One palette for the whole picture. Ridges, pagodas and lake take their colours by mixing far
// with near, so a change to either ink shifts all of them together.
struct Hour {
  Shade sky;
  Ink moon, far, near, mist;
};
// The row is chosen by seed % 4, so adding, removing or moving a row gives other colours to names
// that already have a view. Row 0 is also the fixed choice when the constructor gets first as
// true.
const Hour kHours[] = {
    {{0x0a1624, 0x2a4a58, 0.5f, 0xcf9a63}, 0xffedc8, 0x5d7880, 0x0a1116, 0xe0b283},  // dusk
    {{0x070e1a, 0x1a3446, 0.5f, 0x5f8a92}, 0xe8f6ff, 0x4a6b7c, 0x060b10, 0x8fb4ba},  // night
    {{0x220d0c, 0x6b2a1c, 0.5f, 0xd98a3a}, 0xffd9a0, 0x8a4a34, 0x140806, 0xe09a50},  // fire
    {{0x0f1f1a, 0x34584a, 0.5f, 0xa8b078}, 0xfff6d0, 0x5f8470, 0x08120d, 0xb9bd8a},  // morning
};

constexpr Ink kLantern = 0xffb648;

class Landscape {
 public:
  // moon_ is computed from w_, h_ and seed_. Members are initialised in the order of their
  // declaration, so those three must stay declared above it.
  Landscape(const Order& order, uint32_t seed, bool first)
      : brush_(order.Begin()),
        w_(order.size.width),
        h_(order.size.height),
        seed_(seed),
        hour_(kHours[first ? 0 : seed % std::size(kHours)]),
        moon_{w_ * (0.30f + 0.35f * Chance(seed_, 1)), h_ * 0.29f} {}

  // Paints from back to front, each step covering part of the one before. The sky fills just the
  // top 62%, because ridges and lake cover the rest.
  Image Paint() {
    brush_.Box({0, 0, w_, h_ * 0.62f}).Fill(hour_.sky);
    Moon(moon_, h_ * 0.085f);
    for (int i = 0; i < 4; ++i) {
      // The pagodas go between ridge 0 and ridge 1, so that ridge 1 hides their sunken feet.
      if (i == 1) Pagodas();
      Ridge(i);
      for (uint32_t k = 0; k < 2 && i < 3; ++k) {  // mist in the valleys
        const float y = h_ * (0.56f + 0.06f * float(i) + 0.04f * Chance(seed_, 50 + k));
        Glow({w_ * Chance(seed_, 60 + k + uint32_t(i) * 3), y}, w_ * 0.4f,
             hour_.mist.Fade(0.3f - 0.05f * float(i)), 0.09f);
      }
    }
    Lake();
    for (uint32_t i = 0; i < 14; ++i) Lantern(i);
    Cliff();
    brush_.Box({0, h_ * 0.6f, w_, h_ * 0.4f}).Fill({{0x05080a, 0}, {0x05080a, 0.85f}});
    return brush_.Take();
  }

 private:
  // flat scales only the vertical radius: the valley mist, with radius 0.4 w_ and flat 0.09,
  // becomes a band reaching just 0.036 w_ up and down.
  void Glow(Point at, float radius, Ink ink, float flat = 1) {
    brush_.Oval(at, radius, radius * flat);
    brush_.Fill({ink, ink.Fade(0.3f), 0.4f, ink.Fade(0), Shade::Glow});
  }

  // The halo comes first, then the disc, then the clouds, which may therefore drift across the
  // moon's face.
  void Moon(Point at, float radius) {
    Glow(at, radius * 5, hour_.moon.Fade(0.34f));
    brush_.Oval(at, radius);
    brush_.Fill({hour_.moon, hour_.moon.Mix(hour_.mist, 0.35f), Shade::Out, {0.4f, 0.35f}});
    for (uint32_t i = 0; i < 5; ++i) {  // clouds drawn out by the wind
      const float width = h_ * (0.25f + 0.35f * Chance(seed_, 30 + i));
      Glow({w_ * Chance(seed_, 20 + i), h_ * (0.1f + 0.35f * Chance(seed_, 25 + i))}, width,
           hour_.mist.Fade(0.16f), 0.06f);
    }
  }

  // Sums six layers of noise, each 2.1 times finer and weaker than the last. More rough means a
  // smaller y, so a higher peak. Nearer ridges start lower and vary less: the factor falls from
  // 0.34 for ridge 0 to 0.13 for ridge 3. The seeds of two ridges lie 16 apart, so their six
  // layers never share one.
  float Height(int ridge, float x) const {  // y of its top
    float rough = 0, strength = 1, step = h_ * (0.5f - 0.06f * float(ridge));
    for (uint32_t i = 0; i < 6; ++i, step /= 2.1f, strength /= 2.1f)
      rough += (Noise(x / step + 7, seed_ + uint32_t(ridge) * 16 + i) - 0.5f) * strength;
    return h_ * (0.48f + 0.075f * float(ridge) - rough * (0.34f - 0.07f * float(ridge)));
  }

  void Ridge(int ridge) {
    const float low = h_ * 0.8f, depth = float(ridge + 1) / 5;
    std::vector<Point> edge{{0, low}};
    // Runs past w_ so that the last sample reaches the right edge: a width of 10 gives 0, 4, 8 and
    // 12.
    for (float x = 0; x < w_ + 4; x += 4) edge.push_back({x, Height(ridge, x)});
    edge.push_back({w_, low});
    // depth goes from 0.2 to 0.8, so farther ridges are closer to the far ink and dissolve more
    // into mist at the shade's other end.
    const Ink rock = hour_.far.Mix(hour_.near, depth);
    brush_.Polygon(edge).Fill({rock, rock.Mix(hour_.mist, 0.5f - 0.3f * depth)});
  }

  void Pagodas() {
    const float x = w_ * (0.62f + 0.2f * Chance(seed_, 2));
    Pagoda(x, h_ * 0.2f, 5);
    Pagoda(x - h_ * 0.1f, h_ * 0.1f, 3);
    Pagoda(x + h_ * 0.12f, h_ * 0.085f, 2);
  }

  void Pagoda(float x, float height, int floors) {
    const Ink wall = hour_.far.Mix(hour_.near, 0.55f);
    // Height needs only x, so the ground of ridge 1 is known before it is painted. The foot sinks
    // 0.045 h_ below that line to leave no gap on a slope.
    const float foot = Height(1, x) + h_ * 0.045f, storey = height / float(floors);
    for (int i = 0; i < floors; ++i) {
      // Each floor is narrower by 0.055 of the height, from 0.5 down to 0.28 for five floors. An
      // eleventh floor would get a negative width.
      const float width = height * (0.5f - 0.055f * float(i)), top = foot - storey * float(i + 1);
      const Rect box{x - width / 2, top, width, storey};
      brush_.Path("M24 40 L76 40 L76 100 L24 100 Z", {100, 100}, box).Fill(wall);
      brush_.Path("M0 34 Q20 32 36 2 L64 2 Q80 32 100 34 L92 46 L8 46 Z", {100, 100}, box)
          .Fill(wall.Mix(hour_.near, 0.4f));
      for (float window : {34.f, 46.f, 58.f})
        brush_.Box({box.x + box.width * window / 100, top + storey * 0.6f, width * 0.07f, storey * 0.24f})
            .Fill(kLantern.Fade(0.85f));
    }
    brush_.Line({x, foot - height * 1.12f}, {x, foot - height}).Draw(wall, height * 0.02f);
  }

  void Lake() {
    const float top = h_ * 0.76f;
    brush_.Box({0, top, w_, h_ - top})
        .Fill({hour_.far.Mix(hour_.near, 0.5f).Mix(hour_.mist, 0.12f), hour_.near});
    for (uint32_t i = 0; i < 60; ++i) {  // the moon on the water
      // down is 0 at the far shore. As it grows, the strokes spread wider around the moon's x, get
      // shorter and fade out.
      const float down = Chance(seed_, 100 + i),
                  width = h_ * (0.015f + 0.05f * Chance(seed_, 200 + i)) * (1 - down * 0.5f);
      const float x = moon_.x + (Chance(seed_, 300 + i) - 0.5f) * h_ * (0.06f + 0.22f * down),
                  y = top + (h_ - top) * down * 0.8f;
      brush_.Line({x - width, y}, {x + width, y}).Draw(hour_.moon.Fade(0.34f * (1 - down)), 1 + 1.5f * down);
    }
  }

  void Lantern(uint32_t i) {
    // Squaring near keeps most lanterns small: 0.5 gives a size of 0.010 h_, 1 gives 0.022 h_.
    const float near = Chance(seed_, 400 + i), size = h_ * (0.006f + 0.016f * near * near);
    const Point at{w_ * Chance(seed_, 420 + i), h_ * (0.2f + 0.5f * Chance(seed_, 440 + i))};
    // Lanterns too close to the moon are dropped, not moved, so fewer than 14 may appear. The
    // moon's radius is 0.085 h_, which leaves a margin of 0.035 h_.
    if ((at - moon_).Length() < h_ * 0.12f) return;
    Glow(at, size * 5, kLantern.Fade(0.4f));
    brush_.Path("M18 0 L82 0 Q100 50 80 100 L20 100 Q0 50 18 0 Z", {100, 100},
                {at.x - size * 0.8f, at.y - size, size * 1.6f, size * 2});
    brush_.Fill({0xd8641e, 0xffe9a8});
  }

  // The foreground: a rock, a pine and a wanderer.
  void Cliff() {
    // Even the width is measured in h_, so the foreground keeps its shape in wider pictures.
    const Rect box{0, h_ * 0.5f, h_ * 0.62f, h_ * 0.5f};
    const Ink rock = hour_.near.Mix(0x000000, 0.25f);
    brush_
        .Path(
            "M0 8 Q20 14 34 12 Q50 10 60 17 L74 19 Q84 22 82 30 L76 34 Q82 44 74 56 L78 70 Q70 84 74 100 L0 "
            "100 Z",
            {100, 100}, box)
        .Fill({rock.Mix(hour_.mist, 0.16f), rock, 0.3f, rock});
    Pine({0, h_ * 0.1f, h_ * 0.44f, h_ * 0.48f}, rock);
    Wanderer({h_ * 0.335f, h_ * 0.385f, h_ * 0.115f, h_ * 0.205f}, rock);
  }

  void Pine(const Rect& box, Ink ink) {
    brush_.Path("M4 100 Q14 70 8 48 Q6 30 30 22 L34 25 Q16 34 17 48 Q22 72 16 100 Z", {100, 100}, box)
        .Fill(ink);
    brush_.Path("M14 52 Q36 40 62 44 L62 46 Q38 46 18 60 Z", {100, 100}, box).Fill(ink);
    // Each row holds the centre x, the centre y and the size of a pad, in percent of the box.
    const float pads[][3] = {{32, 20, 26}, {12, 12, 24}, {58, 40, 25},
                             {38, 48, 18}, {6, 34, 20},  {78, 47, 14}};
    for (auto [x, y, size] : pads)
      for (int i = 0; i < 7; ++i) {  // needles in flat clouds
        // across runs from about -0.86 to 0.86. Its square lowers the outer ovals by up to 3.7% of
        // the box, so each pad droops at both ends.
        const float across = (float(i) - 3) / 3.5f, width = box.width * size / 100 * 0.52f;
        const Point at{box.x + box.width * (x + across * size * 0.75f) / 100,
                       box.y + box.height * (y + 5 * across * across) / 100};
        brush_.Oval({at.x - width / 2, at.y - width * 0.16f, width, width * 0.34f})
            .Fill(ink.Mix(hour_.mist, 0.05f * (1 - across)));
      }
  }

  void Wanderer(const Rect& box, Ink ink) {
    const Size view{100, 180};
    brush_
        .Path(
            "M44 40 Q30 46 28 70 Q10 110 0 158 Q22 166 40 160 L44 178 L54 178 L56 160 L66 178 L74 176 L66 "
            "158 "
            "Q72 156 70 140 L66 96 Q70 66 60 44 Z",
            view, box)
        .Fill(ink)
        .InnerShadow(hour_.moon.Fade(0.7f), 2, {-2, 1});
    brush_.Path("M42 26 Q42 12 54 12 Q65 13 64 27 Q62 40 53 41 Q43 39 42 26 Z", view, box)
        .Fill(ink)
        .InnerShadow(hour_.moon.Fade(0.7f), 2, {-1.5f, 1});
    brush_
        .Path(
            "M49 13 Q50 2 57 3 Q62 5 58 13 Z M46 18 Q24 16 8 30 Q24 24 45 24 Z M46 22 Q28 28 18 42 Q32 34 46 "
            "28 Z",
            view, box)
        .Fill(ink);
    brush_.Path("M20 60 L86 112 L84 115 L18 63 Z M76 100 L84 96 L86 100 L76 108 Z", view, box)
        .Fill(ink.Mix(hour_.moon, 0.25f));  // his sword
  }

  Brush brush_;
  const float w_, h_;
  const uint32_t seed_;
  const Hour& hour_;
  const Point moon_;
};

}  // namespace

// The name alone seeds the view. Kind 0 is always shown at dusk, while other kinds may get any of
// the four palettes.
Image PaintView(const Order& order) { return Landscape(order, HashOf(order.name), order.kind == 0).Paint(); }

}  // namespace Painters
