#include "feature.h"
#include "net/messages/general_cmd.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/wheel/hunt_wheel.h"

class AnniversaryRefundCC : public HuntWheel {
  SINGLETON(AnniversaryRefundCC)
  AnniversaryRefundCC()
      : HuntWheel({.sys_id = ProtocolIDConst::General,
                   .keys = GeneralCmd::FestivalKeys,
                   .log = GeneralCmd::FestivalRefundLog,
                   .result = GeneralCmd::FestivalRefund,
                   .draw = GeneralCmd::FestivalRefund,
                   .ask = GeneralCmd::FestivalRefundLog,
                   .table = "AnniversaryTreasureHuntCfg",
                   .event = SysActivityType::Anniversary,
                   .view = "Anniversary#Refund",
                   .remind = "AnniversaryRefund"}) {}
};
static const HandlerOf<class AnniversaryCtrl, AnniversaryRefundCC> refund_handler;
VIEW("Anniversary#Refund", LotteryPage);
