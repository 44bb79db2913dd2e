/*
 * Shows the lots window and the drawn stick, and reminds of draws left. Pressing the button sends
 * a request through QiuQianCC; the server's messages change its state and flush the open window,
 * where FlushPanel rebuilds the log, the count and the button's mark. The result window is opened
 * by QiuQianCC once the effects have ended and takes the stick from the record passed to it.
 */
#include "game/qiu_qian/qiu_qian_cc.h"

class QiuQianCtrl : public BaseController {
  SINGLETON(QiuQianCtrl)
  void Init() override {
    BaseController::Init();
    cc_ = New<QiuQianCC>();
    RegistRemind("QiuQian", "QiuQian", [this] { return cc_->GetCount(); });
  }

 private:
  Own<QiuQianCC> cc_;
};
MODULE(QiuQianCtrl);

class QiuQianView : public BigWindow {
  struct QiuQianLogRender : BaseRender {
    void OnFlush() override {
      const auto draw = data.As<QiuQianCC::Draw>();
      if (draw)
        N("richLog").ParseRichText(L("QiuQian.Tip4", {draw->name, GetName(draw->index)}), 18, COLOR3B::TU5);
    }
    static std::string GetName(int stick) { return Language("QiuQian")["Tip3"][stick].Str(); }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"qiu_qian_ui_cfg", 1}}; }

  void LoadCallBack(int, int) override {
    log_ = CreateListView("ph_list_log", "ph_item_log", ClassOf<QiuQianLogRender>());
    log_->SetItemsInterval(10);
    log_->SetJumpDirection(ListView::Top);
    // Place 1 shows the diamonds of stick 3 and place 3 those of stick 1.
    for (int place = 1; place <= 3; ++place)  // the best stick stands last
      N({"labZS", place}).SetText(QiuQianCC::GetDiamonds(4 - place));
    N("labDesc").SetText(L("QiuQian.Tip6"));
    TimerTxt("richTime", [] {
      // The time left runs to the end of the day by the server's clock: at 23:00 it is one hour.
      const double now = GetServerTime();
      return L("QiuQian.Tip5", {TimeUtil::FormatSecond2Str(TimeUtil::NowDayTimeEnd(now) - now)});
    });
    Click("btnDo", ON(OnClickDo), true);
  }

  void FlushPanel() override {
    std::vector<Value> draws;
    // Each row gets its own copy, so it doesn't point into the log, which drops old entries.
    for (const auto& draw : cc_->GetLog()) draws.push_back(std::make_shared<QiuQianCC::Draw>(draw));
    log_->SetDataList(draws);
    const int left = cc_->GetCount();
    N("richCount").ParseRichText(L("QiuQian.Tip1", {GlobalFunc::GetColorStr(left > 0), left}));
    N("btnDo").SetRemindFlag(left > 0);
  }

  void OnClickDo() {
    // Without this check, the press would send a draw that the server ignores, and the player
    // would see nothing.
    if (cc_->GetCount() <= 0) return FloatingTopRightText(L("QiuQian.Tip2"));
    cc_->SendQiuQian();
  }

  QiuQianCC* cc_ = QiuQianCC::Instance;
  Own<ListView> log_;
};
VIEW("QiuQian", QiuQianView);

// The stick that was drawn.
class QiuQianResultView : public DetailView {
  void InitSkin() override {
    config_tab = {{"qiu_qian_ui_cfg", 2}};
    can_penetrate = true;
    SetRootNodeOffPos({-150, 0});
  }
  void ShowIndexCallBack(int) override {}
  void OnFlush(const Value& t, int) override {
    const int stick = int(t["result"]["stick"].Int());
    N("imgQian").SetImage(ResPath::GetQiuQian("qq_image_" + std::to_string(stick)));
    N("labZS").SetText(QiuQianCC::GetDiamonds(stick));
    N("qian").SetScale(0).RunAction(ScaleTo(0.6f, 1, Ease::BackOut));
  }
};
VIEW("QiuQianResult", QiuQianResultView);
