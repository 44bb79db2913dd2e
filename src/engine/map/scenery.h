// What stands on a map: each kind with the tiles that it blocks and how it looks.
#pragma once
#include <cstdint>
#include <string_view>

#include "engine/base/geometry.h"

namespace Painters {
class Brush;
}

struct Scenery;

struct SceneryKind {
  const char* name;
  int width, depth;                                             // in tiles, of what nobody can walk through
  float hides;                                                  // so many pixels of what is behind it
  float reach;                                                  // its picture, to both sides of the base
  void (*paint)(Painters::Brush& brush, const Scenery& thing);  // its front stands in the middle of (0, 0)
};
const SceneryKind* FindScenery(std::string_view name);

struct Scenery {
  const SceneryKind* kind;
  Rect base;  // in pixels of the map
  float scale;
  uint32_t seed;
};
