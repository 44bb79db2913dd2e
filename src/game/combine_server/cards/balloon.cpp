// Sixteen balloons with hidden awards, for a rising price in points.
#include "feature.h"
#include "game/combine_server/api.h"
#include "game/combine_server/cards/commands.h"
#include "game/combine_server/cards/types.h"
#include "ui/handlers.h"
#include "ui/reward/offer.h"
#include "ui/wheel/covered_cells.h"

// CoveredCells runs the game of opening cells, and this class supplies it with the award rows, the
// price and the texts. Opening a balloon sends a request; its award appears when kPopped brings
// the new points and the awards of the balloons.
class CSBalloonCC : public BaseProtocol {
  SINGLETON(CSBalloonCC)
  void Init() override {
    BaseProtocol::Init();
    balloons_ = New<CoveredCells>(CoveredCells::Config{
        .count = CombineCardsCmd::kBalloons,
        .pool = &GetLibs,
        .found = [this](int balloon) { return data_[balloon]; },
        .cost = [this] { return GetPrice(); },
        .lack = [] { return L("CombineServer.Tip104"); },
        .question = [this] { return L("CombineServer.Tip99", {GetBalloonCost()}); },
        .dont_tip = Alert::CSBalloon,
        .open = [this](int balloon) { SendProto(CombineCardsCmd::kPopBalloon, balloon); },
        .shown = [] { return GetBalloonConfig()["show"]; },
        .desc = [this] { return AreAllOpen() ? "" : L("CombineServer.Tip102"); },
        .counts = ON(GetPointsStr),
        .effect = 137,
        .views = {"CombineServer#Balloon"},
        .remind = "CombineServerBalloon",
        .dot =
            [this] {
              // The dot stops once as many balloons are open as there are prices. With 4 prices it
              // goes out after the fourth balloon, although further ones can still be bought at
              // the last price.
              const size_t prices = Cfg("HongYunQiQiuCfg")["cost"].Count();
              return size_t(balloons_->CountOpened()) < prices && balloons_->CanOpen();
            }});
  }
  bool IsBalloonOpen() const { return open_; }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineCardsCmd::kPopped, balloons_, [this](int points, const List<int>& shown) {
      // Points and awards arrive together and are replaced together, so the next price, which
      // follows from the number of opened balloons, fits the points shown.
      num_ = points;
      data_ = shown;
    });
    RegisterProtocol(CombineCardsCmd::kBalloonDay, balloons_, [this](bool is_today) {
      open_ = is_today;
      // Must follow the change of open_, so that conditions asking IsBalloonOpen see the new
      // value.
      CheckCondType("CSBalloonOpen");
    });
  }

  static Value GetBalloonConfig() { return GetBalloonDay(GetCombindCount(), GetCombineDays()); }
  // Collects the rewards in the order of `libs`, so that an award number in data_ finds its row
  // here. Leaving out or sorting rows would show wrong awards.
  static Value GetLibs() {
    Value rewards = Value::NewTable();
    for (const Value& row : GetBalloonConfig()["libs"]) rewards.Push(row["rewards"]);
    return rewards;
  }
  int64_t GetBalloonCost() const {  // of the next balloon
    const Value costs = Cfg("HongYunQiQiuCfg")["cost"];
    // Prices count from 1, so with none open the first applies. Past the end of the list the last
    // price stays: with 4 prices and 6 balloons open, index 7 becomes 4.
    return costs[std::min<int64_t>(balloons_->CountOpened() + 1, int64_t(costs.Count()))].Int();
  }
  bool AreAllOpen() const { return balloons_->CountOpened() >= balloons_->GetConfig().count; }
  std::string GetPointsStr() const {
    // Checked before the cost, since GetBalloonCost would still name a price when no balloon is
    // left.
    if (AreAllOpen()) return L("CombineServer.BalloonsOver");
    const int64_t cost = GetBalloonCost();
    return L("CombineServer.Tip98", {GlobalFunc::GetColorStr(num_ >= cost), num_, cost});
  }
  Value GetPrice() const {
    // An empty value means there is nothing left to buy.
    if (AreAllOpen()) return {};
    return {{"name", L("CombineServer.BalloonPoints")}, {"have", num_}, {"count", GetBalloonCost()}};
  }

  int num_ = 0;  // points
  bool open_ = false;
  List<int> data_;  // award by balloon, a row of `libs`; 0: it still flies
  Own<CoveredCells> balloons_;
};
static const HandlerOf<class CombineServerCtrl, CSBalloonCC> balloon_handler;
PROVIDE(CSOther::IsBalloonOpen, CSBalloonCC::IsBalloonOpen);

class CSBalloonPage : public CoveredCellsPage {
  void InitSkin() override { config_tab = {{"combine_server_cards_ui_cfg", 5}}; }
};
VIEW("CombineServer#Balloon", CSBalloonPage);
