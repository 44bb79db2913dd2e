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
// RechargeDaysPage shows them: a tab for each grade, and the rows of its Offer. Its layout has the places of a RewardPage, and
// phTab for the tabs, phShow for what the grade is famous for, richDay for how many days count already.
#pragma once
#include "core/list.h"
#include "ui/list/tabbar.h"
#include "ui/reward/reward_row.h"

class RechargeDays : public Feature {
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
    std::string view;
    Name remind, cond;
  };
  explicit RechargeDays(Config config) : config_(std::move(config)) {}
  void Init() override;
  void Delete() override;
  static RechargeDays* OfView(const std::string& keys);
  const Config& GetConfig() const { return config_; }

  std::vector<int> GetGrades() const;  // that show
  Offer* GetGrade(int grade) const { return offers_[size_t(grade) - 1].get(); }
  int GetFirstRed()
      const;  // the first grade with something to claim, else the first that shows; 0: none shows
  bool IsDone(int grade) const { return GetGrade(grade)->IsDone(); }

  void OnChange();  // call it after each message, and when the player has recharged

 private:
  int GetNeedDay(int grade, int row) const;
  REWARD_STATE GetState(int grade, int row) const;
  Config config_;
  std::vector<Own<Offer>> offers_;
};

class RechargeDaysPage : public SubActView {
 protected:
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int index) override;
  void FlushPanel() override;
  virtual std::string GetTab(const Value& cfg) const;  // "10元"
  virtual void ShowGrade(int grade) {}                 // what else a feature shows of the chosen one

  RechargeDays* days = nullptr;
  int grade = 0;
  Own<Tabbar> tabs;
  Own<ListView> list;
  Own<ItemListView> shown;

 private:
  void ShowTabs();
  void Choose(int tab);
  std::vector<int> grades_;
};
