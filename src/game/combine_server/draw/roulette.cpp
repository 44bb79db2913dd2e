/*
 * Describes the roulette to HuntWheel, which runs it, and adds only the text about keys and the
 * button that leads to recharging.
 */
#include "feature.h"
#include "game/combine_server/draw/commands.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/wheel/hunt_wheel.h"

// A wheel whose keys come from recharging.
class CSRouletteCC : public HuntWheel {
  SINGLETON(CSRouletteCC)
  CSRouletteCC()
      : HuntWheel({.commands = CombineDrawCmd::kRoulette,
                   .table = "JuBaoLunPanCfg",
                   .event = SysActivityType::CSRoulette,
                   .view = "CombineServer#Roulette",
                   .remind = "CombineServerRoulette",
                   .desc =
                       [](int keys) {
                         // The second count is coloured by whether the keys suffice for all
                         // maxCount prizes, the first by whether there is a key at all.
                         const int64_t prizes = Cfg("JuBaoLunPanCfg")["maxCount"].Int();
                         return L("CombineServer.Tip136") + "\n" +
                                L("CombineServer.Tip134", {GlobalFunc::GetColorStr(keys > 0), keys}) + "\n" +
                                L("CombineServer.Tip135",
                                  {GlobalFunc::GetColorStr(keys >= prizes), keys, prizes});
                       },
                   .go_name = "去充值",
                   .go = [] { OpenViewByDef("DreamPurchase"); },
                   .ignored_log = 0}) {}
};
// Writing class inside the template argument also declares the controller, so no header is needed
// for it.
static const HandlerOf<class CombineServerCtrl, CSRouletteCC> roulette_handler;
VIEW("CombineServer#Roulette", LotteryPage);
