// The place of the view in the frame: as large as possible, in the middle.
#pragma once
#include <algorithm>

#include "engine/base/geometry.h"

struct Viewport {
  Size frame;        // in pixels
  Size view;         // in screen points
  float pixels = 1;  // per point
  Point corner;      // lower left of the view, in whole pixels, so that pictures stay sharp

  Viewport() = default;
  Viewport(Size frame, Size view)
      : frame(frame), view(view), pixels(std::min(frame.width / view.width, frame.height / view.height)) {
    corner = {std::floor((frame.width - view.width * pixels) / 2 + 0.01f),
              std::floor((frame.height - view.height * pixels) / 2 + 0.01f)};
  }
  Point ToScreen(Point in_frame) const { return (in_frame - corner) * (1 / pixels); }
  Point ToFrame(Point on_screen) const { return on_screen * pixels + corner; }
};
