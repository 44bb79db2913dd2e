// The player's cart: its awards, and whether the role leads it automatically.
#pragma once
#include "feature.h"
#include "game/escort/commands.h"

class EscortCC : public BaseProtocol {
  SINGLETON(EscortCC)
  int quality = 1;     // the tier, a row of tBiaoche
  int remineTime = 0;  // escorts that are left today
  bool isDouble = false;
  int64_t carHandler = 0;  // the cart in the scene
  bool isAuto = true;      // the role leads the cart
  bool isArrive = false;   // the cart has arrived, and the role was sent to the NPC: it isn't led any more

  static Value GetCfg() { return Cfg("DartActivityCfg"); }
  static Value GetCarCfg(int tier) { return GetCfg()["tBiaoche"][tier]; }
  Value GetAwards() const;  // of the cart; doubled if awards are doubled now
  double GetLastTime() const { return time_ - (Status::NowTime - timeGet_); }  // seconds
  bool GetIsEscorting() const;
  bool CanShowQuest() const;
  // Escorts begun today.
  int GetFinishTime() const { return int(GetCfg()["maxEscort"].Int()) - remineTime; }
  void SetAutoEscorting(bool on);              // on: the role leads the cart again, even after its arrival
  void MoveToCar(int scene_id, int x, int y);  // and leads the cart on from there

  void OnInfo(const EscortCmd::Info& info);
  void SendStart(int tier) { SendProto(EscortCmd::kHire, tier); }
  void SendQueryCar() { SendProto(EscortCmd::kAskCart); }

 private:
  void RegisterAllProtocols() override;
  void OnCount();

  double time_ = 0, timeGet_ = 0;
};
