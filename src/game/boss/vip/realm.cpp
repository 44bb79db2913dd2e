#include "core/require.h"
#include "game/boss/api.h"
#include "realm/boss.h"
#include "realm/calendar.h"

using enum OBJ_ATTR::Key;

static Value GetCfg() { return Cfg("VipBossCfg"); }

// So many wins a day.
struct VipTries {
  double day = 0;
  int used = 0;
};
static void TellTries(Player& player) {
  VipTries& tries = player.Get<VipTries>();
  if (player.Get<ServerCalendar>().IsNewDay(tries.day)) tries.used = 0;
  player.As(ProtocolIDConst::Misc3, [&] { player.Send(2, UChar(tries.used), UChar(0)); });
}

static const BossLine vip{
    {.sys_id = ProtocolIDConst::VIP,
     .enter = 4,
     .list = 7,
     .list_form = "L*t",
     .update = 4,
     .update_form = "LP_t",
     .kind = Boss::Vip,
     .layers = [](Player&) { return GetCfg()["allLevel"]; },
     .can = [](Player& player,
               const Value& layer) { return player.attrs[ACTOR_VIP_GRADE] >= layer["needVip"].Num(); },
     .price = [](const Value& layer, const Value&) -> Value {
       return {{"type", 0}, {"id", GetCfg()["needItemId"]}, {"count", layer["needCount"]}};
     },
     .killed =
         [](Player& player, int, int) {
           ++player.Get<VipTries>().used;
           TellTries(player);
         }}};
static const Answers answers = Answers(ProtocolIDConst::Misc3).Day(&TellTries);
