/*
 * Keeps the client's copy of the palace state: each message from the server updates fields or
 * opens a result window, and then the windows and reminders that depend on it are refreshed. A
 * landed cell is held until Claim asks for its prize, which may happen at once or after the wheel
 * has turned.
 */
#include "game/god_grain/palace/palace_cc.h"

#include "core/bit.h"
#include "game/god_grain/god_grain_cc.h"
#include "ui/window/result_view.h"

void GodGrainPalaceCC::RegisterAllProtocols() {
  RegisterProtocol(GodGrainPalaceCmd::kProgress, ON(OnProgress));
  RegisterProtocol(GodGrainPalaceCmd::kWheel, [this](int spins, int64_t won, int wheel) {
    leftTimes_ = spins;
    flag_ = uint32_t(won);
    turnIndex_ = wheel;
    FlushOpenByDef("GodGrainTurn");
    FlushOpenByDef("TrainingRoom#GodGrainPalace");
    DoRemindDelayTime("GodGrainLottery");
  });
  RegisterProtocol(GodGrainPalaceCmd::kLanded, [this](int cell) {
    landed_ = cell;
    // With the window closed no wheel will turn and call Claim later, so the prize is claimed
    // right away.
    if (!IsOpenByDef("GodGrainTurn")) return Claim();
    FlushOpenByDef("GodGrainTurn", 0, "lottery", {{"index", landed_}, {"flushTime", 0.01}});
  });
  RegisterProtocol(GodGrainPalaceCmd::kDaily, [this](int floor, bool is_taken) {
    awardLayer_ = floor;
    awardFlag_ = is_taken;
    FlushOpenByDef("GodGrainDaily");
    FlushOpenByDef("TrainingRoom#GodGrainPalace");
    DoRemindDelayTime("GodGrainDaily");
  });
  RegisterProtocol(GodGrainPalaceCmd::kWon, [](const List<GodGrainPalaceCmd::Award>& awards) {
    OpenFlushByDef("GodGrainVictory", 0, "update", {{"awards", Value::ListOf(awards)}});
  });
  RegisterProtocol(GodGrainPalaceCmd::kLost, [] {
    CommonFailView1::Show({.ways = Cfg("CLIENT_GAME_GLOBAL_CFG")["fail_view_ways"][3]});
  });
}

// After the last floor the server sends a higher one.
void GodGrainPalaceCC::OnProgress(int floor, int beaten) {
  layer_ = floor;
  index_ = beaten;
  const int floors = int(GetCfg()["allGrade"].Count());
  // The view needs a floor that exists. With 10 floors, a received floor 11 becomes floor 10 with
  // all its stages beaten, and GetNext then finds no stage.
  if (layer_ > floors) {
    layer_ = floors;
    index_ = int(GetLayerCfg(floors).Count());
  }
  FlushOpenByDef("GodGrainFB", 0, "done");
  FlushOpenByDef("GodGrainVictory");  // whether a next stage follows
  FlushOpenByDef("TrainingRoom#GodGrainPalace", 0, "progress");
}

bool GodGrainPalaceCC::CanChallenge(bool tells) const {
  const Value next = GetNext();
  // No next stage returns false silently, even with tells; only a lack of stars is reported.
  if (!next) return false;
  const bool can = GodGrainCC::Instance->GetTotalStar() >= next["nShenWenStar"].Int();
  if (!can && tells) ErrorRemind(L("GodGrain.LackStars", {next["nShenWenStar"]}));
  return can;
}

void GodGrainPalaceCC::Claim() {
  // Clearing landed_ while testing it makes a second call harmless: the end of the turn and the
  // closing of the window both come here.
  if (std::exchange(landed_, 0)) SendProto(GodGrainPalaceCmd::kClaim);
}
