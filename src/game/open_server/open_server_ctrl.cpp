// The carnival of a new server: one window, whose pages are events of its first days. Each page stands in the file of its name, with
// the handler that reads its messages; the shops are in shop/, the games in games/.
#include "feature.h"
#include "game/scene/api.h"
#include "ui/handlers.h"

class OpenServerCtrl : public BaseController {
  SINGLETON(OpenServerCtrl)
  void Init() override {
    BaseController::Init();
    handlers = HandlersOf<OpenServerCtrl>::MakeAll(*this);
  }
  void Delete() override {
    handlers.clear();
    BaseController::Delete();
  }

 private:
  std::vector<Own<Object>> handlers;
};

class OpenServerView : public ActWindow {
  void InitTabbarData() override {
    tabbarOnScroll = true;
    SetAddBtn(true);
    InitPagesDef();
  }
  int GetDefaultSelect() override { return GetFirstToDo(); }
  void LoadCallBack(int, int) override {
    Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] { CloseHelper(); });
  }
  // Whoever has seen the window knows of what it sells.
  void CloseCallBack() override {
    for (Name goods : {"OpenServerGift", "OpenServerPreferential", "OpenServerFashion", "OpenServerDiscount"})
      SetHasReminded(goods);
  }
};
VIEW("OpenServer", OpenServerView);
