#include "game/god_grain/palace/palace_cc.h"

#include "core/bit.h"
#include "game/god_grain/god_grain_cc.h"
#include "ui/window/result_view.h"

void GodGrainPalaceCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::GodGrain;
  RegisterProtocol(4, ON(OnInfo));
  RegisterProtocol(5, [this](MsgReader& in) {
    leftTimes = in.UChar();
    flag = uint32_t(in.UInt());
    turnIndex = in.UChar();
    FlushOpenByDef("GodGrainTurn");
    FlushOpenByDef("TrainingRoom#GodGrainPalace");
    DoRemindDelayTime("GodGrainLottery");
  });
  RegisterProtocol(6, [this](MsgReader& in) {
    landed_ = in.UChar();
    if (!IsOpenByDef("GodGrainTurn")) return Claim();
    FlushOpenByDef("GodGrainTurn", 0, "lottery", {{"index", landed_}, {"flushTime", 0.01}});
  });
  RegisterProtocol(11, [this](MsgReader& in) {
    awardLayer = in.UChar();
    awardFlag = in.UChar() == 1;
    FlushOpenByDef("GodGrainDaily");
    FlushOpenByDef("TrainingRoom#GodGrainPalace");
    DoRemindDelayTime("GodGrainDaily");
  });
  RegisterProtocol(12, ON(OnVictory));
  RegisterProtocol(13, [](MsgReader&) {
    CommonFailView1::Show({.ways = Cfg("CLIENT_GAME_GLOBAL_CFG")["fail_view_ways"][3]});
  });
}

// Behind the last floor the server counts on.
void GodGrainPalaceCC::OnInfo(MsgReader& in) {
  layer = in.Short();
  index = in.Short();
  const int floors = int(GetCfg()["allGrade"].Count());
  if (layer > floors) {
    layer = floors;
    index = int(GetLayerCfg(floors).Count());
  }
  FlushOpenByDef("GodGrainFB", 0, "done");
  FlushOpenByDef("TrainingRoom#GodGrainPalace");
}

void GodGrainPalaceCC::OnVictory(MsgReader& in) {
  Value awards = Value::NewTable();
  for (int count = in.Char(); count > 0; --count) {
    const int type = in.UChar(), id = in.Int(), number = in.Int();
    awards.Push({{"type", type}, {"id", id}, {"count", number}});
  }
  OpenFlushByDef("GodGrainVictory", 0, "update", {{"awards", awards}});
}

bool GodGrainPalaceCC::CanChallenge(bool tells) const {
  const Value next = GetNext();
  if (!next) return false;
  const bool can = GodGrainCC::Instance->GetTotalStar() >= next["nShenWenStar"].Int();
  if (!can && tells) ErrorRemind(L("GodGrain.LackStars", {next["nShenWenStar"]}));
  return can;
}

void GodGrainPalaceCC::Claim() {
  if (std::exchange(landed_, 0)) SendProto(10);
}
