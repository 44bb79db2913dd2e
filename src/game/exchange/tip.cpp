/*
 * Adds a button to tips of items in the exchange bag that offers the item in the trade.
 */
#include "game/exchange/exchange_ctrl.h"
#include "ui/equip/tip_section.h"

static const TipAct put_in{
    {.place = 10,
     .name = "Exchange.BtnPutIn",
     .from = EquipTip::FROM_EXCHANGE_BAG,
     .run = [](const TipItem& tip) { ExchangeCtrl::Instance->InputItemReq(tip.item); }}};
