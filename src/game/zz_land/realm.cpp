/*
 * Describes the mainland to BossLine: the commands that enter, list, ask and update, the config
 * that gives the layers, who may enter, and what a boss costs.
 */
#include "core/require.h"
#include "game/zz_land/commands.h"
#include "realm/boss.h"
#include "realm/forge.h"

static Value GetCfg() { return Cfg("SupremeMainlandConfig"); }

static bool CanEnter(Player& player, const Value& layer) {
  // A needLevel of 0 asks for no vein level: then ACTOR_CIRCLE decides, against the one nCircleLv
  // of the whole config.
  const int need = int(layer["needLevel"].Int());
  return need ? player.Get<AllLevels>().of_line["SupremeVein"][{}] >= need
              : player.attrs[OBJ_ATTR::ACTOR_CIRCLE] >= GetCfg()["nCircleLv"].Num();
}

static const BossLine bosses{{.enter = ZZLandCmd::kEnter,
                              .list = ZZLandCmd::kBosses,
                              .query = ZZLandCmd::kAskBosses,
                              .update = ZZLandCmd::kBoss,
                              .layers = [](Player&) { return GetCfg()["allGrade"]; },
                              .can_enter = &CanEnter,
                              .item_cost = [](const Value&, const Value&) -> Value {
                                return {{"type", 0}, {"id", GetCfg()["needItem"]}, {"count", 1}};
                              }}};
