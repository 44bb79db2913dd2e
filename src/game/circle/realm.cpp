// Rebirth at the server.
#include "core/require.h"
#include "realm/forge.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

void TellGains(Player& player) {
  const int prof = std::max(int(player.attrs[ACTOR_PROF]) % 10, 1);
  Gives(player, "Circle",
        Require("scripts/config/server/config/vocation/circleAddProp/prop" +
                std::to_string(prof))[int(player.attrs[ACTOR_CIRCLE])]);
}

const Answers answers =
    Answers(ProtocolIDConst::Misc).Enter(&TellGains).On(82, [](Player& player, MsgReader&) {
      const int circle = int(player.attrs[ACTOR_CIRCLE]) + 1;
      const Value cfg = Cfg("Circle")["CircleConsumes"][circle];
      const double level = player.attrs[CREATURE_LEVEL];
      if (!cfg || level < cfg["reqLevel"].Num() || !Pay(player, cfg["consumes"])) return;
      if (const double loses = cfg["chgLevel"].Num()) player.SetAttr(CREATURE_LEVEL, level - loses);
      player.SetAttr(ACTOR_CIRCLE, circle);
      TellGains(player);
      WorldNews::TellDid(player, "circle", 0, circle);
    });

}  // namespace
