// Exchanges sets of dragon balls for awards.
#include "feature.h"
#include "game/combine_server/cards/commands.h"
#include "game/combine_server/cards/types.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"
#include "ui/reward/event_time.h"

using enum REWARD_STATE;

// The server tells how often each set was exchanged, and the rows of the offer get their remaining
// number from that. The row number is the key throughout: it indexes the config, dbData_ and the
// request sent to the server.
class CSDragonBallCC : public BaseProtocol {
  SINGLETON(CSDragonBallCC)
  void Init() override {
    BaseProtocol::Init();
    // `state` is NOT as long as exchanges are left, whether or not the player has the balls, and
    // LATER when they are used up. Whether the balls suffice is decided by the cost.
    sets_ = New<Offer>(
        Offer::Config{.rows = &GetDragonBallCfg,
                      .state = [this](int row) { return sets_->GetConfig().left(row).count ? NOT : LATER; },
                      .claim = [this](int row) { SendProto(CombineCardsCmd::kExchangeBalls, row); },
                      .cost = &GetCost,
                      .left =
                          [this](int row) {
                            const int64_t most = GetDragonBallCfg()[row]["exLimit"].Int();
                            // With a limit of 5 and 2 exchanges made, 3 are left. The lower bound
                            // of 0 covers a count above the limit, as after the limit in the
                            // config was lowered.
                            return Offer::Left{std::max<int64_t>(most - dbData_[row], 0), most};
                          },
                      .awards = [](int row) { return GetDragonBallCfg()[row]["rewards"]; },
                      .link =
                          [](int) {
                            return Value{{"way", 44}};
                          },
                      .button =
                          [this](int row) {
                            // Tip94 appears if exchanges are left but balls are missing. A row
                            // that is used up keeps Tip93, even if the balls are missing too.
                            const bool lacks = sets_->State(row) == NOT && !Cost(GetCost(row)).IsEnough();
                            return L(lacks ? "CombineServer.Tip94" : "CombineServer.Tip93");
                          },
                      .refusal = [](int) { return L("CombineServer.Tip95"); },
                      .desc = [] { return L("CombineServer.Tip92"); },
                      .ends =
                          [] {
                            // The end is counted in days of the merge and comes from the same
                            // config as the exchanges.
                            return EventTime::MergedDay(
                                int(Cfg("DragonBallExchangeCfg")["openLimit"]["combineCloseDay"].Int()));
                          },
                      .in_order = true,
                      .views = {"CombineServer#DragonBall"},
                      .remind = "CombineServerDragonBall"});
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineCardsCmd::kBallSets, sets_, [this](const List<CombineCardsCmd::BallSet>& had) {
      // Cleared first, so that a row missing from the message does not keep its old count.
      dbData_.Clear();
      for (const auto& [row, count] : had) dbData_.Set(row, count);
    });
  }

  // The sets depend on the merge, through CombineRow; each callback reads them here, so they all
  // see the same rows.
  static Value GetDragonBallCfg() { return CombineRow(Cfg("DragonBallExchangeCfg")["exchange"])["awards"]; }

  static Value GetCost(int row) { return GetBallCost(GetDragonBallCfg()[row]); }

  List<int> dbData_;  // exchanges by row
  Own<Offer> sets_;
};
static const HandlerOf<class CombineServerCtrl, CSDragonBallCC> dragon_ball_handler;

VIEW("CombineServer#DragonBall", CollectPage);
