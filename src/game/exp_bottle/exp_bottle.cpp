// The bottle of experience fills with each kill. Drinking it brings more with luck, which diamonds improve.
#include "game/exp_bottle/api.h"
#include "game/exp_bottle/commands.h"
#include "game/exp_bottle/types.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"

// OnInfo stores the server's state and redraws the window through EventUpdate, OnOpen decides
// whether OnInfo takes any state at all, and OnResult shows what a drink brought. The window reads
// these fields directly and sends its orders through SendGet and SendQuery.
class ExpBottleCC : public BaseProtocol {
  SINGLETON(ExpBottleCC)
  static inline const Event<> EventUpdate{"ExpBottleCC.EventUpdate"};
  static Value GetCfg() { return Cfg("ExpBottleCfg"); }

  int remindTime = -1;  // bottles that are left today; -1: the server hasn't told yet
  int killCount = 0;
  Value rateCfg;  // chance that a bottle brings more; nil: not received yet
  bool isOpen = true;
  bool isSelectAdd =
      false;  // the player pays for a higher rate; kept from one opening of the window to the next

  // The server counts the kills of the whole day, so those of drunk bottles are taken off: with 3
  // bottles a day of 100 kills each, 250 kills and 2 bottles left give 250 - 100 = 150.
  int GetNowCount() const { return CountBottled(killCount, remindTime); }
  static int64_t GetAddExp() { return GetBottleExp(RoleData::Instance->GetRoleLevel()); }
  void SendGet(bool add) { SendProto(ExpBottleCmd::kDrink, add); }
  void SendQuery() { SendProto(ExpBottleCmd::kAsk); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(ExpBottleCmd::kInfo, ON(OnInfo));
    RegisterProtocol(ExpBottleCmd::kDrunk, ON(OnResult));
    RegisterProtocol(ExpBottleCmd::kClosed, ON(OnOpen));
  }

  void OnInfo(int left, int kills, int bracket) {
    // The state is dropped while the bottle is closed, so the message that opens it has to arrive
    // before this one.
    if (!isOpen) return;
    const int before = std::exchange(remindTime, left);
    killCount = kills;
    const Value rates = GetCfg()["addCirtList"], rate = rates[bracket];
    rateCfg = rate ? rate : rates[rates.Count()];
    // Kills arrive far more often than the number of bottles changes, and the condition is checked
    // again only for the latter.
    if (remindTime != before) CheckCondType("ExpBottleFinish");
    DispatchEvent(EventUpdate);
  }

  void OnResult(int times) {
    constexpr int kDrunk = 95;
    // Without luck the server sends 0 and the effect plays on its own; with luck it plays inside
    // the dialog that names the factor.
    if (times <= 0) return PlayEffectOnceNew(kDrunk);
    const Alert* dialog = ShowJustSure(alert_, L("ExpBottle.Tip10", {times}));
    if (dialog) PlayEffectOnceNew(kDrunk, Point{260, 180}, dialog->GetRootNode());
  }

  void OnOpen(int closed) {
    const bool was_open = std::exchange(isOpen, closed != 1), is_first = std::exchange(isInit_, false);
    const Value most = GetCfg()["maxCircle"];
    // Only a change from open to closed is announced. A role that enters the game with the bottle
    // already closed gets no dialog, and neither does a repeated message.
    if (!is_first && was_open && !isOpen) ShowJustSure(alert_, L("ExpBottle.Tip16", {most, most}));
    CheckCondType("ExpBottleFinish");
  }

  bool isInit_ = true;  // the server has yet to say whether it is open
  Own<Alert> alert_;
};

class ExpBottleCtrl : public HandlersCtrl<ExpBottleCtrl, ExpBottleCC> {
  SINGLETON(ExpBottleCtrl)
};
MODULE(ExpBottleCtrl);

PROVIDE(ExpBottle::remindTime, ExpBottleCC::remindTime);
PROVIDE(ExpBottle::isOpen, ExpBottleCC::isOpen);

class ExpBottleView : public PopupView {
  void InitSkin() override { config_tab = {{"exp_bottle_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    Bind(ExpBottleCC::EventUpdate, ON(FlushPanel));
    OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND, OBJ_ATTR::ACTOR_BIND_DIAMOND}, ON(FlushRate));
    OnRoleAttr({OBJ_ATTR::ACTOR_VIP_GRADE}, [this] { cc_->SendQuery(); });  // the chances depend on it
    Click("btnDo", ON(OnDraw));
    Click("checkAdd", [this] {
      cc_->isSelectAdd = IsTicked();
      FlushRate();
    });
    TimerTxt("labTime", [] {
      const double now = GetServerTime();
      return L("ExpBottle.Tip9", {TimeUtil::FormatSecond2HMS(TimeUtil::NowDayTimeEnd(now) - now)});
    });
    N("imgEmpty").SetGrey(true);
    const Node fill = N("layFill");
    const Point middle = fill.GetPosition();
    // The picture and the sparks are children of this layer and keep their size, so clipping is
    // what cuts them off at the level of the liquid.
    fill.As<XLayout>()->setClippingEnabled(true);
    fill_height_ = fill.GetContentSize().height;
    // The anchor moves from the middle to the bottom edge, so that SetExp raises only the top.
    // With a height of 200 and the middle at y 300, the bottom is put at 200.
    fill.SetAnchorPoint(0.5f, 0).SetPosition(middle.x, middle.y - fill_height_ / 2);
    // Sparks inside the liquid, and a shine on its surface.
    const Node inside = fill.Add(XUI::CreateImageMask(0, 0, ResPath::GetExpBottle("bottle")), 9);
    constexpr float kBelly = 0.6f, kMiddle = 0.35f;
    RenderUnit::CreateEffectNew(93, inside, 0, FrameTime::Effect, RenderUnit::kEndless,
                                Point{fill_height_ / 2, fill_height_ * kMiddle})
        ->setScale(kBelly);
    surface_ = RenderUnit::CreateEffectNew(94, inside);
  }
  void ShowIndexCallBack(int) override {
    // The window is drawn at once with what is known, and the answer redraws it. The tick is
    // restored before FlushPanel because FlushRate reads it from the checkbox.
    cc_->SendQuery();
    N("checkAdd").As<XCheckBox>()->setSelected(cc_->isSelectAdd);
    FlushPanel();
  }

  void FlushPanel() override {
    SetExp(cc_->GetNowCount(), GetFull());
    N("labDesc").SetText(L("ExpBottle.Tip1", {GetFull()}));
    N("richKill").ParseRichText(L("ExpBottle.Tip2", {COLORSTR::WHITE, cc_->killCount}), 18, COLOR3B::YELLOW);
    N("richRemained")
        .ParseRichText(
            L("ExpBottle.Tip3", {GlobalFunc::GetColorStr(cc_->remindTime > 0), std::max(cc_->remindTime, 0)}),
            18, COLOR3B::YELLOW);
    N("labAdd").SetText(L("ExpBottle.Tip4", {GlobalFunc::ConverMoney(ExpBottleCC::GetAddExp())}));
    FlushRate();
  }

  // Turns kills into the height of the liquid: 25 of 100 in a bottle 200 high give 50. Surplus
  // kills stay at the brim, a negative count is empty, and a `full` of 0 counts as 1 to avoid
  // dividing by zero.
  void SetExp(int64_t count, int64_t full) {
    const float share = float(count) / float(std::max<int64_t>(full, 1));
    const float height = fill_height_ * std::clamp(share, 0.f, 1.f);
    N("layFill").SetContentWH(N("layFill").GetContentSize().width, height);
    surface_->setPosition(fill_height_ / 2, height);
  }

  // The price of more luck, and the chance.
  void FlushRate() {
    const Value& rate = cc_->rateCfg;
    if (!rate) return;
    // With a chance of 10 and 20 more for diamonds, a ticked box shows 30 and the price; an
    // unticked one shows 10 and offers the 20.
    const int64_t shown = rate["nShowRate"].Int(), more = rate["addCirtRate"].Int();
    const bool is_ticked = IsTicked();
    N("richCheck")
        .ParseRichText(is_ticked ? L("ExpBottle.Tip13", {GlobalFunc::GetColorStr(CanPay()), GetPrice()})
                                 : L("ExpBottle.Tip11", {more}),
                       18, COLOR3B::WHITE);
    N("labRate").SetText(is_ticked ? L("ExpBottle.Tip12", {shown + more, more})
                                   : L("ExpBottle.Tip8", {shown}));
  }

  void OnDraw() {
    const int64_t most = ExpBottleCC::GetCfg()["maxCircle"].Int();
    // This check comes first because it also catches -1. Once it is passed, OnInfo has run and set
    // rateCfg, which the dialog and the price read.
    if (cc_->remindTime <= 0) return ErrorRemind(L("ExpBottle.Tip6"));
    if (cc_->GetNowCount() < GetFull()) return ErrorRemind(L("ExpBottle.Tip5"));
    if (RoleData::Instance->GetRoleCircle() > most) return ErrorRemind(L("ExpBottle.Tip7", {most}));
    if (!IsTicked())
      ShowCommon(alert_, L("ExpBottle.Tip14", {cc_->rateCfg["addCirtRate"].Int()}), [this] { Draw(); });
    else
      Draw();
  }
  void Draw() {  // pays for more luck if `checkAdd` is ticked
    // If the diamonds don't suffice, the charge dialog opens and nothing is sent.
    IsTicked() && !CanPay() ? void(ShowCharge(charge_)) : cc_->SendGet(IsTicked());
  }

  bool IsTicked() const { return N("checkAdd").As<XCheckBox>()->isSelected(); }
  int64_t GetPrice() const { return cc_->rateCfg["consume"][1]["count"].Int(); }
  bool CanPay() const { return RoleData::Instance->GetAllDiamond() >= GetPrice(); }
  static int64_t GetFull() { return ExpBottleCC::GetCfg()["perKillNum"].Int(); }

  ExpBottleCC* cc_ = ExpBottleCC::Instance;
  float fill_height_ = 0;  // of the whole bottle
  Ref<AnimateSprite> surface_;
  Own<Alert> alert_, charge_;
};
VIEW("ExpBottle", ExpBottleView);
