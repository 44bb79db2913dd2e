// Several offers on a page, a tab each: days, grades, kinds of tasks. The handler describes them together:
//
//   days = New<OfferTabs>(OfferTabs::Config{
//       .most = 7,
//       .offer = [this](int day) { return Offer::Config{...}; },  // once for each, see offer.h
//       .name = [](int day) { return GetDay(day)["giftName"].Str(); },
//       .view = "CombineServer#Preferential",
//       .remind = "CombineServerPreferential"});
//   ...
//   days->OnChange();  // after each message
//
// A tab shows while its offer has rows. VIEW("CombineServer#Preferential", OfferTabsPage) shows them all, and
// FlushOpenByDef("CombineServer#Preferential", 0, "select", Value::List({3})) chooses one, as does the end of a link.
#pragma once
#include <optional>

#include "core/listed.h"
#include "ui/list/tabbar.h"
#include "ui/reward/reward_row.h"

class OfferTabs : public Listed<OfferTabs, Feature> {
 public:
  struct Config {
    int most = 1;
    std::function<Offer::Config(int tab)> offer;
    std::function<std::string(int tab)> name;
    std::function<bool(int tab)> shows;  // default: while it has rows
    // The reason why it can't be selected now; "": no notice. None: it can.
    std::function<std::optional<std::string>(int tab)> refusal;
    std::function<int()> start;  // the tab to begin with; default: the first with a red dot
    std::string view;
    Name remind, cond;
  };
  explicit OfferTabs(Config config) : config_(std::move(config)) {}
  void Init() override;
  bool IsIn(const std::string& view) const { return config_.view == view; }

  Offer* GetOffer(int tab) const { return offers_[size_t(tab) - 1].get(); }
  std::string GetName(int tab) const { return config_.name(tab); }
  std::optional<std::string> GetRefusal(int tab) const;
  std::vector<int> GetTabs() const;                      // visible ones
  int GetStart() const;                                  // 0: no tab can be selected
  bool IsOfDays() const { return bool(config_.start); }  // the tab to begin with changes with the day
  void OnChange();                                       // call it after each message

 protected:
  OfferTabs() = default;
  Config config_;

 private:
  std::vector<Own<Offer>> offers_;
};

// Its layout has the places of a RewardPage, and phTab for the strip of tabs.
class OfferTabsPage : public RewardPage {
 protected:
  void InitSkin() override { config_tab = {{"reward_ui_cfg", 3}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int index) override;
  void OnFlush(const Value& t, int index) override;
  void FlushPanel() override;
  virtual void ShowTab(int tab) {}  // for other nodes about the selected tab

  OfferTabs* tabs = nullptr;
  int tab = 0;  // 0: none can be selected

 private:
  void ShowStrip();
  void Choose(int place);
  bool MayChoose(int place) const;
  Own<Tabbar> strip_;
  std::vector<int> shown_;
  Tabbar::Names names_;
};
