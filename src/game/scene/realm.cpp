// At the local server: steps of the role, and creatures that wander around.
#include <random>

#include "core/game_math.h"
#include "core/scene_table.h"
#include "net/messages/system_0.h"
#include "net/messages/system_1.h"
#include "realm/people.h"
#include "realm/world.h"

namespace {

using enum OBJ_ATTR::Key;

struct PasserByChanges {
  double quiet = 1;  // seconds until the next change of a passer-by
  std::mt19937 random{1};
};

bool IsBlockedByGate(Player& player, Tile at) {
  return std::ranges::any_of(player.Get<World>().creatures, [at](const Creature& who) {
    return who.is_passive && who.hp > 0 && std::ranges::count(GetBlockedTiles(who.kind, who.at), at);
  });
}

void Go(Player& player, const RoleStep& step) {
  Spot& spot = player.Get<Spot>();
  const auto [x, y] = GameMath::GetPosByDirAndStep(spot.at.x, spot.at.y, step.dir, 1);
  const bool can = player.attrs[CREATURE_HP_L] > 0 && Tile{step.pos_x, step.pos_y} == spot.at;
  if (!can || !IsFree({spot.scene_id, {x, y}}) || IsBlockedByGate(player, {x, y})) {
    SCRestPos back;
    back.pos_x = spot.at.x;
    back.pos_y = spot.at.y;
    return player.Send(back);
  }
  spot.at = {x, y};
  SCObjMove move;
  move.obj_id = player.role_id;
  move.pos_x = x;
  move.pos_y = y;
  for (Player* other : Witnesses(player)) other->Send(move);
  for (const Door& door : player.Get<World>().doors)
    if (Distance(spot.at, door.at) <= 1) return Transfer(player, Spot(door.to));  // a door covers 3 x 3 tiles
}

void RiseInLevel(Player& player, Creature& who) {
  double& level = who.attrs.try_emplace(CREATURE_LEVEL, who.level).first->second;
  Change(player, who, CREATURE_LEVEL, ++level);
  if (Person* known = People::Find(player, who.id)) known->attrs[CREATURE_LEVEL] = level;
}

// Creatures with a `range` wander around their home, but not up to the role, as they would cover it. Every few seconds a role among them
// mounts or dismounts, or rarely rises in level.
void Update(Player& player, double elapsed) {
  constexpr int kFree = 3;  // tiles around the role
  const Tile role = player.Get<Spot>().at;
  auto& [quiet, random] = player.Get<PasserByChanges>();
  std::vector<Creature*> players;
  for (Creature& who : player.Get<World>().creatures) {
    if (who.type == EntityType::Role && who.hp > 0) players.push_back(&who);
    if (!who.range || who.is_fighting || who.hp <= 0 || (who.next_step -= elapsed) > 0) continue;
    if (random() % 4 == 0) who.dir = int(random() % 8);
    const auto [x, y] = GameMath::GetPosByDirAndStep(who.at.x, who.at.y, who.dir, 1);
    const int to_role = Distance({x, y}, role);
    const bool covers_role = to_role <= kFree && to_role < Distance(who.at, role);
    if (covers_role || Distance({x, y}, who.home) > who.range || !Step(player, who, who.dir))
      who.dir = int(random() % 8);
    else if (random() % 12 == 0)
      who.next_step += double(random() % 4);
  }
  if ((quiet -= elapsed) > 0 || players.empty()) return;
  quiet = 4;
  Creature& who = *players[random() % players.size()];
  if (random() % 60 == 0) return RiseInLevel(player, who);
  double& mount = who.attrs[ACTOR_MOUNT_APPEARANCE];
  Change(player, who, ACTOR_MOUNT_APPEARANCE, mount = mount ? 0 : 1 + who.kind % 3);
}

const Answers answers = Answers()
                            .Enter([](Player& player) { Transfer(player, player.Get<Spot>()); })
                            .Leave(&Vanish)
                            .On([](Player& player, CSMoveReq& step) { Go(player, step); })
                            .Update(&Update);

}  // namespace
