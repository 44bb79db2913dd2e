// Hides figures behind tall scenery. The picture of the ground includes the scenery, and is drawn below all figures. So this node, a
// sibling of the figure's layers, draws the scenery in front of its feet once more, half transparent.
#pragma once
#include "engine/map/game_map.h"

class Front : public XNode {
 public:
  using MapOf = GameMap* (*)();  // the current one
  explicit Front(MapOf map) : map_(map) {}
  const char* getKind() const override { return "Front"; }

  void Draw(Canvas& canvas) override;

 private:
  struct Thing {
    float y;    // lower edge of its base
    Rect room;  // of its picture
    std::string path;
    Ref<Picture> shape;
  };
  void FindThings(Tile tile);

  MapOf map_;
  std::shared_ptr<const Land> land_;
  Tile tile_;
  std::vector<Thing> things_;  // that may hide a figure on `tile_`
};
