// The page of places where the role can hang up, and the windows of a place and of the report.
#include "game/boss/hang_up/gains.h"
#include "game/boss/hang_up/guaji_cc.h"
#include "game/misc/api.h"
#include "ui/grid/grid_scroll.h"
#include "ui/widget/number_bar.h"

// A tap on a place hands its whole row of the configuration to BossGuaJiDesc, which keeps it to
// show the gains and to start there.
class BossWildGuaJiPage : public SubView {
  struct Place : BaseRender {
    void OnFlush() override {
      const Value levels = data["needLev"];
      // Places that the role can't use yet are greyed rather than left out, and Choose refuses
      // them with a text.
      const bool can = BossGuaJiCC::GetCondDone(levels);
      N("labName")
          .SetText(L("Boss.Tip53", {data["sceneName"],
                                    GlobalFunc::GetLevelRangStr(int(levels[2].Int()), int(levels[3].Int()))}))
          .SetColor(can ? COLOR3B::GOLD1 : COLOR3B::TU6);
      N("labPower")
          .SetText(L("Boss.Tip54", {GlobalFunc::ConverMoney(data["nPower"].Int())}))
          .SetColor(can ? COLOR3B::GREEN1 : COLOR3B::TU6);
      N("imgHead").SetImage(ResPath::GetBossIcon(int(data["icon"].Int(1)))).SetGrey(!can);
    }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"boss_hang_skin", 1}}; }
  void LoadCallBack(int, int) override {
    constexpr float kLine = 122;
    places_ = CreateGridScroll("phList", "phCell", ClassOf<Place>(), 3, kLine,
                               [this](int, const Value& place) { Choose(place); });
    N("richDesc")
        .ParseRichText(
            L("Boss.Tip88", {BossGuaJiCC::GetCfg()["maxFatigue"]}) + L("Boss.Tip89") + L("Boss.Tip90"), 18);
    Click("btnProfit", [] { OpenViewByDef("BossGuaJiProfit"); });
  }
  void FlushPanel() override {
    places_->SetDataList(BossGuaJiCC::GetShowList());
    N("btnProfit").SetRemindFlag(BossGuaJiCC::Instance->HasRemind());
  }
  void Choose(const Value& place) {
    if (!place) return;
    if (!BossGuaJiCC::GetCondDone(place["needLev"])) return FloatingTopRightText(L("Boss.Tip56"));
    OpenFlushByDef("BossGuaJiDesc", 0, "info", {{"place", place}});
  }

  Own<GridScroll> places_;
};
VIEW("Boss#WildBoss#GuaJi", BossWildGuaJiPage);

// The expected gains of a place, and the button that starts there.
class BossGuaJiDescView : public DetailView {
  void InitSkin() override { config_tab = {{"boss_hang_skin", 2}}; }
  void LoadCallBack(int, int) override { Click("btnDo", ON(Start)); }
  // Asks at each showing, because Start relies on the stored fatigue through IsTired.
  void ShowIndexCallBack(int) override { cc_->SendQueryPi(); }
  void OnFlush(const Value& t, int) override {
    // Only a flush with "info" brings a place. The answer to SendQueryPi flushes with "pi", so the
    // earlier place is kept and the texts are drawn again with the new fatigue.
    if (t["info"]) place_ = t["info"]["place"];
    if (!place_) return;
    // The numbers stand for a hundred kills; the local server divides by 100 when it works out the
    // real gains.
    HangUpGains::Of(place_["expect"], place_["recycled"]).Show(*this);
    N("richDesc1").ParseRichText(L("Boss.Fatigue", {cc_->GetFatigue(), cc_->GetCfg()["maxFatigue"]}), 18);
    N("richDesc2").ParseRichText(L("Boss.AddFatigue", {place_["nAddFatigue"]}), 18);
    N("richDesc3").ParseRichText(L("Boss.KillTime", {GetKillTime()}), 18);
    N("richDesc4").ParseRichText(place_["rateDesc"].Str(), 18, COLOR3B::ORANGE1);
  }

  // Picks the attack by profession, as the local server does in its GetKillTime, so that the
  // promise and the reckoning agree. With nKillTime 20000 and an attack of 500 the result is 20000
  // / 500 + 5 = 45 seconds.
  int GetKillTime() const {
    using enum OBJ_ATTR::Key;
    const int prof = RoleData::Instance->GetRoleBaseProf();
    const auto attack = prof == GameEnum::ROLE_PROF_1   ? CREATURE_PHYSICAL_ATTACK_MAX
                        : prof == GameEnum::ROLE_PROF_2 ? CREATURE_MAGIC_ATTACK_MAX
                                                        : CREATURE_WIZARD_ATTACK_MAX;
    return GetHangUpTime(place_, double(RoleData::Instance->GetAttr(attack)));
  }

  // Fatigue is tested before unclaimed gains, so a player with both reads about the fatigue. The
  // server tests both again, as the values here may be old.
  void Start() {
    if (!place_) return;
    if (cc_->IsTired()) return FloatingTopRightText("当前疲劳值已满，无法挂机");
    if (cc_->HasRemind()) return FloatingTopRightText("您有离线收益未领取，请先领取上次收益！");
    cc_->Start(int(place_["nSceneId"].Int()));
  }

  BossGuaJiCC* cc_ = BossGuaJiCC::Instance;
  Value place_;
};
VIEW("BossGuaJiDesc", BossGuaJiDescView);

// Shows the stored report. The button to claim gives way to imgGet once hasProfit is false.
class BossGuaJiProfitView : public PopupView {
  void InitSkin() override { config_tab = {{"boss_hang_skin", 3}}; }
  void LoadCallBack(int, int) override {
    N("btnDo").SetRemindFlag(true);
    // The window closes without waiting for the answer. If the claim is refused, hasProfit stays
    // set and the player can open the report again.
    Click("btnDo", [this] {
      CloseHelper();
      BossGuaJiCC::Instance->SendGetProfit();
    });
  }
  void FlushPanel() override {
    const BossGuaJiCC::Report& report = BossGuaJiCC::Instance->GetReport();
    HangUpGains gains;
    // Awards are placed by ColumnOf and not by position, because the local server leaves out those
    // with a count of zero. A column without an award keeps its 0.
    for (const Value& award : report.killProfit)
      gains.kills[HangUpGains::ColumnOf(award)] = award["count"].Int();
    for (const Value& award : report.backProfit) {
      const auto column = HangUpGains::ColumnOf(award);
      if (column == HangUpGains::Gold) gains.back_gold = award["count"].Int();
      if (column == HangUpGains::Exp) gains.back_exp = award["count"].Int();
    }
    gains.Show(*this);
    N("richDesc1").ParseRichText(L("Boss.Killed", {report.killCount}), 18);
    N("richDesc2").ParseRichText(L("Boss.Lasted", {TimeUtil::FormatSecond2Str(report.time)}), 18);
    N("richDesc3").ParseRichText(L("Boss.Used", {report.usePi}), 18);
    N("btnDo").SetVisible(report.hasProfit);
    N("imgGet").SetVisible(!report.hasProfit);
  }
};
VIEW("BossGuaJiProfit", BossGuaJiProfitView);

// Countdown until the client returns to the selection of roles, as the role goes on offline.
class BossGuaJiCountDownView : public BaseView {
  void InitSkin() override {
    config_tab = {{"boss_hang_skin", 4}};
    can_penetrate = true;
    zorder = 1;
    SetRootNodeOffPos({0, 175});  // above the texts of BossVIPGuaJi
  }
  void OpenCallBack() override {
    constexpr int kSeconds = 30;
    left_ = kSeconds;
    // Ends a countdown that may still run, or a second opening would leave two timers lowering
    // left_.
    CancelQuest(timer_);
    timer_ = AddRunQuest(ON(OnSecond), 1);
  }
  // This also calls off the return to the selection of roles. BossVIPGuaJi closes this window
  // along with itself, so a player who ends hanging up in time stays in the game.
  void CloseCallBack() override { CancelQuest(timer_); }
  void LoadCallBack(int, int) override {
    number_ = CreateNumText("phNum", ResPath::GetCommonNum2("ty_zl_num_"));
  }
  void FlushPanel() override { number_->SetNumber(left_); }

  void OnSecond() {
    --left_;
    // The timer starts at the opening, so a tick may come before LoadCallBack has made number_.
    // That second still counts.
    if (number_) FlushPanel();
    // Starting from 30, the thirtieth tick reaches 0. The timer is cancelled before leaving, so
    // that no later tick asks for the return again.
    if (left_ > 0) return;
    CancelQuest(timer_);
    Misc2::ReturnToRole();
  }

  int left_ = 0, timer_ = 0;
  Own<NumberBar> number_;
};
VIEW("BossGuaJiCountDown", BossGuaJiCountDownView);
