// Paints the ground of a map where there are no pictures of it.
#pragma once
#include <memory>
#include <string>

#include "engine/base/worker.h"
#include "engine/map/land.h"
#include "engine/render/picture.h"

// What lies in the area (pixels of the map), as a picture of that size. Any thread may call it.
Image PaintGround(const Land& land, const Rect& area, Size size, float scale);

// Paints on a thread of its own, one picture at a time, so that the next can be the one that is missed most.
class GroundPainter {
 public:
  bool IsBusy() const { return busy_; }
  void Paint(const std::string& path, std::shared_ptr<const Land> land, const Rect& area, float scale);

 private:
  bool busy_ = false;
  Worker worker_;
};
