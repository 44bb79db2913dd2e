// A picture for drawing: a place on a shared texture page, and its original size.
#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/handle.h"

// Pixels in memory, 4 bytes each, red first, not premultiplied, top row first.
struct Image {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;
  bool Empty() const { return pixels.empty(); }

  // Of painted pictures. All 0: the image is the whole picture.
  Rect box;         // the picture without its shadows, in points like `cap`
  Rect cap;         // see Picture
  float scale = 1;  // pixels for each point
};

struct Picture : Counted {
  Size size;                             // of the whole picture, transparent border included
  Rect area;                             // the part that is on the page, in picture coordinates
  uint16_t page = 0;                     // texture page
  float u0 = 0, v0 = 0, u1 = 0, v1 = 0;  // left, top, right, bottom on the page, 0 to 1
  Rect cap;  // the part that stretches when drawn larger; all 0 = the middle third
};
