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
    int letters = 0;           // so many characters of the variety's sign
    Point middle{};            // of theirs
    std::string sign;          // text instead of the variety's sign
    bool yields = false;       // only where there is no sign
    bool keeps = false;        // its colour, whatever the variety
  };
  std::vector<Part> parts;
  std::string disc;        // the colour behind a skill
  std::string body, trim;  // the materials of which most of it is
};
extern const char* const kShapeTable;

// What tells a thing from others of its kind: two materials of its own, and what is written on it.
struct Variety {
  std::string body, trim, sign;
  auto operator<=>(const Variety&) const = default;
};

enum ShapeKind { ItemShape, SkillShape, MenuShape };
// The last word that is known counts: 青锋剑 is a sword. Null: none is.
const Shape* FindShape(ShapeKind kind, std::string_view name);
// As the words before that one say: 赤龙印 is red, and bears the character 龙.
Variety FindVariety(std::string_view name);
void DrawShape(Brush& brush, const Shape& shape, const Rect& box, const Variety& variety = {});

}  // namespace Painters
