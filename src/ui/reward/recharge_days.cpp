/*
 * Translates recharge grades into the tabs of OfferTabs, one offer per grade. The offers hold
 * callbacks that read days_ again at each call, so new counts and claims show without rebuilding
 * anything. The page adds the best awards and the day count of the selected grade.
 */
#include "ui/reward/recharge_days.h"

#include "core/global_events.h"
#include "core/language.h"
#include "game/bag/api.h"
#include "ui/runtime/other_data.h"

using enum REWARD_STATE;

void RechargeDays::Init() {
  // Must be filled before OfferTabs::Init, which builds the offers from it.
  config_ = {.most = days_.grades,
             .offer = ON(GetGrade),
             .name = ON(GetTab),
             .shows = [this](int grade) { return days_.cfg(grade) && (!days_.shows || days_.shows(grade)); },
             .view = days_.view,
             .remind = days_.remind,
             .cond = days_.cond};
  OfferTabs::Init();
  // Today's payments decide between NOT and LATER in GetState, so they refresh the offers too.
  Bind(OtherEventType::TODAY_CHARGE_GOLD_CHANGE, ON(OnChange));
}

Offer::Config RechargeDays::GetGrade(int grade) {
  Offer::Config offer{.rows = [this, grade] { return days_.cfg(grade)["awardLists"]; },
                      .state = [this, grade](int row) { return GetState(grade, row); },
                      .claim = [this, grade](int row) { days_.claim(grade, row); },
                      .title = [this, grade](int row) { return L("Charge.Tip4", {GetNeedDay(grade, row)}); },
                      .progress =
                          [this, grade](int row) {
                            return Offer::Progress{days_.counted(grade).day, GetNeedDay(grade, row)};
                          },
                      .ends = days_.ends};
  // Set only when given: a wrapper around an empty function would throw when called, and hide the
  // default.
  if (days_.awards) offer.awards = [this, grade](int row) { return days_.awards(grade, row); };
  return offer;
}

int RechargeDays::GetNeedDay(int grade, int row) const {
  const Value cfg = days_.cfg(grade)["awardLists"][row];
  // Row 3 with neither field needs 3 days.
  return int(cfg[cfg["nDay"] ? "nDay" : "needDay"].Int(row));
}

// Only the next day can still be reached today, as long as today doesn't count yet.
REWARD_STATE RechargeDays::GetState(int grade, int row) const {
  const Counted counted = days_.counted(grade);
  const int day = GetNeedDay(grade, row);
  // Comes first, as a claimed row has enough days too and would otherwise be ABLE again.
  if (counted.claimed[row] == 1) return GOT;
  if (day <= counted.day) return ABLE;
  const bool counts = OtherData::Instance->GetDayChargeGoldNum() >= days_.cfg(grade)["needZs"].Int();
  // With 2 days counted and too little paid today, day 3 is NOT and day 4 LATER. Once today's
  // amount is reached, day 3 is LATER too until the count rises.
  return day == counted.day + 1 && !counts ? NOT : LATER;
}

std::string RechargeDays::GetTab(int grade) const {
  const double money = days_.cfg(grade)["needZs"].Num() / COMMON_CONSTS::RMB_DIAMOND;
  return money < 1 ? L("Charge.AnyAmount") : L("Charge.Tip5", {Value(money).Str()});
}

// --- the page ---

void RechargeDaysPage::LoadCallBack(int index, int loaded_times) {
  OfferTabsPage::LoadCallBack(index, loaded_times);
  // Only after the base call, which sets tabs. The view must belong to a RechargeDays.
  days = dynamic_cast<RechargeDays*>(tabs);
  shown = CreateItemListView("phShow");
  shown->SetItemsScale(0.9f);
}

void RechargeDaysPage::FlushPanel() {
  // ShowTab isn't called when no tab can be selected, so the old day count is cleared here.
  N("richDay").ParseRichText("", 20);
  OfferTabsPage::FlushPanel();
}

void RechargeDaysPage::ShowTab(int grade) {
  N("richDay").ParseRichText(L("Charge.Tip1", {days->GetConfig().counted(grade).day}), 20);
  const Value cfg = days->GetConfig().cfg(grade);
  shown->SetData(ItemApi::GetMyAwards(cfg["showAwards"] ? cfg["showAwards"] : cfg["showAward"]));
}
