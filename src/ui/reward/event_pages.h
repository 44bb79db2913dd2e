// The pages that events share, besides RewardPage, OfferTabsPage and RechargeDaysPage. Each brings its layout for an ActWindow, so
// that a VIEW line is the whole page, and finds its offer by its record:
//
//   VIEW("Anniversary#Buy", CardPage);
//
//   CardPage       packs and bargains, side by side
//   ExchangePage   goods for items or points; the player chooses which of them have red dots
//   PickPage       packs that are too large for a card: the player selects one, and sees all of it
//   BargainPage    OfferTabs whose rows are sold, three side by side
//   CollectPage    exchanges of several collected items at a time
//   StreakPage     tiers of a day, and below them a second offer of the same view for several such days
//   GoodsPage      a GoodsShop
//   ShowcasePage   prizes, a model, and a button that leads to them
//   BoxPage        a single gift, on a layout of its own
//
// Their window also needs only one line: VIEW("Anniversary", EventWindow).
#pragma once
#include "core/list.h"
#include "core/listed.h"
#include "ui/grid/grid_scroll.h"
#include "ui/reward/offer_tabs.h"
#include "ui/widget/model_animate.h"
#include "ui/widget/progress_bar.h"
#include "ui/window/act_window.h"

// The window of these pages: it opens the first one with a red dot, and closes when the scene changes. More than eight tabs scroll.
class EventWindow : public ActWindow {
 protected:
  void InitTabbarData() override;
  int GetDefaultSelect() override { return GetFirstToDo(); }
  void LoadCallBack(int index, int loaded_times) override;
};

class CardPage : public RewardPage {
  void InitSkin() override { config_tab = {{"reward_ui_cfg", 4}}; }
  ScrollDir GetDirection() const override { return ScrollDir::Horizontal; }
};

// A row of a CardPage or BargainPage whose title is the name of its item: it has the item's colour.
struct ItemCard : RewardRow {
  void OnFlush() override;
};

class ExchangePage : public RewardPage {
 protected:
  void InitSkin() override { config_tab = {{"reward_ui_cfg", 5}}; }
  Own<ListView> CreateList() override;
};

class PickPage : public RewardPage {
 protected:
  void InitSkin() override { config_tab = {{"reward_ui_cfg", 10}}; }
  Own<ListView> CreateList() override;
  void LoadCallBack(int index, int loaded_times) override;
  void OnFlush(const Value& t, int index) override;  // {select = {row}}, or the end of a link, selects a pack
  void FlushPanel() override;
  virtual int GetFirst() const;  // the pack that is selected at first, or once the selected one was sold

 private:
  void Choose(int place, const Value& card);
  Value chosen_;
  Own<RewardBox> box_;
};

class BargainPage : public OfferTabsPage {
  void InitSkin() override { config_tab = {{"reward_ui_cfg", 11}}; }
  std::string FormatTime(const std::string& time) const override {
    return "活动倒计时：{color;48eb00;" + time + "}";
  }
  Own<ListView> CreateList() override;
  RenderClass GetRender() const override { return ClassOf<ItemCard>(); }
};

class CollectPage : public RewardPage {
  void InitSkin() override { config_tab = {{"reward_ui_cfg", 6}}; }
};

class StreakPage : public RewardPage {
  void InitSkin() override { config_tab = {{"reward_ui_cfg", 7}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;
  Offer* more_ = nullptr;
  Own<ListView> more_list_;
};

// Exchanges by their numbers on the server: how often each is still possible, and for which the player wants no red dot.
struct ExchangeMarks {
  uint32_t muted = 0;  // number i is bit i
  List<int> left;
  void Set(int64_t muted, List<int> left);
  bool IsMuted(int row) const { return muted >> row & 1; }
  void Mute(int row, bool on);
  // An offer for an ExchangePage. Its rows are {awards, consume, nTimes, type, index}: of two awards the first is for men; nTimes is per
  // day if `type` is 1, else in all; `index` is the server's number, if that isn't the row's place. `mute` sends the new mask.
  Offer::Config Describe(std::function<Value()> rows, std::function<void(int index)> claim,
                         std::function<void(uint32_t muted)> mute);
};

// A shop with a few goods, each sold once. They change after some time, or for diamonds. The handler passes on its messages.
class GoodsShop : public Listed<GoodsShop, Feature> {
 public:
  struct Config {
    std::function<void(int goods)> buy;
    std::function<void()> refresh;
    int64_t refresh_cost = 58, max_lucky = 100;
    std::string view;
    Name remind;
    std::function<std::string()> desc;
    std::function<double()> ends;
  };
  explicit GoodsShop(Config config) : config_(std::move(config)) {}
  void Init() override;
  bool IsIn(const std::string& view) const { return config_.view == view; }
  const Config& GetConfig() const { return config_; }

  void OnGoods(const List<ShopGoods>& all);
  void OnBought(int place, int times, int lucky);
  void OnInfo(int64_t seconds, int refreshes, int lucky);

  double GetRefreshTime() const;  // seconds until the goods change by themselves
  int GetRefreshes() const { return refreshes_; }
  int GetLucky() const { return lucky_; }
  void Refresh();

 private:
  Config config_;
  Value goods_ = Value::NewTable();
  double refresh_at_ = 0;
  int refreshes_ = 0, lucky_ = 0;
  Own<Offer> offer_;
};

class GoodsPage : public RewardPage {
  void InitSkin() override { config_tab = {{"reward_ui_cfg", 8}}; }
  ScrollDir GetDirection() const override { return ScrollDir::Horizontal; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int index) override;
  void OnFlush(const Value& t, int index) override;
  void FlushPanel() override;
  void ShowGain(int more);
  void ShowTimes(int times);

  GoodsShop* shop_ = nullptr;
  int lucky_ = 0;
  std::optional<Point> gain_at_;
  Own<ProgressBar> bar_;
};

class ShowcasePage : public SubActView {
 protected:
  // {wing or horse = {id, scale}, or one for men and one for women; dmShowAwards or showAwards}
  virtual Value GetCfg() const = 0;
  virtual std::string GetDesc() const { return ""; }
  virtual void OnClickDo() { OpenViewByDef("Dream#Main"); }

  void InitSkin() override { config_tab = {{"reward_ui_cfg", 9}}; }
  void LoadCallBack(int index, int loaded_times) override;

 private:
  Own<ModelAnimate> model_;
  Own<GridScroll> awards_;
};

class BoxPage : public SubActView {
 protected:
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override { box->Show(offer, 1); }
  double GetLastTime() const override { return offer->GetConfig().ends(); }

  Offer* offer = nullptr;
  Own<RewardBox> box;
};
