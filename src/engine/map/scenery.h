// Things on a map: each kind with the tiles that it blocks and its painter.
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
  int width, depth;    // in tiles that it blocks
  float hides, reach;  // pixels that its picture covers behind it, and to both sides
  float scale;         // of what `paint` draws; (0, 0) is the middle of its front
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
std::string NameOf(const Scenery& thing);  // the same for things that only differ in their scale
