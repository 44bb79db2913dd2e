// Paints the ground of a map where there are no pictures of it.
#pragma once
#include "engine/map/land.h"
#include "engine/render/picture.h"

// Paints `area`, in pixels of the map, as a picture of `size`. Any thread may call it.
Image PaintGround(const Land& land, const Rect& area, Size size, float scale);

// The opaque part of a thing, without its colours, and the place of that picture on the map.
Image PaintShape(const Scenery& thing);
Rect RoomOf(const Scenery& thing);
