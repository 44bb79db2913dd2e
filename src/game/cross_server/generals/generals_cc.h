// Generals of beasts: bosses in the city itself. The server tells which of them come today.
#pragma once
#include "game/cross_server/api.h"
#include "ui/boss/boss_field.h"

class CrossServerBGCC : public BaseProtocol {
  SINGLETON(CrossServerBGCC)
  void Init() override;

 public:
  void SendQueryBG();
  bool IsToday(int place) const { return std::ranges::find(today_, place) != today_.end(); }
  bool IsAlive(int place) const { return field_->IsAlive(place, 1); }

 private:
  void RegisterAllProtocols() override;
  void WaitWithAd() { ad_after_ = Status::NowTime + 5; }
  void ShowAd();
  void OnUpdate(const BossTimes& news);
  std::string GetCond(int place, int) const;

  BossField::Layers today_;  // rows of CrossShouJiangCfg
  double ad_after_ = 0;      // by the game's clock
  Own<BossField> field_;
};
