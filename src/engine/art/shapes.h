// Pictures of things, made of a few parts of one material each. Their list is in shape_table.cpp.
#pragma once
#include "engine/art/brush.h"

namespace Painters {

struct Shape {
  struct Part {
    std::string material;
    float width;  // of its line; 0: it is filled
    std::string outline;
    Rect box{0, 0, 100, 100};  // where it lies
  };
  std::vector<Part> parts;
  std::string disc;  // the colour behind a skill
};
extern const char* const kShapeTable;

enum ShapeKind { ItemShape, SkillShape, MenuShape };
// The last word that is known counts: 青锋剑 is a sword. Null: none is.
const Shape* FindShape(ShapeKind kind, std::string_view name);
void DrawShape(Brush& brush, const Shape& shape, const Rect& box);

}  // namespace Painters
