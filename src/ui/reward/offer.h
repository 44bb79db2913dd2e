// Rows that the player reaches, pays for or buys: daily recharges, packs, investments, shops and exchanges of events. The handler describes
// its offer once, and gets sorting, red dots, reminders, conditions and buttons. Nothing is paid twice if an answer is late:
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
// Without a price the button opens the recharge, and any amount counts. Rows count from 1, in the order of `rows`. If the server has other
// numbers, they are fields of the row, and `state` and `claim` translate them.
//
// Rows that are bought for diamonds, items or points have a cost instead:
//
//   goods = New<Offer>(Offer::Config{
//       .rows = [] { return Cfg("GoodsCfg"); },
//       .claim = [this](int row) { SendBuy(row); },
//       .cost = [](int row) { return Cfg("GoodsCfg")[row]["consume"]; },
//       .left = [this](int row) { return Offer::Left{left[row], Cfg("GoodsCfg")[row]["nTimes"].Int()}; },
//       .views = {"Festival#Goods"}, .remind = "FestivalGoods"});
//
// For prices that rise with each purchase, use a single row whose cost, awards and left depend on the number
// of purchases.
//
// Widgets for it:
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

enum class REWARD_STATE { NOT, ABLE, GOT, LATER };  // LATER: can't be reached today

struct RewardMarks : PackMarks {
  RewardMarks() = default;
  RewardMarks(const PackMarks& marks) : PackMarks(marks) {}
  REWARD_STATE GetState(int pack) const;
};

class Offer : public Listed<Offer, PageModel> {
 public:
  struct Price {
    int64_t diamonds = 0;  // the price, by its worth in diamonds
    int type = 0;          // tells the server what is bought
  };
  struct Progress {
    int64_t have = 0, need = 0;
  };
  struct Left {
    int64_t count = 0, most = 0;       // most: 0 isn't shown
    const char* text = "Common.Left";  // text for both numbers
  };
  struct Config {
    std::function<Value()> rows;
    std::function<REWARD_STATE(int row)> state;    // default: for sale until `left` is 0
    std::function<void(int row)> claim;            // also buys
    std::function<Price(int row)> price;           // in money
    std::function<Value(int row)> cost;            // as Cost takes it
    std::function<Value(int row)> was;             // cost before the discount
    std::function<std::string(int row)> discount;  // "8折"
    std::function<Left(int row)> left;             // purchases left
    std::function<Value(int row)> awards;          // default: its field "awards"; see GetMyAwards
    std::function<std::string(int row)> title;     // default, also for "": the name of the first award
    std::function<Progress(int row)> progress;
    // Leads to where the player reaches the row, if not by recharging, or gets the items that it costs.
    std::function<void(int row)> go;
    std::function<Value(int row)> link;  // the same, as GlobalFunc::HandleLink takes it, such as several ways
    std::function<std::string(int row)> button;   // its text, with %d for the price; "": the default
    std::function<std::string(int row)> refusal;  // notice when a LATER row is pressed; "": disabled
    std::function<bool(int row)> muted;           // the player wants no red dot for it
    std::function<void(int row, bool on)> mute;
    std::function<bool(int row)> dot;   // default: the row can be claimed, or bought and isn't muted
    std::function<std::string()> desc;  // the rules, on its page
    std::function<double()> ends;       // seconds left, see event_time.h; else until midnight
    bool in_order = false;              // pages keep the order of the rows; default: rows to claim come first
    std::vector<std::string> views;     // that show it, by their keys
    Name remind, cond;                  // a red dot while something can be claimed and the condition holds
    Name done;                          // type of the condition that all rows are claimed
    bool is_first = false;              // for a first recharge: skips the gifts for that
    bool once = false;                  // the red dot goes for good when the player has seen the page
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
  static Value GetBySex(const Value& two);  // first entry for men, second for women; or the only one

  bool HasDot(int row) const;
  bool HasAward() const;  // a row with a red dot
  bool WantsDot() const override { return HasAward(); }
  bool IsDone() const;       // all of them were claimed, or there are none
  int GetFirstOpen() const;  // the first row that isn't claimed; 0: none
  // Data for RewardRow: of one row, of all in their order, and of all as a page lists them: rows to claim first, claimed ones last, unless
  // `in_order` is set. Rows with a price only change their places when the page opens, and from midnight until the next press, as the
  // server resets them some time later. Otherwise a late press would buy another row.
  Value GetData(int row);
  Value GetInOrder();
  Value GetSorted();

  // Claims the row, pays for it, or leads to where that is possible. Several ways are listed beside the
  // button.
  void Press(int row, const Node& button = {});
  void Mute(int row, bool on);
  void OnSeen();  // call it when its page opens
  void OnChange() override;

 private:
  void OnNewDay() override;
  void Buy(int row, const Node& button);
  bool LeadOn(int row, const Node& button) const;
  void Pay(int row);
  void SendPay(int row);

  Config config_;
  std::vector<int> order_;   // in which its page lists the rows
  bool is_new_day_ = false;  // and nothing was pressed since
  Own<Alert> alert_;
};
