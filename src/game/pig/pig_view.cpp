// The window that leads to the pigs, the panels during a run, and its result.
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/boss/api.h"
#include "game/dungeon/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/pig/pig_cc.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/cost/cost.h"
#include "ui/window/habits.h"
#include "ui/window/scene_opt_view.h"

static std::string Cut(int64_t exp) { return GlobalFunc::ConverMoney(exp, 2, false); }

// Shows the grade for the role's level and the visits that are left. It sends only the wish to
// enter; the server checks level and visits itself.
class PigView : public OpensWithSound<PopupView> {
  void InitSkin() override { config_tab = {{"pig_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    model_ = CreateModel("phModel", ResPath::GetMonsterBigAnimPath);
    // Without a visit left, nothing is sent.
    Click("btnDo", [this] { cc_->pigTimes > 0 ? cc_->SendEnterReq() : FloatingTopRightText(L("Pig.Tip8")); });
    OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL, OBJ_ATTR::ACTOR_DRAW_GOLD_COUNT}, ON(FlushPanel));
  }
  void FlushPanel() override {
    model_->Show(int(Boss::GetMosterCfg(Pig::kMonster)["modelid"].Int()));
    // The highest grade has no next row, so there is no level to name and another text is shown.
    const auto [number, cfg, next] = PigCC::GetLayerCfg();
    N("richDesc")
        .ParseRichText(next ? L("Pig.Tip1", {next["levelList"][1], number + 1}) : L("Pig.Tip2"), 18,
                       COLOR3B::GOLD);
    N("richTimes")
        .ParseRichText(L("Pig.LeftTimes", {GlobalFunc::GetColorStr(cc_->pigTimes > 0), cc_->pigTimes}));
  }

  PigCC* cc_ = PigCC::Instance;
  Own<ModelAnimate> model_;
};
VIEW("Pig", PigView);

// The panel during a run. Experience and wave come with EventPigExp, while the time is read anew
// in UpdateTime.
class PigCopyExpView : public SceneOptBaseView {
  void InitSkin() override { config_tab = {{"pig_ui_cfg", 2}}; }
  // The same id that GetIsPigFb compares with, so the panel and its dungeon can't differ.
  void OpenCallBack() override { fbId = int(PigCC::GetCfg()["nFbId"].Int()); }
  void LoadCallBack(int, int) override {
    Bind(PigCC::EventPigExp, ON(FlushPanel));
    OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL}, ON(FlushPanel));
  }
  void FlushPanel() override {
    const PigGrade grade = PigCC::GetLayerCfg();
    // While a VIP quest leads there, the table may have another number for all levels.
    const Value all = PigCC::GetIsQuestState() ? PigCC::GetCfg()["addExp"] : Value();
    // Each entry of freshMonster is one wave.
    const int waves = int(PigCC::GetCfg()["freshMonster"].Count());
    // The number of the grade can be below 1; the first grade is shown then.
    N("labTitle").SetText(L("Pig.Tip3", {std::max(grade.number, 1)}));
    N("labSingle").SetText(L("Pig.Tip6", {Cut((all ? all : grade.cfg["addExp"]).Int())}));
    N("labExp").SetText(L("Pig.Tip4", {Cut(cc_->pigExp)}));
    // The current wave and those still to come: with four waves, the first one shows 1 and 3.
    N("richWave").ParseRichText(L("Pig.Tip10", {cc_->bo, waves - cc_->bo}), 20);
  }
  void UpdateTime() override {
    // The time that is left is never shown below zero.
    const double left = std::max(Fuben::GetLeftTime(), 0.);
    N("richTime").ParseRichText(L("Pig.Tip5", {TimeUtil::FormatSecond2MS(left)}));
  }
  std::string GetExitDesc() override { return L("Pig.Tip11"); }

  PigCC* cc_ = PigCC::Instance;
};
VIEW("PigCopyExp", PigCopyExpView);

// The button for a thunderbolt on the nearest pig.
class PigCopyCallView : public OpensWithSound<BaseView> {
  void InitSkin() override {
    config_tab = {{"pig_ui_cfg", 3}};
    can_penetrate = true;
    SetRootNodeOffPos({-160, 257}, false, {0.5f, 0});  // beside the words under the role
  }
  void LoadCallBack(int, int) override {
    auto clock = XRadialProgress::create(ResPath::GetMainui("skill_cools"));
    clock->setVisible(false);
    PutAt("phMask", clock.get());
    mask_ = clock;
    Click("btnDo", ON(OnCall), {}, 0);
  }
  void FlushPanel() override { N("richCount").ParseRichText(L("Pig.Tip9", {PigCC::GetCallNeed()})); }

  // The visible mask is itself the mark of the pause, so there is no other flag to keep in step.
  // The pause begins before a target is looked for, and a tap that finds none also has to wait.
  void OnCall() {
    constexpr double kPause = 1.2;
    if (mask_.IsVisible()) return;
    mask_.SetVisible(true).SetPercent(100);
    CountDown::Instance->AddCountDown(
        kPause, 0.05, Tie([this](double elapsed, double total) {
          // The mask shrinks with the time: after 0.3 of 1.2 seconds it stands at 75 percent. At
          // the end it is hidden, which lets OnCall work again.
          mask_.SetPercent(float(1 - elapsed / total) * 100).SetVisible(elapsed < total);
        }));
    SceneObj* pig = GuajiCtrl::Instance->SelectAtkTarget();
    // Nothing is sent without a target, so nothing is paid either.
    if (!pig) return;
    Fire(ObjectEventType::BE_SELECT, pig, "select");
    // The server finds the pig by this id and strikes around its tile.
    cc_->SendCallReq(pig->GetObjId());
  }

  PigCC* cc_ = PigCC::Instance;
  Node mask_;
};
VIEW("PigCopyCall", PigCopyCallView);

// Lets the player choose how to claim the experience. The buttons only send the choice; the window
// closes when the server tells that the run is claimed, so it stays open if the payment fails
// there.
class PigResultView : public PopupView {
  void InitSkin() override {
    config_tab = {{"pig_ui_cfg", 4}};
    is_any_click_close = false;  // it wouldn't open again
  }
  void LoadCallBack(int, int) override {
    item_ = CreateItemCell("phItem");
    Click("btnFree", [this] {
      // 取消 of the other buttons' dialogs lies over this one.
      if (!Engine::Get<Presses>().IsTappingOn()) cc_->SendGetAwardReq(PigCmd::Free);
    });
    Click("btnGiveup", [this] {
      // Giving up loses all the experience of the run, so it is asked first.
      ShowCommon(alert_, L("Pig.AskGiveUp"), [this] { cc_->SendGetAwardReq(PigCmd::GiveUp); });
    });
    Click("btnDouble", ON(OnDouble));
    Bind(PigCC::EventPigExp, ON(FlushPanel));
    OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL}, ON(FlushPanel));  // the price depends on it
  }
  void FlushPanel() override {
    const bool is_quest = PigCC::GetIsQuestState();
    const int64_t exp = cc_->pigExp, lost = cc_->lostExp;
    // The cell shows the plain amount, before any doubling.
    item_->SetData({{"type", int(tagAwardType::qatExp)}, {"id", 0}, {"count", exp}});
    N("richExp").ParseRichText(
        L("Pig.Tip12", {Cut(exp), GlobalFunc::GetColorStr(!lost), lost ? Cut(lost) : L("Common.No")}));
    N("labCost").SetText(is_quest ? L("Pig.Tip16") : L("Pig.Price", {GetPrice()}));
    N("btnDouble").AddRemindEffect(is_quest);
    // With the VIP quest, the server doubles the free claim as well. For 500 gained, both buttons
    // then show 1000; without the quest they show 500 and 1000.
    N("richFree").ParseRichText(L("Pig.Tip13", {Cut(is_quest ? exp * 2 : exp)}));
    N("richDouble").ParseRichText(L("Pig.Tip13", {Cut(exp * 2)}));
  }
  // Read at each call, because the grade follows the level, which can rise while the window is
  // open.
  static int64_t GetPrice() { return PigCC::GetLayerCfg().cfg["doubleNeedZs"].Int(); }
  void OnDouble() {
    auto send = [this] { cc_->SendGetAwardReq(PigCmd::Double); };
    // With the quest there is no price, and the server skips the payment under the same condition.
    PigCC::GetIsQuestState() ? send() : Cost::OfDiamonds(GetPrice()).Send(send);
  }

  PigCC* cc_ = PigCC::Instance;
  Own<ItemCell> item_;
  // Owned by the window, so that an open question disappears together with it.
  Own<Alert> alert_;
};
VIEW("PigResult", PigResultView);
