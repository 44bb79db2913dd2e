// The content of a map: the covers of its ground and the things on it. Both the zones of its tiles and its
// painted pictures come from this, so that they match.
//
// A map's file has a line for each thing, in tiles from the lower left:
//   size 200 200 60 40             of the map in tiles, and of a tile in pixels
//   ground meadow                  its colours: meadow, steppe, frost or ashes
//   water 20,30 44,38 60,30        the shore of a lake. Later lines lie on top
//   road 3 0,90 40,95 70,90        a way that is 3 wide; paved, bridge and water too can be ways or areas
//   put house 6 55,61 70,62        two houses that are 6 wide, by their lower left tile
//   some maple 0.02 0,0 60,0 9,9   one on every 50th tile of the area
//   fill pine 120,0 200,0 200,99   an impassable forest
//   safe 50,50 90,50 90,90         a zone without fights
//   end                            the last line: without it the file is cut off
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/map/scenery.h"

struct Land {
  enum class Cover : uint8_t { Grass, Thicket, Water, Road, Paved, Bridge };
  struct Area {
    Cover cover;
    std::vector<Point> outline;  // in pixels, like `box`. Of a way: first its left side, then the right
    Rect box;
    bool Contains(Point p) const;
  };

  // The file beside `path` that ends in "map". None, with a line in the log, when it is missing or broken.
  static std::shared_ptr<const Land> Load(const std::string& path);

  int width = 0, height = 0;  // in tiles
  Size tile;                  // in pixels
  Size GetSize() const { return {float(width) * tile.width, float(height) * tile.height}; }
  std::string ground = "meadow";
  std::vector<uint8_t> zones;   // see zone.h; row by row, the lowest first
  std::vector<Area> areas;      // the lowest first
  std::vector<Scenery> things;  // the farthest first
};
