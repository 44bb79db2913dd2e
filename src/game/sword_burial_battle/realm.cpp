#include "core/require.h"
#include "realm/boss.h"
#include "realm/forge.h"

static bool CanEnter(Player& player, const Value& layer) {
  const double swords = player.Get<AllLevels>().of_line["Swords"][{}], least = layer["needLev"].Num();
  return least ? swords >= least
               : player.attrs[OBJ_ATTR::ACTOR_CIRCLE] >= Cfg("HeroSwordTombCfg")["nCircle"].Num();
}

static const BossLine tomb{
    {.sys_id = ProtocolIDConst::CrossServer,
     .enter = 64,
     .list = 98,
     .query = 63,
     .list_form = "#*t",
     .update = 99,
     .update_form = "Lpt",
     .layers = [](Player&) { return Cfg("HeroSwordTombCfg")["allGrade"]; },
     .can = &CanEnter,
     .price = [](const Value& layer, const Value&) -> Value {
       return {{"type", 0}, {"id", Cfg("HeroSwordTombCfg")["needItem"]}, {"count", layer["needCount"]}};
     }}};
