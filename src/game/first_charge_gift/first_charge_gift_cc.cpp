/*
 * Decides which first-charge gifts a player can claim, in an offer by tiers and one by days.
 * Messages from the server fill the fields, and each Offer reads its rows and states through
 * callbacks and sends the claims. While the second offer is open, the first has no rows.
 */
#include "game/first_charge_gift/first_charge_gift_cc.h"

#include "game/first_charge_gift/api.h"
#include "game/first_charge_gift/commands.h"

using namespace FirstChargeGiftCmd;

using enum REWARD_STATE;

static std::string GetButtonText(REWARD_STATE state) {
  // States from 2 upwards share one text: state 0 reads entry 1, and state 2 or more reads entry
  // 3.
  return Language("FirstChargeGift")["BtnStr"][std::min(int(state), 2) + 1].Str();
}

// --- tiers ---

void FirstChargeGiftCC::RegisterAllProtocols() {
  RegisterProtocol(kTiers, tiers_, [this](const List<int>& states) { stateList_ = states; });
  // Seconds left become a moment in server time, so the value needs no counting down. 0 means that
  // no time is running.
  RegisterProtocol(kLeft, [this](int left) { leftTime_ = left > 0 ? GetServerTime() + left : 0; });
}

void FirstChargeGiftCC::Init() {
  BaseProtocol::Init();
  tiers_ = New<Offer>(Offer::Config{
      .rows = [] { return FirstChargeGift::IsSecondOpen() ? Value::NewTable() : GetFirstChargeCfg(); },
      .state = ON(GetState),
      .claim = [](int tier) { SendProto(kClaim, tier); },
      .awards = [](int tier) { return GetFirstChargeCfg()[tier]["showAward"]; },
      .button = [this](int tier) { return GetButtonText(GetState(tier)); },
      .views = {"FirstChargeGift"},
      .remind = "FirstChargeGiftAward",
      .done = "FirstChargeGiftDone",
      .is_first = true});
}

REWARD_STATE FirstChargeGiftCC::GetState(int tier) const {
  return stateList_[tier] == 1 ? GOT : FinishCharge(tier) ? ABLE : NOT;
}

bool FirstChargeGiftCC::FinishCharge(int tier) const {
  // A tier without a row is never finished, whatever was paid.
  const Value row = GetFirstChargeCfg()[tier];
  return row && OtherData::Instance->GetTotalChargedDiamond() >= row["payMinYb"].Int();
}

// --- a gift a day ---

void FirstChargeGift2CC::RegisterAllProtocols() {
  // Refreshes both offers, because this flag fills the rows of one and can empty the other.
  RegisterProtocol(kHasDays, [this](bool has_days) {
    flag_ = has_days;
    days_->OnChange();
    FirstChargeGiftCC::Instance->GetOffer()->OnChange();
  });
  RegisterProtocol(kDay, days_, [this](int today, bool is_claimed) {
    day_ = today;
    dayFlag_ = is_claimed;
  });
}

void FirstChargeGift2CC::Init() {
  BaseProtocol::Init();
  days_ = New<Offer>(Offer::Config{
      .rows = [this] { return flag_ ? GetFirstChargeCfg() : Value::NewTable(); },
      .state = ON(GetState),
      .claim = [](int) { SendProto(kClaimDay); },
      .awards = [](int number) { return GetFirstChargeCfg()[number]["award"]; },
      .button = [this](int number) { return GetButtonText(GetState(number) == NOT ? NOT : ABLE); },
      .views = {"FirstChargeGift2"},
      .remind = "FirstChargeGift2Award",
      .done = "FirstChargeGift2Done",
      .is_first = true});
}

// After enough payment there is one gift a day. Recharging more doesn't bring the later ones.
REWARD_STATE FirstChargeGift2CC::GetState(int number) const {
  // On day 3, unclaimed and paid for, gifts 1 and 2 are GOT, 3 is ABLE and 4 is LATER. Unpaid,
  // gift 3 would be LATER as well, since only the first gift can be NOT.
  if (number < day_ || (number == day_ && dayFlag_)) return GOT;
  if (number == day_ && FinishCharge()) return ABLE;
  return number == 1 ? NOT : LATER;
}

bool FirstChargeGift2CC::CanUse() const {
  const REWARD_STATE today = GetState(GetShowIndex());
  return today == ABLE || today == NOT;
}
PROVIDE(FirstChargeGift::IsSecondOpen, FirstChargeGift2CC::IsOpen);
PROVIDE(FirstChargeGift::CanUseSecond, FirstChargeGift2CC::CanUse);
