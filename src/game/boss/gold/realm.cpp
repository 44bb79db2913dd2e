/*
 * Describes the gold temple to the local server: its messages, its layers and who may enter them.
 * It names points but no price.
 */
#include "core/require.h"
#include "game/boss/gold/commands.h"
#include "realm/boss.h"
#include "realm/forge.h"

static const BossLine temple{{.enter = GoldTempleCmd::kEnter,
                              .list = GoldTempleCmd::kBosses,
                              .update = GoldTempleCmd::kBoss,
                              .layers = [](Player&) { return Cfg("GoldTempleCfg")["allGrade"]; },
                              .can_enter =
                                  [](Player& player, const Value& layer) {
                                    // Compares with the same needHolyTotalStage that the client
                                    // uses as its range, so both sides must read the stage alike.
                                    return player.Get<AllLevels>().of_line["HolyBird"][{}] >=
                                           layer["needHolyTotalStage"].Int();
                                  },
                              .points = OBJ_ATTR::ACTOR_TAO_FA_POINT}};
