// The welfare hall, and the popup of a prize. Each page has a file of its own, with the handler of its messages.
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "feature.h"
#include "ui/handlers.h"

class WelfareCtrl : public HandlersCtrl<WelfareCtrl> {
  SINGLETON(WelfareCtrl)
};
MODULE(WelfareCtrl);

class WelfareView : public ActWindow {
  void InitTabbarData() override {
    tabbarOnScroll = true;
    InitPagesDef();
  }
  int GetDefaultSelect() override { return GetFirstToDo(); }
  float GetScrollH() const override { return 590; }
};
VIEW("Welfare", WelfareView);

class WelfareGainView : public PopupView {
  void InitSkin() override {
    needs_data = true;
    is_any_click_close = false;
    config_tab = {{"welfare_skin", 10}};
  }
  void LoadCallBack(int, int) override {
    cell_ = CreateItemCell("phItem");
    Click("btnDo", ON(CloseHelper));
  }
  void ShowIndexCallBack(int) override {
    // The player has asked for the prize, and knows its button.
    Engine::Get<Presses>().Expect(*N("btnDo").As<XWidget>());
    // A press that is still for what lies below brings the window there to the front; the popup would come back as that closes.
    GetRealRootNode()->Field<std::function<void()>>("passed") = Tie(ON(CloseHelper));
  }
  void OnFlush(const Value& t, int) override {
    if (!t["param"]) return;
    cell_->SetData(t["param"]["award"]);
    N("richNote").ParseRichText(t["param"]["note"].Str(), 18).SetVisible(bool(t["param"]["note"]));
    Node(cell_->GetView())
        .StopAllActions()
        .SetRotation(0)
        .SetScale(0.3f)
        .RunAction(Sequence({Parallel({ScaleTo(0.5f, 1.2f), RotateBy(0.5f, 1080)}), ScaleTo(0.3f, 1)}));
  }
  void CloseCallBack() override {
    if (cell_) cell_->ClearData();
  }

  Own<ItemCell> cell_;
};
VIEW("WelfareGain", WelfareGainView);
