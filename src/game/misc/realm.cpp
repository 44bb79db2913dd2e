// Journeys in no time, and what the server keeps for bars of the client.
#include "core/require.h"
#include "game/misc/api.h"
#include "game/misc/types.h"
#include "net/messages/general_cmd.h"
#include "realm/fights.h"

namespace {

struct Medicines {
  std::array<int, Misc2::MEDICINE_BAR_COUNT> items{270, 268};
};

// Without a place: where those arrive who fly there.
void Go(Player& player, int scene_id, int x, int y) {
  for (const auto& [id, point] : Cfg("ChuansongPoint").Pairs()) {
    if (point["scene"].Int() != scene_id) continue;
    if (!x && !y) x = int(point["x"].Int()), y = int(point["y"].Int());
    if (IsAlive(player) && IsFree({scene_id, {x, y}})) Transfer(player, {scene_id, {x, y}});
    return;
  }
}

// Whoever flies to an NPC has something to ask him, once the scene is there.
struct Greeting {
  int npc = 0;  // 0: none waits
  double in = 0;
};

void Greet(Player& player, double elapsed) {
  Greeting& greeting = player.Get<Greeting>();
  if (!greeting.npc || (greeting.in -= elapsed) > 0) return;
  const int kind = std::exchange(greeting.npc, 0);
  for (const Creature& npc : player.Get<World>().creatures)
    if (npc.type == EntityType::Npc && npc.kind == kind) return void(WorldNews::TellTalked(player, npc, ""));
}

// Who fights for somebody is no prey, and a tomb isn't either.
void FindMonster(Player& player, MsgReader& in) {
  const bool boss = in.UChar();
  const Tile from = player.Get<Spot>().at;
  const Creature* nearest = nullptr;
  for (const Creature& who : player.Get<World>().creatures) {
    const bool is_prey =
        who.type == EntityType::Monster && who.hp > 0 && !who.serves.power && !who.tomb_of;
    if (!is_prey || (boss && !who.is_boss)) continue;
    if (!nearest || Distance(who.at, from) < Distance(nearest->at, from)) nearest = &who;
  }
  if (nearest)
    player.Send(GeneralCmd::FindMonster, Int(nearest->kind), UShort(nearest->at.x), UShort(nearest->at.y));
}

const Answers answers =
    Answers(ProtocolIDConst::General)
        .Enter([](Player& player) {
          Body items;
          for (int item_id : player.Get<Medicines>().items) items.Add(UShort(item_id));
          player.Send(GeneralCmd::MedicineBar, items);
        })
        .On(GeneralCmd::MedicineBar,
            [](Player& player, MsgReader& in) {
              for (int& item_id : player.Get<Medicines>().items) item_id = in.UShort();
            })
        .On(GeneralCmd::FindMonster, &FindMonster)
        .On(GeneralCmd::SceneTransfer,
            [](Player& player, MsgReader& in) {
              const int scene_id = in.UShort(), x = in.UShort();
              Go(player, scene_id, x, in.UShort());
            })
        .On(GeneralCmd::HelpTransfer,
            [](Player& player, MsgReader& in) {
              const Value scene_id = in.Str(), x = in.Str(), y = in.Str();
              Go(player, int(scene_id.Int()), int(x.Int()), int(y.Int()));
            })
        .On(GeneralCmd::QuicklyTransmit,
            [](Player& player, MsgReader& in) {
              const Value point = GetFlightPoint(in.UShort(), int(player.attrs[OBJ_ATTR::CREATURE_LEVEL]));
              Go(player, int(point["scene"].Int()), int(point["x"].Int()), int(point["y"].Int()));
              player.Get<Greeting>() = {int(point["npc"].Int()), 1};
            })
        .Live(&Greet);

}  // namespace
