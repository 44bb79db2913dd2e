// Paints the effects of skills and blows, in eight frames. The middle of the picture's size is on the ground, and high effects extend
// beyond its upper edge. Light has no outline; ice, bells and crosses have one of their own hue.
#include <array>

#include "engine/art/chance.h"
#include "engine/art/painters.h"
#include "engine/art/style.h"

namespace Painters {

namespace {

// Shared by Pool, Ring, Column and Seal, so that whatever lies on the ground is seen from the same
// height. A change here tilts them together, while ovals with a height of their own, such as the
// flash of Thunder, keep theirs.
constexpr float kFlat = 0.42f;  // height of circles on the ground, as a share of their width

// The light starts with the core colour in the middle, has passed into the ink at 0.3 of the way
// with 0.6 of the strength, and ends as the same ink without any opacity. Fading to the ink
// itself, rather than to some other transparent colour, keeps the hue up to the edge.
Shade Glow(Ink ink, float strength, Ink core = 0xffffff) {
  return {core.Fade(strength), ink.Fade(strength * 0.6f), 0.3f, ink.Fade(0), Shade::Glow};
}

// Draws one frame of one effect on a brush it doesn't own, so the brush must outlive it. The
// constructor turns the order into a middle, a unit of length, a time and a direction, all
// constant afterwards; Paint then picks one method, which reads them through Key and At. Within a
// method the order of calls is the order of depth: what is drawn later covers what came before.
class Effect {
 public:
  // A negative number counts as frame 0 and higher ones wrap around at 8. Dividing by 7 makes the
  // last frame exactly 1: frame 2 is at 0.286, frame 7 at 1, and frame 8 is frame 0 again. The
  // unit `r_` comes from the shorter side, so effects keep their proportions in a picture that
  // isn't square.
  Effect(Brush& brush, const Order& order)
      : b_(brush),
        c_{order.size.width / 2, order.size.height / 2},
        r_(std::min(order.size.width, order.size.height) * 0.4f),
        t_(float(std::max(order.number, 0) % 8) / 7),
        way_(WayOf(order.name)) {}

  // The three swings and the two casts share a method and differ in its arguments. A kind without
  // a case of its own is painted as a hit, so a new kind shows something even before it has a
  // method.
  void Paint(int kind) {
    switch (kind) {
      case Slash: return PaintSlash(1, false);
      case Moon: return PaintSlash(1.3f, false);
      case FireSlash: return PaintSlash(1.15f, true);
      case Cast: return PaintCast(0x7fb0ff);
      case CastGreen: return PaintCast(0x6af08a);
      case Charm: return PaintCharm();
      case Embers: return PaintEmbers();
      case Whirl: return PaintWhirl();
      case Thunder: return PaintThunder();
      case Fire: return PaintFire();
      case Ice: return PaintIce();
      case Poison: return PaintPoison();
      case Heal: return PaintHeal();
      case Bell: return PaintBell();
      case Summon: return PaintSummon();
      case LevelUp: return PaintLevelUp();
      default: return PaintHit();
    }
  }

 private:
  // The direction is the digit before the frame: 2 in "effect_10112_3" is to the right, 0 is up. Effects to
  // the left are mirrored.
  static float WayOf(const std::string& name) {
    // Without an underscore, or with one only at the very start, there is no character to read,
    // and the blow goes to the right.
    const size_t end = name.rfind('_');
    const char last = end == name.npos || end == 0 ? '2' : name[end - 1];
    // Steps of 45 degrees with y pointing down: 0 gives -90, which is up, 2 gives 0, and 4 gives
    // 90, which is down. The clamp also takes in other characters: a letter before the underscore
    // lies above '4' in the character set and so ends as 4.
    return float(std::clamp(last - '0', 0, 4) - 2) * 45;
  }

  // Interpolates between keyframes at 0, 1/3, 2/3 and 1.
  float Key(std::array<float, 4> keys) const {
    const float at = t_ * 3;
    // At time 1 the product is 3, and without the limit to 2 the line below would read a fifth
    // key. With it the last frame takes the third pair with a share of 1, which is just the last
    // key. Frame 5 with keys 0.9, 1, 0.9, 0.1 stands at 2.14 and gives about 0.79.
    const size_t i = std::min(size_t(at), size_t(2));
    return keys[i] + (keys[i + 1] - keys[i]) * (at - float(i));
  }
  // Negative y is above the ground: At(0, -1) is one unit over the middle.
  Point At(float x, float y) const { return {c_.x + x * r_, c_.y + y * r_}; }  // in `r_` from the middle
  void Pool(float reach, const Shade& shade) { b_.Oval(c_, r_ * reach, r_ * reach * kFlat).Fill(shade); }
  void Ring(float reach, Ink ink, float width, float y = 0) {
    b_.Oval(At(0, y), r_ * reach, r_ * reach * kFlat).Draw(ink, width);
  }

  // A blade of light: pointed at both ends, widest in the middle. Angles in degrees.
  void Crescent(Point at, float x, float y, float from, float to, float wide, const Shade& shade) {
    // Walks along the outer arc while the inner arc is put in front of its own list, thus
    // reversed, so that the joined points run out along one edge and back along the other. The
    // sine is 0 at both ends, where the two arcs meet in a point. The power of 1.5 moves the
    // widest place to about 0.63 of the way, nearer to `to`, which makes that end the front of a
    // swing. `wide` is a share of the radius and has to stay below 1, or the inner arc passes the
    // centre.
    constexpr int kSteps = 18;
    std::vector<Point> edge, inner;
    for (int i = 0; i <= kSteps; ++i) {
      const float share = float(i) / kSteps, angle = (from + (to - from) * share) * kPi / 180;
      const float in = 1 - wide * std::sin(kPi * std::pow(share, 1.5f));
      edge.push_back({at.x + std::cos(angle) * x, at.y + std::sin(angle) * y});
      inner.insert(inner.begin(), {at.x + std::cos(angle) * x * in, at.y + std::sin(angle) * y * in});
    }
    edge.insert(edge.end(), inner.begin(), inner.end());
    b_.Polygon(edge).Fill(shade);
  }

  // Each spark has its own sector of the circle and chance only moves it within that, so they
  // never bunch on one side. Over the frames they fly from 0.35 to the whole of their way, while
  // they get shorter, thinner and paler. The second draw starts at index 50, so counts up to 50
  // don't reuse a number from the first. `flat` below 1 presses the burst towards the ground.
  void Sparks(Point at, float reach, uint32_t count, Ink ink, uint32_t seed, float flat = 1) {
    for (uint32_t i = 0; i < count; ++i) {
      const float angle = 2 * kPi * (float(i) + Chance(seed, i)) / float(count);
      const float way = reach * (0.35f + 0.65f * t_) * (0.6f + 0.4f * Chance(seed, 50 + i)),
                  length = reach * 0.28f * (1 - t_ * 0.7f);
      const Point out{std::cos(angle), std::sin(angle) * flat};
      b_.Line(at + out * way, at + out * (way + length))
          .Draw(ink.Fade(1 - t_ * 0.6f), reach * 0.05f * (1.4f - t_));
    }
  }

  // A column of light over a circle on the ground.
  void Column(float reach, float high, Ink ink) {
    // Bend takes a start and then pairs of a control point and an end. A point given twice is
    // therefore a straight edge, as for the two sides and the top here, and only the two curves
    // along the ground are round.
    const float y = reach * kFlat;
    b_.Bend({At(-reach, 0), At(-reach * 0.82f, -high), At(-reach * 0.82f, -high), At(reach * 0.82f, -high),
             At(reach * 0.82f, -high), At(reach, 0), At(reach, 0), At(reach * 0.8f, y), At(0, y),
             At(-reach * 0.8f, y), At(-reach, 0)});
    b_.Fill({ink.Fade(0), ink});
  }

  // A swing around the attacker, from one side of the blow's direction to the other.
  void PaintSlash(float reach, bool burns) {
    // The front runs ahead and the tail catches up later: the blade covers 65 degrees in the first
    // frame, 190 at a third of the time, 140 at two thirds and 60 at the end. Both angles are
    // relative to the direction of the blow.
    const float from = way_ + Key({-105, -105, -40, 45}), to = way_ + Key({-40, 85, 100, 105}),
                alpha = Key({0.9f, 1, 0.9f, 0.1f}), wide = Key({0.34f, 0.66f, 0.5f, 0.2f});
    // The centre of the swing lies well above the ground, about where a body is, and is pushed a
    // little towards the target.
    const float turn = way_ * kPi / 180, x = r_ * 1.3f * reach, y = r_ * 0.95f * reach;
    const Point at = At(std::cos(turn) * 0.25f, -0.72f + std::sin(turn) * 0.2f);
    const Ink deep = burns ? 0xff3a0a : 0xff9a2a, light = burns ? 0xffc84a : 0xffe9a8;
    auto on_arc = [&](float degrees, float share) {
      const float angle = degrees * kPi / 180;
      return Point{at.x + std::cos(angle) * x * share, at.y + std::sin(angle) * y * share};
    };
    // Three blades on top of each other: a wider pale one as a halo, the coloured one, and a
    // narrow white one. The white one starts 8 degrees later, so the tail remains coloured.
    Crescent(at, x * 1.1f, y * 1.1f, from, to, wide * 1.15f, deep.Fade(0.28f * alpha));
    Crescent(at, x, y, from, to, wide, {deep.Fade(0.85f * alpha), light.Fade(0.95f * alpha), Shade::Aslant});
    Crescent(at, x, y, from + 8, to, wide * 0.45f, Ink(0xffffff, alpha));
    if (burns)
      for (uint32_t i = 0; i < 7; ++i) {  // flames along its path
        // The sine makes the flames biggest a little before the middle of the path and small at
        // its front: about 0.45 at the first, close to 1 around the fourth, 0.16 at the last. The
        // last frame has none.
        const float share = float(i) / 6,
                    size = r_ * (0.34f + 0.2f * Chance(31, i)) * std::sin(kPi * (0.15f + share * 0.8f));
        if (t_ < 0.9f)
          Flame(on_arc(from + (to - from) * share, 0.94f), size * 0.4f, size * 1.5f,
                (Chance(32, i) - 0.5f) * 8);
      }
    // Only frames 2 to 5 have sparks. They sit 14 degrees behind the front, because the blade ends
    // in a point there and has some width only further back; the bright star is gone one frame
    // earlier.
    if (t_ <= 0.2f || t_ >= 0.8f) return;
    const Point tip = on_arc(to - 14, 0.97f);
    Sparks(tip, r_ * 0.6f, 9, light, 3);
    if (t_ < 0.6f) DrawSpark(b_, tip, r_ * 0.42f);
  }

  void PaintWhirl() {
    // Three levels of blades, each higher and narrower than the one below: their middles are at
    // 0.22, 0.64 and 1.06 units over the ground.
    const float wide = Key({0.5f, 0.85f, 1, 1.12f}), alpha = Key({1, 1, 0.9f, 0.2f});
    Ring(wide * 1.05f, {0xd8d0b0, 0.5f * alpha}, 2.5f);
    for (int i = 0; i < 3; ++i) {
      const Point at = At(0, -0.22f - 0.42f * float(i));
      const float x = r_ * wide * (1.12f - 0.16f * float(i)), turn = t_ * 225 + float(i) * 40;
      // With y pointing down, angles from 180 to 360 are the far half of a level and those from 0
      // to 180 the near half. The far blade must come first so that the near one passes in front
      // of it. The turn moves only the start of each blade, by at most 61 degrees, so it never
      // overtakes the fixed end.
      Crescent(at, x, x * 0.34f, 190 + turn * 0.2f, 350, 0.3f, Ink(0x8fd8e0, 0.55f * alpha));
      Crescent(at, x, x * 0.36f, -8 + turn * 0.15f, 168, 0.5f,
               {Ink(0xffffff, alpha), Ink(0xa8f0f0, 0.95f * alpha), 0.5f, Ink(0x3fa4bc, 0.5f * alpha),
                Shade::Right});
    }
  }

  void Bolt(Point from, Point to, float width, uint32_t seed, float alpha) {
    const Point way = to - from;
    // Long bolts get more bends, but even a short one has five pieces. The sideways reach is
    // limited by both length and width, so a thin or short bolt doesn't turn into a wide zigzag.
    const int count = std::max(5, int(way.Length() / (width * 2 + 13)));
    const float reach = std::min(way.Length() * 0.08f, width * 1.9f + 6);
    std::vector<Point> line{from};
    for (int i = 1; i < count; ++i) {
      // The shift along the way is at most 0.35 of a piece to either side, for a Chance from 0 to
      // 1. Neighbouring bends thus keep their order and the line never runs back.
      const float share = (float(i) + (Chance(seed, uint32_t(i)) - 0.5f) * 0.7f) / float(count);
      // Sides alternate, and at every third bend the line stays near the middle, which breaks the
      // regular zigzag. The bends move in x only, which suits bolts that come down steeply.
      const float side =
          (i % 2 ? 1.f : -1.f) * (0.35f + Chance(seed, uint32_t(i) + 40)) * (i % 3 ? 1.f : 0.3f);
      line.push_back(from + way * share + Point{side * reach, 0});
    }
    line.push_back(to);
    std::vector<Point> bends{from};
    // Giving each point as control point and as end makes straight pieces with sharp corners.
    for (size_t i = 1; i < line.size(); ++i) bends.insert(bends.end(), {line[i], line[i]});
    b_.Bend(bends, false);
    // The glow is the same path drawn again and again, from a faint line nine times as wide to a
    // strong one about twice as wide. The order matters: the white core comes last and has to lie
    // on top.
    for (auto [share, rgb, strength] : {std::tuple{9.f, 0x4a5cffu, 0.05f},
                                        {6.f, 0x4a5cffu, 0.08f},
                                        {4.4f, 0x5a74ffu, 0.12f},
                                        {3.f, 0x6a94ffu, 0.24f},
                                        {1.9f, 0xa0c4ffu, 0.8f}})
      b_.Draw({rgb, strength * alpha}, width * share);
    b_.Draw({0xffffff, alpha}, width);
    // Branches leave from the third point and then from each third one after it, but not from the
    // end, where the bolt strikes. Their lengths depend on the width, so thin bolts have small
    // ones.
    for (size_t i = 2; i + 1 < line.size(); i += 3) {  // branches
      const float out = (Chance(seed, uint32_t(i) + 80) > 0.5f ? 1.f : -1.f) * width;
      const Point a = line[i] + Point{out * 3, width * 2.2f}, b = a + Point{out * 0.6f, width * 2.6f},
                  end = b + Point{out * 3, width * 2};
      b_.Bend({line[i], a, a, b, b, end, end}, false);
      b_.Draw({0x6a94ff, 0.3f * alpha}, width * 1.3f).Draw({0xd4e4ff, 0.95f * alpha}, width * 0.45f);
    }
  }

  void PaintThunder() {  // out of the sky
    // The dark pool comes first in all frames, so that the light stands out against it.
    Pool(1.1f, {{0x0a0a18, 0.7f}, {0x141430, 0.4f}, 0.6f, {0x141430, 0}, Shade::Glow});
    // High above the picture's upper edge, which is why PaintSkill gives this kind more room than
    // the others.
    const Point sky = At(0.5f, -5.2f);
    // Frame 0 only announces the blow: two rings and a thin bolt that ends in the air. It strikes
    // in frames 1 to 3 and dies down from frame 4.
    if (t_ < 0.1f) {
      Ring(0.95f, 0x8fb4ff, 2.5f);
      Ring(0.55f, {0x8fb4ff, 0.7f}, 1.6f);
      Bolt(sky, At(0.3f, -2.6f), r_ * 0.05f, 4, 0.9f);
    } else if (t_ < 0.55f) {
      b_.Oval(c_, r_ * 1.5f, r_ * 0.75f).Fill(Glow(0x6a8cff, 0.95f));
      b_.Oval(At(0, -0.7f), r_, r_ * 1.4f).Fill(Glow(0x7a9cff, 0.45f));
      // Frames 1 and 2 use the same seed and so keep one form of the bolt; frame 3 changes the
      // seed, and the lightning seems to jump.
      Bolt(sky, c_, r_ * 0.13f, t_ < 0.35f ? 4 : 9, 1);
      if (t_ > 0.2f) Bolt(sky + Point{r_ * 0.9f, 0}, At(0.5f, -0.1f), r_ * 0.045f, 17, 0.85f);
      Ring(0.8f, 0xffffff, 3.5f);
      Sparks(c_, r_ * 1.1f, 12, 0xdce8ff, 4, 0.5f);
      DrawSpark(b_, c_, r_ * 0.62f, 0xffffff);
    } else {
      // This branch starts at 0.55, so the share is at most 1; frame 4 gives 0.95 and the last
      // frame 0.
      const float alpha = (1 - t_) / 0.45f;
      Ring(0.6f + t_ * 0.7f, {0xa8c4ff, 0.8f * alpha}, 3.5f);
      if (t_ < 0.8f) Bolt(sky, c_, r_ * 0.05f, 7, 0.75f);
      Sparks(At(0, -0.1f), r_ * 1.2f, 11, Ink(0xb8d0ff, alpha), 4, 0.6f);
      for (float i : {-1.f, 0.f, 1.f})
        b_.Oval(At(i * 0.34f, -0.4f), r_ * 0.42f, r_ * 0.34f)
            .Fill({{0xa0a4bc, 0.6f * alpha}, {0xa0a4bc, 0}, Shade::Glow});
    }
  }

  // `at` is the foot, `high` is measured upwards, and three tongues rise from it with the highest
  // in the middle. The layers go from the big dark one to the small bright one around the same
  // foot, so the outer ones remain visible as a rim.
  void Flame(Point at, float wide, float high, float sway) {
    const std::pair<float, Shade> layers[] = {{1.f, {{0xff5a1e, 0.75f}, 0xe8341a, 0.6f, 0xa01408}},
                                              {0.72f, {0xffb02a, 0xff7a1a}},
                                              {0.42f, {0xfff6c0, 0xffe05a}}};
    for (auto& [size, shade] : layers) {
      const float w = wide * size, h = high * size;
      auto p = [&](float x, float y) { return Point{at.x + x * w, at.y - y * h}; };
      // `sway` is a distance in the picture, not a share. Divided by the layer's width here and
      // multiplied by it again in `p`, it moves the highest tip equally far in all layers. The
      // lower limit of 1 avoids a division by zero when the flame has shrunk.
      const float s = sway / std::max(w, 1.f);
      b_.Bend({at, p(-1.1f, 0.05f), p(-0.55f, 0.62f), p(-0.42f, 0.42f), p(-0.22f, 0.46f), p(-0.2f + s, 0.8f),
               p(0.12f + s, 1), p(0.1f, 0.66f), p(0.4f, 0.5f), p(0.5f, 0.6f), p(0.62f, 0.72f), p(1.2f, 0.05f),
               at});
      b_.Fill(shade);
    }
  }

  void PaintFire() {
    const float grow = Key({0.3f, 0.85f, 1.1f, 0.25f}), sway = std::sin(t_ * 12) * 4;
    // The light on the ground never gets smaller than it is for a growth of 0.6, although the
    // flames themselves sink to 0.25 in the last frame. It fades there instead.
    Pool(1.15f * std::max(grow, 0.6f), Glow(0xff6a1a, 0.85f * std::min(1.f, grow + 0.2f), 0xffd070));
    if (t_ > 0.75f)
      for (auto [x, y] : {Point{-0.15f, -0.9f}, Point{0.25f, -1.4f}})
        b_.Oval(At(x, y), r_ * 0.65f, r_ * 0.5f).Fill({{0x6a5a54, 0.7f}, {0x6a5a54, 0}, Shade::Glow});
    // The side flames sway against each other and come first; the middle one stands lower in the
    // picture, thus nearer, and must cover them.
    Flame(At(-0.6f, -0.05f), r_ * 0.32f * grow, r_ * 1.05f * grow, -sway);
    Flame(At(0.6f, -0.06f), r_ * 0.32f * grow, r_ * 1.15f * grow, sway);
    Flame(At(0, 0.12f), r_ * 0.58f * grow, r_ * 1.9f * grow, sway);
    for (uint32_t i = 0; i < 7; ++i) {  // embers rise
      // Each ember starts at another height and begins again below when it reaches the top. The
      // opacity is 1 - up, so it is invisible at the moment of that jump.
      const float up = std::fmod(Chance(3, i) + t_ * 1.2f, 1.f);
      b_.Oval(At((Chance(5, i) - 0.5f) * 2, -0.4f - 1.6f * up), r_ * 0.04f).Fill(Ink(0xffd070, 1 - up));
    }
  }

  // The whole crystal is painted in the dark colour with its outline, then the lit face is laid
  // over its left part up to a ridge. Both polygons share foot, left corner and tip, and must
  // change together, or a gap opens along the edge.
  void Shard(Point at, float wide, float high, float lean) {  // one face in the light, one away from it
    const Point tip{at.x + lean, at.y - high}, left{at.x - wide + lean * 0.6f, at.y - high * 0.68f};
    const Point foot{at.x - wide * 0.8f, at.y};
    b_.Polygon(
        {foot, left, tip, {at.x + wide + lean * 0.6f, at.y - high * 0.6f}, {at.x + wide * 0.8f, at.y}});
    b_.Draw(0x17486e, 1.6f).Fill(0x4a9ad0);
    b_.Polygon({foot,
                left,
                tip,
                {at.x + wide * 0.1f + lean * 0.5f, at.y - high * 0.55f},
                {at.x, at.y + wide * 0.2f}});
    b_.Fill({0xffffff, 0xa8e0f8});
  }

  void PaintIce() {
    Pool(Key({0.6f, 1.05f, 1.15f, 1.1f}),
         {{0xe8fbff, 0.85f}, {0x8fd4f0, 0.55f}, 0.7f, {0x8fd4f0, 0}, Shade::Glow});
    // Frames 6 and 7 replace the crystals with splinters. The negative angles spread these over
    // the upper half of a circle, one in each of eleven sectors, and only the pool still changes
    // between the two frames.
    if (t_ > 0.85f) {  // it bursts
      for (uint32_t i = 0; i < 11; ++i) {
        const float angle = -kPi * (float(i) + 0.5f) / 11, way = 0.5f + 0.6f * Chance(7, i),
                    size = r_ * (0.07f + 0.12f * Chance(8, i));
        const Point at = At(std::cos(angle) * way, -0.3f + std::sin(angle) * way);
        b_.Polygon({{at.x - size, at.y},
                    {at.x, at.y - size * 1.7f},
                    {at.x + size, at.y + size * 0.3f},
                    {at.x, at.y + size}});
        b_.Draw(0x17486e, 1).Fill(i % 2 ? 0xdff6ff : 0x6ab8e0);
      }
      return;
    }
    // Growth is complete from frame 3 on: the frames before it give 0, 0.34 and 0.69. At 0 there
    // are no crystals yet, only cracks in the ground.
    const float high = std::min(1.f, t_ * 2.4f);
    if (high <= 0)
      for (int i = 0; i < 6; ++i)
        b_.Line(c_, At(std::cos(float(i) * kPi / 3) * 0.7f, std::sin(float(i) * kPi / 3) * 0.3f))
            .Draw({0xffffff, 0.9f}, 2);
    // Position, half width, height and lean, in units of `r_`. The rows are sorted by y, from far
    // to near, since each crystal covers those before it; a new one belongs at its place in that
    // order.
    constexpr float kShards[][5] = {
        {-0.3f, -0.16f, 0.15f, 1.1f, -0.2f}, {0.36f, -0.14f, 0.15f, 1, 0.25f},
        {-0.7f, 0.02f, 0.13f, 0.8f, -0.35f}, {0.02f, 0.04f, 0.2f, 1.75f, 0.04f},
        {0.72f, 0.04f, 0.13f, 0.7f, 0.4f},   {-0.34f, 0.17f, 0.13f, 0.75f, -0.14f},
        {0.38f, 0.19f, 0.12f, 0.62f, 0.16f}};
    for (auto& [x, y, wide, tall, lean] : kShards)
      if (high > 0) Shard(At(x, y), wide * r_, tall * high * r_, lean * r_ * high);
    // The gleam waits until the crystals are at full height, because its place is fixed and near
    // the top of the tallest.
    if (high >= 1) DrawSpark(b_, At(-0.1f, -1.4f), r_ * 0.3f, 0xffffff);
  }

  void PaintPoison() {  // violet clouds below green ones, with a skull
    const float size = Key({0.5f, 0.9f, 1.1f, 1.25f}), alpha = Key({0.8f, 1, 1, 0.1f});
    Pool(1.15f * size, {{0x2a1440, 0.8f * alpha}, {0x2a1440, 0}, Shade::Glow});
    // Places and widths are both multiplied by `size`, so the cloud swells as a whole from the
    // middle of the ground and its puffs keep overlapping.
    auto puff = [&](float x, float y, float wide, Ink ink) {
      b_.Oval(At(x * size, y * size), wide * size * r_, wide * size * r_ * 0.8f);
      b_.Fill({ink.Mix(0xf4ffb0, 0.35f).Fade(0.95f * alpha), ink.Fade(0.8f * alpha), 0.45f, ink.Fade(0),
               Shade::Glow});
    };
    for (auto [x, y, wide] : {std::array{-0.72f, -0.16f, 0.5f}, {0.72f, -0.16f, 0.5f}, {0.f, -0.1f, 0.6f}})
      puff(x, y, wide, 0x6a3a94);
    for (auto [x, y, wide] : {std::array{-0.5f, -0.42f, 0.52f},
                              {0.5f, -0.46f, 0.54f},
                              {0.f, -0.4f, 0.62f},
                              {-0.14f, -0.82f, 0.5f},
                              {0.3f, -0.94f, 0.36f},
                              {-0.5f, -0.9f, 0.26f}})
      puff(x, y, wide, 0x7ab82a);
    // The skull is there in frames 2 to 5 only, when the clouds are dense enough to carry it. It
    // grows and rises with them through `size`.
    if (t_ > 0.2f && t_ < 0.85f) {
      const float s = r_ * 0.3f * size;
      const Point at = At(0, -0.62f * size);
      b_.Path("M20 50 C8 20 30 4 50 4 C70 4 92 20 80 50 L70 62 L70 84 L30 84 L30 62 Z", {100, 100},
              Around(at, s * 1.6f, s * 1.6f));
      b_.Draw(0x2c4a14, 1.4f).Fill({0xf8ffd0, 0xb8dc6a});
      for (float side : {-1.f, 1.f})
        b_.Oval({at.x + side * s * 0.45f, at.y - s * 0.15f}, s * 0.28f, s * 0.34f).Fill(0x2c1440);
    }
    for (uint32_t i = 0; i < 5; ++i) {
      const float up = std::fmod(Chance(11, i) + t_, 1.f);
      b_.Oval(At((Chance(12, i) - 0.5f) * 1.8f, -0.6f - up), r_ * 0.06f)
          .Draw({0x3a5a1c, alpha}, 1)
          .Fill(Ink(0xd4f47a, alpha));
    }
  }

  void PaintHeal() {
    const float alpha = Key({0.6f, 1, 0.9f, 0.1f});
    Pool(1.05f, {Ink(0xd8ffb0, 0.8f * alpha), Ink(0x4ae86a, 0.5f * alpha), 0.6f, {0x4ae86a, 0}, Shade::Glow});
    Ring(Key({0.5f, 0.8f, 0.95f, 1.1f}), {0xb8ffa0, alpha}, 2.5f);
    Column(0.62f, 1.9f, {0x9aff9a, 0.3f * alpha});
    for (auto [x, high, size] : {std::array{-0.55f, 0.2f, 0.17f},
                                 {0.5f, 0.5f, 0.2f},
                                 {-0.2f, 0.95f, 0.15f},
                                 {0.3f, 1.25f, 0.13f},
                                 {-0.62f, 1.15f, 0.12f}}) {
      // Each cross rises by 0.9 units over the whole time. Those still below the ground are
      // skipped: the first starts at -0.25, and only in frame 2 does it get above -0.1.
      const float up = high - 0.45f + t_ * 0.9f;
      if (up < -0.1f || up > 1.9f) continue;
      b_.Path("M33 0 L67 0 L67 33 L100 33 L100 67 L67 67 L67 100 L33 100 L33 67 L0 67 L0 33 L33 33 Z",
              {100, 100}, Around(At(x, -up), size * r_, size * r_));
      b_.Draw({0x0f4a1c, alpha}, 2).Fill({Ink(0xf0ffd8, alpha), Ink(0x5ae86a, alpha)});
    }
  }

  void PaintBell() {  // a golden bell that grows out of the ground around the target
    // The bell is at 0.15 of its height in frame 0, at 0.52 and 0.89 in the next two, and complete
    // from frame 3.
    const float high = 2.15f * std::min(1.f, 0.15f + t_ * 2.6f), wide = 0.86f,
                alpha = Key({0.8f, 1, 1, 0.5f});
    Pool(1.15f, Glow(0xffb020, 0.5f * alpha, 0xfff0b0));
    Ring(wide * 1.1f, {0xffe08a, alpha}, 3);
    b_.Bend({At(-wide, 0), At(-wide * 0.82f, -high * 0.35f), At(-wide * 0.76f, -high * 0.6f),
             At(-wide * 0.66f, -high), At(0, -high), At(wide * 0.66f, -high), At(wide * 0.76f, -high * 0.6f),
             At(wide * 0.82f, -high * 0.35f), At(wide, 0), At(wide * 0.8f, wide * 0.36f), At(0, wide * 0.36f),
             At(-wide * 0.8f, wide * 0.36f), At(-wide, 0)});
    b_.Fill({Ink(0xfff4c0, 0.6f * alpha), Ink(0xffb020, 0.15f * alpha), 0.4f, Ink(0xc87a10, 0.55f * alpha),
             Shade::Aslant});
    b_.Draw({0xffe9a0, alpha}, 2.4f);
    // Bands, gleam and knob are left out until frame 3, that is, exactly while the bell is still
    // growing.
    if (t_ < 0.3f) return;
    // How far up and how wide each band is. Its control point lies lower than its ends, so it sags
    // like the front of the bell's mouth and looks as if it went around.
    for (auto [up, side] : {Point{0.3f, 0.85f}, {0.62f, 0.76f}})  // bands
      b_.Bend({At(-wide * side, -high * up), At(0, -high * up + wide * 0.36f), At(wide * side, -high * up)},
              false)
          .Draw({0xffe9a0, 0.75f * alpha}, 1.8f);
    b_.Bend(
          {At(-wide * 0.62f, -high * 0.3f), At(-wide * 0.6f, -high * 0.7f), At(-wide * 0.34f, -high * 0.86f)},
          false)
        .Draw({0xffffff, 0.85f * alpha}, 4.5f);
    b_.Oval(At(0, -high - 0.06f), r_ * 0.1f).Draw(kInk, 1.4f).Fill({0xfff0bd, 0xb5833f, Shade::Aslant});
    if (t_ < 0.75f) DrawSpark(b_, At(wide * 0.7f, -high * 0.6f), r_ * 0.4f, {0xffffff, alpha});
  }

  void Seal(Ink ink, float reach, float turn, float alpha) {  // eight signs around a ring
    // The flattening has to be set before the turn. This way the signs turn within the ground and
    // the ring keeps its shape; the other way round, the flat ellipse itself would swing about.
    b_.Save().Scale(1, kFlat, c_).Turn(turn, c_);
    const float r = r_ * reach;
    b_.Oval(c_, r).Fill(
        {ink.Fade(0.45f * alpha), ink.Fade(0.12f * alpha), 0.8f, ink.Fade(0.3f * alpha), Shade::Glow});
    for (auto [share, wide] : {Point{1, 0.05f}, {0.72f, 0.03f}, {0.3f, 0.03f}})
      b_.Oval(c_, r * share).Draw(ink.Fade(alpha), r * wide);
    for (int i = 0; i < 8; ++i) {
      // The angle is counted from the start for each sign, so the turn of the previous one must be
      // undone first.
      b_.Save().Turn(float(i) * 45, c_);
      for (int j = 0; j < 3; ++j) {
        const float y = c_.y - r * (0.79f + float(j) * 0.06f);
        // The three lowest bits of `i` decide on the three lines, the innermost first: a set bit
        // is a whole line, a cleared one has a gap in the middle. Sign 5, binary 101, is whole,
        // broken, whole. Thus the eight signs all differ.
        const float gap = i >> j & 1 ? 0 : r * 0.03f;
        b_.Line({c_.x - r * 0.13f, y}, {c_.x - gap, y}).Draw(Ink(0xffffff, 0.9f * alpha), r * 0.03f);
        b_.Line({c_.x + gap, y}, {c_.x + r * 0.13f, y}).Draw(Ink(0xffffff, 0.9f * alpha), r * 0.03f);
      }
      b_.Restore();
    }
    b_.Restore();
  }

  void PaintSummon() {
    const float alpha = Key({0.8f, 1, 1, 0.3f});
    Seal(0x7fc8ff, Key({0.55f, 1, 1.12f, 1.12f}), t_ * 90, alpha);
    // The column appears in frame 2, after the seal has begun to open, and is almost gone in the
    // last.
    if (t_ > 0.15f) Column(0.7f, 1.9f, {0xa8dcff, Key({0, 0.6f, 0.5f, 0.05f})});
    if (t_ > 0.25f && t_ < 0.8f) DrawSpark(b_, At(0, -0.1f), r_ * 0.6f, {0xffffff, 0.9f});
  }

  void PaintLevelUp() {
    const float alpha = Key({0.7f, 1, 1, 0.1f}), spread = Key({0.3f, 0.8f, 1, 1});
    Pool(1.2f, Glow(0xffb52a, alpha, 0xfff6c8));
    Ring(Key({0.5f, 0.8f, 1, 1.15f}), {0xffe08a, alpha}, 3);
    for (float side : {-1.f, 1.f})  // wings of light
      for (int i = 0; i < 4; ++i) {
        const float k = float(i);
        // Four feathers a side, from the highest to the lowest. `spread` acts on the tips alone,
        // so the wings unfold while their roots stay at the body.
        b_.Bend({At(side * 0.2f, -0.85f), At(side * (0.5f + k * 0.12f), -(1.5f - k * 0.3f)),
                 At(side * (1.1f - k * 0.07f) * spread, -(1.7f - k * 0.38f)),
                 At(side * 0.72f, -(1 - k * 0.2f)), At(side * 0.2f, -0.65f)});
        b_.Fill({Ink(0xffffff, 0.9f * alpha), Ink(0xffb52a, 0.3f * alpha)});
      }
    Column(0.5f, 2.1f, {0xffd04a, 0.7f * alpha});
    // The second ring climbs from the ground to 1.7 units within the eight frames.
    Ring(0.62f, {0xfff3b8, alpha}, 3, -1.7f * t_);
    for (uint32_t i = 0; i < 6; ++i)
      DrawSpark(b_, At((Chance(21, i) - 0.5f) * 1.7f, -0.2f - std::fmod(Chance(22, i) + t_, 1.3f) * 1.3f),
                r_ * 0.12f, {0xfff3b8, alpha});
  }

  void PaintCast(Ink ink) {  // around the caster
    const float alpha = Key({0.5f, 1, 0.9f, 0.1f});
    // Only the seal takes the colour of the cast; column and sparks are the same for both kinds.
    Seal(ink, Key({0.6f, 1, 1.05f, 1.1f}), t_ * 70, alpha);
    Column(0.62f, 1.2f, {0xa8ccff, 0.28f * alpha});
    for (uint32_t i = 0; i < 7; ++i) {
      const float up = std::fmod(Chance(41, i) + t_, 1.f);
      DrawSpark(b_, At((Chance(42, i) - 0.5f) * 1.7f, -0.1f - 1.5f * up), r_ * 0.1f,
                {0xdcecff, alpha * (1 - up)});
    }
  }

  void PaintCharm() {  // a burning paper charm that flies upwards
    // A whole wave over the time: the first and the last frame look the same, and nothing fades
    // out here.
    const float flicker = std::sin(t_ * 2 * kPi);
    b_.Oval(At(0, 0.1f), r_ * 0.9f, r_ * 1.1f).Fill(Glow(0xff7a1a, 0.8f, 0xffd070));
    // Flames point upwards by themselves. Half a turn around the middle makes this one hang down
    // behind the rising paper, and moves its foot from 0.2 above the middle to 0.2 below. The
    // paper is drawn after Restore and stays upright.
    b_.Save().Turn(180, c_);
    Flame(At(0, -0.2f), r_ * 0.42f, r_ * (1.9f + 0.25f * flicker), flicker * 6);
    b_.Restore();
    b_.Box(Around(At(0, -0.25f), r_ * 0.26f, r_ * 0.5f), 2).Draw(0x5a1a08, 2).Fill({0xfff0a0, 0xf0b83a});
    for (float y : {-0.5f, -0.28f, -0.06f})
      b_.Line(At(-0.13f, y), At(0.13f, y + 0.05f)).Draw(0xc4200f, r_ * 0.07f);
    b_.Line(At(0, -0.6f), At(0, 0.1f)).Draw(0xc4200f, r_ * 0.06f);
  }

  void PaintEmbers() {  // rise from a dead monster
    for (uint32_t i = 0; i < 16; ++i) {
      // Chance gives each ember its own speed, so they start together and draw apart.
      const float up = t_ * (0.5f + Chance(51, i)),
                  size = r_ * (0.04f + 0.05f * Chance(52, i)) * (1.2f - t_ * 0.6f);
      const Point at =
          At((Chance(53, i) - 0.5f) * 1.9f + 0.15f * std::sin(t_ * 6 + float(i)), -0.15f - 1.3f * up);
      // Zero in the first frame and in the last, so the embers come out of nothing and vanish
      // again; frame 1 has already reached 0.7.
      const float alpha = std::min(1.f, t_ * 5) * (1 - t_ * t_);
      b_.Oval(at, size * 2.4f).Fill({{0xff8a2a, 0.5f * alpha}, {0xff8a2a, 0}, Shade::Glow});
      b_.Oval(at, size).Fill(Ink(i % 2 ? 0xffe08a : 0xff9a3a, alpha));
    }
  }

  void PaintHit() {
    // Falls slowly at first and faster later: 0.67 in frame 4, 0 in the last. The sparks have
    // their own fading and outlast the light.
    const float alpha = 1 - t_ * t_;
    b_.Oval(c_, r_ * (0.5f + 0.5f * t_)).Fill(Glow(0xffa83a, 0.6f * alpha));
    Sparks(c_, r_, 11, 0xffe08a, 5);
    if (t_ < 0.7f) DrawSpark(b_, c_, r_ * (0.6f - 0.5f * t_), {0xffffff, alpha});
  }

  Brush& b_;
  const Point c_;
  const float r_, t_;
  const float way_;  // of a blow, in degrees
};

}  // namespace

Image PaintSkill(const Order& order) {
  // Room beyond the picture's size. The sky point of Thunder is 5.2 units over the middle, and a
  // unit is at most 0.4 of the height, so it can lie 1.58 heights above the upper edge; the other
  // effects reach far less.
  Brush brush = order.Begin(order.size.height * (order.kind == Thunder ? 2.2f : 0.9f));
  DrawSkill(brush, order);
  return brush.Take();
}

// For callers with a brush of their own; they have to provide the room around the effect that
// PaintSkill makes itself.
void DrawSkill(Brush& brush, const Order& order) { Effect(brush, order).Paint(order.kind); }

Image PaintDusk(const Order& order) {
  Brush brush = order.Begin();
  const Ink night = 0x070818;
  // Almost clear in the middle and darkest at the rim, so what lies in the centre remains visible.
  brush.Box(brush.All()).Fill({night.Fade(0.06f), night.Fade(0.34f), 0.4f, night.Fade(0.66f), Shade::Out});
  return brush.Take();
}

// A pulsing beam on the lower edge of the picture, higher for valuable items. Its number is `light` of the
// item's config.
Image PaintDropLight(const Order& order) {
  const Ink inks[] = {0x5cbcff, 0xc86aff, 0xff9a2a, 0xff4a3a};
  const size_t digit = order.name.rfind("drop_") + 5;
  // The smaller of the two positions keeps the pointer within the text, at worst at its end, where
  // atoi finds no digits and gives 0. "drop_2_5" gives 2, as atoi stops at the underscore.
  const int light = std::atoi(order.name.c_str() + std::min(digit, order.name.size()));
  const Ink ink = inks[std::clamp(light, 0, 3)];
  const float wide = 14, high = light > 1 ? 190 : 96;
  // Eight frames are one full wave here, so the pulse goes on smoothly from the last to the first,
  // between 0.84 and 1.
  const float alpha = 0.92f + 0.08f * std::sin(float(std::max(order.number, 0) % 8) * kPi / 4);
  Brush brush = order.Begin(30);
  const Point at{order.size.width / 2, order.size.height};
  // Twice as wide at its foot as at the top; `x` is half the width of the foot.
  auto beam = [&](float x, const Shade& shade) {
    brush
        .Polygon(
            {{at.x - x, at.y}, {at.x - x / 2, at.y - high}, {at.x + x / 2, at.y - high}, {at.x + x, at.y}})
        .Fill(shade);
  };
  brush.Oval({at.x - wide * 2.1f, at.y - wide * 0.85f, wide * 4.2f, wide * 1.7f})
      .Fill(Glow(ink, 0.95f * alpha));
  beam(wide, {ink.Fade(0), ink.Fade(0.35f * alpha), 0.5f, ink.Fade(0.8f * alpha)});
  beam(wide * 0.3f, {{0xffffff, 0}, {0xffffff, 0.95f * alpha}});
  brush.Oval({at.x - wide * 1.7f, at.y - wide * 0.7f, wide * 3.4f, wide * 1.4f}).Draw(ink.Fade(0.9f), 2);
  return brush.Take();
}

}  // namespace Painters
