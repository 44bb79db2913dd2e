// Paints players and townsfolk in the scene. The outline tells the class: the sword has a short coat and iron shoulders, the staff a wide
// hat and a long robe, the fan pale sleeves and a tall cap, or blossoms in a woman's hair. Heads look as on portraits and stages
// (hero.cpp).
#include "engine/art/hero.h"

namespace Painters {

namespace {

// Beyond headwear, Mask and Halo turn the whole body into a floating companion with a tail instead
// of legs. For Crown, Cap and Knot a woman gets loops or blossoms instead.
enum Hat { Crown, Bamboo, Cap, Knot, Horned, Mask, Halo };
// The tables fill these fields by position, so swapping two colours in the struct would recolour
// everyone without a compile error. A row that leaves out the last value gets a long robe.
struct Dress {
  Ink robe, inner, trim, sleeve, skin, hair, metal;
  Hat hat;
  bool is_long = true;
};
// Indexed by the number of the Craft, so the rows have to keep the order of that enum.
const Dress kClasses[] = {
    {0xd3a24c, 0xf3e6c8, 0x8e2318, 0xa5682c, 0xf0c79c, 0x2a1a14, 0x7d8088, Crown, false},
    {0x3f7ba3, 0xe9f2f4, 0xe2b65a, 0x2f5f86, 0xf3cda6, 0x221a20, 0xe2b65a, Bamboo},
    {0x8a5aa6, 0xf4ecdc, 0xd9b0f0, 0xefe4d2, 0xf3cda6, 0x1d1a20, 0x7fe0b8, Cap}};
// PaintPerson picks a row by the remainder of the id, and takes the figure for a woman when id % 3
// is 2. The third row is therefore the woman's, and a change in the number of rows would break
// that match.
const Dress kTownsfolk[] = {{0x4f7a52, 0xf0e8d0, 0xc9a86a, 0x3a5c3e, 0xe8c39a, 0x2a2018, 0xe5c685, Knot},
                            {0x8a6a44, 0xf0e4cc, 0x5a3a20, 0x6b5030, 0xe8c39a, 0xb8b2a8, 0xe5c685, Knot},
                            {0x96606a, 0xf6e6e0, 0xe2b65a, 0x7a4a54, 0xf0cfaa, 0x241712, 0xffd0d8, Knot}};

// Joints are in units of the figure, with y upwards from the feet; points are in pixels, with y
// downwards. Each part goes to the figure with a depth, and a greater depth lies in front: the
// coat is at 0 and the head at 8, and the other parts choose theirs around these by the way the
// figure faces.
class Person {
 public:
  Person(Figure& figure, const Dress& dress, bool woman)
      : f_(figure), pose_(figure.GetPose()), d_(dress), woman_(woman), u_(figure.unit) {}

  // The lambdas take a copy of the whole Person, because DrawPlayer and the others call Paint on a
  // temporary that is gone when the coat and the head are painted.
  void Paint() const {
    if (IsGhost())
      Tail();
    else
      for (float side : {1.f, -1.f}) Leg(side);
    f_.At(0, [person = *this] { person.Coat(); });
    for (float side : {1.f, -1.f}) Arm(side);
    Hair();
    f_.At(8, [person = *this] { person.Head(); });
    if (d_.hat == Mask || d_.hat == Horned) Horns();
  }

 private:
  // Companions float, and shine.
  bool IsGhost() const { return d_.hat == Mask || d_.hat == Halo; }
  Ink Light() const { return d_.metal.Mix(0xffffff, 0.3f); }

  // The glow lies at -60, below the three wisps near -40, and those are below the coat. The sway
  // repeats every 8 frames: 0 at frame 0, 3 units at frame 2, -3 at frame 6.
  void Tail() const {
    const Ink light = Light();
    const float sway = std::sin(f_.GetFrame() * kPi / 4) * 3;
    f_.At(-60, [&f = f_, light] {
      f.Round(f.Project({0, 44, 0}), 44, 56).Fill({light.Fade(0.6f), light.Fade(0), Shade::Glow});
    });
    const Shade wisp{light.Mix(0xffffff, 0.5f), light, 0.4f, d_.metal, Shade::Aslant};
    for (float side : {-1.f, 1.f, 0.f})
      f_.Limb(-40 + f_.GetDepth({side, 0, 0}),
              {{{7 * side, 34, 0}, 8, {9 * side, 15, -7}, 4.5f, wisp},
               {{9 * side, 15, -7}, 4.5f, {6 * side + sway, side == 0 ? -6.f : 1.f, -18}, 0.5f, wisp}});
  }

  // Seen from the front, the horns lie just below the head's depth of 8, so that the head hides
  // their roots; from behind they lie just above it. A Mask also gets two flames, a tenth below
  // the horns.
  void Horns() const {
    const Shade horn = Lit(0xf0e2c0), flame{0xffffff, Light(), 0.5f, d_.robe};
    const float depth = f_.Ahead() > 0 ? 7.9f : 8.1f;
    if (d_.hat == Mask)
      f_.Limb(depth - 0.1f,
              {{{0, 88, -3}, 6, {0, 102, -18}, 0.5f, flame}, {{0, 84, -8}, 6, {0, 92, -28}, 0.5f, flame}});
    for (float side : {1.f, -1.f})
      f_.Limb(depth, {{{7 * side, 86, 3}, 4, {17 * side, 90, 1}, 3, horn},
                      {{17 * side, 90, 1}, 3, {16 * side, 101, 6}, 0.4f, horn}});
  }

  // A dark visor with glowing eyes.
  void Visor() const {
    // The visor slides sideways as the head turns, by up to 5 units. It is smaller than the head's
    // circle of 11, so a rim of metal stays around it.
    const Point face = Off(f_.Project({0, 77, 2}), f_.Aside() * 5 * u_);
    f_.Round(face, 8.6f, 7.6f).Draw(kFigureLine, f_.line).Fill({0x05030c, 0x2a1c30, Shade::Out});
    for (float side : {1.f, -1.f}) {
      const Joint eye{4 * side, 78, 12};
      // An eye that has turned away from the viewer is left out; otherwise it would shine through
      // the side of the head.
      if (f_.GetDepth(eye) < 4) continue;
      const Point e = f_.Project(eye);
      f_.Round(e, 5).Fill({Light().Fade(0.8f), Light().Fade(0), Shade::Glow});
      f_.Round(e, 2.1f, 1.5f).Fill(0xffffff);
    }
  }

  // Only y is scaled here. Callers pass x in pixels, already multiplied by the unit, but y in
  // units: Off(neck, -4.5f * u, -1) is 4.5 units to the left and 1 up.
  Point Off(Point p, float x, float y = 0) const { return {p.x + x, p.y + y * u_}; }

  void Leg(float side) const {
    if (pose_.sits && f_.GetDepth({side, 0, 0}) < -0.4f) return;  // behind the horse
    const Joint foot = side > 0 ? pose_.left_foot : pose_.right_foot, hip{6 * side, 36, 0};
    // A rider's knee has a fixed place, out over the horse's flank. Otherwise it is the middle
    // between hip and foot, pushed out and forwards: hip {6, 36, 0} and foot {6, 0, 0} give {8,
    // 20, 4}.
    const Joint knee = pose_.sits ? Joint{15.5f * side, 25, 15} : hip.To(foot, 0.5f) + Joint{2 * side, 2, 4};
    const Shade trousers = Lit(d_.is_long ? d_.robe : Ink(0x5b2a22)), boot = Lit(0x3d271a);
    // A rider's near leg needs a large depth to lie over the horse. On foot both legs stay around
    // -40, below the coat, and the small share of the foot's depth only decides which leg covers
    // the other.
    const float depth = pose_.sits ? f_.GetDepth({side, 0, 0}) * 60 : -40 + f_.GetDepth(foot) * 0.2f;
    f_.Limb(depth, {{hip, 5.6f, knee, 4.8f, trousers},
                    {knee, 4.6f, foot + Joint{0, 9, 0}, 3.4f, boot},
                    {foot + Joint{0, 3, -1}, 3.3f, foot + Joint{0, 2.6f, 6}, 2.8f, boot}});
    if (!pose_.sits) return;  // else the coat lies over the thigh
    const Joint hem = hip.To(knee, 0.62f);
    // The trim reaches 62% of the way to the knee and the robe over it only 47%, so the rest shows
    // as a border.
    f_.Limb(depth + 0.1f, {{hip + Joint{0, 2, -1}, 6.9f, hem, 6, Lit(d_.trim)},
                           {hip + Joint{0, 2, -1}, 6.6f, hip.To(knee, 0.47f), 6, Lit(d_.robe)}});
  }

  // Shoulders, waist and a hem that follows the feet.
  void Coat() const {
    Brush& brush = f_.brush;
    // Seen from the side the body is 74% as wide as from the front: the half width at the
    // shoulders falls from 13 units to about 9.6.
    const float ahead = f_.Ahead(), aside = f_.Aside(), u = u_, slim = 0.74f + 0.26f * std::fabs(ahead);
    const Point neck = f_.Project({0, 68, 0}), waist = f_.Project({0, 43, 0});
    const Point left = f_.Project(pose_.left_foot), right = f_.Project(pose_.right_foot);
    const float high = pose_.sits ? 31 : d_.is_long ? 8 : 21;
    Point hem = f_.Project({0, high, pose_.sits ? 3.f : 0.f});
    // The hem hangs 60% at the middle between the feet and 40% below the body. With feet at 110
    // and 130 and the body at 100 it is at 240 * 0.3 + 100 * 0.4 = 112.
    if (!pose_.sits) hem.x = (left.x + right.x) * 0.3f + hem.x * 0.4f;
    const float top = 13 * slim * u, middle = 8.6f * slim * u;
    // Half the distance between the feet plus a margin, in units, so that the hem covers a wide
    // step. In a long robe, feet 24 apart give 12 + 8 = 20; feet 10 apart give 13, and the minimum
    // of 17 holds.
    const float stride = std::fabs(left.x - right.x) / 2 / u + (d_.is_long ? 8 : 4);
    const float low = (pose_.sits ? 13 : std::max(d_.is_long ? 17.f : 15.f, stride)) * u;

    // The outline runs from the neck down the left side, along the hem and up the right side. It
    // is kept in a variable because the lit edge below uses it again.
    const std::vector<Point> coat{Off(neck, -4.5f * u, -1),
                                  Off(neck, -top),
                                  Off(neck, -top, 7),
                                  Off(waist, -middle * 1.15f, -9),
                                  Off(waist, -middle),
                                  Off(waist, -middle * 1.2f, 10),
                                  Off(hem, -low),
                                  Off(hem, -low * 0.5f, 5.5f),
                                  Off(hem, 0, 4),
                                  Off(hem, low * 0.5f, 5.5f),
                                  Off(hem, low),
                                  Off(waist, middle * 1.2f, 10),
                                  Off(waist, middle),
                                  Off(waist, middle * 1.15f, -9),
                                  Off(neck, top, 7),
                                  Off(neck, top),
                                  Off(neck, 4.5f * u, -1)};
    // The line is drawn first at double width and the fill covers its inner half, which leaves one
    // line's width outside. The clip then holds until the Restore after the lit edge, so trim,
    // folds and collar can't leave the coat.
    brush.Bend(coat).Draw(kFigureLine, 2 * f_.line).Fill(Lit(d_.robe)).Clip();
    brush.Bend({Off(hem, -low, -1), Off(hem, -low * 0.5f, 4), Off(hem, 0, 2.6f), Off(hem, low * 0.5f, 4),
                Off(hem, low, -1)},
               false);
    brush.Draw(d_.trim, 4 * u);
    // Each fold is a share of the half width and spreads downwards along with the coat, so the
    // folds keep their places when the hem widens.
    for (float fold : {-0.55f, -0.15f, 0.4f})
      brush
          .Bend({Off(waist, middle * fold, 4), Off(waist, middle * fold * 1.3f, 14),
                 Off(hem, low * fold * 1.1f)},
                false)
          .Draw(kFigureLine.Fade(0.32f), f_.line);
    if (ahead > 0.1f) {  // the collar
      const Point chest = f_.Project({0, 48, 9}), knot = f_.Project({1, 43, 9});
      // Both ends of the collar move to the side the figure turns to, but the first one faster, so
      // the opening narrows: at an aside of 0.8 they are at -2.5 and 8.9 units instead of -6.5 and
      // 6.5.
      const Point from = Off(neck, (-6.5f + aside * 5) * u, -2), to = Off(neck, (6.5f + aside * 3) * u, -2);
      brush.Polygon({from, chest, to}).Fill(d_.inner);
      brush.Line(from, chest).Draw(d_.trim, 2.6f * u).Line(chest, knot).Draw(d_.trim, 2.6f * u);
      brush.Line(to, chest).Draw(d_.trim, 2.6f * u);
      if (d_.is_long && !pose_.sits)
        brush
            .Polygon({Off(waist, (-3 + aside * 4) * u), Off(waist, (3 + aside * 4) * u),
                      Off(hem, (6 + aside * 5) * u, 6), Off(hem, (-6 + aside * 5) * u, 6)})
            .Fill(d_.inner.Fade(0.85f))
            .Draw(d_.trim, f_.line * 0.7f);
    }
    // The outline, moved 1.6 units right and down, falls inside the coat at the left and the top.
    // At the right and the bottom the clip cuts it off, so the light seems to come from the upper
    // left.
    brush.Save()
        .Move({1.6f * u, 1.6f * u})
        .Bend(coat)
        .Draw({0xfff2cf, 0.35f}, 2.2f * u)
        .Restore();  // the lit edge
    brush.Restore();

    // The belt is wider than the waist by 12%, so it is painted after the clip has ended.
    const float belt = middle * 1.12f;
    brush.Bend({Off(waist, -belt, -3), Off(waist, 0, -0.5f), Off(waist, belt, -3), Off(waist, belt),
                Off(waist, belt, 2.4f), Off(waist, 0, 5), Off(waist, -belt, 2.4f)});
    brush.Draw(kFigureLine, f_.line).Fill(Lit(d_.trim));
    if (ahead > 0.1f)
      f_.Round(Off(waist, aside * 7 * u, 0.8f), 2.7f).Draw(kFigureLine, f_.line).Fill(Lit(d_.metal));
  }

  void Arm(float side) const {
    const Joint shoulder{13.5f * side, 61, 0}, hand = side > 0 ? pose_.left_hand : pose_.right_hand;
    // The elbow is the middle of the arm, moved outwards, down and back, so that the arm bends
    // even when the hand is straight below the shoulder. The cuff lies a quarter of the way from
    // the hand to the elbow.
    const Joint elbow = shoulder.To(hand, 0.5f) + Joint{4 * side, -3, -3}, cuff = hand.To(elbow, 0.25f);
    // The arm on the far side sinks below the coat at 0 and the near one rises above it. A hand
    // held 10 units towards the viewer adds 4.5. Seen almost straight from the front, the sides
    // hardly differ in depth, so 2 more lift both arms.
    const float depth =
        f_.GetDepth({side * 6, 0, 0}) * 1.2f + f_.GetDepth(hand) * 0.45f + (f_.Ahead() > 0.9f ? 2 : 0);
    f_.Limb(depth, {{shoulder, 4.4f, elbow, 4, Lit(d_.sleeve)},
                    {elbow, 4, cuff, d_.is_long ? 6.4f : 3.6f, Lit(d_.sleeve)},
                    {hand.To(cuff, 0.5f), 2.8f, hand, 3.3f, Lit(d_.skin)}});
    // A long sleeve has opened to 6.4 at the cuff and is complete. Only a short coat gets the
    // metal shoulder and bracer, a tenth nearer so that they cover the sleeve.
    if (d_.is_long) return;
    f_.Ball(depth + 0.1f, shoulder + Joint{side, 2, 0}, 5.6f, d_.metal);
    f_.Limb(depth + 0.1f, {{elbow.To(cuff, 0.2f), 4.3f, elbow.To(cuff, 0.85f), 4, Lit(d_.metal)}});
  }

  // Hair behind the head, and beside a woman's cheeks.
  void Hair() const {
    // Seen from the front the hair lies below the coat; from behind it lies at 9, over the head.
    // With a Bamboo hat it stays at 7.5, over the coat but under the head, as the hat is painted
    // with the head and must cover it.
    const bool front = f_.Ahead() > 0;
    const Shade hair = Lit(d_.hair);
    // The tip follows the lean fully and the middle by half: a lean of 4 moves them back to -25
    // and -19, so the tail of hair trails in a curve.
    const float lean = pose_.lean;
    if (d_.hat == Bamboo)
      f_.Limb(front ? -6 : 7.5f, {{{0, 80, -6}, 8, {0, 58, -9}, 4.5f, hair}});
    else
      f_.Limb(front ? -6 : 9, {{{0, 84, -9}, 4.4f, {0, 62, -17 - lean * 0.5f}, 2, hair},
                               {{0, 62, -17 - lean * 0.5f}, 2, {2, 50, -21 - lean}, 0.6f, hair}});
    if (d_.hat == Crown)
      for (float k : {0.f, 1.f})  // ends of the red band
        f_.Limb(front ? -7 : 9.2f,
                {{{3, 82, -9}, 2, {6 + 3 * k, 76 - 7 * k, -24 - 3 * k}, 0.8f, Lit(0xc4301f)}});
    // At 7.8 the locks fall over the coat, while the head at 8 hides where they begin.
    if (woman_)
      for (float side : {-1.f, 1.f})
        f_.Limb(7.8f, {{{side * 9, 80, 1}, 3.2f, {side * 11, 68, 3}, 2.6f, hair},
                       {{side * 11, 68, 3}, 2.6f, {side * 9.5f, 56, 7}, 0.8f, hair}});
  }

  // Figure::Round takes radii in units but the brush works in pixels, so the head's radius appears
  // both as 11 and as r; change them together. The halo comes first, so that the head covers its
  // middle.
  void Head() const {
    const Point c = f_.Project({0, 80, 2});
    const float r = 11 * u_;
    if (d_.hat == Halo)
      f_.Round(Off(c, 0, -2), 19).Draw(Light().Fade(0.5f), 4 * u_).Draw(0xfff8e0, 1.6f * u_);
    f_.Round(c, 11).Draw(kFigureLine, 2 * f_.line).Fill(Lit(d_.hat == Mask ? d_.metal : d_.hair));
    if (d_.hat == Mask) {
      if (f_.Ahead() > -0.15f) Visor();
      return;
    }
    // The limit is a little below 0, so the face still shows when the figure has turned slightly
    // away.
    if (f_.Ahead() > -0.15f) {
      // This clips to the circle that the head was just painted with, so no other path may be
      // started in between. Face relies on it, as its fringe reaches far above the head.
      f_.brush.Clip();
      Face(c, r);
      f_.brush.Restore();
    }
    // Most hats return here. A man with a Knot and a figure with a Halo go on to the plain knot
    // with a pin below.
    switch (d_.hat) {
      case Crown: return woman_ ? DrawLoops() : DrawCrown(c, r);
      case Bamboo: return DrawBamboo();
      case Cap: return woman_ ? DrawBlossoms() : DrawCap();
      case Horned: return DrawHelmet(c, r);
      case Knot:
        if (woman_) return DrawBlossoms();
        break;
      default: break;
    }
    const Point top = f_.Project({0, 91, -1});
    f_.Round(top, 4.2f).Draw(kFigureLine, f_.line).Fill(Lit(d_.hair));
    f_.brush.Line(Off(top, -6 * u_, 1.5f), Off(top, 6 * u_, 0.5f))
        .Draw(kFigureLine, 2 * u_)
        .Draw(d_.metal, 1.1f * u_);
  }

  void Face(Point c, float r) const {
    Brush& brush = f_.brush;
    const float u = u_, aside = f_.Aside(), ahead = f_.Ahead();
    // The face moves up to half a radius towards the side the figure looks to, and the skin gets
    // slightly narrower; the rest of the circle stays hair.
    const Point face{c.x + aside * r * 0.5f, c.y + r * 0.26f};
    f_.Round(face, 11 * (0.9f - 0.08f * std::fabs(aside)), 9.3f);
    brush.Fill({d_.skin.Mix(0xffffff, 0.3f), d_.skin, 0.6f, d_.skin.Mix(0xa04a28, 0.35f), Shade::Aslant});
    for (float side : {1.f, -1.f}) {
      const Joint eye{4.3f * side, 78, 12};
      if (f_.GetDepth(eye) < 4) continue;
      const Point e = f_.Project(eye);
      // A figure that has fallen completely has closed eyes, drawn as curved lines.
      if (pose_.fall >= 1) {
        brush.Bend({{e.x - 1.7f * u, e.y}, {e.x, e.y + 1.6f * u}, {e.x + 1.7f * u, e.y}}, false)
            .Draw(kFigureLine, 0.9f * u);
      } else {
        f_.Round(e, 1.15f, 2.1f).Fill(0x1d0f0a);
        f_.Round({e.x - 0.4f * u, e.y - 0.8f * u}, 0.5f, 0.6f).Fill(0xffffff);
      }
      // Half the length of the brow, with a sign that mirrors it for the other eye. The end at the
      // nose is the lower one, by 1 unit for a man and 0.3 for a woman. In a side view the first
      // term vanishes and the second keeps the brow from shrinking to a dot.
      const float inner = 2.2f * ahead * side + aside * 1.6f;
      brush.Line({e.x - inner * u, e.y - (woman_ ? 3.8f : 3.1f) * u}, {e.x + inner * u, e.y - 4.1f * u})
          .Draw(d_.hair, (woman_ ? 0.7f : 1.1f) * u);
      f_.Round({e.x + side * ahead * 1.4f * u, e.y + 3.6f * u}, 1.8f, 1.1f)
          .Fill(Ink(0xe0705a, woman_ ? 0.45f : 0.3f));
    }
    const Point mouth = f_.Project({0, 73.5f, 12});
    brush.Line({mouth.x - 1.5f * u, mouth.y}, {mouth.x + 1.4f * u, mouth.y})
        .Draw(woman_ ? 0xc0403a : 0x9a4a34, 0.9f * u);
    // The fringe comes last, over skin and brows. Its lower edge follows the face: in a full side
    // view it runs from the middle of the head to 1.05 radii, just past the front, so the back
    // half stays covered with hair.
    brush.Bend({{c.x - r, c.y - r},
                c + Point{0, -r * 2},
                {c.x + r, c.y - r},
                {c.x + r, c.y},
                {c.x + r, c.y},
                {face.x + r * 0.55f, c.y - r * 0.1f},
                {face.x + r * 0.1f, c.y - r * 0.48f},
                {face.x - r * 0.5f, c.y - r * 0.1f},
                {c.x - r, c.y + r * 0.2f}});
    brush.Fill(Lit(d_.hair));
  }

  void DrawCrown(Point c, float r) const {
    Brush& brush = f_.brush;
    // From the front the middle of the band rises to 0.62 radii above the centre, higher than its
    // ends at 0.35; from behind it sags to 0.1.
    const float u = u_, dip = f_.Ahead() > -0.15f ? 0.62f : 0.1f;
    brush.Bend({{c.x - r * 0.98f, c.y - r * 0.35f}, {c.x, c.y - r * dip}, {c.x + r * 0.98f, c.y - r * 0.35f}},
               false);
    brush.Draw(0xc4301f, 3 * u);
    const Point top = f_.Project({0, 90, 1});
    f_.Round(Off(top, 0, -3), 4.4f).Draw(kFigureLine, f_.line).Fill(Lit(d_.hair));
    brush.Polygon({Off(top, -4.4f * u, -2), Off(top, -5 * u, -8), Off(top, -1.5f * u, -6), Off(top, 0, -12),
                   Off(top, 1.5f * u, -6), Off(top, 5 * u, -8), Off(top, 4.4f * u, -2)});
    brush.Draw(kFigureLine, f_.line).Fill(Lit(0xf5c64a));
  }

  // Two loops of hair, a gold pin through them, and a gem between.
  void DrawLoops() const {
    const Shade gold = Lit(0xf5c64a);
    for (float side :
         f_.Aside() > 0 ? std::array{1.f, -1.f} : std::array{-1.f, 1.f}) {  // the farther one first
      const Point loop = f_.Project({8.5f * side, 98, 0});
      f_.Round(loop, 6.4f, 7.2f).Draw(kFigureLine, 2 * f_.line).Fill(Lit(d_.hair));
      f_.Round(loop, 2, 2.8f).Fill(Ink(0x140a0c, 0.75f));
      const Point bead = f_.Project({15.5f * side, 83, 2});
      f_.brush.Line(f_.Project({15.5f * side, 93, 1}), bead).Draw(0xf0c872, 0.9f * u_);
      f_.Round(bead, 1.7f).Fill(0xff8a9a);
    }
    // Drawn after both loops, so the pin passes in front of them. The beads hang from points at
    // 15.5, just inside its ends at 17.
    f_.brush.Line(f_.Project({-17, 93, 1}), f_.Project({17, 93, 1}))
        .Draw(kFigureLine, 2.6f * u_)
        .Edge(gold, 1.5f * u_);
    const Point top = f_.Project({0, 91, 2});
    f_.brush.Polygon({Off(top, -4.4f * u_, 2), Off(top, -3 * u_, -5), Off(top, 0, -11), Off(top, 3 * u_, -5),
                      Off(top, 4.4f * u_, 2)});
    f_.brush.Draw(kFigureLine, f_.line).Fill(gold);
    f_.Round(Off(top, 0, -3), 1.7f).Fill({0xd8f4ff, 0x3fb0ff, Shade::Out});
  }

  // A wide knot, with flowers in it.
  void DrawBlossoms() const {
    const Point top = f_.Project({2, 93, -2});
    f_.Round(Off(top, -3.5f * u_, 1), 7.5f, 5.6f).Draw(kFigureLine, 2 * f_.line).Fill(Lit(d_.hair));
    f_.Round(Off(top, 3.5f * u_, -1), 8, 6.2f).Draw(kFigureLine, f_.line).Fill(Lit(d_.hair));
    const Ink petal = d_.trim.Mix(0xff8ab0, 0.5f);
    // Place and size of each flower, on the head itself, so they turn with it.
    for (auto [x, y, z, size] :
         {std::array{-10.f, 88.f, 4.f, 1.f}, {10.5f, 90.f, 3.f, 1.2f}, {5.f, 87.f, 9.f, 0.8f}}) {
      if (f_.GetDepth({x, y, z}) < -7) continue;  // behind her head
      const Point middle = f_.Project({x, y, z});
      for (int i = 0; i < 5; ++i) {
        // Five petals, 72 degrees apart, with the first pointing straight up.
        const float angle = float(i) * kPi * 0.4f - kPi / 2;
        f_.Round(middle + Point{std::cos(angle), std::sin(angle)} * (2.4f * size * u_), 2 * size)
            .Draw(kFigureLine.Fade(0.6f), 0.7f * f_.line)
            .Fill({petal.Mix(0xffffff, 0.6f), petal, Shade::Out});
      }
      f_.Round(middle, 1.3f * size).Fill(0xffd84a);
    }
  }

  void DrawHelmet(Point c, float r) const {
    // The rim is 0.3 radii above the centre in front, which leaves the face free, and as far below
    // it at the back to cover the neck. Its middle is always 0.2 higher than its ends.
    const float low = f_.Ahead() > -0.15f ? 0.3f : -0.3f;
    f_.brush.Bend({{c.x - r * 1.06f, c.y - r * low},
                   {c.x - r * 0.95f, c.y - r},
                   {c.x, c.y - r * 1.45f},
                   {c.x + r * 0.95f, c.y - r},
                   {c.x + r * 1.06f, c.y - r * low},
                   {c.x, c.y - r * (low + 0.2f)},
                   {c.x - r * 1.06f, c.y - r * low}});
    f_.brush.Draw(kFigureLine, 2 * f_.line).Fill(Lit(d_.metal));
  }

  void DrawBamboo() const {
    Brush& brush = f_.brush;
    const float u = u_, up = 15 * u, wide = 22 * u;
    const Point b = f_.Project({0, 85.5f, 1});
    // A point on the lower rim of the hat, half an ellipse. The share must lie between -1 and 1,
    // or the root has no value: 0 gives the lowest point, 5.6 units down, and 0.72 gives about
    // 3.9.
    auto edge = [&](float share) {
      return Point{b.x + share * wide, b.y + std::sqrt(1 - share * share) * 5.6f * u};
    };
    std::vector<Point> hat{{b.x - wide, b.y}, {b.x - wide * 0.42f, b.y - up * 0.62f},
                           {b.x, b.y - up},   {b.x + wide * 0.42f, b.y - up * 0.62f},
                           {b.x + wide, b.y}, {b.x + wide * 0.85f, b.y + 5.6f * u},
                           edge(0),           {b.x - wide * 0.85f, b.y + 5.6f * u},
                           {b.x - wide, b.y}};
    brush.Bend(hat).Draw(kFigureLine, 2 * f_.line).Fill(Lit(0xe0c07c));
    for (float share : {-0.72f, -0.36f, 0.f, 0.36f, 0.72f})
      brush.Line({b.x, b.y - up}, edge(share)).Draw({0x8a6430, 0.7f}, f_.line * 0.8f);
    brush
        .Bend({{b.x - wide * 0.97f, b.y + u},
               {b.x - wide * 0.8f, b.y + 6 * u},
               edge(0),
               {b.x + wide * 0.8f, b.y + 6 * u},
               {b.x + wide * 0.97f, b.y + u}},
              false)
        .Draw(0x2f5f86, 2.4f * u);
    f_.Round({b.x, b.y - up}, 2.6f).Draw(kFigureLine, f_.line).Fill(Lit(0xc4301f));
    for (float side : {-1.f, 1.f})
      brush.Line({b.x + side * wide * 0.86f, b.y + 3 * u}, {b.x + side * wide * 0.86f, b.y + 11 * u})
          .Draw(0xc4301f, 1.6f * u);
  }

  void DrawCap() const {  // with a jade
    Brush& brush = f_.brush;
    const float u = u_;
    const Point top = f_.Project({0, 90, 1});
    brush.Bend({Off(top, -8.5f * u, 2.5f), Off(top, -9 * u, -4), Off(top, -9.5f * u, -10), Off(top, 0, -15),
                Off(top, 9.5f * u, -10), Off(top, 9 * u, -4), Off(top, 8.5f * u, 2.5f), Off(top, 0, 5),
                Off(top, -8.5f * u, 2.5f)});
    brush.Draw(kFigureLine, 1.4f * f_.line).Fill(Lit(0x3a2f4a));
    brush.Bend({Off(top, -8.4f * u, 1), Off(top, 0, 4), Off(top, 8.4f * u, 1)}, false).Draw(0xe2b65a, 2 * u);
    // The jade sits on the front of the cap, so it moves with the turn and disappears from behind.
    if (f_.Ahead() > -0.15f)
      f_.Round(Off(top, f_.Aside() * 5 * u, -4), 2.4f, 3)
          .Draw(kFigureLine, f_.line * 0.8f)
          .Fill(Lit(0x6fe0b4));
  }

  // The copies that wait to be painted still refer to this one figure, so it has to outlive them.
  Figure& f_;
  const Pose& pose_;
  const Dress d_;  // a copy, as it is painted later
  const bool woman_;
  // Pixels per unit of the figure.
  const float u_;
};

// The mount of a body that rides; 0: none.
int GetMount(int id) {
  // Ten ids in a row share a mount, and the two ranges join without a gap: 90040 gives 1, 90129
  // gives 9, 99000 gives 10 and 99039 gives 13.
  id %= kPoseFactor;
  if (id >= 90040 && id < 90130) return (id - 90030) / 10;
  return id >= 99000 && id < 99040 ? (id - 98900) / 10 : 0;
}

// The clothes of the class, in the colours of the body's outfit.
Dress DressOf(int body, Craft craft) {
  // The class decides the cut, the inner cloth and the skin, and these stay as they are. The names
  // cross over: the outfit's cloth becomes the robe, and its robe the sleeves. Only spirits take
  // the metal too, as their glow is mixed from it.
  Dress dress = kClasses[int(craft)];
  if (!HasClothes(body)) return dress;
  if (IsSpirit(body)) dress.hat = IsWoman(body) ? Halo : Mask;
  const Outfit outfit = OutfitOf(body);
  dress.robe = outfit.cloth;
  dress.trim = outfit.metal;
  dress.sleeve = outfit.robe;
  dress.hair = outfit.hair;
  if (IsSpirit(body)) dress.metal = outfit.metal;
  return dress;
}

}  // namespace

// Craft, seat and floating have to be settled before the Person paints, because Leg and Arm work
// out their joints from the pose at once.
void DrawPlayer(Figure& figure) {
  const int id = figure.GetId();
  const Craft craft = CraftOf(id);
  figure.SetCraft(craft);
  if (const int mount = GetMount(id)) {
    constexpr float kSaddle = 29;
    DrawHorse(figure, mount);
    figure.Sit(kSaddle);
  }
  if (IsSpirit(id)) figure.Float(4);
  Person(figure, DressOf(id, craft), IsWoman(id)).Paint();
}

// Ids from 16 on are chiefs, with a horned helmet and brighter clothes; the others wear rags and a
// knot.
void DrawRobber(Figure& figure) {
  static const Dress kRags{0x4a4238, 0x9a8464, 0x7a2a1c, 0x5c4030, 0xd9a578, 0x1d1512, 0x6a6c70, Knot, false};
  static const Dress kChief{0x9a2c20, 0xe8d0a0, 0xe2b65a, 0x4a3038, 0xd9a578,
                            0x1d1512, 0xe0b04a, Horned,   false};
  const bool leads = figure.GetId() >= 16;
  figure.SetCraft(Craft::Sword);
  Person(figure, leads ? kChief : kRags, false).Paint();
  // At 8.1 the cloth lies just over the head. The circle has to match the one in Person::Head,
  // since it cuts the box to the shape of the head.
  figure.At(8.1f, [&figure] {  // a cloth over nose and mouth
    const Point head = figure.Project({0, 80, 2});
    const float r = 11 * figure.unit, top = head.y + r * 0.36f;
    figure.Round(head, 11).Clip();
    figure.brush.Box({head.x - r, top, 2 * r, r}).Fill(Lit(0xa23a26));
    figure.brush.Line({head.x - r, top}, {head.x + r, top}).Draw(kFigureLine, figure.line);
    figure.brush.Restore();
  });
  DrawBlade(figure);
}

// Any kind besides Monster and Npc is painted as a player, so Role, Man and Woman end in the same
// branch; there the id alone decides about sex, class and mount.
Image PaintPerson(const Order& order) {
  Figure figure(order);
  const int id = figure.GetId();
  if (order.kind == Monster)
    DrawMonster(figure);
  else if (order.kind == Npc)
    Person(figure, kTownsfolk[id % std::size(kTownsfolk)], id % 3 == 2).Paint();
  else
    DrawPlayer(figure);
  return figure.Take();
}

}  // namespace Painters
