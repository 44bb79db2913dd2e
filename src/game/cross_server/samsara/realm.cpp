/*
 * Ties the reincarnation bosses to their messages, config and entry rule. The NPC's dialog calls
 * Enter on the same table, whose can_enter holds the rule by stage.
 */
#include "core/global_func.h"
#include "core/require.h"
#include "game/boss/api.h"
#include "game/cross_server/samsara/commands.h"
#include "realm/boss.h"
#include "realm/cross.h"
#include "realm/forge.h"

static bool CanEnter(Player& player, const Value& layer) {
  const int level = player.Get<AllLevels>().of_line["Samsara"][{}];
  // The level is split into stage and star and only the stage is compared, so stars gained within
  // a stage open no further layer.
  return GlobalFunc::GetStageStar(level, true).stage >= layer["needCircle"][1].Int();
}

static const BossLine bosses{{.list = SamsaraBossCmd::kBosses,
                              .query = SamsaraBossCmd::kAskBosses,
                              .update = SamsaraBossCmd::kBoss,
                              .kind = Boss::Samsara,
                              .layers = [](Player&) { return Cfg("ReinBossCfg")["allGrade"]; },
                              .can_enter = &CanEnter,
                              .points = OBJ_ATTR::ACTOR_TAO_FA_POINT}};
static const CrossGuide guide{{.npc = 3413,
                               .dialog = NPC_DIALOG_TYPE::LUN_HUI,
                               .enter = [](Player& player, int layer) { bosses.Enter(player, layer, 1); }}};
