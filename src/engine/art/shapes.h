// Pictures of things, made of a few parts of one material each. Their list is in shape_table.cpp.
#pragma once
#include "engine/art/brush.h"

namespace Painters {

struct Shape {
  struct Part {
    std::string material;
    float width;  // of its line; 0: it is filled. Of a sign: its size
    std::string outline;
    Rect box{0, 0, 100, 100};  // where it lies
    int letters = 0;           // number of characters from the variety's sign
    Point middle{};            // of these letters
    std::string sign;          // text instead of the variety's sign
    bool only_without_sign = false;
    bool keeps_color = false;  // in all varieties
  };
  std::vector<Part> parts;
  std::string disc;        // the colour behind a skill
  std::string body, trim;  // the two main materials
};
extern const char* const kShapeTable;

// Tells items of the same shape apart: two materials, and the text on it.
struct Variety {
  std::string body, trim, sign;
  auto operator<=>(const Variety&) const = default;
};

enum ShapeKind { ItemShape, SkillShape, MenuShape };
// By the last known word: 青锋剑 is a sword. Null: no word is known.
const Shape* FindShape(ShapeKind kind, std::string_view name);
// By the words before that one: 赤龙印 is red and bears the character 龙.
Variety FindVariety(std::string_view name);
void DrawShape(Brush& brush, const Shape& shape, const Rect& box, const Variety& variety = {});

}  // namespace Painters
