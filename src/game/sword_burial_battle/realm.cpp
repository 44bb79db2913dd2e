/*
 * Gives the realm its side of the sword tomb: a BossLine is wired to the four commands and takes
 * its layers, entry test and ticket price from HeroSwordTombCfg, read when they are asked for.
 */
#include "core/require.h"
#include "game/sword_burial_battle/commands.h"
#include "realm/boss.h"
#include "realm/forge.h"

static bool CanEnter(Player& player, const Value& layer) {
  const double swords = player.Get<AllLevels>().of_line["Swords"][{}], least = layer["needLev"].Num();
  // A needLev of 0 makes circles of rebirth count instead.
  return least ? swords >= least
               : player.attrs[OBJ_ATTR::ACTOR_CIRCLE] >= Cfg("HeroSwordTombCfg")["nCircle"].Num();
}

static const BossLine tomb{
    {.enter = SwordTombCmd::kEnter,
     .list = SwordTombCmd::kBosses,
     .query = SwordTombCmd::kAskBosses,
     .update = SwordTombCmd::kBoss,
     .layers = [](Player&) { return Cfg("HeroSwordTombCfg")["allGrade"]; },
     .can_enter = &CanEnter,
     .price = [](const Value& layer, const Value&) -> Value {
       return {{"type", 0}, {"id", Cfg("HeroSwordTombCfg")["needItem"]}, {"count", layer["needCount"]}};
     }}};
