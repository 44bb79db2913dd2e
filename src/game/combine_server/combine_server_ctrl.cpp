// The carnival of a merged server: one window, whose pages are events of the days after the merge. Each page stands in
// the file of its name, with the handler that reads its messages; the lotteries are in draw/, cards, boards and wishes in
// cards/, bosses and secret places in place/.
#include "feature.h"
#include "game/scene/api.h"
#include "ui/handlers.h"

class CombineServerCtrl : public BaseController {
  SINGLETON(CombineServerCtrl)
  void Init() override {
    BaseController::Init();
    handlers = HandlersOf<CombineServerCtrl>::MakeAll(*this);
  }
  void Delete() override {
    handlers.clear();
    BaseController::Delete();
  }

 private:
  std::vector<Own<Object>> handlers;
};

class CombineServerView : public ActWindow {
  void InitTabbarData() override {
    tabbarOnScroll = true;
    SetAddBtn(true);
    InitPagesDef();
  }
  std::string GetTabbarRes(int index) const override {
    const ViewDef* page = tabbar_group[size_t(index) - 1];
    std::string name = page->name;
    for (const Value& later : page->row["nameDic"])
      if (later["count"].Int() <= GetCombindCount()) name = later["name"].Str();
    return name;
  }
  int GetDefaultSelect() override { return GetFirstToDo(); }
  void LoadCallBack(int, int) override {
    Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] { CloseHelper(); });
  }
};
VIEW("CombineServer", CombineServerView);
