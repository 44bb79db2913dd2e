// Paints pets, mounts and spirits for the stages of windows.
#include "engine/art/hero.h"

namespace Painters {

namespace {

// The table is shared: DrawPet picks from it by id, DrawSpirit by id / 2 + 3 for evil spirits.
// Both take the index modulo the table's length, so adding or removing an entry recolours most
// pets and evil spirits, not just the last ones.
const Ink kLights[] = {0x8fd4ff, 0xff8a3a, 0xa8ecff, 0xc890ff, 0xffd04a, 0x7ff0a0};

// The rows of kPelts fill these fields by position, so their order here must match the order
// there. Only masked has a default, and only the second row sets it.
struct Pelt {
  enum Ears : uint8_t { Round, Long, Pointed, Tufts } ears;
  Ink fur, dark, inner, collar;
  bool masked = false;  // dark around the eyes, dark paws
};
// DrawPet finds a row by the id modulo the table's length, but also tests id % 5 directly for the
// bushy tail (row 0) and the bright eyes (row 4). With a sixth row those two tests would no longer
// point at the same pelts.
const Pelt kPelts[] = {{Pelt::Pointed, 0xe8843a, 0x5a2a1a, 0xffe6c8, 0x2f7fd0},
                       {Pelt::Round, 0xf8f2e6, 0x2c2630, 0x4a3a44, 0xd83a2a, true},
                       {Pelt::Long, 0xfdf6f4, 0xe8b8bc, 0xffb0b8, 0x3a8ad8},
                       {Pelt::Tufts, 0x8fc8ec, 0x3a6aa4, 0xe8f8ff, 0xf0b83a},
                       {Pelt::Pointed, 0x3c3648, 0x1c1824, 0x8a6a9a, 0xf0b83a}};

}  // namespace

// A sitting pet, seen from the front.
void DrawPet(const Sketch& s, int id) {
  // The id becomes unsigned before the modulo, so even a negative one yields an index within the
  // table. Pet 7, for example, gets row 2, the long ears, and with 7 % 6 = 1 the orange light.
  const Pelt& pelt = kPelts[size_t(id) % std::size(kPelts)];
  const Shade fur = Silk(pelt.fur), dark = Silk(pelt.dark);
  const bool winged = pelt.ears == Pelt::Tufts, bushy = id % 5 == 0;
  const Ink light = kLights[size_t(id) % std::size(kLights)];
  // Shapes cover what was painted before them, so the pet is built from back to front: glow, wings
  // or tail, body, paws, ears, head, face and at last the collar.
  s.Dot({150, 290}, 170, {light.Fade(0.35f), light.Fade(0), Shade::Glow}, 0);
  if (winged)
    s.FillBoth(
        "M186 320 C222 270 264 246 300 254 C290 270 296 278 306 286 C288 290 286 302 292 314 C272 314 266 "
        "326 264 342 C240 350 210 "
        "350 190 344 Z",
        Silk(0xffffff));
  else if (bushy) {
    s.Fill(
        "M196 404 C258 412 290 360 268 306 C260 284 240 272 232 252 C218 292 238 318 226 348 C216 372 196 "
        "380 190 384 Z",
        fur, 3);
    s.Fill("M268 306 C260 284 240 272 232 252 C224 276 228 292 231 306 C244 300 254 316 262 322 Z",
           Silk(pelt.inner), 2);
  } else if (pelt.ears == Pelt::Pointed) {
    // The same curve is drawn twice, first 22 wide in ink and then 17 wide in fur, which leaves an
    // outline of 2.5 on either side. The two paths must stay identical.
    s.Line("M200 408 C252 410 262 360 238 332 C226 316 238 296 252 304", kInk, 22);
    s.Line("M200 408 C252 410 262 360 238 332 C226 316 238 296 252 304", pelt.fur.Mix(0xffffff, 0.08f), 17);
  } else {
    // Round and long ears lead here. The dot's centre lies on the right edge of the body painted
    // next, so about half of it remains visible as a stub of a tail.
    s.Dot({222, 398}, 20, fur, 3);
  }
  s.Fill(
      "M150 292 C196 292 224 346 222 388 C220 420 188 430 150 430 C112 430 80 420 78 388 C76 346 104 292 150 "
      "292 Z",
      fur, 3);
  s.Fill(
      "M150 322 C178 322 192 356 190 388 C188 412 170 420 150 420 C130 420 112 412 110 388 C108 356 122 322 "
      "150 322 Z",
      Silk(pelt.masked ? Ink(0xffffff) : pelt.inner), 0);
  // Masked pelts get dark paws and a white belly; the others have paws like their fur and a belly
  // in the inner colour.
  const Shade paw = pelt.masked ? dark : fur;
  s.FillBoth("M102 400 C82 398 70 410 74 422 C80 434 112 434 118 424 C122 412 116 402 102 400 Z", paw, 3);
  s.FillBoth("M122 336 C110 356 112 392 120 408 C128 416 142 414 144 404 C146 384 144 356 138 340 Z", paw, 3);
  s.LineBoth("M127 412 L127 404 M135 412 L135 405", kInk, 2);

  // The ears come before the head, which then hides their lower ends. There is no default, so a
  // new value of Ears would leave the pet without ears until it gets a case here.
  switch (pelt.ears) {
    case Pelt::Round: s.FillBoth("M94 216 C72 214 64 186 80 172 C98 160 120 172 122 188 Z", dark, 3); break;
    case Pelt::Long:
      s.FillBoth("M116 204 C92 170 84 112 100 88 C112 74 130 92 134 124 C138 156 140 180 140 200 Z", fur, 3);
      s.FillBoth("M118 190 C102 160 98 122 106 106 C114 100 122 118 125 140 C128 160 130 176 130 190 Z",
                 Silk(pelt.inner), 0);
      break;
    case Pelt::Pointed:
      s.FillBoth("M84 232 C72 196 70 164 78 142 C104 154 126 174 138 194 Z", fur, 3);
      s.FillBoth("M92 214 C84 192 82 172 86 160 C102 168 116 182 122 194 Z", Silk(pelt.inner), 0);
      break;
    case Pelt::Tufts:
      // Besides its ears this pelt has a crest in the colour of the light, so its look depends on
      // id % 6 as well as on the pelt: pets 3 and 8 share their fur but not their crest.
      s.Fill("M150 204 C134 186 132 160 148 142 C148 158 154 164 162 152 C172 170 166 192 158 204 Z",
             Silk(light), 3);
      s.FillBoth("M112 208 C92 196 80 178 82 158 C100 164 122 176 132 196 Z", dark, 3);
  }
  s.Fill(
      "M150 184 C204 184 234 214 234 252 C234 292 196 314 150 314 C104 314 66 292 66 252 C66 214 96 184 150 "
      "184 Z",
      fur, 3);
  s.FillBoth("M74 268 C62 274 56 282 54 290 C66 290 76 290 84 292 Z", fur, 2.4f);
  // The patches or the pale muzzle go on after the head and before the eyes. A masked pelt has no
  // muzzle, only the patches.
  if (pelt.masked)
    s.FillBoth("M96 232 C112 220 134 230 132 252 C130 272 104 282 92 268 C84 256 86 240 96 232 Z", dark, 0);
  else
    s.Fill(
        "M150 256 C180 256 196 272 192 290 C184 306 168 310 150 310 C132 310 116 306 108 290 C104 272 120 "
        "256 150 256 Z",
        Silk(pelt.inner.Mix(0xffffff, 0.4f)), 0);
  // The fur of the last row, 0x3c3648, is almost as dark as the usual iris, 0x3a2a30, so that row
  // gets a bright one.
  const Ink iris = id % 5 == 4 ? Ink(0xf0b020) : Ink(0x3a2a30);
  // The eyes sit 38 to either side of the middle at 150. They are painted in a loop instead of
  // being mirrored because the highlights lie at x - 5 and x + 5 in both eyes, as if lit from one
  // side.
  for (float x : {112.f, 188.f}) {
    s.Dot({x, 252}, 17, pelt.masked ? Ink(0xfff8ee) : Ink(0x1a0f12), 0);
    s.Dot({x, 252}, 14.5f, {iris.Mix(0x000000, 0.5f), iris, 0.5f, iris.Mix(0xffffff, 0.35f)}, 0);
    s.Dot({x, 252}, 8, 0x0c0608, 0);
    s.Dot({x - 5, 245}, 5.4f, 0xffffff, 0);
    s.Dot({x + 5, 258}, 2.6f, Ink(0xffffff, 0.85f), 0);
  }
  for (float x : {90.f, 210.f}) s.Dot({x, 278}, 12, {{0xff7a6a, 0.6f}, {0xff7a6a, 0}, Shade::Glow}, 0);
  if (winged) {
    s.Fill("M136 268 Q150 260 164 268 Q160 286 150 290 Q140 286 136 268 Z",
           {0xffe08a, 0xe89a2a, Shade::Aslant}, 2.4f);
  } else {
    s.Fill("M142 270 Q150 265 158 270 Q156 279 150 280 Q144 279 142 270 Z", 0x2a1418, 0);
    s.Line("M150 280 L150 286 M134 286 Q142 296 150 287 Q158 296 166 286", kInk, 2.6f);
  }
  // The collar runs along the lower edge of the head and covers the place where it meets the body,
  // so it has to follow both. The bell then hangs over the collar.
  s.Line("M98 308 C124 326 176 326 202 308", kInk, 13);
  s.Line("M98 308 C124 326 176 326 202 308", pelt.collar, 8.5f);
  s.Dot({150, 330}, 12, {0xfff1b4, 0xf0c04a, 0.5f, 0xa8651c, Shade::Aslant}, 2.4f);
  s.Line("M141 331 L159 331 M150 333 L150 340", 0x5a3208, 2);
}

const MountLook& MountOf(int mount) {
  // Colours as in the mounts' names.
  static const MountLook kMounts[] = {{0xf2ece2, 0x8fd4ff},
                                      {0x8a4628, 0xff6a2a},
                                      {0x3c5068, 0x9ae6ff},
                                      {0x5a4488, 0xc890ff},
                                      {0x2e2a30, 0xffc83a}};
  // Mounts count from 1: mount 1 gives entry 0, mount 5 entry 4, and mount 6 starts again at entry
  // 0. Zero and negative numbers are raised to entry 0 too. The reference stays valid, as the
  // table is static.
  return kMounts[size_t(std::max(mount - 1, 0)) % std::size(kMounts)];
}

// Seen from its left, with one foot raised. Its shapes use kHeroView, too, but extend far beyond its sides.
void DrawMount(const Sketch& s, int id) {
  const auto [coat, light] = MountOf(id);
  // The far legs use the coat mixed with a dark brown, which sets them apart from the near ones,
  // painted in the plain coat.
  const Shade fur = Silk(coat), far = Silk(coat.Mix(0x180c10, 0.4f)), hoof{0x6a5a50, 0x1c1410, Shade::Aslant};
  const Shade mane{Ink(0xffffff).Mix(light, 0.3f), light, 0.45f, light.Mix(0x200818, 0.5f), Shade::Aslant};
  // Paints one foreleg and one hind leg, shifted sideways by dx. Only the foreleg depends on
  // raised; the hind leg has the same shape in both calls.
  auto legs = [&](float dx, const Shade& shade, bool raised) {
    auto at = [&](const std::vector<Point>& points) {
      std::vector<Point> moved;
      for (Point p : points) moved.push_back(s.At({p.x + dx, p.y}));
      return moved;
    };
    auto leg = [&](const std::vector<Point>& shape, const std::vector<Point>& foot) {
      // The outline is drawn before the fill, which covers its inner half and leaves about 2.5
      // units visible. Since the shape goes straight to the brush, its width has to be multiplied
      // by s.unit here.
      s.brush.Smooth(at(shape)).Draw(kInk, 5 * s.unit).Fill(shade);
      s.brush.Polygon(at(foot)).Draw(kInk, 5 * s.unit).Fill(hoof);
    };
    if (raised)
      leg({{88, 268},
           {70, 300},
           {44, 326},
           {48, 338},
           {72, 372},
           {86, 368},
           {68, 334},
           {98, 312},
           {120, 276}},
          {{70, 370}, {86, 364}, {98, 378}, {80, 390}});
    else
      leg({{92, 268},
           {96, 310},
           {99, 340},
           {100, 380},
           {94, 410},
           {112, 410},
           {113, 380},
           {115, 340},
           {124, 276}},
          {{92, 410}, {112, 410}, {116, 428}, {86, 428}});
    leg({{222, 262},
         {232, 306},
         {254, 334},
         {248, 376},
         {244, 410},
         {260, 410},
         {266, 376},
         {272, 330},
         {276, 290},
         {282, 240}},
        {{242, 410}, {261, 410}, {266, 428}, {236, 428}});
  };
  s.Dot({150, 280}, 200, {light.Fade(0.4f), light.Fade(0), Shade::Glow}, 0);
  s.Fill(
      "M270 206 C318 190 336 236 322 284 C316 320 334 346 352 356 C316 366 290 340 288 300 C288 268 284 246 "
      "266 236 Z",
      mane, 3);
  // The far pair comes first, 20 units further ahead and with its foreleg raised. The near pair
  // follows, and the trunk after that hides the upper ends of the legs.
  legs(-20, far, true);
  legs(0, fur, false);
  // One closed outline of head and trunk: from the muzzle at x = -22 up over the head, along the
  // back to the rump at x = 288, and back beneath the belly and throat. Mane and harness are
  // placed by these points, so they must move along with them.
  s.brush.Smooth({s.At({-22, 184}), s.At({-30, 168}), s.At({-14, 146}), s.At({4, 116}),   s.At({30, 96}),
                  s.At({62, 108}),  s.At({94, 150}),  s.At({126, 192}), s.At({176, 206}), s.At({232, 194}),
                  s.At({276, 208}), s.At({288, 246}), s.At({268, 284}), s.At({226, 286}), s.At({170, 296}),
                  s.At({118, 292}), s.At({84, 270}),  s.At({68, 230}),  s.At({52, 186}),  s.At({38, 168}),
                  s.At({14, 178}),  s.At({-6, 192})});
  s.brush.Draw(kInk, 6 * s.unit).Fill(fur);
  s.Fill("M34 100 C28 80 32 64 42 54 C52 68 54 86 50 102 Z", fur, 3);
  s.Fill(
      "M40 92 C60 66 96 70 112 92 C104 92 100 96 100 102 C124 104 142 124 146 150 C136 144 130 146 128 152 "
      "C146 164 156 182 154 204 "
      "C130 196 116 178 104 162 C90 140 74 116 40 92 Z",
      mane, 3);
  s.Fill("M36 92 C18 96 6 112 4 132 C16 124 30 118 40 106 Z", mane, 2.4f);
  s.Dot({16, 134}, 5.6f, 0x140a0a, 0);
  s.Dot({14, 132}, 2, 0xffffff, 0);
  s.Dot({-20, 172}, 2.4f, kInk, 0);
  s.Line("M-22 184 C-14 182 -8 180 -4 176", kInk, 2.4f);
  // Bridle, saddle and cloth.
  const Ink gold = 0xf0c872;
  // Each strap gets its dark edge and its red at once, before the next strap begins, so where two
  // cross the later one lies on top with its edge intact.
  for (const char* strap : {"M-6 146 C2 160 8 172 8 180", "M34 104 C36 126 34 150 34 168",
                            "M4 158 C16 154 26 150 34 146", "M8 172 C50 204 90 214 150 208"})
    s.Line(strap, kInk, 6.4f), s.Line(strap, 0x8e2318, 3.8f);
  s.Dot({34, 146}, 4.6f, gold, 1.6f);
  // The cloth goes on first, then its trimming, and then the saddle, which hides the cloth's upper
  // edge.
  s.Fill(
      "M132 198 C160 210 204 208 228 196 C236 226 234 256 224 282 C196 292 160 292 138 280 C130 254 128 224 "
      "132 198 Z",
      {0xc8402c, 0x8e2318, 0.5f, 0x4a100c, Shade::Aslant}, 3);
  s.Line("M140 214 C164 222 202 220 222 210 M143 272 C164 282 196 282 219 274", gold, 2.6f);
  s.Fill("M180 228 L192 246 L180 264 L168 246 Z", kBrass, 2);
  s.Fill(
      "M136 202 C134 180 146 172 154 186 C172 196 192 194 206 182 C220 168 232 178 228 200 C200 216 162 216 "
      "136 202 Z",
      {0xa8683a, 0x6a3a1e, 0.5f, 0x2e160c, Shade::Aslant}, 3);
  // These points follow the chest strap, and the small pendants in the loop below hang 8 units
  // under points close to its curve. If the curve changes, they have to change too.
  s.Line("M72 236 C96 256 116 262 136 260", kInk, 7), s.Line("M72 236 C96 256 116 262 136 260", gold, 4);
  for (Point at : {Point{84, 248}, {104, 259}, {124, 262}})
    s.Dot({at.x, at.y + 8}, 5, {0xff9a7a, 0xd0301c, Shade::Out}, 1.6f);
  // Clouds or flames under its feet.
  for (float x : {100.f, 250.f})
    for (float side : {-1.f, 1.f})
      s.Dot({x + side * 16, 426}, 17, {Ink(0xffffff).Mix(light, 0.4f).Fade(0.8f), light.Fade(0), Shade::Glow},
            0);
}

// Shared by the mask and by the face of a holy spirit. It must be called after the face is filled,
// which would otherwise cover the eyes. The glow lies over the eyes, 16 to either side of the
// middle.
static void DrawGlowingEyes(const Sketch& s, Ink light) {
  s.FillBoth("M122 68 C130 60 142 66 146 76 C136 82 126 80 122 68 Z", {0xffffff, light, Shade::Out}, 2);
  for (float x : {134.f, 166.f}) s.Dot({x, 72}, 16, {light.Fade(0.8f), light.Fade(0), Shade::Glow}, 0);
}

// Flame and horns are painted before the iron, which covers their roots; brows, eyes, nose and
// fangs follow on top of it. The flame reaches up to y = -34, above the top of the view.
void DrawMask(const Sketch& s, Ink light, const Shade& iron) {
  const Ink deep = light.Mix(0xc02808, 0.55f);
  s.Fill(
      "M150 32 C124 20 126 -8 146 -34 C146 -18 156 -12 158 0 C164 -4 166 -12 164 -20 C180 0 176 24 150 32 Z",
      {0xffffff, light, 0.5f, deep, Shade::Aslant}, 2.4f);
  s.FillBoth("M126 58 C100 50 90 26 98 -6 C108 18 124 30 140 36 Z", Silk(0xe8d8b0), 3);
  s.Fill(
      "M112 66 C110 36 130 24 150 24 C170 24 190 36 188 66 L182 88 L168 96 L162 120 L150 108 L138 120 L132 "
      "96 L118 88 Z",
      iron, 3);
  s.Line("M150 28 L150 62", light.Fade(0.8f), 2.6f);
  s.LineBoth("M114 70 C116 54 134 50 148 68", kInk, 6);  // its brows
  s.LineBoth("M114 70 C116 54 134 50 148 68", light, 3);
  DrawGlowingEyes(s, light);
  s.Fill("M143 84 L157 84 L150 94 Z", 0x0c0608, 0);
  s.FillBoth("M134 96 L145 99 L139 114 Z", 0xf6ead0, 1.6f);
}

// A spirit without feet: horned and burning, or winged and bright.
void DrawSpirit(const Sketch& s, int id) {
  // Only the hundreds count: 105 / 100 = 1 is evil, 210 / 100 = 2 is holy. An id below 100 gives 0
  // and is holy as well.
  const bool holy = id / 100 % 2 == 0;  // 100: evil, 200: holy
  // Holy spirits share one golden light. Evil ones change theirs with every second id: 102 and 103
  // both give 51 + 3 = 54, which is entry 0, while 104 gives entry 1.
  const Ink light = holy ? Ink(0xffd86a) : Ink(kLights[size_t(id / 2 + 3) % std::size(kLights)]),
            body = holy ? Ink(0xf0e6d0) : Ink(0x4a3a66);
  const Shade robe = Silk(body), dark = Silk(body.Mix(holy ? 0xb88a3a : 0x100818, 0.55f)),
              metal = Silk(holy ? 0xf0c04a : 0x7a7488);
  // The wings come before the glow and the body, so both lie over them.
  if (holy) DrawHeroWings(s, 1);
  s.Dot({150, 220}, 190, {light.Fade(0.5f), light.Fade(0), Shade::Glow}, 0);
  if (holy) {
    s.Dot({150, 74}, 62, {{0xffffff, 0}, light.Fade(0.2f), 0.7f, light.Fade(0.7f), Shade::Glow}, 0);
    s.brush.Oval(s.At({150, 74}), 58 * s.unit).Draw(0x8a5a14, 6 * s.unit).Draw(0xffe08a, 3.6f * s.unit);
  }
  // The last colour of the robe is mostly transparent, so its lower end dissolves into the glow
  // instead of standing on feet.
  s.Fill(
      "M104 190 C84 250 72 300 92 340 C104 362 96 384 76 396 C112 402 132 386 136 362 C146 386 176 404 206 "
      "424 C196 396 214 376 218 340 "
      "C226 300 214 250 196 190 Z",
      {body, body.Mix(light, 0.45f), 0.55f, light.Fade(0.25f)}, 2);
  s.LineBoth("M130 230 C122 280 118 320 128 350", light.Mix(0xffffff, 0.4f).Fade(0.7f), 2.6f);
  // Long arms with claws, or open hands.
  s.FillBoth(
      "M108 128 C70 140 44 180 40 226 C38 250 46 262 58 264 C70 262 72 246 76 230 C84 202 100 184 118 176 Z",
      robe, 3);
  s.FillBoth("M40 222 C34 244 40 262 56 266 C72 262 76 246 78 228 Z", metal, 2.6f);
  if (holy)
    s.FillBoth("M46 262 C42 276 50 286 58 284 C66 282 70 272 68 262 Z", 0xffe6cc, 2.4f);
  else
    for (float x : {44.f, 55.f, 66.f})
      for (bool mirrored : {false, true}) {
        // The claws of the other hand are mirrored by hand, 300 - x, and their lean changes sign
        // too. The claw at 44 has its tip at 41, its twin at 256 has it at 259, so both point
        // outwards.
        const float at = mirrored ? 300 - x : x, lean = mirrored ? 3.f : -3.f;
        s.brush.Polygon({s.At({at - 5, 262}), s.At({at + 5, 262}), s.At({at + lean, 290})})
            .Draw(kInk, 3 * s.unit)
            .Fill(0xf6ead0);
      }
  for (float side : {-1.f, 1.f})
    s.Dot({150 + side * 96, 300}, 26,
          {{0xffffff, 0.95f}, light.Fade(0.7f), 0.35f, light.Fade(0), Shade::Glow}, 0);
  s.Fill("M104 126 Q150 104 196 126 L190 180 Q176 210 150 226 Q124 210 110 180 Z", dark, 3);
  s.LineBoth("M112 136 Q124 176 148 206", holy ? Ink(0xb8862e) : light, 3);
  s.Fill("M150 150 L166 170 L150 194 L134 170 Z",
         {0xffffff, light, 0.45f, light.Mix(0x180820, 0.5f), Shade::Aslant}, 2.6f);
  s.FillBoth("M130 108 C104 92 72 96 50 120 C60 122 62 130 58 142 C84 146 112 142 128 130 Z", metal, 3);
  if (!holy) s.FillBoth("M76 106 C64 92 60 76 64 60 C76 74 90 84 98 98 Z", 0xf0e2c0, 2.6f);
  // An evil spirit ends here, with a mask in place of a face and the dark shade of its robe as the
  // iron. What follows is the face of a holy one.
  if (!holy) return DrawMask(s, light, dark);
  s.Fill(
      "M114 74 C108 36 128 20 150 18 C172 20 192 36 186 74 C184 100 166 116 150 122 C134 116 116 100 114 74 "
      "Z",
      Silk(0xfff4e0), 3);
  DrawGlowingEyes(s, light);
  s.Fill("M150 22 L158 38 L150 54 L142 38 Z", kBrass, 2);
  s.Line("M143 98 Q150 102 157 98", 0xa85a3a, 2.6f);
}

}  // namespace Painters
