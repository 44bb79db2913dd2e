/*
 * Makes a figure look as if it stood behind scenery while it stays visible. Draw collects the
 * shapes of things in front of the figure in a stencil and draws the ground through it once more,
 * half transparent. FindThings lists the candidates, and only when the figure's tile or the land
 * changes.
 */
#include "engine/map/front.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/map/ground.h"
#include "engine/render/pictures.h"

namespace {

constexpr Rect kBody{-90, -20, 180, 210};  // around a figure's feet, with weapon, wings and mount
constexpr uint8_t kHides = 130;            // alpha, so that players find their role behind a forest

// The part of `room` that the picture's visible area covers.
Rect PartOf(const Picture& shape, const Rect& room) {
  // A picture 200 wide in a room 100 wide gives 0.5, so an area that starts at 40 starts 20 into
  // the room.
  const float x = room.width / shape.size.width, y = room.height / shape.size.height;
  const Rect& area = shape.area;
  return {room.x + area.x * x, room.y + area.y * y, area.width * x, area.height * y};
}

}  // namespace

void Front::Draw(Canvas& canvas) {
  const XNode* body = getParent();
  GameMap* map = map_();
  if (!map || !map->getLand() || !Engine::Instance->GetOptions().gpu) return;
  const Point feet = body->getPosition();
  const float scale = getScaleX();
  const Rect area{feet.x + kBody.x * scale, feet.y + kBody.y * scale, kBody.width * scale,
                  kBody.height * scale};
  canvas.world = body->getParent()->getWorldTransform();
  if (!canvas.Shows(area)) return;

  const Size size = map->getLand()->tile;
  const Tile tile{int(feet.x / size.width), int(feet.y / size.height)};
  if (land_ != map->getLand() || !(tile_ == tile)) {
    land_ = map->getLand();
    FindThings(tile);
  }
  bool hides = false;
  for (Thing& thing : things_) {
    // The list serves the whole tile, so each frame checks which things are nearer than the feet:
    // a smaller y is nearer.
    if (thing.y >= feet.y) continue;
    if (!thing.shape) thing.shape = Engine::Get<Pictures>().GetLoaded(thing.path);
    if (!thing.shape || !PartOf(*thing.shape, thing.room).Overlaps(area)) continue;
    // Asked once per figure, at the first thing that covers it, and before the first PushClip, so
    // that returning leaves the canvas as it was.
    if (!hides && !map->hidesOneMore()) return;
    if (!std::exchange(hides, true)) {
      canvas.PushClip(area);
      canvas.BeginStencil(0.5f);
    }
    canvas.Draw(*thing.shape, thing.room);
  }
  if (!hides) return;
  canvas.EndStencil();
  // Drawn once for all shapes: two layers at 130 of 255 would cover 76% of the figure where trees
  // overlap, not 51%.
  map->drawGround(canvas, area, {255, 255, 255, kHides});
  canvas.PopClip();
  canvas.PopClip();
}

void Front::FindThings(Tile tile) {
  tile_ = tile;
  things_.clear();
  const Size size = land_->tile;
  // Things from the next tile's edge on are behind the figure wherever it stands in this tile:
  // with tiles 64 high and tile.y 2, those from 192 on.
  const float scale = getScaleX(), behind = float(tile.y + 1) * size.height;
  // The figure's area for all positions in the tile together: at scale 1 and with tiles 64 wide it
  // is 64 + 180 = 244 wide.
  const Rect reach{float(tile.x) * size.width + kBody.x * scale,
                   float(tile.y) * size.height + kBody.y * scale, size.width + kBody.width * scale,
                   size.height + kBody.height * scale};
  const auto& all = land_->things;  // the farthest first
  // The order allows a binary search for the start, and an end at the first thing too low to reach
  // the area even if it were of the greatest height.
  for (auto thing = std::ranges::partition_point(all, [=](const Scenery& t) { return t.base.y >= behind; });
       thing != all.end() && thing->base.y + kTallestScenery > reach.y; ++thing) {
    const Rect room = RoomOf(*thing);
    if (!thing->kind->Stands() || !room.Overlaps(reach)) continue;
    things_.push_back({thing->base.y, room, "map/" + NameOf(*thing), nullptr});
    Engine::Get<Pictures>().Prepare(things_.back().path, [thing = *thing] { return PaintShape(thing); });
  }
}
