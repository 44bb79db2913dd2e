// Hides who stands behind something tall. The ground is one picture with all that stands on it, and lies below everybody. So
// this node, a sibling of the body's layers, draws once more what of it is before the body's feet; he shines through a little.
#pragma once
#include "engine/map/game_map.h"

class Front : public XNode {
 public:
  using MapOf = GameMap* (*)();  // the one that is shown
  explicit Front(MapOf map) : map_(map) {}
  const char* getKind() const override { return "Front"; }

  void Draw(Canvas& canvas) override;

 private:
  struct Thing {
    float y;    // where it begins
    Rect room;  // of its shape
    std::string path;
    Ref<Picture> shape;
  };
  void LookAround(Tile tile);

  MapOf map_;
  std::shared_ptr<const Land> land_;
  Tile tile_;
  std::vector<Thing> things_;  // that may hide somebody on this tile
};
