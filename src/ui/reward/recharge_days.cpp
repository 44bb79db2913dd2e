#include "ui/reward/recharge_days.h"

#include "core/global_events.h"
#include "core/language.h"
#include "game/bag/api.h"
#include "ui/runtime/other_data.h"

using enum REWARD_STATE;

static std::vector<RechargeDays*> all_days;

void RechargeDays::Init() {
  Feature::Init();
  all_days.push_back(this);
  for (int grade = 1; grade <= config_.grades; ++grade) {
    Offer::Config offer{
        .rows = [this, grade] { return config_.cfg(grade)["awardLists"]; },
        .state = [this, grade](int row) { return GetState(grade, row); },
        .claim = [this, grade](int row) { config_.claim(grade, row); },
        .title = [this, grade](int row) { return L("Charge.Tip4", {GetNeedDay(grade, row)}); },
        .views = {config_.view},
        .remind = config_.remind,
        .cond = config_.cond};
    if (config_.awards) offer.awards = [this, grade](int row) { return config_.awards(grade, row); };
    offers_.push_back(New<Offer>(std::move(offer)));
  }
  Bind(OtherEventType::TODAY_CHARGE_GOLD_CHANGE, ON(OnChange));
}

void RechargeDays::Delete() {
  std::erase(all_days, this);
  Feature::Delete();
}

RechargeDays* RechargeDays::OfView(const std::string& keys) {
  for (RechargeDays* days : all_days)
    if (days->config_.view == keys) return days;
  throw ScriptError("no recharge days have the view " + keys);
}

int RechargeDays::GetNeedDay(int grade, int row) const {
  return int(config_.cfg(grade)["awardLists"][row]["needDay"].Int(row));
}

// Only the next day can still be reached today, as long as today doesn't count yet.
REWARD_STATE RechargeDays::GetState(int grade, int row) const {
  const Counted counted = config_.counted(grade);
  const int day = GetNeedDay(grade, row);
  if (counted.claimed[row] == 1) return GOT;
  if (day <= counted.day) return ABLE;
  const bool counts = OtherData::Instance->GetDayChargeGoldNum() >= config_.cfg(grade)["needZs"].Int();
  return day == counted.day + 1 && !counts ? NOT : LATER;
}

std::vector<int> RechargeDays::GetGrades() const {
  std::vector<int> grades;
  for (int grade = 1; grade <= config_.grades; ++grade)
    if (config_.cfg(grade) && (!config_.shows || config_.shows(grade))) grades.push_back(grade);
  return grades;
}

int RechargeDays::GetFirstRed() const {
  const std::vector<int> grades = GetGrades();
  const auto red = std::ranges::find_if(grades, [this](int grade) { return GetGrade(grade)->HasAward(); });
  return red != grades.end() ? *red : grades.empty() ? 0 : grades.front();
}

void RechargeDays::OnChange() {
  for (auto& offer : offers_) offer->OnChange();
}

// --- the page ---

void RechargeDaysPage::LoadCallBack(int, int) {
  days = RechargeDays::OfView(view_def->GetKeys());
  list = CreateListView("phList", "phCell", ClassOf<RewardRow>());
  list->SetItemsInterval(6);
  shown = CreateItemListView("phShow");
  shown->SetItemsScale(0.9f);
  grades_.clear();
}

void RechargeDaysPage::ShowIndexCallBack(int) {
  grade = days->GetFirstRed();
  FlushPanel();
}

std::string RechargeDaysPage::GetTab(const Value& cfg) const {
  const double money = cfg["needZs"].Num() / COMMON_CONSTS::RMB_DIAMOND;
  return money < 1 ? L("Charge.AnyAmount") : L("Charge.Tip5", {Value(money).Str()});
}

void RechargeDaysPage::ShowTabs() {
  const std::vector<int> grades = days->GetGrades();
  if (std::ranges::find(grades, grade) == grades.end()) grade = days->GetFirstRed();
  if (grades != grades_) {
    Tabbar::Names names;
    for (int number : grades) names.push_back(GetTab(days->GetConfig().cfg(number)));
    const Placeholder& at = Ph("phTab");
    tabs = New<Tabbar>();
    tabs->SetTabbtnInterH(8);
    tabs->CreateWithNameList(at.parent, at.x - at.w / 2, at.y - at.h / 2, ON(Choose), names);
    grades_ = grades;
  }
  for (size_t i = 0; i < grades.size(); ++i) {
    tabs->SetRemindByIndex(int(i) + 1, days->GetGrade(grades[i])->HasAward());
    if (grades[i] == grade) tabs->ChangeToIndex(int(i) + 1);
  }
}

void RechargeDaysPage::Choose(int tab) {
  grade = grades_[size_t(tab) - 1];
  FlushPanel();
  list->JumpToTop();
}

void RechargeDaysPage::FlushPanel() {
  ShowTabs();
  N("richDay").ParseRichText(grade ? L("Charge.Tip1", {days->GetConfig().counted(grade).day}) : "", 20);
  list->SetDataList(grade ? days->GetGrade(grade)->GetSorted() : Value::NewTable());
  if (!grade) return;
  const Value cfg = days->GetConfig().cfg(grade);
  shown->SetData(ItemApi::GetMyAwards(cfg["showAwards"] ? cfg["showAwards"] : cfg["showAward"]));
  ShowGrade(grade);
}
