/*
 * Moves a creature along the tiles that its owner has walked. Come makes it in the owner's scene,
 * Follow adds the owner's tile to `trail` and takes at most one step per call, and Leave clears
 * all fields. `spot` and `next_scene` carry it from scene to scene: Follow updates them, and the
 * next Come reads them.
 */
#include "realm/cart.h"

#include "realm/fights.h"

constexpr int kNear = 10;  // tiles that it may be away from its owner

Tile FindPlaceBeside(const Spot& spot) {
  for (auto [x, y] : {std::pair{-1, 1}, {1, 1}, {-1, 0}, {1, 0}, {0, 1}, {0, -1}})
    if (const Tile at{spot.at.x + x, spot.at.y + y}; IsFree({spot.scene_id, at})) return at;
  return spot.at;
}

// The scene behind the door that the role has reached; 0: none.
static int GetNextScene(Player& player) {
  constexpr int kReach = 3;
  for (const Door& door : player.Get<World>().doors)
    if (Distance(door.at, player.Get<Spot>().at) <= kReach) return door.to.scene_id;
  return 0;
}

void Cart::Come(Player& player) {
  const Spot& here = player.Get<Spot>();
  trail.clear();
  if (!kind) return;
  // It is put beside the owner if it has no place yet or was near when he took the door. Otherwise
  // it stays at `spot`, and is made again only when he is back in that scene.
  if (!spot.scene_id || here.scene_id == next_scene) spot = {here.scene_id, FindPlaceBeside(here)};
  if (spot.scene_id != here.scene_id) return;
  Creature who = MakeMonster(kind, spot.at);
  who.id = id;
  who.step = 450;
  who.serves = {.power = 1, .is_led = true};
  for (const auto& [key, value] : attrs) who.attrs[key] = value;
  id = player.Get<World>().Add(player, std::move(who)).id;
}

void Cart::Follow(Player& player, double elapsed) {
  constexpr int kBeside = 2;
  Creature* who = player.Get<World>().Find(id);
  const Tile owner = player.Get<Spot>().at;
  next_scene = who && Distance(who->at, owner) <= kNear ? GetNextScene(player) : 0;
  if (!who) return;
  const int distance = Distance(who->at, owner);
  if (distance > kNear) return trail.clear();             // it waits
  // If the owner walked A, B, C and steps back to B, the trail becomes A, B. Standing still finds
  // the last tile and erases nothing.
  const auto crossing = std::ranges::find(trail, owner);  // cuts loops off the trail
  crossing == trail.end() ? trail.push_back(owner) : void(trail.erase(crossing + 1, trail.end()));
  while (!trail.empty() && trail.front() == who->at) trail.pop_front();
  who->next_step -= elapsed;
  if (who->next_step > 0 || trail.empty() || distance <= kBeside) return;
  if (!Step(player, *who, DirTo(who->at, trail.front()))) Place(player, *who, trail.front());
  spot.at = who->at;
}

void Cart::Leave(Player& player) {
  player.Get<World>().Remove(player, id);
  *this = {};
}

bool Cart::IsNear(Player& player, Tile at) const {
  const Creature* who = player.Get<World>().Find(id);
  return who && Distance(who->at, at) <= kNear;
}
