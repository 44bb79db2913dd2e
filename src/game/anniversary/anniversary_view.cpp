// The festival's window. Its pages are those that events share; see ui/reward/event_pages.h.
#include "game/anniversary/anniversary_cc.h"
#include "ui/handlers.h"

class AnniversaryCtrl : public BaseController {
  SINGLETON(AnniversaryCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<AnniversaryCC>();
    games = HandlersOf<AnniversaryCtrl>::MakeAll(*this);
  }

 private:
  Own<AnniversaryCC> cc;
  std::vector<Own<Object>> games;  // each has a file in draw/
};

class AnniversaryView : public ActWindow {
  int GetDefaultSelect() override { return GetFirstToDo(); }
};
VIEW("Anniversary", AnniversaryView);

VIEW("Anniversary#Buy Anniversary#SnapUp", CardPage);
VIEW("Anniversary#Shop", GoodsPage);
VIEW("Anniversary#Collect", CollectPage);
VIEW("Anniversary#Charge", StreakPage);
VIEW("Anniversary#Charge2", RechargeDaysPage);
