/*
 * Sets up the shared HuntWheel for the anniversary and shows it on the common LotteryPage. The
 * commands and the table have to match those in the server's HuntWheelLine, which answers this
 * wheel.
 */
#include "feature.h"
#include "game/anniversary/commands.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/wheel/hunt_wheel.h"

class AnniversaryRefundCC : public HuntWheel {
  SINGLETON(AnniversaryRefundCC)
  AnniversaryRefundCC()
      : HuntWheel({.commands = AnniversaryCmd::kHunters,
                   .table = "AnniversaryTreasureHuntCfg",
                   .event = SysActivityType::Anniversary,
                   .view = "Anniversary#Refund",
                   .remind = "AnniversaryRefund"}) {}
};
static const HandlerOf<class AnniversaryCtrl, AnniversaryRefundCC> refund_handler;
VIEW("Anniversary#Refund", LotteryPage);
