// A golden wheel, turned with keys, with new prizes each day. Some prizes are points for its own store.
#include "feature.h"
#include "game/chongzhi/api.h"
#include "game/combine_server/draw/commands.h"
#include "game/combine_server/draw/day_row.h"
#include "game/role/api.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"
#include "ui/reward/event_time.h"
#include "ui/wheel/lottery_box.h"

// Runs a wheel that is turned with keys and a store that sells goods for the points won on it. The
// server owns keys, points, won cells and stock, and its messages overwrite the local copies. A
// turn's points are added at once but held back in unseen_ until the wheel stops, so the balance
// doesn't give the result away. Store rows are filtered by sex, so they must be turned into the
// server's goods numbers before anything is sent or looked up.
class CS_GoldTurn_CC : public BaseProtocol {
  SINGLETON(CS_GoldTurn_CC)
  void Init() override {
    BaseProtocol::Init();
    // Keys are 64 bits wide, so they are capped at 9999 before being narrowed to int.
    wheel_ = New<Lottery>(Lottery::Config{.prizes = ON(GetPrizes),
                                          .won = [this](int cell) { return state_.contains(cell); },
                                          .draws = [this] { return int(std::min<int64_t>(keys_, 9999)); },
                                          .draw = [this] { SendProto(CombineDrawCmd::kTurnGold); },
                                          .stopped =
                                              [this](int, const Value& points) {
                                                // This is the amount that the kGoldTurned handler
                                                // gave to OnResult, so exactly what was held back
                                                // for this turn is released.
                                                unseen_ -= points.Int();
                                                OnStore();
                                              },
                                          .desc = ON(GetDesc),
                                          .go_name = "积分商店",
                                          .go = [] { OpenViewByDef("GoldTurnStore"); },
                                          .ends = [] { return EventTime::Of(SysActivityType::GoldTurn); },
                                          .news = &GetNews,
                                          .views = {"CombineServer#GoldTurn"},
                                          .remind = "CombineServerGoldTurn"});
    store_ = New<Offer>(Offer::Config{
        .rows = &GetItemCfgList,
        .claim = [this](int row) { SendProto(CombineDrawCmd::kBuyGold, GetGoods(row)); },
        .cost =
            [this](int row) {
              // The price is checked against the visible balance, so points of a turn that is
              // still running can't be spent yet.
              return Value{{"name", L("CombineServer.GoldPoints")},
                           {"have", GetGold()},
                           {"count", GetItemCfgList()[row]["cfg"]["needPoint"]}};
            },
        .left =
            [this](int row) {
              return Offer::Left{marks_.left[GetGoods(row)], GetItemCfgList()[row]["cfg"]["buyTimes"].Int()};
            },
        .awards = [](int row) { return Value::List({GetItemCfgList()[row]["cfg"]}); },
        .button = [](int) { return L("CombineServer.Tip25"); },
        .muted = [this](int row) { return marks_.IsMuted(GetGoods(row)); },
        .mute =
            [this](int row, bool on) {
              // The mark is changed first because the message carries the whole mask, not just the
              // goods that were switched.
              marks_.Mute(GetGoods(row), on);
              SendProto(CombineDrawCmd::kMuteGold, marks_.muted);
            },
        .in_order = true,
        .views = {"CombineServer#GoldTurn", "GoldTurnStore"},
        .remind = "CombineServerGoldTurn"});
    Bind(OtherEventType::TODAY_CHARGE_GOLD_CHANGE, [this] { wheel_->OnChange(); });
  }
  bool HasGoods() const { return store_->HasAward(); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineDrawCmd::kGoldKeys, wheel_, [this](int64_t now) { keys_ = now; });
    RegisterProtocol(CombineDrawCmd::kGoldTurned, [this](int cell, int64_t now) {
      keys_ = now;
      state_.insert(cell);
      const Value prize = GetPrizes()[cell];
      const int64_t points = prize["id"].Int() == kPoints ? prize["count"].Int() : 0;
      // Adding to both sums leaves GetGold unchanged for now. With 500 points and a win of 50, the
      // total is 550 and 50 are unseen, so 500 is shown until the wheel stops.
      integral_ += points, unseen_ += points;
      wheel_->OnResult(cell, points);
    });
    RegisterProtocol(CombineDrawCmd::kGold, wheel_, [this](int day, int64_t now, const List<int>& won) {
      // A day below 1 is read as day 1, which is also the value before the first message.
      turnDay_ = std::max(day, 1);
      keys_ = now;
      // The set is replaced, not extended, so cells won on an earlier day become free again.
      state_ = std::set<int>(won.begin(), won.end());
    });
    RegisterProtocol(CombineDrawCmd::kGoldBought, [this](int64_t points, int goods, int left) {
      // The server's total replaces the local one, but unseen_ is kept, so a purchase during a
      // turn doesn't reveal its points.
      integral_ = points;
      marks_.left.Set(goods, left);
      OnStore();
    });
    RegisterProtocol(CombineDrawCmd::kGoldStore,
                     [this](int64_t muted, int64_t points, const List<int>& left) {
                       marks_.Set(muted, left);
                       integral_ = points;
                       OnStore();
                     });
  }

  static constexpr int kPoints = 3203;  // the item that stands for points
  // Builds today's prizes in the order of the config, one entry for each, so that a cell number
  // finds its prize. A prize with id 0 means points and gets the item id kPoints: id 0 with count
  // 50 becomes item 3203 with count 50. The handler and GetNews recognise points by that id.
  Value GetPrizes() const {
    Value prizes = Value::NewTable();
    const Value today = GetDayRow(Cfg("GoldTurnCfg")["turnLibs"], GetCombindCount(), "allDays", turnDay_);
    for (const Value& prize : today["awardLibs"])
      prizes.Push(prize["id"].Int() ? prize : Value{{"type", 0}, {"id", kPoints}, {"count", prize["count"]}});
    return prizes;
  }
  static std::string GetNews(const Value& prize) {
    return prize["id"].Int() == kPoints ? L("CombineServer.GoldPointsWon", {prize["count"]}) : "";
  }
  // {index, cfg} of the goods for the role's sex. index: the server's number, which counts all goods.
  static Value GetItemCfgList() {
    Value list = Value::NewTable();
    int index = 0;
    // The index grows before the sex is tested, so skipped goods still use up a number. If the
    // second of three goods is for the other sex, rows 1 and 2 carry the indexes 1 and 3.
    for (const Value& goods : CombineRow(Cfg("GoldTurnCfg")["turnLibs"])["StoreLists"])
      if (++index; !goods["sex"] || goods["sex"].Int() == RoleApi::GetRoleSex())
        list.Push({{"index", index}, {"cfg", goods}});
    return list;
  }
  // Rows and goods numbers differ as soon as one of the goods is filtered out, so marks_ and the
  // messages need this conversion.
  static int GetGoods(int row) { return int(GetItemCfgList()[row]["index"].Int()); }
  std::string GetDesc() const {
    std::string rules;
    for (const Value& line : Cfg("GoldTurnCfg")["desc"]) rules += line.Str() + "\n";
    return rules + L("CombineServer.Tip123", {GlobalFunc::GetRmbValue(Chongzhi::GetTodayCharge())}) + "\n" +
           L("CombineServer.Tip134", {GlobalFunc::GetColorStr(keys_ > 0), keys_}) + "\n" +
           L("CombineServer.GoldPointsNow", {GetGold()});
  }
  void OnStore() {
    // The wheel is refreshed as well, because its description shows the balance and its page flags
    // the store button.
    store_->OnChange();
    wheel_->OnChange();
  }

  int64_t GetGold() const { return integral_ - unseen_; }

  int64_t keys_ = 0, integral_ = 0;  // keys; gold points
  int64_t unseen_ = 0;               // won points that the wheel hasn't shown yet
  int turnDay_ = 1;
  std::set<int> state_;  // won cells
  ExchangeMarks marks_;
  Own<Lottery> wheel_;
  Own<Offer> store_;
};
static const HandlerOf<class CombineServerCtrl, CS_GoldTurn_CC> gold_turn_handler;

class CSGoldTurnPage : public LotteryPage {
  void FlushPanel() override {
    LotteryPage::FlushPanel();
    N("btnGo").SetRemindFlag(CS_GoldTurn_CC::Instance->HasGoods());
  }
};
VIEW("CombineServer#GoldTurn", CSGoldTurnPage);

class CSGoldTurnStoreView : public PopupView {
  struct Cell : RewardRow {
    void OnFlush() override {
      RewardRow::OnFlush();
      // The row is the {index, cfg} pair made by GetItemCfgList, so the goods' own fields lie one
      // level deeper.
      const Value cfg = GetCfg()["cfg"];
      const Offer::Left left = GetOffer()->GetConfig().left(GetRow());
      N("richLimit")
          .ParseRichText(L(cfg["buyType"].Int() == 1 ? "CombineServer.LeftToday" : "CombineServer.LeftInAll",
                           {GlobalFunc::GetColorStr(left.count > 0), left.count, left.most}));
    }
  };
  void InitSkin() override { config_tab = {{"combine_server_draw_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    grid_ = CreateGridScroll("phList", "phCell", ClassOf<Cell>(), 2, 130);
  }
  void FlushPanel() override { grid_->SetDataList(Offer::OfView("GoldTurnStore")->GetInOrder()); }
  Own<GridScroll> grid_;
};
VIEW("GoldTurnStore", CSGoldTurnStoreView);
