// The hunt for god grains: keys draw them into a small store. The number of draws in a week brings awards, and fragments that are found can
// be exchanged.
#pragma once
#include "feature.h"
#include "game/god_grain/hunt/commands.h"
#include "ui/equip/upgrade_line.h"
#include "ui/hunt/hunt_store.h"
#include "ui/reward/offer.h"

class GodGrainHuntCC : public BaseProtocol {
  SINGLETON(GodGrainHuntCC)
  void Init() override;

  void SendGetStore() { SendProto(GodGrainHuntCmd::kGetStore); }
  void SendAutoSmelt(const std::vector<Series>& items) { SendProto(GodGrainHuntCmd::kMelt, items); }
  bool Explore(int kind);  // draws, if there are keys and room; a window shows the result
  static Value GetCfg() { return Cfg("ShenwenDmConfig"); }
  static Value GetPrice(int kind);
  bool HasKeys() const;  // for any kind

  int64_t GetExploreTimes() const;                                   // up to the last award
  const std::vector<ItemPtr>& GetResult() const { return result_; }  // of the last draw
  HuntStore& GetStore() const { return *store_; }
  Offer& GetAwards() const { return *awards_; }

 private:
  void RegisterAllProtocols() override;
  Upgrade GetExchange(int row) const;

  int64_t exploreTimes_ = 0;
  List<bool> awardFlag_;
  std::vector<ItemPtr> result_;
  Own<HuntStore> store_;
  Own<Offer> awards_;
  Own<UpgradeLine> exchange_;
};
