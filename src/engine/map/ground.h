// Paints the ground of a map where there are no pictures of it.
#pragma once
#include "engine/map/land.h"
#include "engine/render/picture.h"

// What lies in the area (pixels of the map), as a picture of that size. Any thread may call it.
Image PaintGround(const Land& land, const Rect& area, Size size, float scale);
