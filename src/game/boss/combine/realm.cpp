/*
 * Describes the bosses of merged servers to the local server, with layers that depend on how often
 * the server was merged.
 */
#include "core/growth.h"
#include "core/require.h"
#include "game/boss/api.h"
#include "game/boss/combine/commands.h"
#include "realm/boss.h"
#include "realm/calendar.h"

using enum OBJ_ATTR::Key;

static const BossLine merged{
    {.enter = CombineBossCmd::kEnter,
     .list = CombineBossCmd::kBosses,
     .update = CombineBossCmd::kBoss,
     .kind = Boss::Combine,
     .layers =
         [](Player& player) {
           const int merges = player.Get<ServerCalendar>().merges;
           // Zero merges have no row, so there are no layers.
           return merges ? CombineRow(Cfg("CombinBossList")["comLists"], merges)["allGrade"] : Value();
         },
     .can_enter =
         [](Player& player, const Value& layer) {
           // Only the lower end of the range is checked, so strong roles may enter lower layers.
           return player.attrs[ACTOR_CIRCLE] >= layer["nCircleList"][1].Num();
         },
     .points = ACTOR_TAO_FA_POINT}};
