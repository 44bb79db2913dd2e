/*
 * Turns config tables and server messages into the offers, the shop and the recharge lines that
 * the festival's pages show. Each getter returns a config of lambdas, which read the tables and
 * this object's fields again whenever they are called. Message handlers store the server's marks
 * and counts in those fields; a claim or purchase only sends a message and changes nothing here,
 * so the new state comes with the server's next message. The daily and the streak awards share one
 * table of tiers, one message and one page.
 */
#include "game/anniversary/anniversary_cc.h"

#include "core/bit.h"
#include "core/diamond_price.h"
#include "core/set_first.h"
#include "game/activity/api.h"
#include "game/anniversary/commands.h"
#include "game/anniversary/types.h"
#include "net/sys_activity_type.h"
#include "ui/reward/event_time.h"
#include "ui/runtime/other_data.h"

using enum REWARD_STATE;
using namespace AnniversaryCmd;

// Serves as the end of the offers, the shop and the recharge lines, so they close together.
// GetStreaks() sets no end, but it shares its page with the daily offer, which does.
static double GetLeftTime() { return EventTime::Of(SysActivityType::Anniversary); }

void AnniversaryCC::Init() {
  BaseProtocol::Init();
  packs_ = New<Offer>(GetPacks());
  bargains_ = New<Offer>(GetBargains());
  shop_ = New<GoodsShop>(GetShop());
  collection_ = New<Offer>(GetCollection());
  daily_ = New<Offer>(GetDaily());
  streaks_ = New<Offer>(GetStreaks());
  days_ = New<RechargeDays>(GetLines());
  // Whether a daily tier can be claimed depends on today's recharge, which is read live and isn't
  // part of kTiers. Without this the offer wouldn't learn that a tier has come within reach.
  Bind(OtherEventType::TODAY_CHARGE_GOLD_CHANGE, [this] { daily_->OnChange(); });
}

void AnniversaryCC::RegisterAllProtocols() {
  RegisterProtocol(kPacks, packs_, [this](const RewardMarks& marks) { packs_marks_ = marks; });
  RegisterProtocol(kBargains, bargains_, [this](const List<int>& had) { SetFirst(bought_, had); });
  RegisterProtocol(kExchanges, collection_, [this](const List<int>& now) { SetFirst(left_, now); });
  RegisterProtocol(kGoods, [this](const List<ShopGoods>& goods) { shop_->OnGoods(goods); });
  RegisterProtocol(kBought, [this](int place, int times, int luck) { shop_->OnBought(place, times, luck); });
  RegisterProtocol(
      kShop, [this](int64_t seconds, int refreshes, int luck) { shop_->OnInfo(seconds, refreshes, luck); });
  RegisterProtocol(kTiers, daily_, [this](int64_t day_tiers, int64_t streak_tiers, const List<int>& counted) {
    // The handler gets the message's UInt as int64_t; going back to 32 bits loses no flag.
    daily_got_ = uint32_t(day_tiers);
    streak_got_ = uint32_t(streak_tiers);
    tier_days_ = counted;
    // The message is registered with daily_, but it also carries the flags and days of the
    // streaks, so their offer has to be told here.
    streaks_->OnChange();
  });
  RegisterProtocol(kLines, days_, [this](const Lot<Lot<UChar>>& all) {
    // The message holds the full state, and a line is known by its place in the list. Without
    // clearing, the new lines would end up behind the old ones. The number of entries is the
    // number of days: 1, 0, 0 means three days, of which the first is claimed.
    lines_.Clear();
    for (const auto& claimed : all) lines_.Push({.day = int(claimed.Count()), .claimed = claimed});
  });
}

// --- shops ---

static Value GetTodayPacks() {
  // The rows depend on the festival's day, so callers ask again each time instead of keeping a
  // copy.
  const Value rows = CombineRow(Cfg("CommonSpecialDirPurCfg")["buySpeRinCfg"]);
  return rows["allDay"][Activity::GetSysActivityCurDay(SysActivityType::Anniversary)]["sperin"];
}

Offer::Config AnniversaryCC::GetPacks() {
  return {
      .rows = &GetTodayPacks,
      .state = [this](int pack) { return packs_marks_.GetState(pack); },
      .claim = [this](int pack) { SendProto(kClaimPack, pack); },
      .price =
          [](int pack) {
            // A pack's number is its place in today's rows, so the price, discount and name must
            // come from the same day's list as the number.
            const Value row = GetTodayPacks()[pack];
            return Offer::Price{row["needRech"].Int(), int(row["rechargeType"].Int())};
          },
      .discount = [](int pack) { return L("Common.Discount", {GetTodayPacks()[pack]["discount"].Str()}); },
      .title = [](int pack) { return GetTodayPacks()[pack]["name"].Str(); },
      .desc = [] { return Cfg("AnniversarySpecialDirPurCfg")["desc"].Str(); },
      .ends = &GetLeftTime,
      .in_order = true,
      .views = {"Anniversary#Buy"},
      .remind = "CommonBuy"};
}

// Each purchase leads to the next step of a bargain, which has its own price.
Offer::Config AnniversaryCC::GetBargains() {
  const auto get_steps = [](int row) { return Cfg("AnniversarySnapUpCfg")[row]["spending"]; };
  const auto get_step = [this, get_steps](int row) {
    const Value steps = get_steps(row);
    // The step after those bought, but at most the last one. With three steps, one purchase leads
    // to step 2; after three, min(4, 3) keeps step 3 on show, so price, name and awards still have
    // a row to read.
    return steps[std::min<int64_t>(bought_[row] + 1, steps.Count())];
  };
  return {.rows = [] { return Cfg("AnniversarySnapUpCfg"); },
          .claim = [this](int row) { SendProto(kBuyBargain, row); },
          .cost = [get_step](int row) { return InDiamonds(get_step(row)["consume"]); },
          .was =
              [get_step](int row) {
                // The original price is a bare number, so it is wrapped as a count to give
                // InDiamonds a cost.
                return InDiamonds({{"count", get_step(row)["originalPrice"]}});
              },
          .discount = [get_step](int row) { return L("Common.Discount", {get_step(row)["Discount"].Str()}); },
          .left =
              [this, get_steps](int row) {
                const int64_t steps = get_steps(row).Count();
                // The server counts purchases, not what remains: with three steps and one bought,
                // 2 of 3 are left.
                return Offer::Left{steps - bought_[row], steps};
              },
          .awards = [get_step](int row) { return get_step(row)["reward"]; },
          .title = [get_step](int row) { return get_step(row)["name"].Str(); },
          .desc = [] { return L("Anniversary.SnapUp"); },
          .ends = &GetLeftTime,
          .in_order = true,
          .views = {"Anniversary#SnapUp"},
          .remind = "AnniversarySnapUp",
          .once = true};
}

// The goods, luck and refreshes live in GoodsShop, which the three shop messages feed directly.
// The refresh cost is read once, when the config is built, unlike the values behind lambdas.
GoodsShop::Config AnniversaryCC::GetShop() {
  return {.buy = [this](int goods) { SendProto(kBuyGoods, goods); },
          .refresh = [this] { SendProto(kRefreshShop); },
          .refresh_cost = Cfg("AnniversaryShopCfg")["refreshCost"].Int(),
          .view = "Anniversary#Shop",
          .remind = "AnniversaryShop",
          .desc = [] { return L("Anniversary.Shop"); },
          .ends = &GetLeftTime};
}

Offer::Config AnniversaryCC::GetCollection() {
  const auto get_rows = [] { return CombineRow(Cfg("AnniversaryCollectCfg"))["allGrade"]; };
  return {.rows = get_rows,
          .claim = [this](int row) { SendProto(kExchange, row); },
          .cost = [get_rows](int row) { return get_rows()[row]["consume"]; },
          .left =
              [this, get_rows](int row) {
                constexpr const char* kTexts[] = {"Common.Left", "Common.LeftToday", "Common.LeftInAll"};
                const Value cfg = get_rows()[row];
                // left_ already holds what remains, so nothing is subtracted, unlike with
                // bargains. A type outside 0 to 2 takes the nearest text: 5 reads as 2.
                return Offer::Left{left_[row], cfg["nTimes"].Int(),
                                   kTexts[std::clamp<int64_t>(cfg["nType"].Int(), 0, 2)]};
              },
          .go =
              [](int) {
                GlobalFunc::HandleLink({{"viewLink", "Boss#WildBoss"}});
              },
          .button =
              [this, get_rows](int row) {
                // Sends the player off to hunt only if the cost can't be paid and exchanges
                // remain. With none left the button keeps the text for exchanging, as more items
                // would be of no use.
                return Cost(get_rows()[row]["consume"]).IsEnough() || !left_[row] ? "兑换" : "前往击杀";
              },
          .desc = [] { return L("Anniversary.Collect"); },
          .ends = &GetLeftTime,
          .in_order = true,
          .views = {"Anniversary#Collect"},
          .remind = "AnniversaryCollect"};
}

// --- awards for recharging ---

static Value GetTiers() {
  const auto& server = *OtherData::Instance;
  const int merges = server.GetCombindCount();
  // Once servers have merged, days count from the merge, otherwise from the opening.
  // GetFestivalTiers needs both numbers, since the days alone don't tell which of the two they
  // mean.
  return GetFestivalTiers(merges, merges ? server.GetCombineDays() : server.GetOpenServerDays());
}

Offer::Config AnniversaryCC::GetDaily() {
  const auto get_progress = [](int tier) {
    return Offer::Progress{OtherData::Instance->GetDayChargeGoldNum() / COMMON_CONSTS::RMB_DIAMOND,
                           GetTiers()[tier]["needDiamonds"].Int() / COMMON_CONSTS::RMB_DIAMOND};
  };
  return {.rows = &GetTiers,
          .state =
              [this](int tier) {
                // HasBit counts from 1 while tier i is bit i, hence the + 1: a value of 6 (bits 1
                // and 2) means that tiers 1 and 2 are claimed. This test comes first, because
                // today's sum still reaches the amount after the claim and the tier would show as
                // ABLE again.
                if (HasBit(daily_got_, tier + 1)) return GOT;
                const int64_t need = GetTiers()[tier]["needDiamonds"].Int();
                return OtherData::Instance->GetDayChargeGoldNum() >= need ? ABLE : NOT;
              },
          .claim = [this](int tier) { SendProto(kClaimTier, Daily, tier); },
          .title = [get_progress](int tier) { return L("Charge.Tip5", {get_progress(tier).need}); },
          .progress = get_progress,
          .button =
              [get_progress](int tier) {
                const Offer::Progress today = get_progress(tier);
                return today.have >= today.need ? "领取奖励" : "前往充值";
              },
          .desc = [] { return L("Anniversary.Charge"); },
          .ends = &GetLeftTime,
          .in_order = true,
          .views = {"Anniversary#Charge"},
          .remind = "AnniversaryCharge"};
}

Offer::Config AnniversaryCC::GetStreaks() {
  const auto get_progress = [this](int tier) {
    // The days come from the server for each tier, as every tier has its own daily amount and a
    // day may count for one but not for another.
    return Offer::Progress{tier_days_[tier], GetTiers()[tier]["needRechargeDay"].Int()};
  };
  return {
      .rows = &GetTiers,
      .state =
          [this, get_progress](int tier) {
            if (HasBit(streak_got_, tier + 1)) return GOT;
            const Offer::Progress days = get_progress(tier);
            // The same flags as for the daily tiers, but a tier that is short of days is LATER
            // instead of NOT.
            return days.have >= days.need ? ABLE : LATER;
          },
      .claim = [this](int tier) { SendProto(kClaimTier, Streak, tier); },
      .awards = [](int tier) { return Value::List({Offer::GetBySex(GetTiers()[tier]["continueAwards"])}); },
      .title =
          [](int tier) {
            // The title names the amount in diamonds as money; the progress beside it counts days.
            return L("Anniversary.Daily", {GlobalFunc::GetRmbValue(GetTiers()[tier]["needDiamonds"].Int())});
          },
      .progress = get_progress,
      .in_order = true,
      .views = {"Anniversary#Charge"},
      .remind = "AnniversaryCharge"};
}

static Value GetLine(int line) {
  const Value cfg = Cfg("AnniversaryLianChongCfg")[line], now = CombineRow(cfg["awardLists"]);
  // CombineRow may find no row for this server; then the line is an empty value and has no awards.
  if (!now) return {};
  // The amount belongs to the line itself, the awards to the row that was chosen within it.
  return {{"needZs", cfg["needZs"]},
          {"awardLists", now["allDay"]},
          {"showAwards", Value::List({Offer::GetBySex(now["totalAwards"])})}};
}

// Today's recharge counts as the first day even before the server has confirmed it, but not for lines that it hasn't sent.
RechargeDays::Config AnniversaryCC::GetLines() {
  return {.grades = int(Cfg("AnniversaryLianChongCfg").Count()),
          .cfg = &GetLine,
          .counted =
              [this](int line) {
                // A copy, so the provisional first day never gets into lines_, which holds just
                // what the server sent.
                RechargeDays::Counted counted = lines_[line];
                const int64_t need = GetLine(line)["needZs"].Int();
                // With an amount of 300, a recharge of 500 today and no day from the server, the
                // line shows day 1. If the server already counts 3 days, they stay 3, so today
                // isn't added twice.
                if (line <= int(lines_.Count()) && !counted.day &&
                    OtherData::Instance->GetDayChargeGoldNum() >= need)
                  counted.day = 1;
                return counted;
              },
          .claim =
              [this](int line, int row) {
                // The server is told the day, not the row: if row 2 has nDay 5, then 5 is sent.
                // The row number is the fallback for nDay.
                const int64_t day = GetLine(line)["awardLists"][row]["nDay"].Int(row);
                SendProto(kClaimLine, line, day);
              },
          .ends = &GetLeftTime,
          .view = "Anniversary#Charge2",
          .remind = "AnniversaryCharge2"};
}
