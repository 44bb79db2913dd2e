// The window that leads to the pigs, what stands in the scene during a run, and what that has brought.
#include "game/boss/api.h"
#include "game/dungeon/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/pig/pig_cc.h"
#include "game/scene/scene.h"
#include "ui/cost/cost.h"
#include "ui/window/scene_opt_view.h"

static std::string Cut(int64_t exp) { return GlobalFunc::ConverMoney(exp, 2, false); }

class PigView : public PopupView {
  void InitSkin() override { config_tab = {{"pig_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    model = CreateModel("phModel", ResPath::GetMonsterBigAnimPath);
    Click("btnDo", [this] { cc->pigTimes > 0 ? cc->SendEnterReq() : FloatingTopRightText(L("Pig.Tip8")); });
    OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL}, ON(FlushPanel));
  }
  void FlushPanel() override {
    model->Show(int(Boss::GetMosterCfg(int(PigCC::GetCfg()["monster"].Int()))["modelid"].Int()));
    const auto [number, cfg, next] = PigCC::GetLayerCfg();
    N("richDesc")
        .ParseRichText(next ? L("Pig.Tip1", {next["levelList"][1], number + 1}) : L("Pig.Tip2"), 18,
                       COLOR3B::GOLD);
    N("richTimes")
        .ParseRichText(L("Pig.LeftTimes", {GlobalFunc::GetColorStr(cc->pigTimes > 0), cc->pigTimes}));
  }

  PigCC* cc = PigCC::Instance;
  Own<ModelAnimate> model;
};
VIEW("Pig", PigView);

class PigCopyExpView : public SceneOptBaseView {
  void InitSkin() override { config_tab = {{"pig_ui_cfg", 2}}; }
  void OpenCallBack() override { fbId = int(PigCC::GetCfg()["nFbId"].Int()); }
  void LoadCallBack(int, int) override {
    Bind(PigCC::EventPigExp, ON(FlushPanel));
    OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL}, ON(FlushPanel));
  }
  void FlushPanel() override {
    const PigCC::Grade grade = PigCC::GetLayerCfg();
    const Value single = (PigCC::GetIsQuestState() ? PigCC::GetCfg() : grade.cfg)["addExp"];
    const int waves = int(PigCC::GetCfg()["freshMonster"].Count());
    N("labTitle").SetText(L("Pig.Tip3", {std::max(grade.number, 1)}));
    N("labSingle").SetText(L("Pig.Tip6", {Cut(single.Int())}));
    N("labExp").SetText(L("Pig.Tip4", {Cut(cc->pigExp)}));
    N("richWave").ParseRichText(L("Pig.Tip10", {cc->bo, waves - cc->bo}), 20);
  }
  void UpdateTime() override {
    const double left = std::max(Fuben::GetLeftTime(), 0.);
    N("richTime").ParseRichText(L("Pig.Tip5", {TimeUtil::FormatSecond2MS(left)}));
  }
  std::string GetExitDesc() override { return L("Pig.Tip11"); }

  PigCC* cc = PigCC::Instance;
};
VIEW("PigCopyExp", PigCopyExpView);

// A thunderbolt for the nearest of them.
class PigCopyCallView : public BaseView {
  void InitSkin() override {
    config_tab = {{"pig_ui_cfg", 3}};
    can_penetrate = true;
    SetRootNodeOffPos({0, 257}, false, {0.5f, 0});
  }
  void LoadCallBack(int, int) override {
    auto clock = XRadialProgress::create(ResPath::GetMainui("skill_cools"));
    clock->setVisible(false);
    PutAt("phMask", clock.get());
    mask = clock;
    Click("btnDo", ON(OnCall), {}, 0);
  }
  void FlushPanel() override { N("richCount").ParseRichText(L("Pig.Tip9", {PigCC::GetCallNeed()})); }

  void OnCall() {
    constexpr double kPause = 1.2;
    if (mask.IsVisible()) return;
    mask.SetVisible(true).SetPercent(100);
    CountDown::Instance->AddCountDown(
        kPause, 0.05, Tie([this](double elapsed, double total) {
          mask.SetPercent(float(1 - elapsed / total) * 100).SetVisible(elapsed < total);
        }));
    SceneObj* pig = GuajiCtrl::Instance->SelectAtkTarget();
    if (!pig) return;
    Fire(ObjectEventType::BE_SELECT, pig, "select");
    cc->SendCallReq(pig->GetObjId());
  }

  PigCC* cc = PigCC::Instance;
  Node mask;
};
VIEW("PigCopyCall", PigCopyCallView);

class PigResultView : public PopupView {
  void InitSkin() override {
    config_tab = {{"pig_ui_cfg", 4}};
    is_any_click_close = false;  // it doesn't come again
  }
  void LoadCallBack(int, int) override {
    item = CreateItemCell("phItem");
    Click("btnFree", [this] { cc->SendGetAwardReq(PigCmd::Free); });
    Click("btnGiveup", [this] { cc->SendGetAwardReq(PigCmd::GiveUp); });
    Click("btnDouble", ON(OnDouble));
    Bind(PigCC::EventPigExp, ON(FlushPanel));
    OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL}, ON(FlushPanel));  // its price
  }
  void FlushPanel() override {
    const bool is_quest = PigCC::GetIsQuestState();
    const int64_t exp = cc->pigExp, lost = cc->lostExp;
    item->SetData({{"type", int(tagAwardType::qatExp)}, {"id", 0}, {"count", exp}});
    N("richExp").ParseRichText(
        L("Pig.Tip12", {Cut(exp), GlobalFunc::GetColorStr(!lost), lost ? Cut(lost) : L("Common.No")}));
    N("labCost").SetText(is_quest ? L("Pig.Tip16") : L("Pig.Price", {GetPrice()}));
    N("btnDouble").AddRemindEffect(is_quest, {.scale_x = 0.73f, .scale_y = 0.88f});
    N("richFree").ParseRichText(L("Pig.Tip13", {Cut(is_quest ? exp * 2 : exp)}));
    N("richDouble").ParseRichText(L("Pig.Tip13", {Cut(exp * 2)}));
  }
  static int64_t GetPrice() { return PigCC::GetLayerCfg().cfg["doubleNeedZs"].Int(); }
  void OnDouble() {
    const Cost price({{"type", int(tagAwardType::qatBindZS)}, {"count", GetPrice()}});
    if (!PigCC::GetIsQuestState() && !price.IsEnough()) return void(ShowCharge(alert));
    cc->SendGetAwardReq(PigCmd::Double);
  }

  PigCC* cc = PigCC::Instance;
  Own<ItemCell> item;
  Own<Alert> alert;
};
VIEW("PigResult", PigResultView);
