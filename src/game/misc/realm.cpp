// Teleports, the search for monsters and the bar of medicines, at the local server.
#include "core/require.h"
#include "game/misc/api.h"
#include "game/misc/types.h"
#include "net/misc_commands.h"
#include "realm/fights.h"

namespace {

struct MedicineBar {
  MiscCmd::Medicines now{{UShort(270), UShort(268)}};  // of new roles
};

// Goes only to scenes with a transfer point. `x` and `y` 0: to that point.
void Go(Player& player, int scene_id, int x, int y) {
  for (const auto& [id, point] : Cfg("ChuansongPoint").Pairs()) {
    if (point["scene"].Int() != scene_id) continue;
    if (!x && !y) x = int(point["x"].Int()), y = int(point["y"].Int());
    if (IsAlive(player) && IsFree({scene_id, {x, y}})) Transfer(player, {scene_id, {x, y}});
    return;
  }
}

// After a teleport to an NPC he speaks to the player, once the scene is loaded.
struct Greeting {
  int npc = 0;  // 0: none
  double in = 0;
};

void Greet(Player& player, double elapsed) {
  Greeting& greeting = player.Get<Greeting>();
  if (!greeting.npc || (greeting.in -= elapsed) > 0) return;
  const int kind = std::exchange(greeting.npc, 0);
  for (const Creature& npc : player.Get<World>().creatures)
    if (npc.type == EntityType::Npc && npc.kind == kind)
      return void(WorldEvents::TellTalked(player, npc, ""));
}

// The nearest monster or boss, but no follower of a player, and no tomb.
void FindMonster(Player& player, bool boss) {
  const Tile from = player.Get<Spot>().at;
  const Creature* nearest = nullptr;
  for (const Creature& who : player.Get<World>().creatures) {
    const bool is_prey = who.type == EntityType::Monster && who.hp > 0 && !who.serves.power && !who.tomb_of;
    if (!is_prey || (boss && !who.is_boss)) continue;
    if (!nearest || Distance(who.at, from) < Distance(nearest->at, from)) nearest = &who;
  }
  if (nearest) player.Send(MiscCmd::kMonster, nearest->kind, nearest->at.x, nearest->at.y);
}

const Answers answers =
    Answers()
        .Enter([](Player& player) { player.Send(MiscCmd::kMedicines, player.Get<MedicineBar>().now); })
        .On(MiscCmd::kSetMedicines,
            [](Player& player, const MiscCmd::Medicines& bar) { player.Get<MedicineBar>().now = bar; })
        .On(MiscCmd::kFindMonster, &FindMonster)
        .On(MiscCmd::kTransfer, &Go)
        .On(MiscCmd::kFollowCall,
            [](Player& player, const Value& scene_id, const Value& x, const Value& y, const Value&) {
              Go(player, int(scene_id.Int()), int(x.Int()), int(y.Int()));
            })
        .On(MiscCmd::kFly,
            [](Player& player, int to) {
              const Value point = GetFlightPoint(to, int(player.attrs[OBJ_ATTR::CREATURE_LEVEL]));
              Go(player, int(point["scene"].Int()), int(point["x"].Int()), int(point["y"].Int()));
              player.Get<Greeting>() = {int(point["npc"].Int()), 1};
            })
        .Update(&Greet);

}  // namespace
