#include "game/charge/charge_cc.h"

#include "core/bit.h"
#include "game/charge/api.h"
#include "ui/runtime/cond_types.h"

using enum REWARD_STATE;

void ChargeCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Misc;
  RegisterProtocol(89, ON(OnDailyState));
  RegisterProtocol(90, ON(OnSuccession));
  RegisterProtocol(92, ON(OnFirstState));
}

void ChargeCC::Init() {
  BaseProtocol::Init();
  daily = New<Offer>(Offer::Config{
      .rows = &GetDayCfg,
      .state = [this](int row) { return GetRewardState(GetDayCfg()[row]); },
      .claim = [this](int row) { SendProto(88, UChar(GetDayCfg()[row]["index"].Int())); },
      .title =
          [](int row) {
            return L("Charge.Money", {GlobalFunc::GetRmbValue(GetDayCfg()[row]["money"].Int())});
          },
      .progress =
          [](int row) {
            return Offer::Progress{GlobalFunc::GetRmbValue(OtherData::Instance->GetDayChargeGoldNum()),
                                   GlobalFunc::GetRmbValue(GetDayCfg()[row]["money"].Int())};
          },
      .views = {"ChargeEveryDay#Daily"},
      .remind = "ChargeEveryDay"});
  first = New<Offer>(Offer::Config{
      .rows = [this] { return first_charge_state_list.Count() ? GetFirstDrawCfg() : Value::NewTable(); },
      .state = [this](int tier) { return first_charge_state_list[tier]; },
      .claim = [this](int tier) { SendProto(93, UChar(tier)); },
      .awards = [](int tier) { return GetFirstDrawCfg()[tier]["award"]; },
      .button =
          [this](int tier) {
            return first_charge_state_list[tier] == ABLE
                       ? L("Common.LingQuJiangLi")
                       : L("Charge.BtnLabel", {GetFirstDrawCfg()[tier]["drawRmb"].Int()});
          },
      .views = {"ChargeFirst"},
      .remind = "ChargeFirst",
      .done = "FirstChargeIsAllGet"});
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] {
    SendFirstChargeInfoReq();
    SendChargeEveryDayInfoReq();
  });
}

// --- today ---

// Servers name the channel that the player belongs to. The developers' own opens doors, and is never taken from them.
static void TakeChannel(int number) {
  const std::string channel = Cfg("CLIENT_GAME_GLOBAL_CFG")["ID_TO_SPID"][number].Str();
  if (OR_SPID.empty()) OR_SPID = SPID;
  if (!channel.empty() && channel != "dev") SPID = channel;
}

void ChargeCC::OnDailyState(MsgReader& in) {
  receive_state = uint32_t(in.UInt());
  const int64_t today = in.UInt();
  TakeChannel(in.UChar());
  OtherData::Instance->SetDayChargeGoldNum(today);
  daily->OnChange();
}

static bool IsForDay(const Value& row, int day) {
  if (!IsWithin(day, row["openDay"])) return false;
  const Value days = row["dayList"];
  return !days || IsInTable(0, days) || IsInTable(day, days);
}

Value ChargeCC::GetDayCfg() {
  const Value cfg = Cfg("PerDayWithDraw");
  const bool is_merged = GetCombineDays() > 0;
  const int day = is_merged ? GetCombineDays() : GetOpenServerDays();
  const Value rows = is_merged ? CombineRow(cfg["CombinRecharge"])["RechargeList"] : cfg["RechargeGift"];
  Value tiers = Value::NewTable();
  for (const Value& row : rows) {
    if (!IsForDay(row, day)) continue;
    for (const Value& tier : row["allGrade"])
      if (!tier["spidlist"] || IsInTable(SPID, tier["spidlist"])) tiers.Push(tier);
    break;
  }
  return tiers;
}

REWARD_STATE ChargeCC::GetRewardState(const Value& tier) const {
  if (HasBit(receive_state, int(tier["index"].Int()))) return GOT;
  return OtherData::Instance->GetDayChargeGoldNum() >= tier["money"].Int() ? ABLE : NOT;
}

// --- days on which anything was paid ---

void ChargeCC::OnSuccession(MsgReader& in) {
  charge_day = in.UChar();
  successionList.Clear();
  for (int day = 1; day <= charge_day; ++day) successionList.Push(in.UChar());
  if (HasSuccessionAward()) SetHasReminded("SuccessionCharge", false);
  CheckCondType("SuccessionDone");
  DoRemindDelayTime("SuccessionCharge");
}

bool ChargeCC::HasSuccessionAward() const {
  const int count = std::min(int(Cfg("PerDayWithDraw")["totalDraw"].Count()), charge_day);
  for (int day = 1; day <= count; ++day)
    if (!successionList[day]) return true;
  return false;
}

bool ChargeCC::CheckSuccessionDone() const {
  return charge_day >= int(Cfg("PerDayWithDraw")["totalDraw"].Count()) && !HasSuccessionAward();
}
PROVIDE(Charge::CheckSuccessionDone, ChargeCC::CheckSuccessionDone);

// --- the first recharges ---

void ChargeCC::OnFirstState(MsgReader& in) {
  const auto flags = uint32_t(in.UInt());
  constexpr int kClaimed = 8, kTiers = 3;
  first_charge_state_list.Clear();
  for (int tier = 1; tier <= int(GetFirstDrawCfg().Count()); ++tier)
    first_charge_state_list.Push(tier > kTiers || !HasBit(flags, tier) ? LATER
                                 : HasBit(flags, tier + kClaimed)      ? GOT
                                                                       : ABLE);
  first->OnChange();
}

// --- grades by days ---

void ChargeSuccessionCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Activity3;
  RegisterProtocol(39, ON(OnInfo));
  RegisterProtocol(40, ON(OnReceived));
}

void ChargeSuccessionCC::Init() {
  BaseProtocol::Init();
  days = New<RechargeDays>(
      RechargeDays::Config{.grades = int(Cfg("ContinuityRechargeCfg")["maxGrade"].Int()),
                           .cfg = ON(GetTypeCfg),
                           .counted = [this](int grade) -> RechargeDays::Counted { return list[grade]; },
                           .claim = ON(SendReceive),
                           .view = "ChargeEveryDay#Succession",
                           .remind = "SuccessionCharge"});
}

Value ChargeSuccessionCC::GetTypeCfg(int grade) const {
  return Cfg("ContinuityRechargeCfg")["combineList"][list[grade].index]["gradeList"][grade];
}

void ChargeSuccessionCC::OnInfo(MsgReader& in) {
  const int count = in.Char();
  for (int grade = 1; grade <= count; ++grade) {
    Vo vo;
    vo.index = in.Char();
    vo.day = in.Char();
    for (int day = 1; day <= vo.day; ++day) vo.claimed.Push(in.Char());
    list.Set(grade, vo);
  }
  days->OnChange();
}

void ChargeSuccessionCC::OnReceived(MsgReader& in) {
  const int grade = in.Char(), day = in.Char();
  if (grade >= 1 && grade <= int(list.Count())) list.At(grade).claimed.Set(day, 1);
  days->OnChange();
}
