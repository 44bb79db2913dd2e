/*
 * Turns the server's messages about recharging into award states, which Offer and RechargeDays
 * objects read through the callbacks set in Init. Handlers store the new values first and call
 * OnChange last, so that those callbacks see them. A claim only sends a message; the state changes
 * when the server answers. The handlers use the objects made in Init, so it has to run before any
 * message is handled.
 */
#include "game/charge/charge_cc.h"

#include "core/bit.h"
#include "game/charge/api.h"
#include "game/charge/types.h"
#include "ui/runtime/cond_types.h"

using enum REWARD_STATE;

void ChargeCC::RegisterAllProtocols() {
  RegisterProtocol(ChargeCmd::kToday, ON(OnDailyState));
  RegisterProtocol(ChargeCmd::kSuccession, ON(OnSuccession));
  RegisterProtocol(ChargeCmd::kFirst, ON(OnFirstState));
}

void ChargeCC::Init() {
  BaseProtocol::Init();
  daily_ = New<Offer>(Offer::Config{
      .rows = &GetDayCfg,
      .state = [this](int row) { return GetRewardState(GetDayCfg()[row]); },
      .claim = [](int row) { SendProto(ChargeCmd::kClaimToday, GetDayCfg()[row]["index"].Int()); },
      .title =
          [](int row) {
            return L("Charge.Money", {GlobalFunc::GetRmbValue(GetDayCfg()[row]["money"].Int())});
          },
      .progress =
          [](int row) {
            return Offer::Progress{GlobalFunc::GetRmbValue(OtherData::Instance->GetDayChargeGoldNum()),
                                   GlobalFunc::GetRmbValue(GetDayCfg()[row]["money"].Int())};
          },
      .dot =
          [this](int row) {
            // The dot also asks for a payment today, so a tier that costs 0 would be ABLE without
            // showing one.
            return OtherData::Instance->GetDayChargeGoldNum() > 0 && GetRewardState(GetDayCfg()[row]) == ABLE;
          },
      .views = {"ChargeEveryDay#Daily"},
      .remind = "ChargeEveryDay"});
  // There are no rows until the first state has arrived, because the state and button of a tier
  // are looked up in first_charge_state_list_.
  first_ = New<Offer>(Offer::Config{
      .rows = [this] { return first_charge_state_list_.Count() ? GetFirstDrawCfg() : Value::NewTable(); },
      .state = [this](int tier) { return first_charge_state_list_[tier]; },
      .claim = [](int tier) { SendProto(ChargeCmd::kClaimFirst, tier); },
      .awards = [](int tier) { return GetFirstDrawCfg()[tier]["award"]; },
      .button =
          [this](int tier) {
            return first_charge_state_list_[tier] == ABLE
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

// The server names the player's channel. The dev channel isn't accepted, as it gives special rights.
static void TakeChannel(int number) {
  const std::string channel = Cfg("CLIENT_GAME_GLOBAL_CFG")["ID_TO_SPID"][number].Str();
  // Keeps the channel from before any replacement. It is filled only while empty, so a later
  // message can't overwrite it with a channel the server named.
  if (OR_SPID.empty()) OR_SPID = SPID;
  if (!channel.empty() && channel != "dev") SPID = channel;
}

void ChargeCC::OnDailyState(int64_t claimed, int64_t paid, int channel) {
  receive_state_ = uint32_t(claimed);
  const std::string before = SPID;
  TakeChannel(channel);
  // Conditions on the channel are checked again only if it really changed. This and the paid
  // amount come before OnChange, as GetDayCfg filters by SPID and GetRewardState reads the amount.
  if (SPID != before) CheckCondType("SPIDList");
  OtherData::Instance->SetDayChargeGoldNum(paid);
  daily_->OnChange();
}

// A tier without a spidlist is for every channel. Rows are numbered anew after filtering: if the
// second of three tiers is dropped, row 2 is the third tier. Claims therefore send the tier's
// index and not its row.
Value ChargeCC::GetDayCfg() {
  Value tiers = Value::NewTable();
  for (const Value& tier : GetChargeTiers(GetOpenServerDays(), GetCombindCount(), GetCombineDays()))
    if (!tier["spidlist"] || IsInTable(SPID, tier["spidlist"])) tiers.Push(tier);
  return tiers;
}

// The claimed bit is tested first, so a claimed tier stays GOT whatever amount is known. Bits
// count from 1: with a state of 5, indexes 1 and 3 are GOT, and index 2 is ABLE once the amount
// reaches its money.
REWARD_STATE ChargeCC::GetRewardState(const Value& tier) const {
  if (HasBit(receive_state_, int(tier["index"].Int()))) return GOT;
  return OtherData::Instance->GetDayChargeGoldNum() >= tier["money"].Int() ? ABLE : NOT;
}

// --- days on which anything was paid ---

void ChargeCC::OnSuccession(const List<int>& states) {
  charge_day_ = int(states.Count());
  successionList_ = states;
  // Only an unclaimed award resets the mark of having reminded; this comes before the reminder is
  // started below.
  if (HasSuccessionAward()) SetHasReminded("SuccessionCharge", false);
  CheckCondType("SuccessionDone");
  DoRemindDelayTime("SuccessionCharge");
}

// The smaller count keeps the loop inside both lists. With 7 days in the table and 9 states, days
// 8 and 9 are ignored; with 3 states, only those 3 are read.
bool ChargeCC::HasSuccessionAward() const {
  const int count = std::min(int(Cfg("PerDayWithDraw")["totalDraw"].Count()), charge_day_);
  for (int day = 1; day <= count; ++day)
    if (!successionList_[day]) return true;
  return false;
}

bool ChargeCC::CheckSuccessionDone() const {
  // The number of days is needed too: without any state nothing is left to claim, yet the row of
  // days isn't done.
  return charge_day_ >= int(Cfg("PerDayWithDraw")["totalDraw"].Count()) && !HasSuccessionAward();
}
PROVIDE(Charge::CheckSuccessionDone, ChargeCC::CheckSuccessionDone);

// --- the first recharges ---

void ChargeCC::OnFirstState(int64_t bits) {
  const auto flags = uint32_t(bits);
  // A tier's claimed bit lies 8 above its reached bit. For example, 259 sets bits 1, 2 and 9, so
  // tier 1 is GOT, tier 2 is ABLE and tier 3 is LATER. Tiers above kTiers are LATER whatever the
  // bits say.
  constexpr int kClaimed = 8, kTiers = 3;
  first_charge_state_list_.Clear();
  for (int tier = 1; tier <= int(GetFirstDrawCfg().Count()); ++tier)
    first_charge_state_list_.Push(tier > kTiers || !HasBit(flags, tier) ? LATER
                                  : HasBit(flags, tier + kClaimed)      ? GOT
                                                                        : ABLE);
  first_->OnChange();
}

// --- grades by days ---

void ChargeSuccessionCC::RegisterAllProtocols() {
  RegisterProtocol(ChargeDaysCmd::kAll, ON(OnInfo));
  RegisterProtocol(ChargeDaysCmd::kClaimed, ON(OnReceived));
}

void ChargeSuccessionCC::Init() {
  BaseProtocol::Init();
  days_ = New<RechargeDays>(
      RechargeDays::Config{.grades = int(Cfg("ContinuityRechargeCfg")["maxGrade"].Int()),
                           .cfg = ON(GetTypeCfg),
                           .counted = [this](int grade) -> RechargeDays::Counted { return list_[grade]; },
                           .claim = ON(SendReceive),
                           .view = "ChargeEveryDay#Succession",
                           .remind = "SuccessionCharge"});
}

// Each grade can use another variant of the table, so the index the server sent for this grade
// picks the list before the grade picks the row.
Value ChargeSuccessionCC::GetTypeCfg(int grade) const {
  return Cfg("ContinuityRechargeCfg")["combineList"][list_[grade].index]["gradeList"][grade];
}

// Grades are numbered from 1 by their place in the message. The server sends one entry for each
// day reached, so the length gives the day count and the values tell which are claimed. Nothing is
// removed if a message has fewer grades.
void ChargeSuccessionCC::OnInfo(const List<ChargeDaysCmd::Grade>& grades) {
  int grade = 0;
  for (const auto& [index, days_claimed] : grades) {
    Vo& vo = list_.At(++grade);
    vo.index = index;
    vo.day = int(days_claimed.Count());
    vo.claimed = days_claimed;
  }
  days_->OnChange();
}

void ChargeSuccessionCC::OnReceived(int grade, int day) {
  // A grade outside the list is ignored, but the page is still refreshed.
  if (grade >= 1 && grade <= int(list_.Count())) list_.At(grade).claimed.Set(day, 1);
  days_->OnChange();
}
