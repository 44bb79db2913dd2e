// Rows that the player reaches, pays for or buys: daily recharges, packs, investments, shops and exchanges of events. The handler
// describes its offer once; sorting, red dots, reminders, conditions and "all done" follow from that, every button does the same,
// and nobody pays twice because the news are late:
//
//   packs = New<Offer>(Offer::Config{
//       .rows = [] { return Cfg("PackCfg")["packs"]; },            // each {awards = {...}}
//       .state = [this](int row) { return GetState(row); },        // REWARD_STATE
//       .claim = [this](int row) { SendGet(row); },
//       .price = [](int row) { return Offer::Price{GetPack(row)["Recharge"].Int(), 21}; },
//       .views = {"Packs"}, .remind = "Packs", .done = "PacksDone"});
//   ...
//   RegisterProtocol(kPacks, packs, [this](const RewardMarks& now) { marks = now; });  // or packs->OnChange() after each message
//
// Without a price whatever the player recharges counts, and the button leads there. Rows count from 1, as they stand in `rows`:
// one whose number for the server is another keeps that in its own fields, and `state` and `claim` translate.
//
// What is bought for diamonds, items or points has a cost instead:
//
//   goods = New<Offer>(Offer::Config{
//       .rows = [] { return Cfg("GoodsCfg"); },
//       .claim = [this](int row) { SendBuy(row); },
//       .cost = [](int row) { return Cfg("GoodsCfg")[row]["consume"]; },
//       .left = [this](int row) { return Offer::Left{left[row], Cfg("GoodsCfg")[row]["nTimes"].Int()}; },
//       .views = {"Festival#Goods"}, .remind = "FestivalGoods"});
//
// A ladder of prices is a row whose cost, awards and left follow the number of purchases.
//
// What shows it:
//   a list            RewardPage, or a ListView of RewardRow           reward_row.h
//   cards, goods      CardPage, ExchangePage                           event_pages.h
//   cells, a panel    RewardBox, on the nodes of any page or window    reward_row.h
//   a window          GiftView, with a tab for each row                gift_view.h
//   several offers    OfferTabs, with a tab for each                   offer_tabs.h
//   grades × days     RechargeDays, which has an Offer for each grade  recharge_days.h
#pragma once
#include "core/list.h"
#include "core/listed.h"
#include "net/event_commands.h"
#include "ui/notice/alert.h"
#include "ui/reward/page_model.h"

enum class REWARD_STATE { NOT, ABLE, GOT, LATER };  // LATER: nothing that is done today reaches it

struct RewardMarks : PackMarks {
  RewardMarks() = default;
  RewardMarks(const PackMarks& marks) : PackMarks(marks) {}
  REWARD_STATE GetState(int pack) const;
};

class Offer : public Listed<Offer, PageModel> {
 public:
  struct Price {
    int64_t diamonds = 0;  // worth of money, as in tables
    int type = 0;          // by which the server knows what is bought
  };
  struct Progress {
    int64_t have = 0, need = 0;
  };
  struct Left {
    int64_t count = 0, most = 0;
    const char* text = "Common.Left";  // of both
  };
  struct Config {
    std::function<Value()> rows;
    std::function<REWARD_STATE(int row)> state;    // else what has a cost is for sale until none is left
    std::function<void(int row)> claim;            // or buy
    std::function<Price(int row)> price;           // in money
    std::function<Value(int row)> cost;            // as Cost takes it
    std::function<Value(int row)> was;             // the same before the discount
    std::function<std::string(int row)> discount;  // "8折"
    std::function<Left(int row)> left;             // how often it can still be had
    std::function<Value(int row)> awards;  // else its field "awards"; those for others of each are left out
    std::function<std::string(int row)> title;  // else the name of the first thing that it gives
    std::function<Progress(int row)> progress;
    // To where the player does what a row wants, when that isn't recharging, or finds what it costs.
    std::function<void(int row)> go;
    Value link;  // the same as GlobalFunc::HandleLink takes it, such as several ways
    std::function<std::string(int row)> button;   // what stands on it, a %d for the price; "": the usual
    std::function<std::string(int row)> refusal;  // why a LATER row can't be had yet: pressed, it says so
    std::function<bool(int row)> muted;           // the player wants no red dot for it
    std::function<void(int row, bool on)> mute;
    std::function<bool(int row)> dot;   // else: it can be claimed, or is for sale, affordable and not muted
    std::function<std::string()> desc;  // the rules, on its page
    std::function<double()> ends;       // seconds left, see event_time.h; else until midnight
    bool in_order = false;           // pages keep the order of the rows; else what can be claimed comes first
    std::vector<std::string> views;  // that show it, by their keys
    Name remind, cond;      // a red dot while something can be claimed, as long as the condition holds
    Name done;              // the type of condition that asks whether all was claimed
    bool is_first = false;  // for a first recharge: its buttons lead past the gifts for that
    bool once = false;      // the red dot goes for good when the player has seen the page
  };
  explicit Offer(Config config)
      : Listed(Pages{config.views, config.remind, config.cond, config.ends}), config_(std::move(config)) {}
  void Init() override;
  const Config& GetConfig() const { return config_; }

  Value Rows() const { return config_.rows(); }
  int GetCount() const { return int(Rows().Count()); }
  REWARD_STATE State(int row) const;
  Value GetAwards(int row) const;
  std::string GetTitle(int row) const;
  std::string GetButton(int row) const;
  static Value GetBySex(
      const Value& two);  // of two the first for men, the second for women; else the only one

  bool HasDot(int row) const;
  bool HasAward() const;  // a row with a red dot
  bool Calls() const override { return HasAward(); }
  bool IsDone() const;       // all of them were claimed, or there are none
  int GetFirstOpen() const;  // the first that wasn't; 0: none
  // Data for RewardRow: of one, of all as they stand, and as a page lists them: with what can be claimed first and what was
  // claimed last, unless its rows stay in order. What costs something keeps its place until the page opens again: else another row
  // is bought by the press that comes too late.
  Value GetData(int row);
  Value GetInOrder();
  Value GetSorted();

  // Claims it, pays for it or leads to where that is possible: several ways show beside the button.
  void Press(int row, const Node& button = {});
  void Mute(int row, bool on);
  void OnSeen();  // its page has opened
  void OnChange() override;

 private:
  void OnNewDay() override;
  void Buy(int row, const Node& button);
  bool LeadOn(int row, const Node& button) const;
  void Pay(int row);
  void SendPay(int row);

  Config config_;
  std::vector<int> order_;  // in which its page lists the rows
  Own<Alert> alert_;
};
