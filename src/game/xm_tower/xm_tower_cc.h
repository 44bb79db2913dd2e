// The tower of heart demons: the role's highest floor, and its time left today. Floors count from 1.
#pragma once
#include "game/feature.h"

class XMTowerCC : public BaseProtocol {
  SINGLETON(XMTowerCC)
  int maxLayer = 0;  // the highest floor that the role has reached

  void Init() override;
  static Value GetCfg() { return Cfg("XinMoTaConfig"); }
  int GetMaxLayerIndex() const;  // the section of that floor
  static Value GetNextLayerCfg(int floor) { return GetCfg()["allLayer"][floor + 1]; }  // nil above the top
  static bool IsOwnScene(int scene_id);
  static int GetLayerByScene(int scene_id);
  static Value GetShowAwardsByLayer(int floor);

  double GetRemindTime() const { return remindTime_ - useTime_; }  // seconds that are left
  void UpdateUseTime(double seconds) { useTime_ += seconds; }
  void SendEnter(int floor);  // 0: the highest one reached

 private:
  void RegisterAllProtocols() override;
  double remindTime_ = 0, useTime_ = 0;
};
