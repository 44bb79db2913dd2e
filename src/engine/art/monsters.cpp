// Paints monsters: a few kinds of bodies, chosen by the number of the model.
#include "engine/art/figure.h"

namespace Painters {

namespace {

const Shade kBone = Lit(0xf6ead0);

// The limit lies a little below zero, so a figure turned slightly away still shows its face. Tails
// change sides at exactly 0, so between -0.2 and 0 a face and a tail in front can appear together.
bool IsInFront(const Figure& f) { return f.Ahead() > -0.2f; }

// The result of ArmOf: joints already mirrored to the wanted side, and the depth to pass on to
// Limb.
struct Arm {
  float up;  // 0: hangs down, 1: fully raised
  Joint elbow, hand;
  float depth;
};
// The joints are those of the left arm.
Arm ArmOf(const Figure& f, float side, Joint low_elbow, Joint high_elbow, Joint low_hand, Joint high_hand) {
  const Pose& pose = f.GetPose();
  // In an attack the height of the pose's right hand drives the arms: 46 or less gives 0, 61 gives
  // 0.5, 76 or more gives 1. In other actions they rise as the figure falls. The left arm follows
  // with only 35% of the movement.
  const float raise = f.GetAction() == Action::Attack ? std::clamp((pose.right_hand.y - 46) / 30, 0.f, 1.f)
                                                      : pose.fall,
              up = side < 0 ? raise : raise * 0.35f;
  Joint elbow = low_elbow.To(high_elbow, up), hand = low_hand.To(high_hand, up);
  // Mirroring needs only x, because both sides share the joints of the left arm.
  elbow.x *= side, hand.x *= side;
  // A third of the hand's own depth is added, so an arm reaching towards the viewer is drawn above
  // one reaching away.
  return {up, elbow, hand, f.GetDepth({side * 8, 0, 4}) + f.GetDepth(hand) * 0.3f};
}

Joint FootOf(const Figure& f, float side) {
  // Callers add y and z of this joint to their own leg positions as lift and stride. They ignore
  // its x, since each body sets its own stance.
  return side > 0 ? f.GetPose().left_foot : f.GetPose().right_foot;
}

void DrawClaws(Figure& f, float depth, Joint hand, float up) {
  // The three claws tilt with the arm: at up 0 their tips hang 8 below the hand, at up 1 they
  // point 1 above it.
  for (float claw : {-3.6f, 0.f, 3.6f})
    f.Limb(depth, {{hand + Joint{claw * 0.6f, -1 + 3 * up, 3}, 1.5f, hand + Joint{claw, -8 + 9 * up, 10},
                    0.3f, kBone}});
}

// Glowing, angry eyes; `eye` is the left one.
void DrawEyes(Figure& f, float depth, Joint eye, Ink ink) {
  // Callers may call this for any direction, as it draws nothing for a figure seen from behind.
  if (!IsInFront(f)) return;
  // The callbacks given to At copy their local values and refer only to f, so they do not depend
  // on when At runs them.
  f.At(depth, [&f, eye, ink] {
    const float u = f.unit;
    for (float s : {1.f, -1.f}) {
      const Joint at{eye.x * s, eye.y, eye.z};
      // Each eye is tested by itself, so in a side view the far one disappears instead of showing
      // through the head.
      if (f.GetDepth(at) < 2) continue;
      const Point e = f.Project(at);
      f.Round(e, 6).Fill({ink.Fade(0.7f), ink.Fade(0.3f), 0.3f, ink.Fade(0), Shade::Glow});
      // The corner near the nose lies lower than the outer one, which makes the slanted, angry
      // look. Joints count y upwards but screen points count it downwards, hence the minus for the
      // upper edge.
      f.brush.Polygon({f.Project(at + Joint{-3 * s, -2.5f, 3}),
                       {e.x, e.y - 2 * u},
                       f.Project(at + Joint{2 * s, 3, -2}),
                       {e.x, e.y + 1.2f * u}});
      f.brush.Draw(kFigureLine, 0.6f * f.line).Fill(ink);
    }
  });
}

// Walks upright: bent back, long arms, mane and tail, which may burn.
struct Wolf {
  Ink fur, dark, mane, eye;
  // burns gives the mane a fiery shade and its full length; horned adds horns and spiked shoulder
  // plates. A wolf listed with just its four inks burns and has no horns.
  bool burns = true, horned = false;
};
void DrawWolf(Figure& f, const Wolf& look) {
  const bool front = IsInFront(f);
  const Shade fur = Lit(look.fur), dark = Lit(look.dark), belly = Lit(look.fur.Mix(0xf0c090, 0.38f));
  const Shade mane =
      look.burns ? Shade{0xffe27a, look.mane, 0.45f, look.mane.Mix(0x7a1010, 0.7f)} : Lit(look.mane);
  // Scales the tail's rise and the way from root to tip of each strand. A burning tail ends at 38
  // + 18 = 56, a plain one at about 48.
  const float high = look.burns ? 1 : 0.55f;  // length of its hair
  for (float s : {1.f, -1.f}) {
    const Joint foot = FootOf(f, s);
    const float z = foot.z, up = foot.y;
    // Legs start from depth -30 to stay behind the torso at 0. The small share of their own depth
    // only decides which leg covers the other. The hip stays fixed while knee and ankle follow the
    // foot, so the leg bends as it lifts.
    f.Limb(-30 + f.GetDepth({s * 9, 0, z}) * 0.3f,
           {{{7 * s, 34, -5}, 7, {11 * s, 21 + up, 8 + z}, 5, fur},
            {{11 * s, 21 + up, 8 + z}, 4.2f, {11 * s, 8 + up, -2 + z}, 3, fur},
            {{11 * s, 8 + up, -2 + z}, 3, {11 * s, 3 + up, 8 + z}, 3.6f, dark}});
  }
  // A tail belongs behind the body when the figure faces the viewer and before it when it faces
  // away, so its depth changes sign.
  f.Limb(f.Ahead() > 0 ? -20 : 20,
         {{{0, 36, -11}, 4, {3, 38, -28}, 6, mane}, {{3, 38, -28}, 6, {5, 38 + 18 * high, -38}, 0.6f, mane}});
  f.Limb(0, {{{0, 38, -6}, 9.5f, {0, 57, 5}, 15, fur}});
  f.Limb(1, {{{0, 41, 1}, 6, {0, 55, 13}, 9, belly}});
  std::vector<Figure::Part> hair;
  for (auto [from, to] : {std::pair<Joint, Joint>{{0, 66, -2}, {0, 88, -22}},
                          {{6, 64, -4}, {13, 82, -20}},
                          {{-6, 64, -4}, {-13, 82, -20}},
                          {{0, 56, -9}, {0, 68, -30}},
                          {{8, 70, 4}, {19, 84, -8}},
                          {{-8, 70, 4}, {-19, 84, -8}}})
    hair.push_back({from, 8, from.To(to, high), 0.5f, mane});
  // Facing the viewer, the mane lies behind the torso; facing away, it covers both the torso and
  // the head.
  f.Limb(f.Ahead() > 0 ? -4 : 9, hair);
  for (float s : {1.f, -1.f}) {
    const auto [up, elbow, hand, depth] = ArmOf(f, s, {23, 45, 8}, {25, 70, 14}, {19, 31, 23}, {20, 84, 22});
    const Joint shoulder{15 * s, 61, 6};
    f.Limb(depth, {{shoulder, 6.4f, elbow, 4.6f, fur}, {elbow, 4.6f, hand, 5.4f, dark}});
    DrawClaws(f, depth + 0.1f, hand, up);
    // What follows in this loop is shoulder armour, worn only by horned wolves.
    if (!look.horned) continue;
    f.Limb(depth + 0.2f, {{shoulder + Joint{0, 2, 0}, 9, shoulder + Joint{4 * s, 5, 0}, 7, Lit(0x5a5660)}});
    f.Limb(depth + 0.3f,
           {{shoulder + Joint{3 * s, 9, 0}, 3, shoulder + Joint{9 * s, 24, -3}, 0.4f, Lit(0xf0c65a)}});
  }
  const float head = front ? 14 : 1;
  for (float s : {1.f, -1.f}) {
    // Small steps in depth stack the parts of the head: ears at -0.2, horns at -0.1, jaw at -0.05,
    // the skull, then nose and teeth at +0.1 and eyes at +0.2. Keep new parts within this order.
    f.Limb(head - 0.2f, {{{5.5f * s, 77, 14}, 3.6f, {9.5f * s, 92, 8}, 0.5f, fur}});
    if (look.horned)
      f.Limb(head - 0.1f, {{{5 * s, 80, 12}, 3, {15 * s, 89, 9}, 2.4f, Lit(0xeadcb8)},
                           {{15 * s, 89, 9}, 2.4f, {14 * s, 104, 14}, 0.4f, Lit(0xeadcb8)}});
  }
  f.Limb(head - 0.05f, {{{0, 60, 20}, 4, {0, 55, 32}, 2, dark}});
  f.Limb(head, {{{0, 69, 15}, 10, {0, 69, 19}, 9, fur},
                {{0, 66, 22}, 6, {0, 62, 36}, 3.4f, Lit(look.fur.Mix(0xf0c090, 0.25f))}});
  DrawEyes(f, head + 0.2f, {5, 72, 24}, look.eye);
  if (!front) return;
  f.At(head + 0.1f, [&f] {
    f.Round(f.Project({0, 64, 38.5f}), 2.2f, 1.8f).Fill(0x160a08);
    const float u = f.unit;
    for (float s : {1.f, -1.f}) {
      // Tests the place of the eye rather than of the tooth, so a fang vanishes together with the
      // eye on its side.
      if (f.GetDepth({5 * s, 72, 24}) < 2) continue;
      const Point tooth = f.Project({2.6f * s, 60, 31});
      f.brush.Polygon(
          {{tooth.x - 1.3f * u, tooth.y}, {tooth.x + 1.3f * u, tooth.y}, {tooth.x, tooth.y + 5 * u}});
      f.brush.Draw(kFigureLine, 0.5f * f.line).Fill(0xfff6e0);
    }
  });
}

// Twisted stems on roots; a bud with a mouth for a head.
struct Vine {
  Ink stem, leaf, petal, eye;
};
void DrawVine(Figure& f, const Vine& look) {
  const Shade stem = Lit(look.stem), leaf = Lit(look.leaf), petal = Lit(look.petal);
  const bool front = IsInFront(f);
  for (float s : {1.f, -1.f}) {
    // The knee takes the full lift of the foot but 70% of its stride, so the stem bends while
    // walking.
    const Joint foot = FootOf(f, s), knee{12 * s, 16 + foot.y, 3 + foot.z * 0.7f};
    const float depth = -30 + f.GetDepth({s * 9, 0, foot.z}) * 0.3f;
    f.Limb(depth - 1, {{knee, 3.6f, {25 * s, 2 + foot.y, foot.z - 4}, 0.7f, stem}});
    f.Limb(depth, {{{5 * s, 32, 0}, 7, knee, 5, stem}, {knee, 5, {14 * s, 3 + foot.y, 9 + foot.z}, 2, stem}});
  }
  f.Limb(0, {{{0, 30, 0}, 10, {2, 46, 2}, 8.5f, stem}, {{2, 46, 2}, 8.5f, {0, 60, 3}, 12, stem}});
  // Flips the creeper's z to the side that the viewer sees, because at depth 1 it is drawn over
  // the stem in both views.
  const float turn = front ? 1 : -1;  // a creeper winds around it
  f.Limb(1, {{{-9, 32, 6 * turn}, 2.4f, {9, 42, 9 * turn}, 2.4f, leaf},
             {{9, 42, 9 * turn}, 2.4f, {-9, 53, 11 * turn}, 2.4f, leaf},
             {{-9, 53, 11 * turn}, 2.4f, {10, 63, 10 * turn}, 1.6f, leaf}});
  for (float s : {1.f, -1.f}) {
    const auto [up, elbow, hand, depth] = ArmOf(f, s, {27, 50, 6}, {26, 76, 8}, {22, 34, 20}, {19, 92, 18});
    // The leaf at the hand turns with the arm: it points down at up 0 and up at up 1. Its tip lies
    // 2.4 times as far along the same direction.
    const Joint shoulder{12 * s, 60, 3}, way = Joint{3 * s, -9, 8}.To({2 * s, 12, 8}, up);
    f.Limb(depth, {{shoulder, 5, elbow, 3.6f, stem}, {elbow, 3.6f, hand, 2.6f, stem}});
    f.Limb(depth + 0.1f, {{hand, 1.6f, hand + way, 5, leaf}, {hand + way, 5, hand + way * 2.4f, 0.4f, leaf}});
    f.Limb(depth + 0.2f, {{elbow, 2.6f, elbow + Joint{10 * s, 9, -4}, 0.4f, leaf}});
    f.Limb(depth + 0.3f, {{shoulder + Joint{0, 3, 0}, 5.5f, shoulder + Joint{15 * s, 15, -5}, 0.5f, leaf}});
  }
  const float head = front ? 14 : 5;
  // Five petals in a fan: the middle tip is at 108, the next two at 101 and the outer two at 94.
  // Those at -1 and 1 are green. They stand behind the bud from the front and cover it from
  // behind.
  for (float i : {-2.f, 2.f, -1.f, 1.f, 0.f})
    f.Limb(front ? head - 0.3f : head + 0.3f, {{{i * 4.5f, 82, 3},
                                                6,
                                                {i * 12, 108 - std::fabs(i) * 7, -5},
                                                0.5f,
                                                std::fabs(i) == 1 ? leaf : petal}});
  f.Limb(head, {{{0, 74, 7}, 11.5f, {0, 80, 6}, 11, Lit(look.leaf.Mix(look.stem, 0.3f))}});
  if (front)
    f.At(head + 0.1f, [&f] {
      const Point mouth = f.Project({0, 71, 17});
      f.Round(mouth, 7.4f, 3.8f).Draw(kFigureLine, f.line).Fill(0x2a0a10);
      const float u = f.unit;
      // Four teeth hang from the upper lip. They are laid out in screen units around the projected
      // mouth, so they keep their width when the head turns.
      for (float x : {-4.6f, -1.6f, 1.6f, 4.6f})
        f.brush
            .Polygon({{mouth.x + (x - 1.4f) * u, mouth.y - 2.9f * u},
                      {mouth.x + (x + 1.4f) * u, mouth.y - 2.9f * u},
                      {mouth.x + x * u, mouth.y + 1.6f * u}})
            .Fill(0xfff6e0);
    });
  DrawEyes(f, head + 0.2f, {4.6f, 80, 16}, look.eye);
}

// An empty cloak that floats above the ground.
void DrawShadow(Figure& f) {
  const Shade cloak{0x6a5a8c, 0x352a52, 0.5f, 0x120c22, Shade::Aslant};
  const bool front = IsInFront(f);
  // The swing repeats every 8 frames, since 8 * kPi / 4 is a full turn.
  const float sway = std::sin(f.GetFrame() * kPi / 4) * 3;
  // The halo gets -60 to lie below all limbs, whose depths begin near -30 in the other bodies.
  f.At(-60, [&f] {
    f.Round(f.Project({0, 50, 0}), 46, 56).Fill({{0x8a6aff, 0.35f}, {0x8a6aff, 0}, Shade::Glow});
  });
  // Rags hang from the hem in place of legs, so the pose of the feet has no effect here. The
  // middle one hangs lowest, to 6, the outer ones end at 14.
  for (float i : {-2.f, 2.f, -1.f, 1.f, 0.f})
    f.Limb(-5 - std::fabs(i),
           {{{i * 6, 32, 0}, 7, {i * 8.5f + sway, 6 + std::fabs(i) * 4, -6}, 0.5f, cloak}});
  f.Limb(0, {{{0, 62, 2}, 13, {0, 32, -1}, 15, cloak}, {{-9, 62, 2}, 8, {9, 62, 2}, 8, cloak}});
  for (float s : {1.f, -1.f}) {
    const auto [up, elbow, hand, depth] = ArmOf(f, s, {22, 50, 8}, {24, 72, 10}, {18, 42, 24}, {19, 88, 18});
    // Unlike in the other bodies, the claws lie below the arm, so that the wide sleeve covers
    // their roots.
    DrawClaws(f, depth, hand, up);
    f.Limb(depth + 0.1f, {{{12 * s, 61, 3}, 6, elbow, 5.5f, cloak},
                          {elbow, 5.5f, hand, 7, cloak},
                          {hand, 5, hand + Joint{2 * s, -14, -3}, 0.5f, cloak}});
  }
  const float head = front ? 14 : 5;
  f.Limb(head, {{{0, 77, 3}, 13, {0, 86, -2}, 9, cloak}, {{0, 86, -2}, 9, {0, 98, -14}, 0.8f, cloak}});
  if (front)
    f.At(head + 0.1f, [&f] {
      f.Round(f.Project({0, 76, 11}), 8.6f, 10).Fill({0x05030c, 0x1c1236, Shade::Out});
    });
  DrawEyes(f, head + 0.2f, {4, 78, 15}, 0x7ae8ff);
}

// A winged statue, or the skeleton of a dragon.
struct Winged {
  Ink stone, dark, light, eye;
  // Swaps the wing skin for bare bones, adds ribs and a tail, and makes the snout longer.
  bool is_bony = false;
};
void DrawGargoyle(Figure& f, const Winged& look) {
  const Shade stone = Lit(look.stone), dark = Lit(look.dark), light = Lit(look.light);
  const bool front = IsInFront(f);
  for (float s : {1.f, -1.f}) {
    const Joint foot = FootOf(f, s);
    f.Limb(-30 + f.GetDepth({s * 9, 0, foot.z}) * 0.3f,
           {{{8 * s, 36, -2}, 8.5f, {13 * s, 20 + foot.y, 6 + foot.z}, 7, stone},
            {{13 * s, 20 + foot.y, 6 + foot.z}, 6, {12 * s, 5 + foot.y, 2 + foot.z}, 5.4f, dark},
            {{12 * s, 4 + foot.y, 2 + foot.z}, 4.6f, {13 * s, 3 + foot.y, 10 + foot.z}, 4, stone}});
    const Joint root{8 * s, 62, -8}, top{27 * s, 100, -16};
    // The ends of the three wing fingers, which all start at top. Skin and bare bones use the same
    // points, so both kinds have the same wingspan.
    const Joint ends[] = {{46 * s, 84, -16}, {42 * s, 58, -14}, {25 * s, 42, -10}};
    if (look.is_bony)
      for (const Joint& end : ends) f.Limb(front ? -12 : 12, {{top, 2.4f, end, 0.8f, light}});
    else
      f.At(front ? -12 : 12, [=, &f] {
        // The two extra points between the finger ends are pulled towards the body, which gives
        // the skin its scalloped edge. The outline has to go round in this order, or it would
        // cross itself.
        f.brush.Polygon({f.Project(root), f.Project(top), f.Project(ends[0]), f.Project({37 * s, 72, -14}),
                         f.Project(ends[1]), f.Project({28 * s, 56, -12}), f.Project(ends[2])});
        f.brush.Draw(kFigureLine, 2 * f.line).Fill(dark);
        for (const Joint& end : ends)
          f.brush.Line(f.Project(top), f.Project(end)).Draw(kFigureLine.Fade(0.5f), f.line);
      });
    f.Limb(front ? -11 : 13,
           {{root, 4, top, 2.6f, stone}, {top, 2.6f, top + Joint{3 * s, 8, 0}, 0.4f, kBone}});
  }
  f.Limb(0, {{{0, 40, -2}, 11, {0, 58, 3}, 16.5f, look.is_bony ? dark : stone}});
  if (look.is_bony) {
    for (float s : {1.f, -1.f})
      for (float rib : {0.f, 1.f, 2.f, 3.f}) {
        // Ribs get wider going up: the lowest ends 9 from the middle at height 42, the top one 15
        // at height 63. From behind, z changes sign and the depth drops to -1.
        const Joint from{0, 47 + 6 * rib, front ? 15.f : -14.f},
            to{(9 + 2 * rib) * s, 42 + 7 * rib, front ? 8.f : -9.f};
        f.Limb(front ? 1 : -1, {{from, 2, to, 1.4f, light}});
      }
    const Joint tail{12, 12, -26};
    f.Limb(front ? -20 : 20, {{{0, 36, -10}, 5, tail, 3, stone}, {tail, 3, {30, 8, -38}, 0.5f, light}});
  } else {
    f.Limb(front ? 1 : -1, {{{0, 44, 6}, 6, {0, 57, 11}, 9.5f, light}});
    f.At(1.1f, [&f, front] {  // cracks
      // The cracks stay on top in both views, so their z moves to the back when the statue faces
      // away.
      const float z = front ? 15 : -14;
      const Point a = f.Project({-7, 64, z}), b = f.Project({-2, 57, z}), c = f.Project({-5, 50, z}),
                  d = f.Project({0, 44, z});
      f.brush.Line(a, b).Draw(kFigureLine.Fade(0.6f), f.line).Line(b, c).Draw(kFigureLine.Fade(0.6f), f.line);
      f.brush.Line(c, d).Draw(kFigureLine.Fade(0.6f), f.line);
    });
  }
  for (float s : {1.f, -1.f}) {
    const auto [up, elbow, hand, depth] = ArmOf(f, s, {26, 44, 8}, {27, 72, 12}, {21, 30, 20}, {21, 88, 20});
    const Joint shoulder{18 * s, 61, 4};
    f.Limb(depth, {{shoulder, 8.5f, elbow, 6, stone}, {elbow, 6, hand, 7, dark}});
    DrawClaws(f, depth + 0.1f, hand, up);
  }
  const float head = front ? 14 : 5;
  for (float s : {1.f, -1.f})
    f.Limb(head - 0.1f, {{{6 * s, 82, 8}, 3.6f, {15 * s, 92, 5}, 2.6f, dark},
                         {{15 * s, 92, 5}, 2.6f, {12 * s, 105, 9}, 0.4f, dark}});
  f.Limb(head, {{{0, 74, 9}, 10.5f, {0, 79, 9}, 10, stone}});
  // The nose is the end point of the snout, so its z sets the length: 36 for the dragon against 21
  // for the statue.
  const Joint nose = look.is_bony ? Joint{0, 62, 36} : Joint{0, 69, 21};
  if (front) f.Limb(head + 0.1f, {{{0, 70, 17}, 5.6f, nose, look.is_bony ? 3.6f : 5, light}});
  DrawEyes(f, head + 0.2f, {4.8f, 78, 18}, look.eye);
}

// A waving flag, which falls with its pole.
void DrawBanner(Figure& f) {
  const Shade pole = Lit(0x8a5a2c), cloth = Lit(0xb8322c), trim = Lit(0xf0c050);
  // fall tips the pole over: at 0 its top is at (0, 112), at 1 it is at (60, 52).
  const float lean = f.GetPose().fall * 60, sway = std::sin(f.GetFrame() * 0.8f) * 4;
  const Joint foot{0, 0, 0}, top{lean, 112 - lean, 0};
  f.Limb(0, {{foot, 3, top, 2.2f, pole}, {top, 3.4f, top + Joint{0, 7, 0}, 0.5f, trim}});
  f.At(1, [=, &f] {
    // low is the point 52% of the way down the pole where the cloth ends. Only the outer corners
    // get wave, so the edge at the pole stays fastened, and the emblem in between moves by half of
    // it.
    const Joint low = top.To(foot, 0.52f), out{38, -6, 0}, wave{0, sway, 0};
    f.brush.Polygon({f.Project(top), f.Project(top + out + wave), f.Project(top + Joint{30, -28, 0} + wave),
                     f.Project(low + Joint{40, 2, 0} + wave), f.Project(low)});
    f.brush.Draw(kFigureLine, 2 * f.line).Fill(cloth);
    f.Round(f.Project(top.To(low, 0.5f) + Joint{17, -2 + sway / 2, 0}), 8)
        .Draw(kFigureLine, f.line)
        .Fill(trim);
  });
}

// Closed, with two wooden wings.
void DrawGate(Figure& f) {
  const Shade wood = Lit(0x7a4a28), iron = Lit(0x50545e), knob = Lit(0xe0b050);
  // A falling gate sinks to a fifth of its height, from 96 to 19.2. Beams and knobs are placed by
  // this height and sink with it.
  const float height = 96 * (1 - f.GetPose().fall * 0.8f);
  // The planks stand 9 apart with a radius of 5, so neighbours overlap by 1 and leave no gaps.
  for (int plank = -5; plank <= 5; ++plank)
    f.Limb(0, {{{plank * 9.f, 2, 0}, 5, {plank * 9.f, height, 0}, 5, wood}});
  for (float beam : {0.2f, 0.8f})
    f.Limb(1, {{{-48, height * beam, 3}, 3.4f, {48, height * beam, 3}, 3.4f, iron}});
  for (float side : {-1.f, 1.f})
    f.At(2, [=, &f] {
      f.Round(f.Project({side * 8, height / 2, 5}), 5).Draw(kFigureLine, f.line).Fill(knob);
    });
}

// Crystals on a rock, for mining.
void DrawVein(Figure& f) {
  const Shade rock = Lit(0x6a625c), ore = Lit(0xe09a4a), light = Lit(0x8fd4f0);
  f.Limb(0, {{{-16, 8, 0}, 13, {14, 9, 2}, 15, rock}, {{0, 12, -6}, 14, {4, 22, -2}, 9, rock}});
  // Each crystal stays nearly as thick as its base for 60% of its length and then narrows to a
  // point. Its depth comes from the base, so the nearer crystal covers the farther one.
  for (const auto& [from, to, shade] : {std::tuple<Joint, Joint, Shade>{{-10, 16, 5}, {-20, 42, 8}, ore},
                                        {{2, 22, 6}, {4, 58, 6}, light},
                                        {{13, 16, 7}, {26, 38, 10}, ore}})
    f.Limb(f.GetDepth(from) + 2,
           {{from, 6, from.To(to, 0.6f), 5, shade}, {from.To(to, 0.6f), 5, to, 0.6f, shade}});
}

constexpr int kBanner = 601, kGate = 602, kVein = 603;  // lifeless
constexpr int kPig = 604, kBoneDragon = 605, kMoneyTree = 606;

// An animal on four legs.
struct Beast {
  Ink fur, belly, mane, eye;
  enum Kind : uint8_t { Spirit, Tiger, Bear } kind;
};
// The row is the model number minus kFirstBeast, so 607 is the spirit, 608 the tiger and 609 the
// bear. New beasts go at the end, and both DrawMonster and EyesOf pick them up by the size of this
// table.
constexpr Beast kBeasts[] = {{0xe4f4ee, 0xffffff, 0x2fc8b4, 0xffd84a, Beast::Spirit},  // summoned by players
                             {0xe8963a, 0xfff0d8, 0xfff0d8, 0x9af06a, Beast::Tiger},
                             {0x4a3a34, 0x8a6a50, 0x2c2220, 0xff9a4a, Beast::Bear}};
constexpr int kFirstBeast = 607;

void DrawBeast(Figure& f, const Beast& look) {
  const bool front = IsInFront(f), spirit = look.kind == Beast::Spirit, bear = look.kind == Beast::Bear;
  const Shade fur = Lit(look.fur), belly = Lit(look.belly), gold = Lit(0xf0c65a);
  const Shade mane =
      spirit ? Shade{0xf4fffa, look.mane, 0.5f, look.mane.Mix(0x0a4a6a, 0.6f)} : Lit(look.mane);
  const Ink light = look.mane;
  if (spirit)
    f.At(-60, [&f, light] {
      f.Round(f.Project({0, 46, 0}), 54, 46).Fill({light.Fade(0.45f), light.Fade(0), Shade::Glow});
    });
  for (float s : {1.f, -1.f})
    for (float end : {1.f, -1.f}) {
      // Multiplying s by end pairs the legs crosswise: front left and hind right share one foot of
      // the pose, the other two share the other, which makes a trot out of a walk on two legs.
      const Joint foot = FootOf(f, s * end), hip{10 * s, 40, end > 0 ? 15.f : -23.f},
                  knee{12 * s, 20 + foot.y, (end > 0 ? 19 : -29) + foot.z * 0.5f},
                  low{11.5f * s, 5 + foot.y, (end > 0 ? 14 : -21) + foot.z * 0.7f};
      // Depth comes from the lower leg, which is at the far front or rear of the body, so the four
      // legs sort correctly among themselves.
      f.Limb(-30 + f.GetDepth(low) * 0.3f,
             {{hip, bear ? 10.f : 8.5f, knee, bear ? 8.f : 5.4f, fur},
              {knee, bear ? 7.5f : 5.2f, low, bear ? 6.4f : 4, fur},
              {low, bear ? 6.6f : 4.6f, low + Joint{0, -1, 6}, 3.8f, spirit ? gold : belly}});
    }
  const float behind = f.Ahead() > 0 ? -20 : 20;
  // The bear has neither this tail nor the mane below.
  if (!bear)
    f.Limb(behind, {{{0, 50, -32}, 3.4f, {5, 58, -46}, 3, fur},
                    {{5, 58, -46},
                     spirit ? 6.5f : 3.2f,
                     {4, spirit ? 80.f : 70.f, -52},
                     spirit ? 0.6f : 2.6f,
                     spirit ? mane : Lit(0x2a1a14)}});
  f.Limb(0, {{{0, 47, -21}, bear ? 18.f : 13.5f, {0, 51, 12}, bear ? 19.f : 16, fur}});
  if (look.kind == Beast::Tiger)
    f.At(0.5f, [&f] {
      for (float s : {1.f, -1.f})
        for (float z : {-28.f, -18.f, -8.f, 2.f})
          if (f.GetDepth({s, 0, 0}) > -0.8f)
            f.brush
                .Bend({f.Project({s, 63, z}), f.Project({11 * s, 61, z + 2}),
                       f.Project({14.5f * s, 48, z - 1})},
                      false)
                .Draw({0x1c100c, 0.9f}, 2.6f * f.unit);
    });
  // The body is long, so from behind the head goes below the torso. The mane stays between the
  // two: 7 under a head at 14, or -4 above a head at -8.
  const float head = front ? 14 : -8;
  std::vector<Figure::Part> hair;
  // Tips of the mane around the neck. The spirit's strands reach them fully, the tiger's only 62%
  // of the way: the top one ends near 81 instead of 92.
  for (const Joint& to : {Joint{0, 92, 0},
                          {12, 87, 2},
                          {-12, 87, 2},
                          {21, 74, 6},
                          {-21, 74, 6},
                          {17, 58, 10},
                          {-17, 58, 10},
                          {0, 76, -18}})
    hair.push_back({{to.x * 0.3f, 64, 14}, 9, spirit ? to : Joint{0, 64, 14}.To(to, 0.62f), 0.5f, mane});
  if (!bear) f.Limb(front ? 7 : -4, hair);
  for (float s : {1.f, -1.f}) {
    if (bear)
      f.Ball(head - 0.1f, {9 * s, 78, 20}, 4.4f, look.fur);
    else
      f.Limb(head - 0.1f, {{{7 * s, 76, 23}, 3.8f, {11 * s, 86, 20}, 0.8f, fur}});
    if (spirit)  // antlers
      f.Limb(head - 0.05f, {{{4 * s, 78, 24}, 2.4f, {10 * s, 92, 17}, 2, gold},
                            {{10 * s, 92, 17}, 2, {9 * s, 106, 20}, 0.4f, gold},
                            {{9 * s, 89, 18}, 1.8f, {17 * s, 97, 20}, 0.4f, gold}});
  }
  const float wide = bear ? 12 : 10.5f;
  f.Limb(head, {{{0, 68, 23}, wide, {0, 67, 30}, wide - 1, fur}, {{0, 63, 33}, 6.4f, {0, 61, 41}, 5, belly}});
  if (front) f.At(head + 0.1f, [&f] { f.Round(f.Project({0, 62, 47}), 2.4f, 1.8f).Fill(0x160a08); });
  if (front && look.kind == Beast::Tiger)  // stripes on its brow
    f.At(head + 0.1f, [&f] {
      for (float y : {73.f, 76.f})
        f.brush.Line(f.Project({-3.4f, y, 38}), f.Project({3.4f, y, 38})).Draw(0x1c100c, 1.4f * f.unit);
    });
  DrawEyes(f, head + 0.2f, {5, 70, 36}, look.eye);
}

void DrawPig(Figure& f) {
  const Shade skin = Lit(0xf0aa9c), dark = Lit(0xd98880), hoof = Lit(0x6a4038);
  const bool front = IsInFront(f);
  for (float s : {1.f, -1.f})
    for (float end : {1.f, -1.f}) {
      // Legs are paired crosswise as in DrawBeast, but with half the stride to suit their short
      // length.
      const Joint foot = FootOf(f, s * end), hip{15 * s, 24, 17 * end},
                  low{15 * s, 6 + foot.y, 17 * end + foot.z / 2};
      f.Limb(-30 + f.GetDepth(low) * 0.3f,
             {{hip, 9, low, 6.5f, skin}, {low, 6.5f, low - Joint{0, 3, 0}, 6, hoof}});
    }
  f.Limb(f.Ahead() > 0 ? -20 : 20,
         {{{0, 52, -40}, 2.4f, {7, 59, -46}, 2.4f, dark}, {{7, 59, -46}, 2.4f, {-1, 65, -45}, 1, dark}});
  f.Limb(0, {{{0, 44, -16}, 26, {0, 45, 13}, 25, skin}});
  const float head = front ? 14 : -8;
  for (float s : {1.f, -1.f}) f.Limb(head + 0.2f, {{{11 * s, 79, 28}, 7, {21 * s, 88, 35}, 2, dark}});
  f.Limb(head, {{{0, 63, 27}, 20, {0, 61, 35}, 17.5f, skin}});
  // Snout, nostrils and eyes are all on the front. The pig has plain dark eyes of its own instead
  // of the glowing ones from DrawEyes.
  if (!front) return;
  f.Limb(head + 0.3f, {{{0, 56, 48}, 9.5f, {0, 55, 57}, 8.5f, dark}});
  f.At(head + 0.4f, [&f] {
    for (float s : {1.f, -1.f}) {
      f.Round(f.Project({3.3f * s, 55, 66}), 1.5f, 2.6f).Fill(0x7a3a36);
      // Tested slightly deeper in the head than it is drawn, so that the far eye goes as the head
      // turns aside.
      if (f.GetDepth({9 * s, 69, 46}) > 2) f.Round(f.Project({9 * s, 69, 50}), 2.6f, 3.3f).Fill(0x2a1412);
    }
  });
}

// A tree full of coins, which shakes in its attack animation.
void DrawMoneyTree(Figure& f) {
  const Shade bark = Lit(0x9a6434), dark = Lit(0x6f4526);
  // The tree always moves a little; an attack only raises the swing from 1.2 to 5 at the same
  // pace.
  const float shake = f.GetAction() == Action::Attack ? 5 : 1.2f,
              sway = std::sin(f.GetFrame() * kPi / 4) * shake;
  for (auto [x, z] : {std::pair(-21.f, 4.f), {20.f, 6.f}, {-9.f, -14.f}, {8.f, 16.f}})
    f.Limb(-30 + f.GetDepth({x, 0, z}), {{{x * 0.2f, 12, z * 0.2f}, 6, {x, 2, z}, 1.4f, dark}});
  f.Limb(-5, {{{0, 6, 0}, 9.5f, {3, 28, 0}, 6.5f, bark}, {{3, 28, 0}, 6.5f, {0, 56, 0}, 8, bark}});
  for (float s : {1.f, -1.f}) f.Limb(-4, {{{0, 44, 0}, 4.6f, {23 * s + sway, 62, 2 * s}, 3, bark}});
  struct Leaves {
    Joint at;
    float radius;
    Ink ink;
  };
  // Depth grows with height, so upper clumps cover lower ones: at.y / 4 gives 16 at 64 and 23 at
  // 92. The sideways shift grows with height too, and is the full sway at 80.
  for (const auto& [at, radius, ink] : {Leaves{{-24, 64, -4}, 15, 0x3f8a3a},
                                        {{24, 65, 4}, 15, 0x3f8a3a},
                                        {{0, 66, 11}, 16, 0x57a540},
                                        {{0, 68, -12}, 16, 0x3f8a3a},
                                        {{-14, 82, 4}, 15, 0x6cb84a},
                                        {{15, 82, -2}, 15, 0x6cb84a},
                                        {{0, 92, 2}, 13, 0x8acb56}})
    f.Ball(at.y / 4 + f.GetDepth(at) * 0.3f, at + Joint{sway * at.y / 80, 0, 0}, radius, ink);
  for (auto [x, y, z] : {std::tuple(-27.f, 60.f, 9.f),
                         {26.f, 58.f, 12.f},
                         {-9.f, 63.f, 26.f},
                         {10.f, 74.f, 22.f},
                         {-17.f, 80.f, 18.f},
                         {2.f, 91.f, 15.f},
                         {21.f, 86.f, 9.f},
                         {-22.f, 70.f, -18.f},
                         {5.f, 64.f, -27.f},
                         {-4.f, 86.f, -16.f},
                         {22.f, 74.f, -15.f}}) {
    const Joint at{x + sway * 1.4f, y, z};
    // Coins are drawn at depth 60, above all the leaves, so those on the far side must be skipped
    // here or they would shine through the crown.
    if (f.GetDepth(at) < 2) continue;
    f.At(60, [&f, at] {
      const Point coin = f.Project(at);
      const float hole = 1.6f * f.unit;
      f.Round(coin, 5.4f).Draw(kFigureLine, f.line).Fill({0xfff0a0, 0xf2b92e, 0.5f, 0xb87414, Shade::Aslant});
      f.brush.Box({coin.x - hole, coin.y - hole, 2 * hole, 2 * hole}).Fill(0x6a3c0c);
    });
  }
}

// A chest on two wheels, with a banner.
struct Cart {
  Ink wood, metal, flag;
};
// Three carts in order of their model numbers, 448 to 450.
constexpr Cart kCarts[] = {
    {0x8a5a34, 0x5c3c24, 0x6f9a3a}, {0x4b5560, 0x2c343c, 0x5aa0d8}, {0xc8922e, 0x7a3a1a, 0xd2402f}};
constexpr int kFirstCart = 448;

void DrawCart(Figure& f, const Cart& look) {
  // Draws a flat, outlined face from corners in space. The corners have to go round the edge in
  // order, and the callback keeps its own copy of them.
  auto plane = [&f](float depth, Ink ink, std::vector<Joint> corners) {
    f.At(depth, [&f, ink, corners] {
      std::vector<Point> points;
      for (const Joint& corner : corners) points.push_back(f.Project(corner));
      f.brush.Polygon(points);
      f.brush.Draw(kFigureLine, 1.4f * f.line).Fill(Lit(ink));
    });
  };
  constexpr float kWide = 17, kLow = 22, kHigh = 52, kBack = -28, kFront = 22, kWheel = 20;
  // Back and front walls are sorted by their own depth, so the nearer one covers the farther as
  // the cart turns. The side walls do the same.
  for (float z : {kBack, kFront})
    plane(f.GetDepth({0, 0, z}), look.wood,
          {{-kWide, kLow, z}, {kWide, kLow, z}, {kWide, kHigh, z}, {-kWide, kHigh, z}});
  for (float s : {1.f, -1.f}) {
    const float x = kWide * s, side = f.GetDepth({x, 0, 0});
    plane(side, look.wood, {{x, kLow, kBack}, {x, kLow, kFront}, {x, kHigh, kFront}, {x, kHigh, kBack}});
    std::vector<Joint> rim, hub;
    for (int i = 0; i < 20; ++i) {
      // Twenty steps of 0.314159 make one full turn, so the polygon closes without a doubled
      // corner.
      const float turn = float(i) * 0.314159f;
      const Joint at{0, std::sin(turn), std::cos(turn)};
      // The axle is as high as the wheel's radius, so the rim touches the ground at 0. The hub
      // sits 1 farther out and one step higher in depth, which keeps it visible on its wheel.
      rim.push_back(at * kWheel + Joint{x + 4 * s, kWheel, -2});
      hub.push_back(at * 6 + Joint{x + 5 * s, kWheel, -2});
    }
    plane(side + 1, look.metal, rim);
    plane(side + 2, look.wood, hub);
    f.Limb(f.GetDepth({0, 0, kFront}) + 1,
           {{{10 * s, 26, kFront}, 2, {8 * s, 18, 54}, 1.6f, Lit(look.metal)}});
  }
  const float top = 40;  // depth above all other parts
  plane(top, look.metal,
        {{-kWide, kHigh, kBack}, {kWide, kHigh, kBack}, {kWide, kHigh, kFront}, {-kWide, kHigh, kFront}});
  f.Limb(top + 1, {{{0, kHigh, -20}, 1.6f, {0, 104, -20}, 1.2f, Lit(look.wood)}});
  plane(top + 2, look.flag, {{0, 102, -20}, {10, 98, -44}, {6, 82, -42}, {0, 80, -20}});
}

// The order matters: DrawMonster and EyesOf take the model number modulo kBodies as an index here.
// A new body must stand before kBodies, and it changes the remainder, so most existing models
// would get another body.
enum Body { Robber, CommonVine, Ghost, Gargoyle, FireWolf, GreyWolf, VineKing, IceWolf, kBodies };

}  // namespace

// Special numbers must be tested before the remainder is taken: 605 % 8 is 5, which would turn the
// dragon into a grey wolf.
void DrawMonster(Figure& f) {
  if (f.GetId() == kBanner) return DrawBanner(f);
  if (f.GetId() == kGate) return DrawGate(f);
  if (f.GetId() == kVein) return DrawVein(f);
  if (f.GetId() == kPig) return DrawPig(f);
  if (f.GetId() == kBoneDragon) return DrawGargoyle(f, {0xd8cdb0, 0x6e6450, 0xf4ecd6, 0x6ad8ff, true});
  if (f.GetId() == kMoneyTree) return DrawMoneyTree(f);
  // 608 gives beast 1, the tiger. Numbers outside the table fall through to the next test.
  if (const int beast = f.GetId() - kFirstBeast; beast >= 0 && beast < int(std::size(kBeasts)))
    return DrawBeast(f, kBeasts[beast]);
  if (const int cart = f.GetId() - kFirstCart; cart >= 0 && cart < int(std::size(kCarts)))
    return DrawCart(f, kCarts[cart]);
  switch (Body(f.GetId() % kBodies)) {
    case Robber: return DrawRobber(f);
    case CommonVine: return DrawVine(f, {0x5c4a2a, 0x6f9a3a, 0x9acb4a, 0xffd23a});
    case VineKing: return DrawVine(f, {0x3f3424, 0x3f7a46, 0xd2402f, 0xffe25a});
    case Ghost: return DrawShadow(f);
    case Gargoyle: return DrawGargoyle(f, {0x8d939c, 0x5d636d, 0xaeb4ba, 0xff9a3a});
    case GreyWolf: return DrawWolf(f, {0x8a8d92, 0x4b4e55, 0x63666e, 0xffd23a, false});
    case IceWolf: return DrawWolf(f, {0x3f6a86, 0x1a2c3c, 0x6ad8ff, 0xfff0a0, true, true});
    // FireWolf has no case of its own and ends up here, burning by default and without horns.
    default: return DrawWolf(f, {0x8f3322, 0x4e1a18, 0xff8a2a, 0xffe25a});
  }
}

// Gives one point on the middle line of the body, at x 0. The numbers repeat by hand what the
// drawing functions use, so moving a head there means changing its entry here. As in DrawMonster,
// special models come before the remainder.
Joint EyesOf(int monster) {
  if (monster == kVein) return {0, 32, 8};
  if (monster == kPig) return {0, 68, 46};
  if (monster == kBoneDragon) return {0, 80, 14};
  if (monster == kMoneyTree) return {0, 74, 12};
  if (monster >= kFirstBeast && monster < kFirstBeast + int(std::size(kBeasts))) return {0, 68, 34};
  switch (Body(monster % kBodies)) {
    case Robber: return {0, 79, 7};
    case CommonVine:
    case VineKing: return {0, 82, 12};
    case Ghost: return {0, 80, 10};
    case Gargoyle: return {0, 80, 14};
    // All three wolves share one build and therefore one point.
    default: return {0, 68, 25};
  }
}

}  // namespace Painters
