/*
 * Describes the circle bosses to the local server: their messages, who may enter a layer and what
 * it costs.
 */
#include "core/require.h"
#include "game/boss/api.h"
#include "game/boss/circle/commands.h"
#include "realm/boss.h"

using enum OBJ_ATTR::Key;

static const BossLine circles{
    {.enter = CircleBossCmd::kEnter,
     .list = CircleBossCmd::kBosses,
     .update = CircleBossCmd::kBoss,
     .kind = Boss::Circle,
     .layers = [](Player&) { return Cfg("CircleBossCfg")["allBoss"]; },
     .can_enter =
         [](Player& player, const Value& layer) {
           // Only the lower end of the range counts, so a role with more rebirths than the range
           // may enter too.
           return player.attrs[ACTOR_CIRCLE] >= layer["needCicle"][1].Num();
         },
     .price = [](const Value& layer, const Value&) -> Value {
       // Must name the same item and count as GetPrice() of the client.
       return {{"type", 0}, {"id", Cfg("CircleBossCfg")["needItemId"]}, {"count", layer["needCount"]}};
     },
     .points = ACTOR_TAO_FA_POINT}};
