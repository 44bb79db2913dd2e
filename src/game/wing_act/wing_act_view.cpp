// The window of the divine-wing event.
#include "game/scene/api.h"
#include "game/wing_act/wing_act.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"
#include "ui/window/act_window.h"

class WingActCtrl : public BaseController {
  SINGLETON(WingActCtrl)
  void Init() override {
    BaseController::Init();
    pages = HandlersOf<WingActCtrl>::MakeAll(*this);
  }

 private:
  std::vector<Own<Object>> pages;
};

class WingActView : public ActWindow {
  int GetDefaultSelect() override { return GetFirstToDo(); }
  void LoadCallBack(int index, int loaded_times) override {
    ActWindow::LoadCallBack(index, loaded_times);
    Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] { CloseHelper(); });
  }
};
VIEW("WingAct", WingActView);

class WingActHuntPage : public ShowcasePage {
  Value GetCfg() const override { return Cfg("ShenYiActCfg"); }
  std::string GetDesc() const override { return GetCfg()["hunt_desc"].Str(); }
  double GetLastTime() const override { return WingAct::GetLeftTime(); }
};
VIEW("WingAct#Hunt", WingActHuntPage);
