// Paints weapons and wings on stages, with or without their hero.
#include "engine/art/hero.h"

namespace Painters {

namespace {

// WeaponOf indexes these with the step modulo their count, so colours come round again after six
// steps. Ids up to 3 use a fixed pale blue instead.
const Ink kGearLights[] = {0x8fd4ff, 0xffc23b, 0xff6a3a, 0xc890ff, 0x7ff0b0, 0xff8ac0};
// Looks are 24 ids apart. Within these, three ids in a row, one for each class, share a step.
int StepOf(int id) { return id / 24 + id % 24 / 3; }

// The blade of a first weapon. Better swords build a similar shade from their own light.
constexpr Shade kSteel{0xffffff, 0xc4e2f4, 0.45f, 0x5f8cae, Shade::Right};

// Paints one weapon at its fixed place in kHeroView: the sword along x = 150, the staff along x =
// 50, the fan around (252, 182). PaintHero relies on these places when it shows a weapon alone.
// WeaponOf fills the fields by position, so their order matters, and the Sketch must outlive the
// Weapon.
struct Weapon {
  const Sketch& s;
  Ink light;
  // From 0 to 2. Sword uses it as an index without a check, while Staff and Fan treat what is left
  // over as their last shape.
  int kind;     // its shape
  bool better;  // than the first weapon of its class

  // It points down.
  void Sword() const {
    // The aura comes first, so that the blade covers its middle and it shows around the edges.
    if (better) {
      s.Trace(
           "M118 250 C92 284 116 300 106 330 C122 330 112 362 130 374 C126 396 142 410 150 436 C158 410 174 "
           "396 170 374 C188 362 178 "
           "330 194 330 C184 300 208 284 182 250 Z")
          .Fill({light.Fade(0.15f), light.Fade(0.6f), 0.4f, light.Fade(0.35f)});
    }
    const char* blades[] = {"M143 246 L157 246 L156 410 L150 430 L144 410 Z",
                            "M139 246 L161 246 L158 330 L164 352 L150 432 L136 352 L142 330 Z",
                            "M142 246 L158 246 C164 300 156 330 166 384 C162 408 154 420 146 432 C150 400 "
                            "138 370 144 330 C138 300 140 270 142 246 Z"};
    // A better blade takes its colours from the light, so one set of outlines serves for each
    // step.
    s.Fill(blades[kind], better ? Shade(0xffffff, light.Mix(0xffffff, 0.45f), 0.5f,
                                        light.Mix(0x10202c, 0.35f), Shade::Right)
                                : kSteel);
    // The groove follows the curve of the third blade. On the straight ones it ends at y = 414,
    // short of the tips at 430 and 432.
    s.Line(kind == 2 ? "M150 252 C154 310 148 340 154 400" : "M150 250 L150 414", light.Mix(0x1a3a50, 0.55f),
           1.6f);
    // The broad second blade gets a guard from x = 104 to 196, the others a narrower one from 122
    // to 178.
    if (kind == 1) {
      s.Fill(
          "M150 232 C130 226 116 232 104 222 C108 246 126 254 150 254 C174 254 192 246 196 222 C184 232 170 "
          "226 150 232 Z",
          kBrass);
    } else {
      s.Fill("M122 234 Q150 246 178 234 L174 250 Q150 256 126 250 Z", kBrass);
    }
    // Lies on the guard, so it must come after it.
    s.Dot({150, 244}, 5, {0xffb09a, 0xff3a1a, Shade::Out}, 1.5f);
    s.Fill("M145 196 L155 196 L155 236 L145 236 Z", 0x5a1a14);
    // Cords around the grip, each rising by 4 points. They go straight to the brush, which knows
    // nothing of kHeroView, so both places and widths have to be converted here.
    for (float y : {204.f, 214.f, 224.f})
      s.brush.Line(s.At({145, y}), s.At({155, y - 4})).Draw(0xc29552, 1.6f * s.unit);
    // Reaches from y = 185 to 199 and so hides the upper end of the grip, which starts at 196.
    s.Dot({150, 192}, 7, kBrass, 2.4f);
  }

  void Staff() const {
    s.Fill("M46.5 40 L53.5 40 L52.5 426 L47.5 426 Z", {0xc8905a, 0x7a4a26, 0.5f, 0x3a1e0e, Shade::Right},
           2.4f);
    for (float y : {60.f, 150.f, 220.f, 410.f})
      s.brush.Line(s.At({46, y}), s.At({54, y})).Draw(0xf0c872, 4 * s.unit);
    // Middle of the head. Its parts reach above y = 0, which kHeroView allows.
    const Point top{50, 8};
    // The glow has no outline (width 0) and fades to nothing. It is painted before the head so as
    // not to veil it.
    s.Dot(top, 46,
          {light.Mix(0xffffff, 0.4f).Fade(0.75f), light.Fade(0.3f), 0.45f, light.Fade(0), Shade::Glow}, 0);
    const Shade gold{0xfff1b4, 0xf0c04a, 0.5f, 0x9a5c14, Shade::Aslant};
    if (kind == 0) {  // a moon
      s.Fill("M74 -6 C64 -28 26 -24 22 8 C20 36 50 50 74 30 C52 34 38 22 40 6 C42 -10 58 -16 74 -6 Z", gold);
    } else if (kind == 1) {  // a lotus
      s.Fill(
          "M50 40 C26 40 12 22 14 0 C26 4 32 10 36 18 C34 -4 42 -16 50 -26 C58 -16 66 -4 64 18 C68 10 74 4 "
          "86 0 C88 22 74 40 50 40 Z",
          gold);
    } else {  // rings
      // The dark line is 9 points wide and the gold one over it 5, which leaves 2 points of dark
      // on either side.
      constexpr float r = 26;
      s.brush.Oval(s.At(top), r * s.unit).Draw(kInk, 9 * s.unit).Edge(gold, 5 * s.unit);
      s.Fill("M50 -36 L56 -18 L50 -10 L44 -18 Z", gold);
    }
    // The orb follows the switch above, so it lies over whichever head was chosen.
    s.Dot(top, 11,
          {0xffffff, light.Mix(0xffffff, 0.3f), 0.45f, light.Mix(0x081828, 0.4f), Shade::Out, {0.35f, 0.3f}},
          2);
    for (float x : {44.f, 57.f}) s.brush.Line(s.At({x, 44}), s.At({x - 2, 84})).Draw(0xc4301f, 3 * s.unit);
  }

  // Nine blades turned around the hand. Feathers are 17 degrees apart and span -136 to 0, the
  // other kinds are 15 apart and span -128 to -8, so both are centred on -68.
  void Fan() const {
    const Point hand = s.At({252, 182});
    constexpr int kRibs = 4;
    if (better) s.Dot({262, 146}, 84, {light.Fade(0.55f), light.Fade(0), Shade::Glow}, 0);
    for (int i = -kRibs; i <= kRibs; ++i) {
      // Each blade starts from the unturned state. Without the Restore at the end of the loop the
      // turns would add up.
      s.brush.Save().Turn(float(i) * (kind == 0 ? 17.f : 15.f) - 68, hand);
      // Coordinates of a blade that lies to the right: x runs outwards from the hand, y across.
      // Sketch::At would not do, as it measures from the corner of the view.
      auto p = [&](float x, float y) { return Point{hand.x + x * s.unit, hand.y + y * s.unit}; };
      if (kind == 0) {  // feathers
        // The dark line is drawn first, and the fill below uses the same outline again, covering
        // the inner half of the line.
        s.brush.Bend({hand, p(24, -11), p(58, -9), p(78, -4), p(82, 0), p(78, 4), p(58, 9), p(24, 11), hand})
            .Draw(kInk, 3.4f * s.unit);
        s.brush.Fill({0xd8c8a8, 0xfffaf0, 0.55f, 0xffffff, Shade::Right});
        // The coloured tip, from 54 outwards. It repeats the outer points of the feather so that
        // both edges agree.
        s.brush
            .Bend({p(54, -9), p(70, -8), p(78, -4), p(82, 0), p(78, 4), p(70, 8), p(54, 9), p(62, 0),
                   p(54, -9)})
            .Fill(better ? light.Mix(0x103020, 0.25f) : Ink(0x2f9a7a));
        s.brush.Line(hand, p(74, 0)).Draw({0x8a7a5a, 0.8f}, 1.2f * s.unit);
      } else {  // paper or iron
        // A half width of 10.5 at a distance of 74 makes about 16 degrees for a blade. That is a
        // little more than the step of 15, so neighbours overlap and leave no gaps. Iron blades
        // have longer points, 86 against 76.
        s.brush.Polygon({hand, p(74, -10.5f), p(kind == 2 ? 86 : 76, 0), p(74, 10.5f)})
            .Draw(kInk, 3.4f * s.unit);
        s.brush.Fill(kind == 2 ? Shade(0x2a3038, light.Mix(0xffffff, 0.3f), Shade::Aslant)
                               : Shade(0xe8d8b0, 0xfff8e4, Shade::Aslant));
        // Together these pieces form a coloured band near the rim. It is slightly transparent, so
        // the shade of the blade shows through.
        s.brush.Polygon({p(58, -8.5f), p(74, -10.5f), p(74, 10.5f), p(58, 8.5f)})
            .Fill(light.Mix(0x3a1010, 0.3f).Fade(0.85f));
        s.brush.Line(hand, p(74, 0)).Draw({0x6a4a26, 0.9f}, 2 * s.unit);
      }
      s.brush.Restore();
    }
    // The handle and the rivet come after the blades, to cover the point where these meet.
    s.Fill("M246 182 L258 182 L255 214 L249 214 Z", 0x7a4a26, 2.2f);
    s.Dot({252, 182}, 6, kBrass);
    s.Line("M252 214 C250 230 256 240 252 258", 0xc4301f, 3);
  }

  // Whatever is neither Sword nor Staff is painted as a fan.
  void Draw(Craft craft) const { craft == Craft::Sword ? Sword() : craft == Craft::Staff ? Staff() : Fan(); }
};

// The classes take turns: ids 1, 2 and 3 give the values 0, 1 and 2 of Craft, and 4 begins again
// with 0. Ids below 1 count as 1, which keeps the remainder from being negative. By this rule 1700
// would give 1, hence its exception.
Craft CraftOfWeapon(int id) {
  constexpr int kStars = 1700;  // shown to all classes
  return id == kStars ? Craft::Sword : Craft((std::max(id, 1) - 1) % 3);
}

// Derives a weapon's look from its id alone. For id 47, StepOf(46) is 1 + 22 / 3 = 8, so the light
// is number 8 % 6 = 2 and the shape is (8 + 1) % 3 = 0. The term step / 6 shifts the shapes after
// each round of colours; without it a colour would always meet the same shape, as 6 is a multiple
// of 3.
Weapon WeaponOf(const Sketch& s, int id) {
  // Ids count from 1, but the groups of three in StepOf start at 0.
  const int step = StepOf(id - 1);
  return {s, id > 3 ? kGearLights[size_t(step) % std::size(kGearLights)] : Ink(0x9fd8ff),
          id > 3 ? (step + step / 6) % 3 : 0, id > 3};
}

// Butterfly and Dragon have outlines of their own in DrawWing, while Feathers and Flames share its
// loop and differ in curve, length and colour.
enum WingKind { Feathers, Butterfly, Dragon, Flames };

// The right wing, or its mirror image at the left.
void DrawWing(const Sketch& s, int kind, Ink ink, bool mirrored) {
  // Dark lines in the hue of the wing, which look softer than kInk.
  const Ink edge = ink.Mix(0x1a1208, 0.6f);
  const Shade bright{Ink(0xffffff).Mix(ink, 0.12f), ink.Mix(0xffffff, 0.35f), 0.5f, ink.Mix(0x100818, 0.25f),
                     Shade::Aslant};
  // For outlines given as paths, which Trace can mirror by itself. The line follows the fill here,
  // so its whole width is seen.
  auto part = [&](const char* path, const Shade& shade, float line = 2) {
    s.Trace(path, mirrored).Fill(shade).Draw(edge, line * s.unit);
  };
  if (kind == Butterfly) {
    // Partly transparent, so that what lies behind the wing shines through.
    const Shade silk{Ink(0xffffff, 0.9f), ink.Fade(0.8f), 0.5f, ink.Mix(0x200830, 0.4f).Fade(0.85f),
                     Shade::Aslant};
    part("M160 150 C190 60 260 -10 340 6 C372 16 366 70 340 104 C318 140 240 176 160 158 Z", silk, 2.6f);
    part("M160 156 C220 170 300 176 312 220 C318 262 288 300 262 318 C250 280 210 210 160 168 Z", silk, 2.6f);
    for (const char* vein : {"M166 150 C220 100 280 40 340 20", "M166 152 C230 130 290 100 348 66",
                             "M170 164 C230 200 270 250 266 300"})
      s.Trace(vein, mirrored).Draw({0xffffff, 0.75f}, 2 * s.unit);
    // Dot cannot mirror, so x is reflected about the middle at 150: 316 becomes -16, which is
    // beyond the side of the view but allowed.
    for (Point at : {Point{316, 40}, {322, 84}, {286, 214}, {270, 272}})
      s.Dot({mirrored ? 300 - at.x : at.x, at.y}, 9, {0xfff8dc, ink.Mix(0xff5a8a, 0.4f), Shade::Out}, 1.6f);
    return;
  }
  if (kind == Dragon) {
    // The skin of the wing, much darker than its ink, so that the lighter bones stand out on it.
    part(
        "M160 160 C186 96 236 20 330 -8 C316 30 330 58 356 84 C322 90 312 118 322 152 C290 146 274 168 276 "
        "204 C250 190 232 204 226 236 "
        "C212 206 188 184 160 172 Z",
        {ink.Mix(0x10080c, 0.3f), ink.Mix(0x10080c, 0.62f), 0.5f, ink.Mix(0x000000, 0.78f), Shade::Aslant},
        3);
    // Each bone is drawn twice along one path: dark at 8 points, then light at 4.4, which leaves a
    // dark rim of 1.8 on both sides.
    for (const char* bone : {"M162 160 C200 96 250 30 330 -8", "M196 112 C250 92 310 84 354 84",
                             "M188 124 C240 120 290 130 320 150", "M180 138 C220 150 250 170 274 202"})
      s.Trace(bone, mirrored).Draw(kInk, 8 * s.unit).Draw(ink.Mix(0xffffff, 0.25f), 4.4f * s.unit);
    part("M322 -10 C336 -30 346 -34 356 -34 C346 -22 346 -8 336 4 Z", 0xf6ead0);
    return;
  }
  // Feathers or flames in three rows, the long ones above.
  for (int row = 0; row < 3; ++row)
    for (int i = 8 - row; i >= 0; --i) {
      // Rows of nine, eight and seven. In the first row the angle runs from -68 at i = 0 to 48 at
      // i = 8. Each row is 27 % of the full length shorter than the one before, and feathers
      // shrink along the row: from 218 points for the first to about 65 for the last of the third
      // row. As i counts down, the longest of a row is painted last and lies on top.
      const float angle = -68 + 14.5f * float(i) + 4 * float(row),
                  length =
                      (kind == Feathers ? 218.f : 230.f) * (1 - 0.27f * float(row)) * (1 - 0.058f * float(i)),
                  fat = length * 0.075f;
      // Both roots are 12 points from the middle at 150.
      const Point root = s.At({mirrored ? 138.f : 162.f, 150});
      s.brush.Save();
      // An angle a becomes 180 - a in the mirror: -68 turns into 248. Turning alone would put the
      // bent side of the feather on the wrong edge, so p flips y as well.
      s.brush.Turn(mirrored ? 180 - angle : angle, root);
      auto p = [&](float x, float y) {
        return Point{root.x + x * s.unit, root.y + (mirrored ? -y : y) * s.unit};
      };
      // Both curves start 16 points from the root and return there. The flames swing further from
      // side to side, which makes them lick.
      if (kind == Feathers)
        s.brush.Bend({p(16, 0), p(length * 0.3f, -fat * 1.5f), p(length * 0.7f, -fat * 1.3f),
                      p(length * 0.95f, -fat), p(length, -fat * 0.2f), p(length * 0.9f, fat * 1.4f),
                      p(length * 0.6f, fat * 1.3f), p(length * 0.3f, fat), p(16, 0)});
      else
        s.brush.Bend({p(16, 0), p(length * 0.35f, -fat * 2.4f), p(length * 0.62f, -fat * 0.6f),
                      p(length * 0.8f, fat * 0.6f), p(length, -fat * 1.2f), p(length * 0.86f, fat * 2),
                      p(length * 0.6f, fat * 1.5f), p(length * 0.3f, fat), p(16, 0)});
      s.brush.Draw(edge.Fade(0.85f), 2.6f * s.unit);
      // Uses the curve that was just outlined and covers the inner half of that line. The third
      // row of feathers is nearly white on one side, to set it off from the longer rows beneath.
      s.brush.Fill(
          kind == Feathers
              ? Shade(ink.Mix(0xffffff, row == 2 ? 0.9f : 0.6f), ink.Mix(0xffffff, 0.85f), 0.5f,
                      ink.Mix(0x140a20, 0.05f), Shade::Right)
              : Shade(0xfff6c8, ink.Mix(0xffe070, 0.35f), 0.4f, ink.Mix(0x8a1010, 0.25f), Shade::Right));
      s.brush.Restore();
    }
}

// The picture, with the feet in the middle of its size.
Image TakeStanding(Brush& brush, const Order& order, Point feet) {
  // Call this after all painting. With a height of 440 the feet are at 428, so the box moves by
  // 428 - 220 = 208.
  Image image = brush.Take();
  image.box.y += feet.y - order.size.height / 2;
  return image;
}

int IdOf(const Order& order) {  // "wuqi_29_big_held_4_0"
  // Without a slash rfind gives npos, and adding 1 wraps to 0, so the whole name is kept.
  const std::string name = order.name.substr(order.name.rfind('/') + 1);
  // Reads the number after the first underscore, 29 in the example. A name without one is read
  // from its start by the same wrap to 0. Text that is no number gives 0, and negative numbers are
  // raised to 0.
  return std::max(std::atoi(name.c_str() + std::min(name.find('_') + 1, name.size())), 0);
}

}  // namespace

// The hand comes second so that its fingers close over the grip. Both need the same craft, or the
// hand would be in the wrong place.
void DrawHeroWeapon(const Sketch& s, int weapon) {
  const Craft craft = CraftOfWeapon(weapon);
  WeaponOf(s, weapon).Draw(craft);
  DrawHeroHand(s, craft);
}

// Colours as in the wings' names: first the stages that the player raises, then the looks from id 200 on.
static const struct {
  // Tints the wing itself, and the glow behind it too.
  Ink light;
  WingKind kind;
} kWings[] = {{0xffa0d0, Flames},   {0xd8ecff, Feathers}, {0x6adcb4, Feathers},  {0xff6a3a, Flames},
              {0x7a90c8, Feathers}, {0xffc84a, Feathers}, {0x8adcff, Butterfly}, {0xb08aff, Dragon},
              {0xfff0a8, Feathers}, {0x9a6ae0, Dragon}},
  kWingLooks[] = {{0x8ae8b8, Feathers}, {0xcff07a, Butterfly}, {0xff8a5a, Flames},  {0x6ab8ff, Butterfly},
                  {0xb884ff, Feathers}, {0x9fd8ff, Dragon},    {0xffdc7a, Feathers}};

// Both tables repeat: stage 12 looks like stage 2, and 207 like 200, as there are seven looks. The
// reference stays valid because the tables are static.
static const auto& GetWings(int wings) {
  constexpr int kFirstLook = 200;
  return wings < kFirstLook ? kWings[size_t(wings) % std::size(kWings)]
                            : kWingLooks[size_t(wings - kFirstLook) % std::size(kWingLooks)];
}

Ink LightOfWings(int wings) { return GetWings(wings).light; }

void DrawHeroWings(const Sketch& s, int wings) {
  const auto& [ink, kind] = GetWings(wings);
  // Painted before the wings, and fading to nothing at a radius of 190, so it reaches past both
  // sides of the view.
  s.Dot({150, 150}, 190, {ink.Fade(0.45f), ink.Fade(0), Shade::Glow}, 0);
  for (bool mirrored : {false, true}) DrawWing(s, kind, ink, mirrored);
}

// The height alone sets the scale, and the width just centres the figure: at a height of 440 one
// point of kHeroView is one unit of the order. The kind chooses the painter; what matches no kind
// below is a weapon, held or alone according to its name.
Image PaintHero(const Order& order) {
  const float unit = order.size.height / kHeroView.height;
  const Point feet{order.size.width / 2, kHeroFeet * unit};
  Brush brush = order.Begin(80 * unit);
  const Sketch sketch(brush, unit, feet);
  const int id = IdOf(order);
  const bool is_held = order.name.find("_held_") != order.name.npos;
  if (order.kind == HeroBody) {
    DrawHero(sketch, id);
  } else if (order.kind == HeroWings) {
    DrawHeroWings(sketch, id);
  } else if (order.kind == HeroPet) {
    // The larger unit goes with the same feet. Sketch places its view by the feet, so the pet
    // grows upwards and sideways but stays on the ground.
    DrawPet(Sketch(brush, unit * 1.25f, feet), id);
  } else if (order.kind == HeroMount) {
    DrawMount(sketch, id);
  } else if (order.kind == HeroSpirit) {
    DrawSpirit(sketch, id);
  } else if (is_held) {
    DrawHeroWeapon(sketch, id);
  } else {  // a weapon alone: aslant, with a glow
    const Weapon weapon = WeaponOf(sketch, id);
    const Craft craft = CraftOfWeapon(id);
    // `own` is about the middle of the weapon at its usual place, which differs by class. It has
    // to end up at `middle`.
    const Point middle = sketch.At({150, 220}), own = sketch.At(craft == Craft::Sword   ? Point{150, 312}
                                                                : craft == Craft::Staff ? Point{50, 200}
                                                                                        : Point{262, 160});
    const float size = craft == Craft::Sword ? 1.5f : craft == Craft::Staff ? 0.85f : 1.9f;
    // Comes before the Save below, so the glow is neither moved nor scaled.
    sketch.Dot({150, 220}, 170, {weapon.light.Fade(0.5f), weapon.light.Fade(0), Shade::Glow}, 0);
    // Scale and Turn leave `own` where it is, so that Move alone brings it to the middle. The
    // sword points down and is turned by 212, that is 180 + 32, which gives it the same slant as
    // the staff with its head up.
    brush.Save()
        .Move(middle - own)
        .Scale(size, size, own)
        .Turn(craft == Craft::Sword   ? 212
              : craft == Craft::Staff ? 32
                                      : 20,
              own);
    weapon.Draw(craft);
    brush.Restore();
  }
  return TakeStanding(brush, order, feet);
}

// A hero who shows a skill. Blows are drawn in front of the hero, a charm beside, and other effects behind.
Image PaintShow(const Order& order) {
  // `prof` counts classes from 1. Less 1 it is a Craft, and as it stands it is also the id of the
  // first weapon of that class.
  struct Skill {
    int id, prof;
    SkillKind kind;
  };
  // The first entry also stands in for unknown ids, so keep a suitable one there.
  static constexpr Skill kSkills[] = {
      // Combos.
      {501, 1, Whirl},
      {502, 2, Thunder},
      {503, 3, Summon},
      // Strikes of combos.
      {10, 1, Moon},
      {11, 1, FireSlash},
      {20, 2, Thunder},
      {21, 2, Ice},
      {30, 3, Charm},
      {31, 3, Poison},
      {32, 3, Summon},
      {200, 1, Thunder},  // of the suit of gods
      // Of gods.
      {1002, 1, Slash},
      {1003, 1, Moon},
      {1004, 1, FireSlash},
      {1005, 1, Whirl},
      {1006, 2, Thunder},
      {1008, 2, Fire},
      {1009, 2, Cast},
      {1010, 2, Ice},
      {1011, 3, Charm},
      {1012, 3, Summon},
      {1015, 3, Poison},
      {1016, 3, Cast},
  };
  const int id = IdOf(order);
  const auto* known = std::ranges::find(kSkills, id, &Skill::id);
  const Skill skill = known == std::end(kSkills) ? kSkills[0] : *known;

  const float unit = order.size.height / kHeroView.height;
  const Point feet{order.size.width / 2, kHeroFeet * unit};
  Brush brush = order.Begin(150 * unit);
  const Sketch sketch(brush, unit, feet);
  const bool is_blow = skill.kind == Slash || skill.kind == Moon || skill.kind == FireSlash;
  const bool flies = skill.kind == Charm, is_behind = !is_blow && !flies;
  // The effect is a square: 150 points wide for a charm, 360 for the others.
  const float size = (flies ? 150 : 360) * unit;
  // Measured from the feet. A charm floats 115 points to the left and 235 up, a blow is centred 70
  // above the feet, and the rest on the ground.
  const Point middle = flies ? Point{-115 * unit, -235 * unit} : Point{0, is_blow ? -70 * unit : 0};
  // A copy, since the order itself is still needed for its words and its size.
  Order effect = order;
  effect.kind = skill.kind;
  effect.name = "show_2_0";  // to the right
  effect.size = {size, size};
  // Moves the corner of the square so that its centre falls on feet + middle. For a blow at unit 1
  // and a width of 300 this is (150 - 180, 428 - 70 - 180) = (-30, 178).
  auto draw_effect = [&] {
    brush.Save().Move(feet + middle - Point{size / 2, size / 2});
    DrawSkill(brush, effect);
    brush.Restore();
  };
  if (is_behind) draw_effect();
  // The words are the player's body and weapon. A skill of another class is shown by a new role of that
  // class.
  int body = 0, weapon = 0;
  // What cannot be read stays 0, so empty words lead to a new role with its first weapon.
  std::sscanf(order.words.c_str(), "%d %d", &body, &weapon);
  // The body must fit the class of the skill. Otherwise a new role takes over and keeps the sex of
  // the player, for example BodyOf gives 8 + 2 * 1 + 1 = 11 for a woman of class 2. The weapon is
  // replaced as well, because it belonged to the former body.
  if (const Craft craft = Craft(skill.prof - 1); CraftOf(body) != craft || body <= 0) {
    body = BodyOf(craft, body > 0 && IsWoman(body));
    weapon = skill.prof;
  }
  DrawHero(sketch, body);
  // A fitting body may come without a weapon, and then holds the first one of its class.
  DrawHeroWeapon(sketch, weapon > 0 ? weapon : skill.prof);
  if (!is_behind) draw_effect();
  return TakeStanding(brush, order, feet);
}

}  // namespace Painters
