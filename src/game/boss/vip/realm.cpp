/*
 * Describes the VIP bosses to the local server's boss code as one BossLine: its messages, plus
 * callbacks that read layers, entry limits and price from VipBossCfg when called.
 */
#include "core/require.h"
#include "game/boss/api.h"
#include "game/boss/vip/commands.h"
#include "realm/boss.h"
#include "realm/calendar.h"

using enum OBJ_ATTR::Key;

static Value GetCfg() { return Cfg("VipBossCfg"); }

static const BossLine vip{
    {.enter = VipBossCmd::kEnter,
     .list = VipBossCmd::kBosses,
     .update = VipBossCmd::kBoss,
     .kind = Boss::Vip,
     .layers = [](Player&) { return GetCfg()["allLevel"]; },
     .can_enter =
         [](Player& player, const Value& layer) {
           // Both bounds count as reached: a layer with openDay 3 can be entered on day 3.
           return player.attrs[ACTOR_VIP_GRADE] >= layer["needVip"].Num() &&
                  player.Get<ServerCalendar>().GetOpenDays() >= layer["openDay"].Int();
         },
     .price = [](const Value& layer, const Value&) -> Value {
       return {{"type", 0}, {"id", GetCfg()["needItemId"]}, {"count", layer["needCount"]}};
     },
     .tries = {VipBossCmd::kTries, "VipBossCfg", "PrivilegeBossvipAddTimes"}}};
