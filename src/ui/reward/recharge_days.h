// Awards for recharging on several days. Each grade has an amount that must be paid on a day, and an award for each number of days. The
// handler describes all grades together:
//
//   days = New<RechargeDays>(RechargeDays::Config{
//       .grades = 3,
//       .cfg = [](int grade) { return Cfg("DaysCfg")["gradeList"][grade]; },  // {needZs, showAwards, awardLists}
//       .counted = [this](int grade) { return counted_[grade]; },
//       .claim = [this](int grade, int row) { SendReceive(grade, row); },
//       .view = "ChargeEveryDay#Succession", .remind = "SuccessionCharge"});
//
// The rows of awardLists are {awards, needDay}, or {awards, nDay}; by default the day is the number of the row.
//
// RechargeDaysPage shows them. Its layout has the places of an OfferTabsPage, phShow for the best awards of the grade, and richDay for the
// number of days that count already.
#pragma once
#include "core/list.h"
#include "ui/reward/offer_tabs.h"

class RechargeDays : public OfferTabs {
 public:
  struct Counted {
    int day = 0;        // number of days that count
    List<int> claimed;  // by row; 1: its award was claimed
  };
  struct Config {
    int grades = 1;                       // at most
    std::function<Value(int grade)> cfg;  // nil: no such grade now
    std::function<Counted(int grade)> counted;
    std::function<void(int grade, int row)> claim;
    std::function<bool(int grade)> shows;             // further condition for its tab
    std::function<Value(int grade, int row)> awards;  // default: those of the row
    std::function<double()> ends;                     // seconds left; else until midnight
    std::string view;
    Name remind, cond;
  };
  explicit RechargeDays(Config config) : days_(std::move(config)) {}
  void Init() override;
  const Config& GetConfig() const { return days_; }
  bool IsDone(int grade) const { return GetOffer(grade)->IsDone(); }

 private:
  int GetNeedDay(int grade, int row) const;
  REWARD_STATE GetState(int grade, int row) const;
  Offer::Config GetGrade(int grade);
  std::string GetTab(int grade) const;  // "10元"
  Config days_;
};

class RechargeDaysPage : public OfferTabsPage {
 protected:
  void InitSkin() override { config_tab = {{"reward_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;
  void ShowTab(int grade) override;

  RechargeDays* days = nullptr;
  Own<ItemListView> shown;
};
