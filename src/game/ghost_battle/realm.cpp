#include "core/require.h"
#include "game/ghost_battle/commands.h"
#include "realm/boss.h"

// Only the client checks the role's layer of the heavenly demons.
static const BossLine ghosts{{.enter = GhostBattleCmd::kEnter,
                              .list = GhostBattleCmd::kBosses,
                              .query = GhostBattleCmd::kAskBosses,
                              .update = GhostBattleCmd::kBoss,
                              .layers = [](Player&) { return Cfg("GhostBattleCfg")["allGrade"]; },
                              .points = OBJ_ATTR::ACTOR_TAO_FA_POINT}};
