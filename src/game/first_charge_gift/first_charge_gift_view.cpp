// The windows of both offers, and a small one with the countdown to their end.
#include "game/first_charge_gift/api.h"
#include "game/first_charge_gift/first_charge_gift_cc.h"
#include "ui/reward/gift_view.h"

class FirstChargeGiftCtrl : public BaseController {
  SINGLETON(FirstChargeGiftCtrl)
  void Init() override {
    BaseController::Init();
    // Both objects exist before the events are bound, because OnCharge uses them and their offers
    // without a check.
    cc_ = New<FirstChargeGiftCC>();
    cc2_ = New<FirstChargeGift2CC>();
    Bind(OtherEventType::TOTAL_CHARGE_DIAMOND_CHANGE, ON(OnCharge));
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(OnCharge));
  }

  // The player has paid enough for the current offer.
  bool FinishCharge() const { return cc2_->IsOpen() ? cc2_->FinishCharge() : cc_->FinishCharge(); }
  void OpenFirstChargeView() const { OpenViewByDef(cc2_->IsOpen() ? "FirstChargeGift2" : "FirstChargeGift"); }

 private:
  // Refreshes both offers and not just the running one, since both depend on the same paid total.
  void OnCharge() {
    CheckCondType("DoFirstChargeGift");
    cc_->GetOffer()->OnChange();
    cc2_->GetOffer()->OnChange();
  }
  Own<FirstChargeGiftCC> cc_;
  Own<FirstChargeGift2CC> cc2_;
};
MODULE(FirstChargeGiftCtrl);
PROVIDE(FirstChargeGift::FinishCharge, FirstChargeGiftCtrl::FinishCharge);

class FirstChargeView : public GiftView {
 protected:
  void InitSkin() override { config_tab = {{"first_charge_gift_ui_cfg", 1}}; }
  virtual int64_t GetNeed() const = 0;  // to be paid for the chosen gift
  void LoadCallBack(int index, int loaded_times) override {
    GiftView::LoadCallBack(index, loaded_times);
    RenderUnit::CreateEffectNew(GetShine(), N("panelAward"), -1);
  }
  virtual int GetShine() const = 0;  // the effect behind the awards

  void FlushPanel() override {
    GiftView::FlushPanel();
    // The comparison is made in the unit of the total; GetRmbValue converts only the number in the
    // text. A total equal to the need is enough, as it is in the server's ClaimTier and ClaimDay.
    const int64_t total = OtherData::Instance->GetTotalChargedDiamond();
    N("richCharge")
        .ParseRichText(L("FirstChargeGift.ChargeStr", {GlobalFunc::GetRmbValue(total)}), 20,
                       total >= GetNeed() ? COLOR3B::GREEN : COLOR3B::RED);
  }
};

class FirstChargeGiftView : public FirstChargeView {
  int GetShine() const override { return 453; }
  static Value GetTier(int tier) { return FirstChargeGiftCC::GetFirstChargeCfg()[tier]; }
  // The amount that decides is payMinYb, which ClaimTier checks too. drawRmb only fills the tab
  // and the title, so a row of the config has to keep the two in step.
  int64_t GetNeed() const override { return GetTier(row)["payMinYb"].Int(); }
  std::string GetTab(int tier) const override {
    return L("FirstChargeGift.TabStr", {GetTier(tier)["drawRmb"].Int()});
  }
  void FlushPanel() override {
    FirstChargeView::FlushPanel();
    N("labTitle").SetText(L("FirstChargeGift.TierTitle", {GetTier(row)["drawRmb"].Int()}));
  }
};
VIEW("FirstChargeGift", FirstChargeGiftView);

class FirstChargeGift2View : public FirstChargeView {
  int GetShine() const override { return 44; }
  int64_t GetNeed() const override { return FirstChargeGift2CC::GetNeedCharge(); }
  // The window starts on the day of the next gift. GetShowIndex keeps it inside the list: with
  // three gifts, day 0 gives 1 and day 9 gives 3.
  int GetStart() const override { return FirstChargeGift2CC::Instance->GetShowIndex(); }
  std::string GetTab(int day) const override {
    return L("FirstChargeGift.TabStr2", {GlobalFunc::GetChinese(day)});
  }
  void MarkTab(const Node& tab) const override {
    tab.Add(XUI::CreateImageView(16, tab.GetContentSize().height - 12,
                                 ResPath::GetFirstRecharge("shch_icon_zeng")),
            9);
  }
  void FlushPanel() override {
    FirstChargeView::FlushPanel();
    N("labTitle").SetText(FirstChargeGift2CC::GetFirstChargeCfg()[row]["title"].Str(GetTab(row)));
  }

  void LoadCallBack(int index, int loaded_times) override {
    FirstChargeView::LoadCallBack(index, loaded_times);
    RenderUnit::CreateEffectNew(45, N("labTitle"));
    // ShowModel uses both shadows without a check, so they have to be there before the first gift
    // is shown. Index 0 stands on the left, index 1 on the right.
    for (auto& shadow : shadows_) {
      shadow = CreateModel("phModel", ResPath::GetViewMonsterAnimPath);
      Node(shadow->GetAnimNode()).SetLocalZOrder(98).SetColor(COLOR3B::GRAY2);
    }
    shadows_[0]->SetDirection(GameMath::DirLeft);  // mirrored
  }

  // An effect, a title, or a monster with two more behind it.
  void ShowModel(const Value& cfg) override {
    const Model shown = ReadModel(cfg["modelInfo"], RoleData::Instance->GetRoleBaseProf());
    Display(shown, [type = shown.type](int id, std::string_view, int) {
      return type == 1   ? ResPath::GetViewMonsterAnimPath(id)
             : type == 2 ? Title::GetAnim(id)
                         : ResPath::GetEffectUiAnimPath(id);
    });
    constexpr float kBehind = 0.35f;  // small, so that the light of the stage stays with the front one
    // Indexed by type, in the order effect, monster, title. The clamp below keeps a type outside 0
    // to 2 within the table.
    constexpr std::pair<float, float> kPlaces[] = {{0, 1}, {-50, 0.6f}, {80, 1.4f}};  // height and scale
    const auto [up, scale] = kPlaces[std::clamp(shown.type, 0, 2)];
    const Point middle = model->GetAnimNode()->getPosition() + Point{0, up};
    model->GetAnimNode()->setPosition(middle);
    model->GetAnimNode()->setScale(scale);
    for (int side : {-1, 1}) {
      // Side -1 takes index 0 and stands 70 to the left, side 1 takes index 1 and stands 70 to the
      // right; both are 50 higher than the front one.
      auto& shadow = shadows_[side > 0];
      // For an effect or a title the shadows get id 0, so that those of a monster chosen before do
      // not stay on the stage.
      shadow->Show(shown.type == 1 ? shown.id : 0);
      shadow->GetAnimNode()->setPosition(middle + Point{70.0f * float(side), 50});
      shadow->GetAnimNode()->setScale(kBehind);
    }
  }
  std::array<Own<ModelAnimate>, 2> shadows_;
};
VIEW("FirstChargeGift2", FirstChargeGift2View);

// Near the upper edge, where it covers neither the role nor the buttons of the main interface.
class FirstChargeRemindView : public BaseView {
  void InitSkin() override {
    zorder = -1;
    can_penetrate = true;
    config_tab = {{"first_charge_gift_ui_cfg", 2}};
    SetRootNodeOffPos({405, -150}, false, {0, 1});
  }
  void LoadCallBack(int, int) override {
    Click("layer_root", [] { FirstChargeGiftCtrl::Instance->OpenFirstChargeView(); });
    AddRunQuest(ON(ShowTime), 0.09);
  }
  void ShowIndexCallBack(int) override {
    // The end is read once for each showing; a new one that arrives while the window is up counts
    // from the next showing.
    end_ = FirstChargeGiftCC::Instance->GetLeftTime();
    ShowTime();
  }
  void ShowTime() {
    // The quest is added at loading and not at showing, so a tick may find the window closed.
    if (!IsOpen()) return;
    const double left = end_ - GetServerTime();
    // When no end is set, end_ is 0, the rest is negative and the window closes at once.
    if (left <= 0) return CloseHelper();
    N("labTime").SetText(TimeUtil::FormatSecond(left, 4));
  }
  double end_ = 0;
};
VIEW("FirstChargeRemind", FirstChargeRemindView);
