// A wheel for spent diamonds. Several amounts give a turn each, and each prize is won once.
#include <bit>

#include "core/bit.h"
#include "feature.h"
#include "game/combine_server/draw/commands.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/wheel/lottery_box.h"

// Keeps what the server last told about spending and won prizes, and derives turns, texts and
// refusals from these two values on demand, so nothing else has to be kept in step.
class CSTurntableCC : public BaseProtocol {
  SINGLETON(CSTurntableCC)
  void Init() override {
    BaseProtocol::Init();
    // A turn takes two requests. `draw` asks for a result, `OnResult` runs the wheel to the cell
    // received, and `stopped` claims the prize once it rests. `HasBit` counts from 1, hence cell +
    // 1 for bit `cell`.
    wheel_ = New<Lottery>(
        Lottery::Config{.prizes = [] { return GetCfg()["turntableAwards"]; },
                        .won = [this](int cell) { return HasBit(flags_, cell + 1); },
                        .draws = ON(GetDraws),
                        .refusal = ON(GetRefusal),
                        .draw = [this] { SendProto(CombineDrawCmd::kTurn); },
                        .stopped = [this](int, const Value&) { SendProto(CombineDrawCmd::kClaimTurned); },
                        .desc = ON(GetDesc),
                        .go_name = "去消费",
                        .go = [] { OpenViewByDef("Shop"); },
                        .ends = [] { return EventTime::Of(SysActivityType::CSTurntable); },
                        .views = {"CombineServer#Turntable"},
                        .remind = "CombineServerTurntable"});
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineDrawCmd::kTurntable, wheel_, [this](int64_t spent, int64_t won) {
      useCount_ = spent;
      flags_ = uint32_t(won);
    });
    RegisterProtocol(CombineDrawCmd::kTurned, [this](int cell) { wheel_->OnResult(cell); });
  }

  static constexpr int Count = 8;
  static Value GetCfg() { return CombineRow(Cfg("ConsumptionTurntableCfg")); }
  // Each turn wins one prize, so the won prizes count the turns taken. The shift drops bit 0 and
  // the mask keeps eight prizes: 0b110 gives 2.
  int GetTurnTimes() const { return std::popcount(flags_ >> 1 & ((1u << Count) - 1)); }
  int GetDraws() const {
    int reached = 0;
    // An amount counts as soon as it is met exactly. With three amounts reached and two prizes
    // won, one turn is left.
    for (const Value& need : GetCfg()["consumDiamond"]) reached += need.Int() <= useCount_;
    return std::max(reached - GetTurnTimes(), 0);
  }
  // The list counts from 1, so after two turns the third amount is next.
  Value GetNextNeed() const { return GetCfg()["consumDiamond"][GetTurnTimes() + 1]; }  // nil: no more turns
  std::string GetRefusal() const {
    // An empty text means no objection. The refusal appears when the amounts are used up but
    // prizes remain.
    return GetNextNeed() || wheel_->IsAllWon() ? "" : L("CombineServer.Tip112");
  }
  std::string GetDesc() const {
    const Value next = GetNextNeed();
    return (next ? L("CombineServer.Tip107", {next}) : L("CombineServer.Tip109")) + "\n" +
           L("CombineServer.Tip108", {useCount_}) + "\n" +
           L("CombineServer.Tip134", {GlobalFunc::GetColorStr(GetDraws() > 0), GetDraws()});
  }

  int64_t useCount_ = 0;  // diamonds spent
  uint32_t flags_ = 0;    // won prizes, prize i is bit i; bit 0 is unused
  Own<Lottery> wheel_;
};
static const HandlerOf<class CombineServerCtrl, CSTurntableCC> turntable_handler;
VIEW("CombineServer#Turntable", LotteryPage);
