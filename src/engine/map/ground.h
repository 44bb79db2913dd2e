// Paints the ground of a map where there are no pictures of it.
#pragma once
#include "engine/map/land.h"
#include "engine/render/picture.h"

// What lies in the area (pixels of the map), as a picture of that size. Any thread may call it.
Image PaintGround(const Land& land, const Rect& area, Size size, float scale);

// What of a thing nobody sees through, without its colours; and the room that this takes on the map.
Image PaintShape(const Scenery& thing);
Rect RoomOf(const Scenery& thing);
