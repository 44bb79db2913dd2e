// Awards for the diamonds that the role has spent today.
#include "feature.h"
#include "game/combine_server/commands.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"

using enum REWARD_STATE;

// Gives one award per tier of the day's spending. The server sends the total spent and a mask of
// claimed tiers, and the callbacks of tiers_ derive each tier's state, title and progress from
// these two and the config. A claim only sends the tier's number. Nothing is marked locally, so
// the tier turns to GOT when the next message brings its bit.
class CSConsumeCC : public BaseProtocol {
  SINGLETON(CSConsumeCC)
  void Init() override {
    BaseProtocol::Init();
    // The claimed bit is tested before the total, since a claimed tier has also reached its need
    // and would otherwise read as ABLE again. With needs of 100 and 200, a total of 150 and a mask
    // of 2, tier 1 is GOT and tier 2 is NOT.
    tiers_ = New<Offer>(Offer::Config{
        .rows = [] { return Cfg("TFLXiaoHaoSongLiCfg")["consumeReward"]; },
        .state = [this](int tier) { return flags_ >> tier & 1        ? GOT
                                           : count_ >= GetNeed(tier) ? ABLE
                                                                     : NOT; },
        .claim = [this](int tier) { SendProto(CombineServerCmd::kClaimSpent, tier); },
        .title = [this](int tier) { return L("CombineServer.Tip113", {GetNeed(tier)}); },
        .progress =
            [this](int tier) {
              return Offer::Progress{count_, GetNeed(tier)};
            },
        .link =
            [](int) {
              return Value{{"wayList", {{"lvIndex", Value::List({39, 29})}}}};
            },
        .button = [this](int tier) { return tiers_->State(tier) == NOT ? L("Common.Go") : ""; },
        .desc = [] { return L("CombineServer.Tip114"); },
        .in_order = true,
        .views = {"CombineServer#Consume"},
        .remind = "CombineServerConsume"});
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineServerCmd::kSpent, tiers_, [this](int spent, int64_t claimed) {
      count_ = spent;
      flags_ = uint32_t(claimed);
    });
  }

  static int64_t GetNeed(int tier) {
    return Cfg("TFLXiaoHaoSongLiCfg")["consumeReward"][tier]["consumeNum"].Int();
  }

  int count_ = 0;
  uint32_t flags_ = 0;  // tiers that were claimed; tier i is bit i
  Own<Offer> tiers_;
};
static const HandlerOf<class CombineServerCtrl, CSConsumeCC> consume_handler;

VIEW("CombineServer#Consume", RewardPage);
