/*
 * Sets up the saint area's bosses as a table of messages and rules, and lets the NPC's dialog lead
 * into a chosen layer through the same table.
 */
#include "core/require.h"
#include "game/boss/api.h"
#include "game/cross_server/saint/commands.h"
#include "realm/boss.h"
#include "realm/cross.h"

using enum OBJ_ATTR::Key;

static const BossLine saints{{.list = SaintCmd::kBosses,
                              .query = SaintCmd::kAskBosses,
                              .update = SaintCmd::kBoss,
                              .kind = Boss::ShengYu,
                              .one_flag = true,
                              .layers = [](Player&) { return Cfg("SaintAreaCfg")["allGrade"]; },
                              .can_enter =
                                  [](Player& player, const Value& layer) {
                                    // Only entry 1 of needCircle is tested, as a minimum: with 8
                                    // there, circle 8 may enter and circle 7 may not.
                                    return player.attrs[ACTOR_CIRCLE] >= layer["needCircle"][1].Num();
                                  },
                              .points = ACTOR_TAO_FA_POINT}};
static const CrossGuide saint_guide{
    {.npc = 3401, .dialog = NPC_DIALOG_TYPE::SHENG_YU, .enter = [](Player& player, int layer) {
       // The dialog gives just a layer, so the way in is that of its boss 1.
       saints.Enter(player, layer, 1);
     }}};
