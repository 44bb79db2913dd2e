// The sky dungeon: the role's progress, and its help for other players.
#pragma once
#include "game/feature.h"
#include "game/sky_dungeon/api.h"

class SkyDungeonCC : public BaseProtocol {
  SINGLETON(SkyDungeonCC)
  static inline const Event<> EventInfo{"SkyDungeonCC.EventInfo"};
  static inline const Event<void(int code)> EventResult{"SkyDungeonCC.EventResult"};

  int currLv = 0;  // the highest layer that was cleared

  static Value GetCfg() { return Cfg("ChallengeTianGuan"); }
  static Value GetLvCfg(int layer) { return Cfg("SkyDungeonLevels")[layer]; }
  static int GetMaxLv() { return int(Cfg("SkyDungeonLevels").Count()); }
  bool HasNext() const { return currLv < GetMaxLv(); }
  int GetFBLayer() const { return helpLv_.value_or(currLv - has_won_); }  // the layer below the current fight
  bool HasWon() const { return has_won_; }                                // the current fight
  bool IsHelping() const { return helpLv_.has_value(); }
  void ClearFight() { helpLv_.reset(), has_won_ = false; }
  void GoHelp(int64_t role_id);

  void SendChallenge();

 private:
  void RegisterAllProtocols() override;
  void SendHelp(int64_t role_id);

  std::optional<int> helpLv_;
  bool has_won_ = false;
  Own<Alert> alert_;
};
