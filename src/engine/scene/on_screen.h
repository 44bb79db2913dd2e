// The place of a node, or of a part of it, on the screen.
#pragma once
#include <algorithm>
#include <cmath>

#include "engine/scene/node.h"

inline Rect OnScreen(const XNode& node, const Rect& part) {
  const Point from = node.convertToWorldSpace({part.x, part.y});
  const Point to = node.convertToWorldSpace({part.x + part.width, part.y + part.height});
  return {std::min(from.x, to.x), std::min(from.y, to.y), std::fabs(to.x - from.x), std::fabs(to.y - from.y)};
}
inline Rect OnScreen(const XNode& node) {
  const Size size = node.getContentSize();
  return OnScreen(node, {0, 0, size.width, size.height});
}
inline Point MiddleOnScreen(const XNode& node) {
  const Size size = node.getContentSize();
  return node.convertToWorldSpace({size.width / 2, size.height / 2});
}
