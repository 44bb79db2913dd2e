#include "core/require.h"
#include "game/boss/api.h"
#include "realm/boss.h"
#include "realm/calendar.h"

using enum OBJ_ATTR::Key;

static Value GetCfg() { return Cfg("VipBossCfg"); }

static const BossLine vip{
    {.sys_id = ProtocolIDConst::VIP,
     .enter = 4,
     .list = 7,
     .list_form = "L*t",
     .update = 4,
     .update_form = "LP_t",
     .kind = Boss::Vip,
     .layers = [](Player&) { return GetCfg()["allLevel"]; },
     .can =
         [](Player& player, const Value& layer) {
           return player.attrs[ACTOR_VIP_GRADE] >= layer["needVip"].Num() &&
                  player.Get<ServerCalendar>().GetOpenDays() >= layer["openDay"].Int();
         },
     .price = [](const Value& layer, const Value&) -> Value {
       return {{"type", 0}, {"id", GetCfg()["needItemId"]}, {"count", layer["needCount"]}};
     },
     .tries = {2, "VipBossCfg", "PrivilegeBossvipAddTimes"}}};
