/*
 * Gives the shared HuntWheel the commands, table, event, view and red dot of this wheel and adds
 * no logic. The realm's `hunters` line must name the same commands and table, or prizes shown and
 * paid would differ.
 */
#include "game/wing_act/commands.h"
#include "game/wing_act/wing_act.h"
#include "ui/handlers.h"
#include "ui/wheel/hunt_wheel.h"

class WingActHuntRebateCC : public HuntWheel {
  SINGLETON(WingActHuntRebateCC)
  WingActHuntRebateCC()
      : HuntWheel({.commands = WingActCmd::kHunters,
                   .table = "server/config/activity/ShenYiActCfg/ShenYiActTreaHuntCfg",
                   .event = SysActivityType::WingAct,
                   .view = "WingAct#HuntRebate",
                   .remind = "WingActHuntRebateRemind"}) {}
};
static const HandlerOf<class WingActCtrl, WingActHuntRebateCC> hunt_rebate_handler;
VIEW("WingAct#HuntRebate", LotteryPage);
