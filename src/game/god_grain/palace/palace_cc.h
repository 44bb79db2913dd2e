// The palace of god grains: floors of bosses, which require stars on the worn grains. Each kill brings a spin of the wheel, and each floor
// a daily award.
#pragma once
#include "feature.h"
#include "game/god_grain/palace/commands.h"

class GodGrainPalaceCC : public BaseProtocol {
  SINGLETON(GodGrainPalaceCC)
  void SendGetDaily() { SendProto(GodGrainPalaceCmd::kTakeDaily); }
  // Fights the next boss, from outside or in the palace.
  void SendChallenge() { SendProto(GodGrainPalaceCmd::kChallenge); }
  void SendLottery() { SendProto(GodGrainPalaceCmd::kSpin); }
  void Claim();  // the prize of the wheel, once

  static Value GetCfg() { return Cfg("ShenWenDianCfg"); }
  static Value GetLayerCfg(int floor) { return GetCfg()["allGrade"][floor]["bossLists"]; }

  int GetFloor() const { return std::max(layer_, 1); }
  int GetBeaten() const { return index_; }                               // stages of that floor
  // Nil: all are beaten, or the server hasn't sent the progress yet.
  Value GetNext() const { return GetLayerCfg(layer_)[index_ + 1]; }
  bool CanChallenge(bool tells = false) const;
  int GetSpins() const { return leftTimes_; }
  Value GetWheel() const { return GetCfg()["truntable"][turnIndex_]; }
  bool HasGetTurn(int cell) const { return HasBit(flag_, cell + 1); }
  int GetDailyFloor() const { return awardLayer_; }  // 0: none
  bool IsDailyTaken() const { return awardFlag_; }
  bool CanGetDaily() const { return awardLayer_ && !awardFlag_; }

 private:
  void RegisterAllProtocols() override;
  void OnProgress(int floor, int beaten);

  int layer_ = 0, index_ = 0;
  int leftTimes_ = 0, turnIndex_ = 0, landed_ = 0;
  uint32_t flag_ = 0;
  int awardLayer_ = 0;
  bool awardFlag_ = false;
};
