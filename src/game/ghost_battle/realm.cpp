#include "core/require.h"
#include "net/messages/general_cmd.h"
#include "realm/boss.h"

// How far the role is with the demons the client knows.
static const BossLine ghosts{{.sys_id = ProtocolIDConst::General,
                              .enter = GeneralCmd::GhostEnter,
                              .list = GeneralCmd::GhostBosses,
                              .query = GeneralCmd::GhostBosses,
                              .list_form = "#*pt",
                              .update = GeneralCmd::GhostBoss,
                              .update_form = "Lpt",
                              .layers = [](Player&) { return Cfg("GhostBattleCfg")["allGrade"]; },
                              .points = OBJ_ATTR::ACTOR_TAO_FA_POINT}};
