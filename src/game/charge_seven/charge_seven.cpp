// Gifts from the second to the seventh day of the server, each of which is bought with money.
#include "core/list.h"
#include "feature.h"
#include "game/charge_seven/api.h"
#include "game/charge_seven/commands.h"
#include "game/mainui/api.h"
#include "ui/handlers.h"
#include "ui/reward/gift_view.h"

// Keeps the day and the gift states that the server told last. The offer holds no copy of them:
// its callbacks read day_ and list_ at each call, so a new message needs only OnChange.
class ChargeSevenCC : public BaseProtocol {
  SINGLETON(ChargeSevenCC)

  void Init() override {
    BaseProtocol::Init();
    gifts_ = New<Offer>(
        Offer::Config{.rows = [this] { return GetDayCfg()["DwarList"]; },
                      .state = [this](int tier) { return REWARD_STATE(std::clamp(list_[tier], 0, 2)); },
                      .claim = [this](int tier) { SendProto(ChargeSevenCmd::kClaim, tier); },
                      .price =
                          [this](int tier) {
                            // The type goes with the price because the realm finds the gift of a
                            // payment by these two.
                            return Offer::Price{GetDayCfg()["DwarList"][tier]["needDrawZs"].Int(),
                                                int(GetDayCfg()["nDrawType"].Int())};
                          },
                      .title = [this](int) { return L("ChargeSeven.Title", {GlobalFunc::GetChinese(day_)}); },
                      .button = ON(GetButton),
                      .views = {"ChargeSeven"},
                      .remind = "ChargeSeven",
                      .done = "SevenChargeDone"});
  }

  Value GetDayCfg() const {
    for (const Value& row : Cfg("SevenDrawCfg"))
      if (row["nOpenDay"].Int() == day_) return row;
    // Without a row there are no gifts to list, so a day such as 8 counts as done.
    return {};
  }
  bool IsGotAll() const { return gifts_->IsDone(); }

 private:
  void RegisterAllProtocols() override { RegisterProtocol(ChargeSevenCmd::kGifts, ON(OnInfo)); }

  std::string GetButton(int tier) const {  // as for the first recharge
    // States run from 0 to 2 and the table starts at 1, so state 2 takes the third text.
    return Language("FirstChargeGift")["BtnStr"][int(gifts_->State(tier)) + 1].Str();
  }

  // Day and states are both replaced before OnChange, since the offer reads them back through its
  // callbacks.
  void OnInfo(int today, const List<int>& states) {
    const int old_day = std::exchange(day_, today);
    list_ = states;
    constexpr int kFirstIcon = 61;  // of the second day
    // Icons are numbered by day without gaps: day 5 has 61 + 5 - 2 = 64. As day_ starts at 2, a
    // first message for day 2 leaves the icon as it is.
    if (day_ != old_day && day_ >= 2 && day_ <= 7)
      Mainui::SetIconPath("ChargeSeven", ResPath::GetMainBtn(kFirstIcon + day_ - 2));
    gifts_->OnChange();
  }

  int day_ = 2;
  List<int> list_;  // REWARD_STATE by tier
  Own<Offer> gifts_;
};
PROVIDE(ChargeSeven::IsGotAll, ChargeSevenCC::IsGotAll);

class ChargeSevenCtrl : public HandlersCtrl<ChargeSevenCtrl, ChargeSevenCC> {
  SINGLETON(ChargeSevenCtrl)
};
MODULE(ChargeSevenCtrl);

// Adds to GiftView the time left, the choice of the model and the names of the tabs; the offer
// handles paying and claiming.
class ChargeSevenView : public GiftView {
  void InitSkin() override { config_tab = {{"charge_seven_skin", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    GiftView::LoadCallBack(index, loaded_times);
    CountToMidnight(this, "labTime", L("ChargeSeven.TimeLeft"));
    Bind(OtherEventType::PASS_DAY, [this] { CloseHelper(); });  // its gifts are over
  }
  Model GetModel(const Value& info) const override {
    // Entries start at 1, so sex 1 reads entry 2. If the player's sex has no entry of its own, the
    // first one serves for both.
    const Value own = info[RoleData::Instance->GetRoleSex() + 1], shown = own ? own : info[1];
    return {int(shown[4].Int()), int(shown[1].Int())};
  }
  std::string GetTab(int tier) const override {
    // The tab shows the price in money, which GetRmbValue derives from needDrawZs.
    return L("ChargeSeven.Tab", {GlobalFunc::GetRmbValue(offer->Rows()[tier]["needDrawZs"].Int())});
  }
};
VIEW("ChargeSeven", ChargeSevenView);
