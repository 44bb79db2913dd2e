// The festival's window. Its pages are those that events share; see ui/reward/event_pages.h.
#include "game/anniversary/anniversary_cc.h"
#include "ui/handlers.h"
#include "ui/runtime/other_data.h"

// The games of the festival add their own handlers, in draw/.
class AnniversaryCtrl : public HandlersCtrl<AnniversaryCtrl, AnniversaryCC> {
  SINGLETON(AnniversaryCtrl)
};
MODULE(AnniversaryCtrl);

VIEW("Anniversary", EventWindow);

VIEW("Anniversary#Buy Anniversary#SnapUp", CardPage);
VIEW("Anniversary#Shop", GoodsPage);
VIEW("Anniversary#Collect", CollectPage);
VIEW("Anniversary#Charge", StreakPage);

// Also shows today's recharge, as only the sum of a day reaches the amount.
class FestivalDaysPage : public RechargeDaysPage {
  void ShowTab(int line) override {
    RechargeDaysPage::ShowTab(line);
    const int64_t today = OtherData::Instance->GetDayChargeGoldNum();
    N("richDay").ParseRichText(
        L("Anniversary.Days", {days->GetConfig().counted(line).day, GlobalFunc::GetColorStr(today > 0),
                               GlobalFunc::GetRmbValue(today)}),
        20);
  }
};
VIEW("Anniversary#Charge2", FestivalDaysPage);
