// Heads of roles and monsters in a round, and the small faces of the chat.
#include "engine/art/chance.h"
#include "engine/art/painters.h"

namespace Painters {

namespace {

constexpr Ink kLine = 0x2b1a0c;
constexpr Size kView{100, 100};

// "head/role_head/small_2_1" tells the profession and the sex.
uint32_t SeedOfRole(const std::string& name) {
  constexpr uint32_t kOfProf[] = {0, 5, 1, 4};  // the colours in which they stand in the scene
  const size_t end = name.size();
  const bool tells = name.starts_with("head/") && name[end - 2] == '_' && name[end - 4] == '_';
  return tells ? kOfProf[name[end - 3] & 3] + (name[end - 1] == '1') * 160 : HashOf(name);
}

void PaintRoleHead(Brush& brush, const Rect& box, uint32_t seed) {
  const Ink robes[] = {0xb08a4a, 0x3c6a86, 0x7a2f26, 0x5a7a4a, 0x6a4a80},
            hairs[] = {0x241712, 0x1a1a24, 0x4a2c1a, 0x8a8078};
  const Ink robe = robes[seed % 5], hair = hairs[seed / 8 % 4], skin = seed & 64 ? 0xe8c39a : 0xf2d2b0;
  const float line = box.width / 45;
  const bool woman = seed & 128;
  if (woman)
    brush.Path("M22 46 Q18 14 50 12 Q82 14 78 46 L84 96 L66 92 L34 92 L16 96 Z", kView, box)
        .Draw(kLine, line)
        .Fill({hair.Mix(0xffffff, 0.12f), hair});
  brush.Path("M6 104 Q10 78 38 74 L62 74 Q90 78 94 104 Z", kView, box)
      .Draw(kLine, line)
      .Fill({robe.Mix(0xffffff, 0.15f), robe.Mix(0x000000, 0.3f)});
  brush.Path("M40 72 L50 90 L60 72 Z", kView, box).Fill(Ink(0xf4ead0));
  brush.Path("M42 62 L58 62 L58 75 Q50 81 42 75 Z", kView, box).Fill(skin.Mix(0x8a4a20, 0.25f));
  brush.Path("M27 44 Q27 22 50 22 Q73 22 73 44 Q73 60 61 68 Q50 75 39 68 Q27 60 27 44 Z", kView, box)
      .Draw(kLine, line);
  brush.Fill({skin.Mix(0xffffff, 0.2f), skin.Mix(0xb06a3a, 0.15f)});
  brush.Path("M34 49 Q39 45 45 49 Q39 52 34 49 Z M55 49 Q61 45 66 49 Q61 52 55 49 Z", kView, box)
      .Fill(0x1c0f08);
  brush.Path("M32 43 Q39 39 46 43 M54 43 Q61 39 68 43", kView, box).Draw(hair, line * 1.3f);
  brush.Path("M45 63 Q50 66 55 63", kView, box).Draw(woman ? 0xc0504a : 0x8a4a34, line * 1.2f);
  brush.Path("M23 50 Q18 12 50 11 Q82 12 77 50 Q74 36 62 30 Q52 38 38 32 Q26 36 23 50 Z", kView, box)
      .Draw(kLine, line);
  brush.Fill({hair.Mix(0xffffff, 0.16f), hair});
  if (woman)
    brush.Path("M70 22 Q76 14 80 22 Q88 24 82 30 Q80 38 74 32 Q66 30 70 22 Z", kView, box)
        .Draw(kLine, line / 2)
        .Fill({0xffd0d8, 0xd04a5a});
  else
    brush.Path("M42 12 L50 -2 L58 12 Z", kView, box).Draw(kLine, line).Fill({0xfff0b0, 0xd99a2a});
}

void PaintMonsterHead(Brush& brush, const Rect& box, uint32_t seed) {
  const Ink skins[] = {0x8a3a2a, 0x5a6a3a, 0x5a4478, 0x44606e, 0x8a6a3a},
            eyes[] = {0xffd23a, 0xff5a2a, 0x8affd0, 0xe08aff};
  const Ink skin = skins[seed % 5], eye = eyes[seed / 8 % 4];
  const float line = box.width / 45;
  brush.Path("M8 104 Q12 74 36 70 L64 70 Q88 74 92 104 Z", kView, box)
      .Draw(kLine, line)
      .Fill({skin.Mix(0x000000, 0.35f), skin.Mix(0x000000, 0.65f)});
  const char* horns = seed & 64 ? "M30 30 Q10 22 8 0 Q22 12 42 20 Z M70 30 Q90 22 92 0 Q78 12 58 20 Z"
                                : "M28 34 L14 8 L44 20 Z M72 34 L86 8 L56 20 Z";
  brush.Path(horns, kView, box).Draw(kLine, line).Fill({0xf0e2c0, 0x8a7048});
  brush.Path("M22 42 Q22 18 50 18 Q78 18 78 42 Q80 58 66 70 L58 84 L42 84 L34 70 Q20 58 22 42 Z", kView, box)
      .Draw(kLine, line);
  brush.Fill({skin.Mix(0xffffff, 0.18f), skin.Mix(0x000000, 0.25f)});
  brush.Path("M29 44 L46 52 Q38 58 31 52 Z M71 44 L54 52 Q62 58 69 52 Z", kView, box)
      .Drop(eye.Fade(0.7f), 5)
      .Fill(eye);
  brush.Path("M36 70 L64 70 L58 80 L42 80 Z", kView, box).Fill(0x1a0806);
  brush.Path("M39 70 L43 79 L46 70 Z M54 70 L57 79 L61 70 Z", kView, box).Fill(0xfff4e0);
}

}  // namespace

Image PaintHead(const Order& order) {
  const uint32_t seed = order.kind == Monster ? HashOf(order.name) : SeedOfRole(order.name);
  Brush brush = order.Begin();
  const float side = std::min(order.size.width, order.size.height);
  const Rect box{(order.size.width - side) / 2, (order.size.height - side) / 2, side, side};
  const Rect inner{box.x + side * 0.1f, box.y + side * 0.12f, side * 0.8f, side * 0.84f};
  brush.Oval(box)
      .Fill(order.kind == Monster ? Shade(0x5a2a20, 0x1c0c08, Shade::Out)
                                  : Shade(0x4a5a50, 0x16201c, Shade::Out))
      .Within();
  order.kind == Monster ? PaintMonsterHead(brush, inner, seed) : PaintRoleHead(brush, inner, seed);
  brush.Leave().Oval(box).Border(0xe0b463, std::max(1.f, side / 36)).Sink({0x000000, 0.5f}, side / 10);
  return brush.Take();
}

// Eyes and mouth by number, 5 times 8.
Image PaintFace(const Order& order) {
  static const char* const kEyes[] = {
      "M32 34 L32 46 M68 34 L68 46", "M26 42 Q32 32 38 42 M62 42 Q68 32 74 42",
      "M26 36 L38 42 L26 48 M74 36 L62 42 L74 48", "M26 34 L38 40 M74 34 L62 40 M32 44 L32 47 M68 44 L68 47",
      "M26 42 L38 42 M62 42 L74 42"};
  static const char* const kMouths[] = {"M34 62 Q50 78 66 62",
                                        "M36 70 Q50 58 64 70",
                                        "M38 66 L62 66",
                                        "M32 60 Q50 88 68 60 Z",
                                        "M44 64 Q50 56 56 64 Q50 76 44 64 Z",
                                        "M34 64 Q42 58 50 64 Q58 70 66 64",
                                        "M36 62 Q50 72 64 62 M50 67 Q50 80 58 78 Q62 74 60 64",
                                        "M40 68 Q54 66 62 58"};
  const std::string_view kMoving = "effect_ui/face/";  // these nod, from "40/face_40_3"
  const bool moves = order.name.starts_with(kMoving);
  const int number = moves ? std::atoi(order.name.c_str() + kMoving.size()) : std::max(order.number, 0);
  const float nod = moves ? std::sin(float(order.number) * 0.785f) * 3 : 0;
  Brush brush = order.Begin(4);
  const float side = std::min(order.size.width, order.size.height) - 1;
  const Rect box{(order.size.width - side) / 2, (order.size.height - side) / 2 + nod, side, side};
  brush.Oval(box)
      .Fill({0xfff0a0, 0xf0a82a, Shade::Out, {0.4f, 0.3f}})
      .Border(0x9a5a10, std::max(1.f, side / 30));
  brush.Path(kEyes[number % 5], kView, box).Draw(0x4a2208, side / 13);
  brush.Path(kMouths[number / 5 % 8], kView, box).Draw(0x4a2208, side / 15);
  if (number % 3 == 0)
    for (float x : {0.12f, 0.7f})
      brush.Oval({box.x + side * x, box.y + side * 0.5f, side * 0.18f, side * 0.12f})
          .Fill(Ink(0xff5a4a, 0.4f));
  return brush.Take();
}

Image PaintGroundShadow(const Order& order) {
  Brush brush = order.Begin();
  brush.Oval(brush.All()).Fill({{0x000000, 0.5f}, {0x000000, 0.42f}, 0.55f, {0x000000, 0}, Shade::Glow});
  return brush.Take();
}

}  // namespace Painters
