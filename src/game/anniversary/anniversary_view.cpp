// The festival's window. Its pages are those that events share; see ui/reward/event_pages.h.
#include "game/anniversary/anniversary_cc.h"
#include "ui/handlers.h"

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
VIEW("Anniversary#Charge2", RechargeDaysPage);
