// Paints animated glows in eight frames, which loop without a jump, except for Burst and Stream.
#include "engine/art/chance.h"
#include "engine/art/painters.h"
#include "engine/art/style.h"

namespace Painters {

namespace {

// The first ink is the gold of buttons, bars and sparkles. The other kinds choose among the five
// by their seed, so they may come out gold too.
const Ink kInks[] = {0xffca3b, 0x6ac8ff, 0xff7a4a, 0xc890ff, 0x9aff7a};

}  // namespace

Image PaintEffect(const Order& order) {
  // The seed must be the same in each frame of an animation, or its colour and sparks would jump.
  // So the frame number after the last underscore is cut off: "effect/fire_3" and "effect/fire_4"
  // both hash "effect/fire". If the last underscore comes before the slash, it belongs to a folder
  // and the name is hashed whole.
  const size_t slash = order.name.rfind('/'), line = order.name.rfind('_');
  const uint32_t seed =
      HashOf(std::string_view(order.name)
                 .substr(0, line == order.name.npos || line < slash ? order.name.size() : line));
  // t runs from 0 to 7/8, as frame 8 is frame 0 again. wave rises and falls once in that time: 0
  // in frame 0, 0.5 in frame 2, 1 in frame 4, 0.5 in frame 6. Negative numbers count as frame 0.
  const float t = float(std::max(order.number, 0) % 8) / 8, wave = 0.5f - 0.5f * std::cos(2 * kPi * t);
  const bool is_gold =
      order.kind == Breath || order.kind == Guide || order.kind == Flare || order.kind == Twinkle;
  const Ink ink = order.quality ? QualityOf(order.quality).middle : kInks[is_gold ? 0 : seed % 5];
  const float w = order.size.width, h = order.size.height, r = std::min(w, h) / 2;
  const Point c{w / 2, h / 2};
  Brush brush = order.Begin();
  auto glow = [&](const Rect& box, float strength) {
    brush.Oval(box).Fill({ink.Mix(0xffffff, 0.5f).Fade(strength), ink.Fade(strength * 0.45f), 0.35f,
                          ink.Fade(0), Shade::Glow});
  };
  auto spark = [&](Point at, float size, float strength) {
    brush.Path("M50 0 L56 44 L100 50 L56 56 L50 100 L44 56 L0 50 L44 44 Z", {100, 100},
               Around(at, size, size));
    brush.Fill(Ink(0xffffff, strength).Mix(ink.Fade(strength), 0.25f));
  };
  switch (order.kind) {
    case Breath:  // around a button: only its edge shines
      brush.Box(brush.All(8), 9)
          .Shadow(ink.Fade(0.35f + 0.5f * wave), 8)
          .Border(ink.Mix(0xffffff, 0.3f).Fade(0.4f + 0.5f * wave), 2);
      break;
    case Ring:  // on the ground
      // Two rings grow half a cycle apart. A ring has faded to nothing by the time it reaches full
      // size, so its jump back to the smallest size does not show.
      for (float start : {0.f, 0.5f}) {
        const float grow = std::fmod(t + start, 1.f);
        brush.Oval(c, (w / 2 - 3) * (0.4f + 0.6f * grow), (h / 2 - 3) * (0.4f + 0.6f * grow));
        brush.Draw(ink.Fade(0.8f * (1 - grow)), 3 - 2 * grow);
      }
      break;
    case Chosen: {  // around the selected target, with swinging pointers
      const Ink gold = order.name.find("othereff_3_") == std::string::npos ? 0xffdc3b : 0x6ac8ff;
      const float x = w * 0.36f, y = h * 0.32f, swing = 4 * wave;
      brush.Oval(c, x, y).Draw({0x3a2208, 0.6f}, 4).Draw(gold, 2.2f);
      brush.Oval(c, x * 0.8f, y * 0.8f).Draw(gold.Fade(0.6f), 1.2f);
      // Pointers stand to the left, to the right and below. The tip is the point nearest to the
      // ring and the base lies 9 further out, so they point inwards, while the gap beside the ring
      // swings between 3 and 7.
      for (Point out : {Point{-1, 0}, Point{1, 0}, Point{0, 1}}) {
        const Point tip = c + Point{out.x * (x + 3 + swing), out.y * (y + 2 + swing * 0.6f)};
        const Point side{out.y * 5, out.x * 4};
        brush.Polygon({tip, tip + out * 9 + side, tip + out * 9 - side}).Draw(0x3a2208, 2).Fill(gold);
      }
      break;
    }
    case Burst:
      glow(Around(c, r * (0.5f + 0.5f * t), r * (0.5f + 0.5f * t)), 0.8f * (1 - t));
      for (uint32_t i = 0; i < 9; ++i) {
        // The direction uses the chances 0 to 8 and the speed 20 to 28, so the two are drawn
        // independently yet stay the same in each frame. The sparks start at 0.15 r and are still
        // faintly visible in frame 7, at strength 1/8.
        const float angle = 2 * kPi * Chance(seed, i),
                    way = r * (0.15f + 0.75f * t * (0.6f + 0.4f * Chance(seed, 20 + i)));
        spark(c + Point{std::cos(angle), std::sin(angle)} * way, r * 0.12f * (1 - 0.6f * t), 1 - t);
      }
      break;
    case Twinkle: {  // sparks here and there, one after the other
      const float size = std::clamp(r * 0.35f, 7.f, 13.f);
      // Larger pictures get more sparks: 200 by 120 gives 4 + 2 = 6.
      const uint32_t sparks = 4 + uint32_t(w * h / 12000);
      for (uint32_t i = 0; i < sparks; ++i) {
        // The sparks are spread evenly over the cycle. The sine is zero at both ends of the phase,
        // so a spark is invisible at the moment it starts again.
        const float phase = std::fmod(t + float(i) / float(sparks), 1.f), strength = std::sin(kPi * phase);
        // The square root spreads the sparks evenly over the area, and 2.4 radians, nearly the
        // golden angle, keeps them from lining up. The size is taken off the radius to leave room
        // for the glow at the edge.
        const float way = 0.9f * std::sqrt((float(i) + 0.5f) / float(sparks)), angle = 2.4f * float(i);
        const Point at = c + Point{std::cos(angle) * (w / 2 - size), std::sin(angle) * (h / 2 - size)} * way;
        glow(Around(at, size, size), 0.5f * strength);
        spark(at, size * (0.4f + 0.6f * strength), strength);
      }
      break;
    }
    case Guide: {  // an arrow up to the button to press
      // The arrow reaches 0.7 r above its middle and rises by up to 0.2 r, so its tip stays within
      // the picture.
      const float lift = r * 0.2f * wave;
      brush.Path("M50 4 L92 52 L66 52 L66 96 L34 96 L34 52 L8 52 Z", {100, 100},
                 Around({c.x, c.y - lift}, r * 0.6f, r * 0.7f));
      brush.Shadow(ink.Fade(0.6f), 10).Draw(0x4a2208, 3).Fill({0xfff3b0, 0xf0a01e});
      break;
    }
    case Flare:  // the bright end of a bar
      glow(Around(c, w / 2, h / 2), 0.55f + 0.25f * wave);
      glow(Around(c, w / 10, h / 3), 0.9f);
      break;
    case Blaze:  // a ball of fire with swirling flames
      brush.Oval(c, r).Fill({{0xff8a2a, 0.8f}, {0xff4a0a, 0}, Shade::Glow});
      // Three layers from large and red to small and yellow, each covering the middle of the one
      // before, so their order matters.
      for (auto [size, rgb] : {std::pair{1.f, 0xe8400eu}, {0.8f, 0xff8c1eu}, {0.6f, 0xffd64au}}) {
        brush.Oval(c, r * size * 0.6f).Fill(rgb);
        for (int i = 0; i < 9; ++i) {
          // i * i sets the flames out of step with their neighbours, while each of them goes
          // through one full swing in eight frames. side is out turned by a right angle, which
          // bends the tips around the ball.
          const float angle = 2 * kPi * float(i) / 9, lick = std::sin(2 * kPi * t + float(i * i));
          const Point out{std::cos(angle) * r * size, std::sin(angle) * r * size}, side{-out.y, out.x};
          const Point tip = c + out * (0.8f + 0.12f * lick) + side * 0.45f;
          brush.Bend({c + out * 0.5f - side * 0.3f, c + out * 0.85f, tip, c + out * 0.6f + side * 0.25f,
                      c + out * 0.45f + side * 0.35f});
          brush.Fill(rgb);
        }
      }
      brush.Oval(c, r * 0.35f).Fill({0xfffbe0, {0xffd64a, 0}, Shade::Glow});
      break;
    case Stream: {  // of fire, from the middle to a lower corner
      const bool left = order.name.find("effect_149_") != std::string::npos;
      for (auto [size, rgb] : {std::pair{1.f, 0xe8400eu}, {0.7f, 0xff8c1eu}, {0.4f, 0xffe27au}})
        for (uint32_t i = 0; i < 24; ++i) {
          // The head has come 1.7 t of the way, so it passes the last puff in frame 5 (1.06).
          // Puffs more than 0.8 behind it are gone: in frame 7 the head stands at 1.49 and only
          // the last seven of 24 remain.
          const float way = float(i) / 24, behind = 1.7f * t - way;  // the head arrives before the last frame
          if (behind < 0 || behind > 0.8f) continue;
          const float puff = r * size * (0.05f + 0.08f * way) * (1 - behind), off = r * 0.06f * way;
          // The three layers use the same chances, so the smaller, brighter puffs sit in the
          // middle of the larger ones.
          const Point at{(way * 0.94f * r) + off * (Chance(seed, i) - 0.5f),
                         (way * 0.94f * r) + off * (Chance(seed, 30 + i) - 0.5f)};
          brush.Oval(c + Point{left ? -at.x : at.x, at.y}, puff).Fill(rgb);
        }
      break;
    }
    default: {  // a turning magic circle, seen at an angle
      // The circle is turned in its own plane and then flattened to the height of the picture; in
      // the other order the whole ellipse would swing. Its pattern repeats every 45 degrees, so a
      // turn of 45 degrees in eight frames closes the loop.
      brush.Save().Scale(1, h / w, c).Turn(t * 45, c);
      const float reach = w / 2 - 2;
      if (order.name.find("hoop/") != std::string::npos) glow(Around(c, reach, reach), 0.6f);
      for (float share : {1.f, 0.86f, 0.5f}) brush.Oval(c, reach * share).Draw(ink.Fade(0.55f), 1.5f);
      for (int i = 0; i < 8; ++i) {
        // The next point is three eighths of a turn further, so the eight lines form a star with
        // eight points.
        const float angle = float(i) * kPi / 4, next = angle + kPi * 0.75f;
        const Point a{std::cos(angle), std::sin(angle)}, b{std::cos(next), std::sin(next)};
        brush.Line(c + a * (reach * 0.86f), c + b * (reach * 0.86f)).Draw(ink.Fade(0.4f), 1);
        brush.Oval(c + a * (reach * 0.93f), reach * 0.035f).Fill(ink.Mix(0xffffff, 0.4f).Fade(0.8f));
      }
      brush.Restore();
    }
  }
  return brush.Take();
}

}  // namespace Painters
