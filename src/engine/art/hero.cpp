/*
 * Paints people as layers of vector shapes: a number of a body is turned into craft, sex and
 * colours, and these choose the shapes. DrawHero and DrawTownsman each make a Hero for one call of
 * Paint, which works from the back to the front, so the order of calls decides what covers what.
 * Shapes have fixed places in one view whose middle is x = 150, and the methods of Sketch bring
 * them to the wanted box and size. Many are given for one side and drawn again mirrored. The
 * functions at the end read a body's number and keep no state.
 */
#include "engine/art/hero.h"

namespace Painters {

namespace {

// Numbers of bodies: 24 for each look, and a range of its own for companions.
constexpr int kLooks = 24, kSpirit = 1520, kSpiritsEnd = 1590;

constexpr Ink kGold = 0xf0c872, kSkin = 0xecbd95;
constexpr Shade kSkinShade{0xffe6cc, kSkin, 0.6f, 0xb67a56, Shade::Aslant};

Shade Metal(Ink ink) {
  return {ink.Mix(0xfff4d8, 0.55f), ink, 0.5f, ink.Mix(0x1a0a08, 0.55f), Shade::Aslant};
}
Shade Cloth(Ink ink) { return {ink.Mix(0xffe4c0, 0.3f), ink, 0.4f, ink.Mix(0x160808, 0.5f), Shade::Aslant}; }

// Lives for one picture and changes nothing in itself. It has two ways in: a body's number, from
// which the rest is derived, or a given outfit for townsfolk, who have no number.
class Hero {
 public:
  Hero(const Sketch& sketch, int body)
      : s_(sketch),
        o_(OutfitOf(body)),
        craft_(CraftOf(body)),
        woman_(IsWoman(body)),
        is_companion_(IsSpirit(body)) {}
  // Craft::Fan leads Paint to the robe instead of the armour. No fan hand follows, since Robe
  // returns early for townsfolk.
  Hero(const Sketch& sketch, const Outfit& outfit, bool woman)  // townsfolk
      : s_(sketch), o_(outfit), craft_(Craft::Fan), woman_(woman), is_townsfolk_(true) {}

  // Later shapes cover earlier ones, so what hangs behind the body comes first. Long hair is drawn
  // before the clothes and shows just where it reaches past them; the hair round the face belongs
  // to Head.
  void Paint() const {
    // The shade fades to nothing at its rim, and a line width of 0 leaves out the outline, so no
    // edge of the glow is seen.
    if (is_companion_) s_.Dot({150, 230}, 190, {o_.metal.Fade(0.5f), o_.metal.Fade(0), Shade::Glow}, 0);
    if (is_companion_ && woman_) Halo();
    if (woman_ && !is_townsfolk_) Scarf();
    if (craft_ == Craft::Sword) {
      Cape();
      LongHair();
      Boots();
      Armour();
    } else {
      LongHair();
      Boots();
      Robe();
    }
    Head();
  }

 private:
  // Silk that floats around a woman's arms.
  void Scarf() const {
    const Ink silk = o_.robe.Mix(o_.metal, 0.35f);
    s_.FillBoth(
        "M104 132 C64 128 30 160 22 214 C16 262 34 300 20 350 C16 372 4 384 -8 388 C14 398 36 382 42 352 C52 "
        "304 34 268 42 220 "
        "C50 178 76 156 108 158 Z",
        Silk(silk), 2.2f);
    // A lighter line along the silk, drawn after both ribbons are filled, or it would be hidden.
    s_.LineBoth("M98 144 C62 144 38 174 32 218 C26 266 42 302 30 352", silk.Mix(0xffffff, 0.6f).Fade(0.8f),
                2);
  }

  // The man's and the woman's cape differ in outline but share the folds, so a new outline has to
  // leave room for the two lines at the end.
  void Cape() const {
    const Shade cape = Cloth(o_.cloth);
    if (woman_)
      s_.Fill(
          "M116 112 C84 170 74 270 40 372 C58 380 66 396 84 404 C104 396 120 398 150 414 C180 398 196 396 "
          "216 404 C234 396 "
          "242 380 260 372 C226 270 216 170 184 112 Z",
          cape, 3);
    else
      s_.Fill(
          "M112 112 C70 170 62 290 34 398 C58 392 70 410 92 400 C112 412 132 398 150 408 C168 398 188 412 "
          "208 400 C230 410 "
          "242 392 266 398 C238 290 230 170 188 112 Z",
          cape, 3);
    s_.LineBoth("M104 150 C88 230 80 320 66 390", o_.cloth.Mix(0x120606, 0.6f).Fade(0.7f), 3);
    s_.LineBoth("M108 126 C78 176 70 284 46 380", Ink(0xffd9a0, 0.55f), 2);
  }

  void LongHair() const {
    const Shade hair = Cloth(o_.hair);
    if (woman_)
      s_.Fill(
          "M118 56 C100 100 104 160 92 226 C108 216 118 190 124 150 L176 150 C182 190 192 216 208 226 C196 "
          "160 200 100 182 56 Z",
          hair, 2.5f);
    else
      s_.Fill(
          "M118 60 C104 100 106 150 98 190 C112 176 118 160 122 140 L178 140 C182 160 188 176 202 190 C194 "
          "150 196 100 182 60 Z",
          hair, 2.5f);
  }

  // Boots begin at y = 392, above the hems, which are drawn later and reach about 400. So the tops
  // are hidden and the feet look out below.
  void Boots() const {
    s_.FillBoth("M112 392 L142 392 L142 424 Q124 432 106 424 Z",
                Cloth(craft_ == Craft::Sword ? 0x4a2c20 : 0x3a3038));
  }

  // --- the sword: plates, and a cape behind them ---

  void Armour() const {
    // Goes from skirt to leg plates, front cloth, breastplate, belt, arms, shoulders and hands.
    // Each step hides the upper ends of the pieces before it, so a piece moved elsewhere would
    // show its raw edge.
    const Shade metal = Metal(o_.metal), cloth = Cloth(o_.cloth), robe = Silk(o_.robe);
    const Ink dark = o_.metal.Mix(0x140806, 0.75f);
    if (woman_)
      s_.Fill(
          "M124 204 L176 204 C190 270 216 330 230 384 C206 400 176 394 150 402 C124 394 94 400 70 384 C84 "
          "330 110 270 124 204 Z",
          robe, 3);
    else
      s_.Fill(
          "M122 204 L178 204 C186 270 198 340 214 394 C192 404 170 398 150 404 C130 398 108 404 86 394 C102 "
          "340 114 270 122 204 Z",
          robe, 3);
    s_.LineBoth("M128 300 C124 340 118 370 114 396", o_.robe.Mix(0x3a2010, 0.6f).Fade(0.6f), 2);
    s_.FillBoth("M118 220 C112 280 100 340 90 380 L112 392 C122 330 128 280 130 222 Z", metal);
    s_.LineBoth("M113 262 L128 266 M107 300 L124 305 M100 338 L119 344", kInk, 2.5f);
    s_.Fill("M134 216 L166 216 L170 372 L150 390 L130 372 Z", cloth);
    s_.Line("M138 222 L162 222 L165 368 L150 381 L135 368 Z", kGold, 1.8f);

    s_.Fill(woman_ ? "M114 116 Q150 102 186 116 L180 158 Q172 186 176 210 L124 210 Q128 186 120 158 Z"
                   : "M110 116 Q150 100 190 116 L186 160 Q182 190 180 210 L120 210 Q118 190 114 160 Z",
            metal, 3);
    s_.Fill("M136 108 L150 142 L164 108 L158 102 L142 102 Z", Silk(0xf5ead2));
    // The rows have 6, 5 and 6 scales. The odd one is moved by 4.7, half a scale, so its scales
    // sit between those of its neighbours.
    for (int row = 0; row < 3; ++row)  // of scales
      for (int i = 0; i < 6 - row % 2; ++i) {
        const float x = 122 + 9.4f * float(i) + 4.7f * float(row % 2), y = 180 + 9 * float(row);
        // Uses the brush itself, past the helpers of Sketch, and so must turn points with At and
        // widths with `unit` on its own.
        s_.brush.Bend({s_.At({x, y}), s_.At({x + 4.7f, y + 9}), s_.At({x + 9.4f, y})}, false)
            .Draw(dark.Fade(0.8f), 1.6f * s_.unit);
      }
    // A wide dark line and then a narrower one in colour leave a dark rim, here 1.5 on each side.
    // The same pair returns for trims, pins and cuffs below, and the dark one must come first.
    s_.LineBoth("M122 126 L140 154", kInk, 6);  // a mirror over the heart
    s_.LineBoth("M122 126 L140 154", kGold, 3);
    s_.Dot({150, 163}, 16, kBrass, 2.5f);
    s_.brush.Oval(s_.At({150, 163}), 10 * s_.unit).Draw(0x6b4218, 1.5f * s_.unit);
    s_.Line("M142 160 Q144 153 151 152", 0xfffbe6, 2.5f);
    // Comes after skirt and breastplate, whose ends meet at about y = 204 to 210 and are covered
    // by it.
    Belt();

    s_.FillBoth(
        "M108 128 C86 150 80 184 84 206 C98 222 122 232 142 236 L146 216 C130 212 116 204 110 194 C112 176 "
        "118 160 122 146 Z",
        robe, 3);
    s_.FillBoth("M92 214 C106 226 124 233 140 236 L144 217 C130 213 118 206 110 198 Z", metal);
    const Ink gleam(0xfff3c8, 0.9f);
    // The plates are drawn from the lowest to the highest, so each overlaps the one below like a
    // tile. The line of light comes last.
    if (woman_) {  // shoulders like wings
      s_.FillBoth("M124 116 C104 120 88 138 84 160 C100 162 116 152 124 140 Z", metal, 3);
      s_.FillBoth("M128 106 C108 98 84 104 66 126 C88 136 112 134 127 124 Z", metal, 3);
      s_.LineBoth("M72 124 C88 109 108 104 124 109", gleam, 2.2f);
    } else {
      s_.FillBoth("M124 112 C104 118 84 140 78 170 C96 172 116 160 124 146 Z", metal, 3);
      s_.FillBoth("M126 106 C102 106 82 122 70 148 C92 154 116 146 126 132 Z", metal, 3);
      s_.FillBoth("M130 102 C108 92 82 98 60 118 C84 134 112 132 128 122 Z", metal, 3);
      s_.LineBoth("M66 117 C84 103 106 98 126 105", gleam, 2.2f);
    }
    // The sleeves end on both sides of x = 150, and the hands close the gap between them.
    DrawHeroHand(s_, Craft::Sword);
  }

  // Serves armour and robe. With the sword it is made from the colour of the cloth, otherwise from
  // that of the metal, to stand out from the coat.
  void Belt() const {
    s_.Fill(woman_ ? "M122 202 Q150 210 178 202 L179 220 Q150 229 121 220 Z"
                   : "M116 202 Q150 212 184 202 L184 222 Q150 232 116 222 Z",
            Cloth(craft_ == Craft::Sword ? o_.cloth.Mix(0x3a0c08, 0.3f) : o_.metal.Mix(0x2a1208, 0.25f)));
  }

  // --- staff and fan: an open coat over a long robe, wide sleeves ---

  void Robe() const {
    // Lays the long inner robe first, then the collar, the two halves of the coat, belt and sash,
    // and at last the arms.
    const Shade coat = Cloth(o_.cloth), inner = Silk(o_.robe);
    const bool staff = craft_ == Craft::Staff;
    const Ink trim = staff ? kGold : o_.metal;
    s_.Fill(woman_ ? "M122 204 L178 204 C192 270 224 350 240 404 C210 416 176 408 150 416 C124 408 90 416 60 "
                     "404 C76 350 108 270 122 204 Z"
                   : "M116 204 L184 204 C192 270 206 350 216 406 C194 414 172 408 150 414 C128 408 106 414 "
                     "84 406 C94 350 108 270 116 204 Z",
            inner, 3);
    s_.LineBoth("M138 250 C134 310 126 360 120 404", o_.robe.Mix(0x3a2418, 0.6f).Fade(0.6f), 2);
    s_.Fill("M134 108 L166 108 L172 206 L128 206 Z", inner);
    // The collar isn't mirrored: one side laps over the other. Both dark lines come first, then
    // the lower trim, then the upper one, which runs on down to the belt.
    s_.Line("M137 106 L156 148 M163 106 L150 136", kInk, 8);
    s_.Line("M163 106 L150 136", trim, 5);
    s_.Line("M137 106 L156 148 L156 204", trim, 5);
    // The left half of the coat. With its mirror image it leaves a gap that shows the inner robe,
    // 20 wide at y = 212 and 56 at the man's hem, from 122 to 178. `edge` follows the inner side
    // of this path, so the two must be changed together.
    const char* half = woman_ ? "M118 114 C108 150 116 186 120 206 C108 280 70 350 50 398 C72 410 100 406 "
                                "118 404 C132 340 138 270 140 "
                                "212 L134 150 L136 106 Z"
                              : "M110 114 C102 150 108 186 110 206 C100 280 80 350 66 404 C84 412 106 408 "
                                "122 408 C134 330 138 270 140 "
                                "212 L132 150 L136 106 Z";
    const char* edge = woman_ ? "M136 108 L134 150 L139 212 C137 270 131 340 117 402"
                              : "M136 108 L132 150 L139 212 C137 270 133 330 121 406";
    s_.FillBoth(half, coat, 3);
    s_.LineBoth(edge, kInk, 7);
    s_.LineBoth(edge, trim, 4);
    s_.LineBoth(woman_ ? "M56 394 C76 402 100 400 114 398" : "M70 396 C86 402 106 400 118 400", trim, 3);
    s_.LineBoth("M112 224 C104 290 92 350 80 396", o_.cloth.Mix(0x120606, 0.6f).Fade(0.6f), 2.4f);
    Belt();
    s_.Fill("M143 222 L157 222 L162 330 L150 346 L138 330 Z", Cloth(o_.metal.Mix(0x2a1208, 0.2f)));
    s_.Line("M147 226 L144 326 L150 335 L156 326 L153 226", Ink(0xfff0c0, 0.6f), 1.6f);
    s_.Dot({150, 212}, 8, {0xe8fff2, 0x5fd0a0, 0.5f, 0x1f6a4a, Shade::Out, {0.35f, 0.3f}});

    // One arm holds the weapon, a staff at the left of the picture or a fan at the right; the other rests before the belt.
    const Shade sleeve = staff ? coat : Silk(o_.robe);
    // Given as it looks at the right of the picture. With a staff it stays there; with a fan
    // `!staff` mirrors it to the left.
    const char* kRestingArm =
        "M188 120 C212 134 226 168 222 196 C232 240 228 284 212 312 C196 296 182 262 174 236 L158 226 L162 "
        "206 C176 "
        "204 184 196 188 186 C186 170 180 156 176 146 Z";
    const char* kRestingCuff = "M160 207 L158 227 C168 262 190 296 212 311";
    Arm(kRestingArm, kRestingCuff, !staff, sleeve, trim);
    // Here the line comes before the filling, which covers its inner half, so about 2.2 of the 4.4
    // stay as an outline.
    s_.Trace("M166 204 C156 202 146 206 144 214 C146 222 158 226 166 222 Z", !staff)
        .Draw(kInk, 4.4f * s_.unit)
        .Fill(kSkinShade);
    // Townsfolk get the same resting arm on the other side too and are done, without a raised arm,
    // weapon hand or shoulder pieces.
    if (is_townsfolk_) return Arm(kRestingArm, kRestingCuff, staff, sleeve, trim);
    // The raised arm, mirrored for a staff. Its cuff begins at x = 256, or 44 when mirrored, where
    // DrawHeroHand puts the hand of the craft.
    Arm("M186 118 C212 128 236 152 246 176 L256 182 C264 226 254 274 236 300 C218 280 206 250 204 218 C196 "
        "190 184 168 176 148 Z",
        "M256 183 C263 226 254 272 236 299", staff, sleeve, trim);
    DrawHeroHand(s_, craft_);
    s_.FillBoth("M136 104 C116 104 94 114 84 136 C96 142 102 140 108 148 C118 142 126 146 134 136 Z",
                Metal(trim), 2.6f);
    s_.LineBoth("M92 133 C102 117 118 110 132 110", Ink(0xfff8dc, 0.8f), 2);
  }

  // Sleeve and cuff take the same `mirrored`, so the cuff stays on its sleeve. The cuff is an open
  // line and gets no filling.
  void Arm(const char* sleeve, const char* cuff, bool mirrored, const Shade& shade, Ink trim) const {
    s_.Trace(sleeve, mirrored).Fill(shade).Draw(kInk, 3 * s_.unit);
    s_.Trace(cuff, mirrored).Draw(kInk, 6.5f * s_.unit).Draw(trim, 4 * s_.unit);
  }

  // --- the head ---

  void Halo() const {
    // A circle of radius 64 round (150, 56). It is drawn before hair and head, which hide its
    // inside.
    const char* ring =
        "M150 -8 C186 -8 214 20 214 56 C214 92 186 120 150 120 C114 120 86 92 86 56 C86 20 114 -8 150 -8 Z";
    s_.Line(ring, o_.metal, 7);
    s_.Line(ring, o_.metal.Mix(0xffffff, 0.6f), 2.5f);
  }

  void Head() const {
    // A male companion has a mask in place of the neck, face and headgear, so nothing below
    // applies to him.
    if (is_companion_ && !woman_)
      return DrawMask(s_, o_.metal.Mix(0xffffff, 0.15f), Metal(o_.metal.Mix(0x1c1018, 0.5f)));
    s_.Fill("M142 86 L158 86 L158 108 Q150 114 142 108 Z", 0xc98f68, 2);
    // The face brings its front hair with it. The headgear must follow, as it sits on that hair.
    woman_ ? WomansFace() : MansFace();
    if (is_townsfolk_ && !woman_) return Knot();
    // Among female companions the sword has a crown and both other crafts have blossoms, so none
    // of them wears the hat, whose veil would hide the face.
    if (woman_ && is_companion_) return craft_ == Craft::Sword ? Crown() : Blossoms();
    switch (craft_) {
      case Craft::Sword: return Crown();
      case Craft::Staff: return BambooHat();
      case Craft::Fan: return woman_ ? Blossoms() : TallCap();
    }
  }

  // The lid's shape is filled and then used as a clip, so a large iris is cut off by the lids.
  // Each eye needs its own Restore, or the second would be clipped by the first.
  void Eyes(const char* lid, float y, float iris) const {
    for (bool mirrored : {false, true}) {
      s_.Trace(lid, mirrored).Fill(0xfff6ea).Clip();
      const float x = mirrored ? 160.5f : 139.5f;
      s_.Dot({x, y}, iris, 0x2a1512, 0);
      // The gleam is moved to the left in both eyes, not mirrored, since one light falls on both.
      s_.Dot({x - 1, y - 1.2f}, 1, 0xffffff, 0);
      s_.brush.Restore();
    }
    // Drawn after the clips have ended, so the lashes lie over the upper rim of the iris.
    s_.LineBoth("M130 69 Q138 60 147.5 68", 0x1d0d08, 2.4f);
  }

  void MansFace() const {
    const Shade hair = Cloth(o_.hair);
    s_.Fill("M126 60 Q126 38 150 38 Q174 38 174 60 L172 77 L161 94 Q150 100 139 94 L128 77 Z", kSkinShade,
            2.5f);
    Eyes("M131 69 Q138 61 147 69 Q139 73 131 69 Z", 67.5f, 2.9f);
    s_.LineBoth("M130 58.5 L146 60", kInk, 3.6f);
    s_.Line("M143 84 Q150 88 157 84", 0x8a3f30, 2.4f);
    s_.Line("M151 68 L147 77 L152 77", 0xb67a56, 1.8f);
    // The front hair is a cap with an opening for the face. It is laid over the forehead, so the
    // face's own upper outline doesn't show.
    s_.Fill(
        "M122 72 C114 40 128 23 150 23 C172 23 186 40 178 72 C177 62 175 56 171 50 C160 42 140 42 129 50 "
        "C125 56 123 62 122 72 Z",
        hair, 2.5f);
    s_.LineBoth("M131 44 Q138 32 148 26", o_.hair.Mix(0xc8b0c0, 0.45f).Fade(0.8f), 1.8f);
    s_.FillBoth("M124 64 C117 84 119 108 127 122 C131 104 128 84 129 66 Z", hair, 2);
  }

  void WomansFace() const {
    const Shade hair = Cloth(o_.hair);
    s_.Fill("M127 62 Q127 38 150 38 Q173 38 173 62 Q173 84 150 98 Q127 84 127 62 Z", kSkinShade, 2.5f);
    Eyes("M131 68 Q138 59 147 67 Q140 74 131 68 Z", 67, 3.6f);
    s_.LineBoth("M132 57 Q138 53 146 56", 0x2a1512, 2);
    // The cheeks fade out at their rims and have no outline, so they blend with the skin. They
    // come before the hair, which may cover them.
    for (float x : {133.f, 167.f}) s_.Dot({x, 77}, 5, {{0xe0604a, 0.45f}, {0xe0604a, 0}, Shade::Glow}, 0);
    s_.Line("M146 84 Q150 87 154 84", 0xc0302f, 3.4f);
    s_.Dot({150, 49}, 2.4f, 0xd8321f, 0);
    s_.Fill(
        "M121 78 C113 44 124 23 150 22 C176 23 187 44 179 78 C174 70 172 58 168 50 C158 52 152 46 150 40 "
        "C148 46 142 52 132 50 C128 58 "
        "126 70 121 78 Z",
        hair, 2.5f);
    s_.Line("M128 42 Q136 29 152 28", o_.hair.Mix(0xc8b0c0, 0.5f).Fade(0.8f), 2.5f);
  }

  void Crown() const {
    const Shade hair = Cloth(o_.hair), gold{0xfff1b4, 0xf0c04a, 0.5f, 0xa8651c};
    if (woman_) {  // two loops of hair and pins with beads
      s_.FillBoth("M150 28 C128 30 108 18 112 -4 C116 -18 138 -18 150 6 Z", hair, 2.5f);
      s_.FillBoth("M140 14 C132 16 124 10 125 2 C128 -4 138 2 142 10 Z", Ink(0x3a2028, 0.9f), 1.5f);
      s_.Fill("M150 31 L136 20 L141 6 L150 -8 L159 6 L164 20 Z", gold, 2);
      s_.Dot({150, 14}, 4, {0xd8f4ff, 0x3fb0ff, Shade::Out}, 1.5f);
      s_.Line("M106 24 L194 24", kInk, 6);
      s_.Line("M106 24 L194 24", kGold, 3);
      s_.LineBoth("M109 26 L109 50", kGold, 1.6f);
      // Three beads hang on each side. The test y > 50 picks the lowest, at 53, which is larger
      // and pink.
      for (float x : {109.f, 191.f})
        for (float y : {34.f, 43.f, 53.f})
          s_.Dot({x, y}, y > 50 ? 3.6f : 2.2f, y > 50 ? 0xff8a9a : 0xfff6e0, 1);
      return;
    }
    // The man's knot of hair comes first, then the crown in front of it, then the pin through
    // both.
    s_.Dot({150, 8}, 13, hair, 2.5f);
    s_.Fill("M136 23 Q150 29 164 23 L168 8 C160 12 157 8 157 3 Q150 -10 143 3 C143 8 140 12 132 8 Z", gold,
            2.2f);
    s_.Line("M118 15 L182 15", kInk, 6);
    s_.Line("M118 15 L182 15", kGold, 3);
    s_.Dot({150, 15}, 4.5f, {0xff9a7a, 0xe3220f, Shade::Out}, 1.5f);
  }

  void Blossoms() const {
    const Shade hair = Cloth(o_.hair);
    s_.Fill(
        "M150 30 C128 30 112 18 118 0 C124 -16 150 -12 156 2 C164 -18 196 -14 196 8 C196 24 174 32 150 30 Z",
        hair, 2.5f);
    s_.Line("M128 6 C138 -2 146 4 150 14 M166 10 C174 0 184 2 188 10", o_.hair.Mix(0xc8b0c0, 0.5f).Fade(0.8f),
            2);
    s_.Line("M126 44 Q150 36 174 44", o_.metal, 2.4f);
    const Ink petal = o_.metal.Mix(0xff8ab0, 0.5f);
    // Each entry is x, y and size. Size scales the petals and their distance alike: at 1.2 they
    // have a radius of 6 and lie 7.8 from the middle.
    for (auto [x, y, size] : {std::array{122.f, 32.f, 1.f}, {181.f, 26.f, 1.2f}, {166.f, 36.f, 0.8f}}) {
      for (int i = 0; i < 5; ++i) {
        // Five steps of 0.4 pi, 72 degrees, make a full turn. As y grows downwards, minus half pi
        // puts the first petal on top.
        const float angle = float(i) * kPi * 0.4f - kPi / 2;
        s_.Dot({x + 6.5f * size * std::cos(angle), y + 6.5f * size * std::sin(angle)}, 5 * size,
               {petal.Mix(0xffffff, 0.6f), petal, Shade::Out}, 1.4f);
      }
      s_.Dot({x, y}, 3.2f * size, 0xffd84a, 0.8f);
    }
    s_.Line("M186 34 C192 46 188 58 192 72", o_.metal, 2);
    s_.Dot({192, 75}, 3.6f, 0xff9ab8, 1);
  }

  void BambooHat() const {
    const Shade straw{0xfff0c0, 0xdcb468, 0.45f, 0x7a5424, Shade::Aslant};
    // The veil comes before the straw, so its upper end is hidden under the brim. Its inks are
    // mostly clear, and the hair stays visible through it.
    if (woman_)  // a veil hangs from the brim
      s_.FillBoth("M72 42 C76 90 70 120 80 152 C92 146 100 150 112 140 C112 100 112 70 110 50 Z",
                  {{0xffffff, 0.55f}, {0xe4f0ff, 0.3f}, 0.5f, {0xc0dcff, 0.12f}, Shade::Aslant}, 1);
    s_.Fill("M66 40 C96 24 128 6 150 -14 C172 6 204 24 234 40 C206 56 94 56 66 40 Z", straw, 3);
    // Both ribs start at the tip and are mirrored, which makes four. The red dot below hides the
    // point where they meet.
    for (const char* rib : {"M150 -14 C140 10 120 34 96 48", "M150 -14 C147 12 140 36 130 52"})
      s_.LineBoth(rib, Ink(0x8a6430, 0.7f), 1.6f);
    s_.Line("M70 41 C98 56 202 56 230 41", o_.cloth.Mix(0x000000, 0.1f), 4);
    s_.Dot({150, -13}, 5, {0xff9a7a, 0xc4301f, Shade::Out});
    s_.LineBoth("M80 46 L80 74", 0xc4301f, 2.4f);
    s_.LineBoth("M76 76 L84 76 M80 74 L80 92", 0xc4301f, 3.4f);
  }

  void Knot() const {
    s_.Dot({150, 10}, 15, Cloth(o_.hair), 2.5f);
    s_.Line("M140 21 Q150 25 160 21", o_.cloth, 5);
    s_.Line("M124 14 L176 9", kInk, 6);
    s_.Line("M124 14 L176 9", 0xc08a4a, 3);
  }

  void TallCap() const {
    s_.Fill(
        "M124 36 C120 14 120 -4 116 -22 C136 -32 164 -32 184 -22 C180 -4 180 14 176 36 C160 44 140 44 124 36 "
        "Z",
        Cloth(o_.cloth.Mix(0x14101c, 0.6f)), 3);
    s_.Line("M124 32 C140 40 160 40 176 32", kGold, 4);
    s_.Line("M118 -19 C138 -28 162 -28 182 -19", kGold, 2.4f);
    s_.LineBoth("M178 24 L214 20", kInk, 7);
    s_.LineBoth("M178 24 L214 20", kGold, 3.4f);
    s_.Fill("M150 -6 L158 8 L150 24 L142 8 Z", {0xe8fff2, 0x6fe0b4, 0.5f, 0x1f6a4a, Shade::Aslant}, 2);
  }

  // A reference, so the sketch must outlive the Hero. DrawHero and DrawTownsman keep to this by
  // using the Hero within one statement.
  const Sketch& s_;
  const Outfit o_;
  const Craft craft_;
  // The constructors set just the flags that can be true for them; the others rest on the defaults
  // here.
  const bool woman_, is_townsfolk_ = false, is_companion_ = false;
};

}  // namespace

// --- how shapes are drawn ---

Brush& Sketch::Trace(const char* path, bool mirrored) const {
  // A mirrored box starts at the right edge and has a negative width: x = 10 and width 100 become
  // 110 and -100, so the path's left end lands on the right. The brush is returned with the path
  // in place for filling or drawing.
  Rect box = box_;
  if (mirrored) box.x += box.width, box.width = -box.width;
  return brush.Path(path, kHeroView, box);
}

// The outline follows the path that was just filled, so nothing may start a new one in between. A
// `line` of 0 leaves it out.
void Sketch::Fill(const char* path, const Shade& shade, float line) const {
  Trace(path).Fill(shade);
  if (line > 0) brush.Draw(kInk, line * unit);
}

// The mirrored side is finished second, filling and outline, so where the two meet it lies on top.
void Sketch::FillBoth(const char* path, const Shade& shade, float line) const {
  for (bool mirrored : {false, true}) {
    Trace(path, mirrored).Fill(shade);
    if (line > 0) brush.Draw(kInk, line * unit);
  }
}

void Sketch::Line(const char* path, const Ink& ink, float width) const {
  Trace(path).Draw(ink, width * unit);
}

void Sketch::LineBoth(const char* path, const Ink& ink, float width) const {
  for (bool mirrored : {false, true}) Trace(path, mirrored).Draw(ink, width * unit);
}

// Takes its centre, radius and line in points of the view, as the paths do, and converts them
// here.
void Sketch::Dot(Point at, float radius, const Shade& shade, float line) const {
  const Point c = At(at);
  const float r = radius * unit;
  brush.Oval(c, r).Fill(shade);
  if (line > 0) brush.Draw(kInk, line * unit);
}

void DrawHero(const Sketch& sketch, int body) { Hero(sketch, body).Paint(); }

void DrawTownsman(const Sketch& sketch, int id) {
  // The third outfit is the woman's. Outfit and sex both follow the id modulo 3, so ids 2 and 5
  // give her; another length of this table would break the match.
  static const Outfit kTown[] = {{0xc9a86a, 0x3a5c3e, 0x4f7a52},
                                 {0x9a7a4a, 0x6b5030, 0x8a6a44, 0xc8c2b8},
                                 {0xe2b65a, 0x7a4a54, 0x96606a}};
  Hero(sketch, kTown[size_t(id) % std::size(kTown)], id % 3 == 2).Paint();
}

// Needs no Hero, just the craft. The places fit the sleeves in Armour and Robe, so hands and
// sleeves have to be moved together.
void DrawHeroHand(const Sketch& s, Craft craft) {
  switch (craft) {
    case Craft::Sword:
      s.Fill("M138 212 Q150 206 160 212 L161 222 Q150 228 138 222 Z", kSkinShade, 2.2f);
      s.Fill("M140 224 Q150 220 162 224 L161 234 Q150 239 140 234 Z", kSkinShade, 2.2f);
      break;
    case Craft::Staff:  // at the left of the picture
      s.Fill("M40 178 Q50 170 60 178 L61 194 Q50 202 40 194 Z", kSkinShade, 2.2f);
      s.Line("M42 184 L58 184 M42 190 L58 190", 0xb67a56, 1.4f);
      break;
    case Craft::Fan:
      s.Fill("M242 178 Q252 170 261 178 L262 192 Q252 200 242 193 Z", kSkinShade, 2.2f);
      s.Line("M244 184 L259 184", 0xb67a56, 1.4f);
  }
}

// --- what bodies wear ---

// The number that tells the clothes. Riders and heroes who show a skill have it in the digits before their
// pose (kPoseFactor).
static int ClothesOf(int body) { return body < kPoseFactor ? body : body / kPoseFactor * kLooks; }

// The bodies of all men and all women where roles have few pictures (res_path.cpp). They hold a staff.
static bool IsPlain(int body) { return body == 10007 || body == 10008; }

// Bodies come in pairs, a man's and a woman's, by class. Those below 8 have the numbers of weapons, and those of skills and riders numbers
// of their own.
Craft CraftOf(int body) {
  body %= kPoseFactor;
  // The number less one, modulo 3: 1, 2 and 3 give the three crafts and 4 the first again. max
  // lets 0 count as 1 instead of giving a negative craft.
  if (body < 8) return Craft(std::max(body - 1, 0) % 3);
  if (IsPlain(body)) return Craft::Staff;
  // The tens digit counts from 1, so 90020 gives craft 1.
  if (body >= 90010 && body < 90040) return Craft(body / 10 % 10 - 1);
  // The last digit counts in pairs: 0 and 1 give craft 0, 2 and 3 craft 1, and from 4 on craft 2,
  // where min stops it.
  if (body >= 90040) return Craft(std::min(body % 10 / 2, 2));  // a rider
  // Bodies 8 and 9 give craft 0, 10 and 11 craft 1, 12 and 13 craft 2. A look has 24 bodies, or 12
  // pairs, which 3 divides, so body 32 has the craft of body 8.
  return Craft((body / 2 + 2) % 3);
}

// Odd numbers are women, but the two plain bodies are the other way round: 10008 is the woman.
bool IsWoman(int body) { return IsPlain(body) ? body % 2 == 0 : body % 2 == 1; }

bool IsSpirit(int body) { return body >= kSpirit && body < kSpiritsEnd; }

// Bodies below 24 and those whose number of clothes is 90000 or more have none and take the
// colours of their class in OutfitOf.
bool HasClothes(int body) { return ClothesOf(body) >= kLooks && ClothesOf(body) < 90000; }

Outfit OutfitOf(int body) {
  static const Outfit kClasses[] = {
      {0xa8642a, 0x7a2018, 0xdcc5a0}, {0xe2b65a, 0x2f6f9e, 0xe9f2f4}, {0xd9b0f0, 0x7a4a9a, 0xefe4d2}};
  static const Outfit kSpirits[] = {
      {0xff9a3c, 0x4a1c1c, 0xffb070, 0xd84a1e}, {0x6a8ab8, 0x1f3f6e, 0xd8e6f4, 0x3f86d0},
      {0x8fb06a, 0x2f6a3a, 0xeef4d8, 0x5a9a3c}, {0xf0c04a, 0x8a5a1a, 0xfff0c8, 0xf0d488},
      {0xa8dce0, 0x2f8494, 0xf0fcff, 0xdfe8f2}, {0x6a5a8a, 0x2a1e44, 0xc8b8dc},
      {0xffb040, 0xc84818, 0xffe6c0, 0x5a1e10}, {0xc8c4e4, 0x4a4a8a, 0xf0f0fa, 0xe4e4f4},
      {0xdfe8f4, 0x74b0de, 0xffffff, 0xd8e2ee}, {0xffe6a8, 0xb8862e, 0xffffff, 0xf4ecd8}};
  static const Outfit kClothes[] = {{0x8fc0a4, 0x2f7a5c, 0xf0f4e8}, {0xd9a24a, 0xb02a1e, 0xf6dcc0},
                                    {0x9cc4dc, 0x2f6aa4, 0xeef6fb}, {0xb89ad8, 0x4a2a86, 0xe8def4},
                                    {0xf0b83a, 0x9a3a18, 0xfff0c8}, {0x5a5666, 0x2c2a34, 0xc8b8a0},
                                    {0xf4b0c4, 0xb84a78, 0xfff0f4}};
  // The order of the tests matters: companions also pass HasClothes, so they must be picked out
  // before the ordinary clothes.
  if (!HasClothes(body)) return kClasses[int(CraftOf(body))];
  if (IsSpirit(body))
    return kSpirits[size_t(std::min((body - kSpirit) / 20 * 3 + (body - kSpirit) % 20 / 2, 9))];
  // Bodies of one look share an outfit, and the seven repeat: bodies 24 to 47 get index 3, those
  // from 120 on index 0.
  return kClothes[size_t(ClothesOf(body) / kLooks + 2) % std::size(kClothes)];
}

}  // namespace Painters
