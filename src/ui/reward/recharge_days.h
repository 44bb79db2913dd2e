// Recharging on several days. Each grade says how much has to be paid on a day for that to count, and gives an award for each
// number of days. The handler describes all grades together:
//
//   days = New<RechargeDays>(RechargeDays::Config{
//       .grades = 3,
//       .cfg = [](int grade) { return Cfg("DaysCfg")["gradeList"][grade]; },  // {needZs, showAwards, awardLists}
//       .counted = [this](int grade) { return counted_[grade]; },
//       .claim = [this](int grade, int day) { SendReceive(grade, day); },
//       .view = "ChargeEveryDay#Succession", .remind = "SuccessionCharge"});
//
// The rows of awardLists are {awards, needDay}; without a needDay each stands for one day more.
//
// RechargeDaysPage shows them. Its layout has the places of an OfferTabsPage, and phShow for what the grade is famous for, richDay
// for how many days count already.
#pragma once
#include "core/list.h"
#include "ui/reward/offer_tabs.h"

class RechargeDays : public OfferTabs {
 public:
  struct Counted {
    int day = 0;        // so many days count
    List<int> claimed;  // by row; 1: its award was claimed
  };
  struct Config {
    int grades = 1;                       // at most
    std::function<Value(int grade)> cfg;  // nothing: there is no such grade now
    std::function<Counted(int grade)> counted;
    std::function<void(int grade, int row)> claim;
    std::function<bool(int grade)> shows;             // else as long as it has a cfg
    std::function<Value(int grade, int row)> awards;  // else its own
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
