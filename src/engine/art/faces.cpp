// Paints round portraits of roles and monsters, and the faces of the chat.
#include "engine/art/chance.h"
#include "engine/art/hero.h"

namespace Painters {

namespace {

constexpr Size kView{100, 100};

// The number of the body to show. The picture's name gives class and sex ("head/role_head/small_2_1"), or words.txt gives the number itself
// ("mr_image_1 = person 1523").
int BodyFor(const Order& order) {
  // A number in the words comes first. atoi gives 0 for empty text or text that does not begin
  // with a number, and then the picture's kind and name decide.
  if (const int body = std::atoi(order.words.c_str()); body > 0) return body;
  const std::string& name = order.name;
  // The hash gives the same person for the same name each time: 9, 11 or 13 for Woman, 8, 10 or 12
  // for the others.
  if (order.kind != Role) return 8 + int(HashOf(name) % 3) * 2 + (order.kind == Woman);
  const size_t end = name.size();
  // The two digits are read from the end: in "small_2_1" the class is third from last and the sex
  // is last. The test for "head/" has to come first, since it ensures that the name is long enough
  // for these indexes.
  const bool tells = name.starts_with("head/") && name[end - 2] == '_' && name[end - 4] == '_';
  if (!tells) return 8 + int(HashOf(name) % 6);
  // Classes '1' to '3' become 0 to 2, and other characters are clamped to that range.
  return BodyOf(Craft(std::clamp(name[end - 3] - '1', 0, 2)), name[end - 1] == '1');
}

}  // namespace

// The head of a person or a monster, in a round frame.
Image PaintHead(const Order& order) {
  const float side = std::min(order.size.width, order.size.height), rim = std::max(1.f, side / 30);
  const Rect box{(order.size.width - side) / 2, (order.size.height - side) / 2, side, side};
  const Point middle{order.size.width / 2, order.size.height / 2};
  // Both branches end here, after their round clip is set. Restore lifts the clip first, and then
  // the inner shadow and the rim are laid over the head.
  auto finish = [&](Brush& brush) {
    brush.Restore().Oval(box).InnerShadow({0x000000, 0.45f}, side / 10);
    brush.Oval({box.x + rim / 2, box.y + rim / 2, side - rim, side - rim}).Edge(kRim, rim);
    return brush.Take();
  };
  if (order.kind != Monster) {
    Brush brush = order.Begin();
    brush.Oval(box).Fill({0xffe2a8, 0xc48a4c, 0.6f, 0x4a2c1c, Shade::Out, {0.42f, 0.36f}}).Clip();
    // Height 55 of the hero's view is put in the middle of the frame: the feet go as far below it
    // as they are from that height, far outside the circle. The clip cuts off the rest of the
    // body.
    const float unit = side / 128, middle_y = 55;
    DrawHero(Sketch(brush, unit, {middle.x, middle.y + (kHeroFeet - middle_y) * unit}), BodyFor(order));
    return finish(brush);
  }
  Order body = order;
  // Figure reads its id, direction and frame from a name, so one is made up here. For number 12,
  // "monster_12_stand_3_0" gives id 12, direction 3 and frame 0.
  body.name = "monster_" + std::to_string(std::max(order.number, 0)) + "_stand_3_0";
  const float unit = side * 0.018f;
  const Joint eyes = EyesOf(std::max(order.number, 0));
  // The feet are placed so that the eyes land in the middle of the frame, a little below half its
  // height. The factor 0.7 is about the sine of 45 degrees, by which direction 3 is turned.
  Figure figure(body, unit, {middle.x - eyes.z * 0.7f * unit, box.y + side * 0.56f + eyes.y * unit});
  figure.brush.Oval(box).Fill({0x6a3424, 0x1c0c08, Shade::Out}).Clip();
  DrawMonster(figure);
  // The waiting steps must run before finish lifts the clip. Take is not used, as it would also
  // shift the picture's box to the feet.
  figure.Paint();
  return finish(figure.brush);
}

// The speaker of a dialog, from the belt up. The head may extend beyond the upper edge.
Image PaintSpeaker(const Order& order) {
  constexpr float kBelt = 222, kHigh = 200;
  const float unit = order.size.height / kHigh;
  // The margin lets head and shoulders extend beyond the picture. The clip below uses it at the
  // top and the sides, but ends at the lower edge, where height 222 of the view lies, so the body
  // is cut off at the belt.
  Brush brush = order.Begin(60 * unit);
  brush.Box({-60 * unit, -60 * unit, order.size.width + 120 * unit, order.size.height + 60 * unit}).Clip();
  DrawTownsman(Sketch(brush, unit, {order.size.width / 2, order.size.height + (kHeroFeet - kBelt) * unit}),
               std::max(order.number, 0));
  brush.Restore();
  return brush.Take();
}

// 40 faces: `number` chooses one of 5 pairs of eyes and one of 8 mouths.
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
  const std::string_view kMoving = "effect_ui/face/";  // animated, such as "40/face_40_3"
  const bool moves = order.name.starts_with(kMoving);
  // A moving face has its number in the folder and its frame in order.number: atoi stops at the
  // slash, so "40/face_40_3" gives 40. The eyes repeat after 5 numbers and the mouths change every
  // 5: 23 has eyes 3 and mouth 4.
  const int number = moves ? std::atoi(order.name.c_str() + kMoving.size()) : std::max(order.number, 0);
  // 0.785 is about a quarter of pi, so the face goes down and up once in eight frames, by up to 3
  // pixels.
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
  Rect box = brush.All();
  if (order.kind == Monster) {  // around a boss the ground glows
    const Point middle{order.size.width / 2, order.size.height / 2};
    brush.Oval(box).Fill({{0xff5a2a, 0.75f}, {0xd8261a, 0.4f}, 0.6f, {0xc01810, 0}, Shade::Glow});
    brush.Oval(middle, middle.x * 0.72f, middle.y * 0.72f).Draw({0xff8a5a, 0.5f}, 2);
    // The dark shadow shrinks to the middle 40 percent of the width and height, so the glow
    // painted before it stays visible around it.
    box = {middle.x * 0.6f, middle.y * 0.6f, middle.x * 0.8f, middle.y * 0.8f};
  }
  brush.Oval(box).Fill({{0x000000, 0.5f}, {0x000000, 0.42f}, 0.55f, {0x000000, 0}, Shade::Glow});
  return brush.Take();
}

}  // namespace Painters
