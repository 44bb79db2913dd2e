// Rewards that the player pays for and then claims: daily recharges, packs, investments. The handler describes its offer once;
// sorting, red dots, reminders, conditions and "all done" follow from that, every button does the same, and nobody pays twice
// because the news are late:
//
//   packs = New<Offer>(Offer::Config{
//       .rows = [] { return Cfg("PackCfg")["packs"]; },            // each {awards = {...}}
//       .state = [this](int row) { return GetState(row); },        // REWARD_STATE
//       .claim = [this](int row) { SendGet(row); },
//       .price = [](int row) { return Offer::Price{GetPack(row)["Recharge"].Int(), 21}; },
//       .views = {"Packs"}, .remind = "Packs", .done = "PacksDone"});
//   ...
//   packs->OnChange();  // after each message
//
// Without a price whatever the player recharges counts, and the button leads there. Rows count from 1, as they stand in `rows`:
// one whose number for the server is another keeps that in its own fields, and `state` and `claim` translate.
//
// What shows it:
//   a list            RewardPage, or a ListView of RewardRow           reward_row.h
//   cells, a panel    RewardBox, on the nodes of any page or window    reward_row.h
//   a tab for each    GiftView                                         gift_view.h
//   grades × days     RechargeDays, which has an Offer for each grade  recharge_days.h
// A template of events is a handler with virtual getters that makes its Offer of them.
#pragma once
#include "net/msg_reader.h"
#include "ui/feature.h"
#include "ui/notice/alert.h"

enum class REWARD_STATE { NOT, ABLE, GOT, LATER };  // LATER: nothing that is done today reaches it

// Packs as messages often carry them: a bit for each that was paid for, and one for each that was claimed. The lowest belongs to
// none.
struct RewardMarks {
  uint32_t able = 0, got = 0;
  void Read(MsgReader& in);
  REWARD_STATE GetState(int pack) const;
};

class Offer : public Feature {
 public:
  struct Price {
    int64_t diamonds = 0;  // worth of money, as in tables
    int type = 0;          // by which the server knows what is bought
  };
  struct Progress {
    int64_t have = 0, need = 0;
  };
  struct Config {
    std::function<Value()> rows;
    std::function<REWARD_STATE(int row)> state;
    std::function<void(int row)> claim;
    std::function<Price(int row)> price;
    std::function<Value(int row)> awards;  // else its field "awards"; those for others of each are left out
    std::function<std::string(int row)> title;
    std::function<Progress(int row)> progress;
    std::function<void(int row)> go;  // to where the player does what a row wants, when that isn't recharging
    std::function<std::string(int row)> button;  // what stands on it, a %d for the price; "": the usual
    std::vector<std::string> views;              // that show it, by their keys
    Name remind, cond;      // a red dot while something can be claimed, as long as the condition holds
    Name done;              // the type of condition that asks whether all was claimed
    bool is_first = false;  // for a first recharge: its buttons lead past the gifts for that
  };
  explicit Offer(Config config) : config_(std::move(config)) {}
  void Init() override;
  void Delete() override;
  const Config& GetConfig() const { return config_; }
  static Offer* OfView(const std::string& keys);

  Value Rows() const { return config_.rows(); }
  int GetCount() const { return int(Rows().Count()); }
  REWARD_STATE State(int row) const { return config_.state(row); }
  Value GetAwards(int row) const;
  std::string GetButton(int row) const;

  bool HasAward() const { return Find(REWARD_STATE::ABLE) != 0; }
  bool IsDone() const;       // all of them were claimed, or there are none
  int GetFirstOpen() const;  // the first that wasn't; 0: none
  // Data for RewardRow: of one, of all as they stand, and with what can be claimed first and what was claimed last.
  Value GetData(int row);
  Value GetInOrder();
  Value GetSorted();

  void Press(int row);  // claims it, pays for it or leads to recharging
  void OnChange();      // call it after each message

 private:
  int Find(REWARD_STATE state) const;
  void Pay(int row);
  void SendPay(int row);

  Config config_;
  Own<Alert> alert_;
};
