// Nine cards, turned by recharging. Rows of open cards give awards.
#include "core/bit.h"
#include "game/chongzhi/api.h"
#include "game/combine_server/cards/cards_page.h"
#include "game/combine_server/cards/commands.h"
#include "game/combine_server/cards/types.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"

using enum REWARD_STATE;

// Keeps the opened cards, the turns left and the claimed rows as the server last sent them. The
// two offers made in Init get this state through callbacks, so a message handler first stores the
// new values and then calls OnChange. Turning a card or claiming a row only sends a request: the
// fields here change when a message comes back.
class DailyChargeCardCC : public BaseProtocol {
  SINGLETON(DailyChargeCardCC)
  void Init() override {
    BaseProtocol::Init();
    const auto ends = [] { return EventTime::Of(SysActivityType::DailyChargeCard); };
    cards_ = New<CoveredCells>(CoveredCells::Config{
        .count = CombineCardsCmd::kCards,
        .pool = [this] { return cardList_; },
        .found = [this](int card) { return IsOpen(card) ? card : 0; },
        .tries = [this] { return remindCount_; },
        .get = [this] { ShowCharge(alert_, L("CombineServer.CardLack", {GetMissing()})); },
        .open = [this](int card) { SendProto(CombineCardsCmd::kTurnCard, card); },
        .desc = [] { return Cfg("KaPaiDuoBaoConfig")["desc"].Str(); },
        .counts =
            [this] {
              return L("CombineServer.CardCount", {GlobalFunc::GetColorStr(remindCount_ > 0), remindCount_});
            },
        .ends = ends,
        .effect = 0,
        .views = {"CombineServer#Card"},
        .remind = "DailyChargeCard"});
    rows_ = New<Offer>(
        Offer::Config{.rows = &GetRows,
                      .state =
                          [this](int row) {
                            const Offer::Progress open = GetOpen(row);
                            // A claimed row is tested first, since its cards are open as well.
                            // With awardSign_ 4, row 2 is GOT (4 >> 2 & 1 is 1), while row 1
                            // depends on its cards: 2 open of 3 give LATER, 3 of 3 give ABLE.
                            return awardSign_ >> row & 1 ? GOT : open.have == open.need ? ABLE : LATER;
                          },
                      .claim = [this](int row) { SendProto(CombineCardsCmd::kClaimRow, row); },
                      .title = [](int row) { return Language("CombineServer")["CardRows"][row].Str(); },
                      .progress = ON(GetOpen),
                      .in_order = true,
                      .views = {"CombineServer#Card"},
                      .remind = "DailyChargeCard"});
  }

  // Yuan to recharge for the next turn.
  static int64_t GetMissing() {
    // At least 1, since a price of 0 would make the remainder below a division by zero.
    const int64_t each = std::max<int64_t>(Cfg("KaPaiDuoBaoConfig")["recharge"].Int(), 1);
    // Rounded up to whole yuan. With a price of 600, 1000 charged and 100 to the yuan, 600 - 400 =
    // 200 are missing, and (200 + 99) / 100 = 2. Just after a full price the remainder is 0, so
    // the whole next price is missing.
    return (each - Chongzhi::GetTodayCharge() % each + COMMON_CONSTS::RMB_DIAMOND - 1) /
           COMMON_CONSTS::RMB_DIAMOND;
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineCardsCmd::kTurnedCards, [this](const List<CombineCardsCmd::Card>& cards) {
      // The message has the whole list, so the table is built anew. A card's number is its place
      // in the message, so covered cards need their entries too.
      cardList_ = Value::NewTable();
      for (const auto& [type, id, count] : cards)
        cardList_.Push({{"type", int(type)}, {"id", int(id)}, {"count", int(count)}});
      OnChange();
    });
    RegisterProtocol(CombineCardsCmd::kTurns, [this](int left, int64_t claimed) {
      remindCount_ = left;
      // Unsigned, so that the shift in the state callback brings in zeros.
      awardSign_ = uint32_t(claimed);
      OnChange();
    });
  }

  static Value GetRows() { return GetCardRows(GetCombindCount()); }
  // Either field is enough: an item can have type 0, as in GetBallCost, and then only its id tells
  // that the card is open.
  bool IsOpen(int card) const { return cardList_[card]["type"].Int() > 0 || cardList_[card]["id"].Int() > 0; }
  Offer::Progress GetOpen(int row) const {
    const Value needed = GetRows()[row]["needPos"];
    int64_t open = 0;
    for (const Value& card : needed) open += IsOpen(int(card.Int()));
    return {open, int64_t(needed.Count())};
  }
  void OnChange() {
    cards_->OnChange();
    rows_->OnChange();
  }

  Value cardList_ = Value::NewTable();  // award by card; without type and id: covered
  int remindCount_ = 0;                 // turns left
  uint32_t awardSign_ = 0;              // claimed rows, row i is bit i
  Own<CoveredCells> cards_;
  Own<Alert> alert_;
  Own<Offer> rows_;
};
static const HandlerOf<class CombineServerCtrl, DailyChargeCardCC> daily_charge_card_handler;

class DailyChargeCardPage : public CardsPage {
  void InitSkin() override { config_tab = {{"combine_server_cards_ui_cfg", 6}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CardsPage::LoadCallBack(index, loaded_times);
    Click("btnGo", [] { Chongzhi::GoToRechargeView(false, "", true); });
  }
  std::string FormatTime(const std::string& time) const override {
    return L("CombineServer.CardsEnd", {time});
  }
};
VIEW("CombineServer#Card", DailyChargeCardPage);
