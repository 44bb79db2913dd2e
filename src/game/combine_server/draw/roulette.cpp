#include "feature.h"
#include "game/chongzhi/api.h"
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
                         return L("CombineServer.Tip136") + "\n" +
                                L("CombineServer.Tip134", {GlobalFunc::GetColorStr(keys > 0), keys});
                       },
                   .go_name = "去充值",
                   .go = [] { Chongzhi::GoToRechargeView(false, "DreamPurchase", false); }}) {}
};
static const HandlerOf<class CombineServerCtrl, CSRouletteCC> roulette_handler;
VIEW("CombineServer#Roulette", LotteryPage);
