#include "game/first_charge_gift/first_charge_gift_cc.h"

#include "game/first_charge_gift/api.h"

using enum REWARD_STATE;

static std::string GetButtonText(REWARD_STATE state) {
  return Language("FirstChargeGift")["BtnStr"][std::min(int(state), 2) + 1].Str();
}

// --- tiers ---

void FirstChargeGiftCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Misc2;
  RegisterProtocol(31, tiers, [this](MsgReader& in) {
    stateList.Clear();
    for (int count = in.Char(); count > 0; --count) stateList.Push(in.Char());
  });
  RegisterProtocol(62, [this](MsgReader& in) {
    const int left = in.Int();
    leftTime = left > 0 ? GetServerTime() + left : 0;
  });
}

void FirstChargeGiftCC::Init() {
  BaseProtocol::Init();
  tiers = New<Offer>(Offer::Config{
      .rows = [] { return FirstChargeGift::IsSecondOpen() ? Value::NewTable() : GetFirstChargeCfg(); },
      .state = ON(GetState),
      .claim = [this](int tier) { SendProto(31, Char(tier)); },
      .awards = [](int tier) { return GetFirstChargeCfg()[tier]["showAward"]; },
      .button = [this](int tier) { return GetButtonText(GetState(tier)); },
      .views = {"FirstChargeGift"},
      .remind = "FirstChargeGiftAward",
      .done = "FirstChargeGiftDone",
      .is_first = true});
}

REWARD_STATE FirstChargeGiftCC::GetState(int tier) const {
  return stateList[tier] == 1 ? GOT : FinishCharge(tier) ? ABLE : NOT;
}

bool FirstChargeGiftCC::FinishCharge(int tier) const {
  const Value row = GetFirstChargeCfg()[tier];
  return row && OtherData::Instance->GetTotalChargedDiamond() >= row["payMinYb"].Int();
}

// --- a gift a day ---

void FirstChargeGift2CC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Activity;
  RegisterProtocol(251, [this](MsgReader& in) {
    flag = in.Char() == 1;
    days->OnChange();
    FirstChargeGiftCC::Instance->GetOffer()->OnChange();
  });
  RegisterProtocol(252, days, [this](MsgReader& in) {
    day = in.Char();
    dayFlag = in.Char() == 1;
  });
}

void FirstChargeGift2CC::Init() {
  BaseProtocol::Init();
  days = New<Offer>(Offer::Config{
      .rows = [this] { return flag ? GetFirstChargeCfg() : Value::NewTable(); },
      .state = ON(GetState),
      .claim = [this](int) { SendProto(158); },
      .awards = [](int number) { return GetFirstChargeCfg()[number]["award"]; },
      .button = [this](int number) { return GetButtonText(GetState(number) == NOT ? NOT : ABLE); },
      .views = {"FirstChargeGift2"},
      .remind = "FirstChargeGift2Award",
      .done = "FirstChargeGift2Done",
      .is_first = true});
}

// Who has paid enough gets one each day, so later ones can't be reached by recharging.
REWARD_STATE FirstChargeGift2CC::GetState(int number) const {
  if (number < day || (number == day && dayFlag)) return GOT;
  if (number == day && FinishCharge()) return ABLE;
  return number == 1 ? NOT : LATER;
}
PROVIDE(FirstChargeGift::IsSecondOpen, FirstChargeGift2CC::IsOpen);
