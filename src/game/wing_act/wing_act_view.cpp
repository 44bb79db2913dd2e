// The window of the divine-wing event.
#include "game/wing_act/wing_act.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"

// The handlers attach themselves through the HandlerOf objects in the files of the pages, so the
// class needs no list of them.
class WingActCtrl : public HandlersCtrl<WingActCtrl> {
  SINGLETON(WingActCtrl)
};
MODULE(WingActCtrl);

class WingActView : public EventWindow {
  TabClass GetTabbarRender() const override { return ClassOf<BigWinTabRender5>(); }
  std::string GetTabbarBtnRes() const override { return "sq_tab_normal"; }
};
VIEW("WingAct", WingActView);

// Has no handler or messages: text comes from the table and time from the event.
class WingActHuntPage : public ShowcasePage {
  Value GetCfg() const override { return WingCfg("ShenYiActCfg"); }
  std::string GetDesc() const override { return GetCfg()["hunt_desc"].Str(); }
  double GetLastTime() const override { return WingAct::GetLeftTime(); }
};
VIEW("WingAct#Hunt", WingActHuntPage);
