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
  int width, depth;    // in tiles, of what nobody can walk through
  float hides, reach;  // pixels that its picture covers behind it, and to both sides
  float scale;         // of what `paint` draws, upwards from (0, 0), where the middle of its front stands
  void (*paint)(Painters::Brush& brush, const Scenery& thing);
};
const SceneryKind* FindScenery(std::string_view name);

struct Scenery {
  const SceneryKind* kind;
  Rect base;  // in pixels of the map
  float scale;
  uint32_t seed;
};
