// The palace of god grains: floors of bosses, who can be challenged with enough stars on the grains. Each one that falls gives a turn
// of the wheel, and each floor an award every day.
#pragma once
#include "feature.h"
#include "game/god_grain/palace/commands.h"

class GodGrainPalaceCC : public BaseProtocol {
  SINGLETON(GodGrainPalaceCC)
  void SendGetDaily() { SendProto(GodGrainPalaceCmd::kTakeDaily); }
  // The next one, from outside or in the palace.
  void SendChallenge() { SendProto(GodGrainPalaceCmd::kChallenge); }
  void SendLottery() { SendProto(GodGrainPalaceCmd::kSpin); }
  void Claim();  // what the wheel has landed on, once

  static Value GetCfg() { return Cfg("ShenWenDianCfg"); }
  static Value GetLayerCfg(int floor) { return GetCfg()["allGrade"][floor]["bossLists"]; }

  int GetFloor() const { return std::max(layer, 1); }
  int GetBeaten() const { return index; }                               // stages of that floor
  Value GetNext() const { return GetLayerCfg(GetFloor())[index + 1]; }  // nothing: all of them are
  bool CanChallenge(bool tells = false) const;
  int GetSpins() const { return leftTimes; }
  Value GetWheel() const { return GetCfg()["truntable"][turnIndex]; }
  bool HasGetTurn(int cell) const { return HasBit(flag, cell + 1); }
  int GetDailyFloor() const { return awardLayer; }  // 0: none
  bool IsDailyTaken() const { return awardFlag; }
  bool CanGetDaily() const { return awardLayer && !awardFlag; }

 private:
  void RegisterAllProtocols() override;
  void OnProgress(int floor, int beaten);

  int layer = 0, index = 0;
  int leftTimes = 0, turnIndex = 0, landed_ = 0;
  uint32_t flag = 0;
  int awardLayer = 0;
  bool awardFlag = false;
};
