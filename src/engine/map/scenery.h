// What stands on a map: each kind with the tiles that it blocks and how it looks.
#pragma once
#include <cstdint>
#include <string>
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
  bool Stands() const { return depth > 0 || hides > 0; }  // else it lies on the ground
};
constexpr float kTallestScenery = 800;  // pixels; none is higher
const SceneryKind* FindScenery(std::string_view name);

struct Scenery {
  const SceneryKind* kind;
  Rect base;  // in pixels of the map
  float scale;
  uint32_t seed;
};
std::string NameOf(const Scenery& thing);  // the same for all that look alike but for their scale
