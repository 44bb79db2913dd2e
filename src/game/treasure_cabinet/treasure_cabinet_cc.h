// The treasure cabinet: a shop in four tiers, each with tokens of its own, which bosses drop. Its goods change each hour, or for diamonds.
#pragma once
#include "core/list.h"
#include "feature.h"
#include "game/treasure_cabinet/commands.h"
#include "ui/reward/offer.h"

class TreasureCabinetCC : public BaseProtocol {
  SINGLETON(TreasureCabinetCC)
  void Init() override;
  static constexpr int kTiers = CabinetCmd::kTiers;

  void SendRefresh(int tier) { SendProto(CabinetCmd::kRefresh, tier); }
  void SendGetQuest() { SendProto(CabinetCmd::kEndQuest, questIng_); }

  static Value GetCfg(int tier) { return Cfg("TreasureCfg")["zbLibs"][tier]; }
  static int GetItemId(int tier) { return int(GetCfg(tier)["needItem"].Int()); }
  // Bosses that drop its tokens: {name, nBossId, count, link, lack}; lack: why the role can't go there yet.
  static Value GetWayCfg(int tier);
  int GetCount(int tier) const { return listCount_[tier]; }  // tokens earned today
  double GetLeftTime() const { return std::max(endTime_ - GetServerTime(), 0.); }

  // The quest to kill bosses for tokens; nil: none at the moment.
  Value GetQuest() const { return questIng_ ? Cfg("TreasureCfg")["questInfo"][questIng_] : Value(); }
  int GetQuestValue() const { return questValue_; }

 private:
  void RegisterAllProtocols() override;
  using Goods = CabinetCmd::Goods;
  Offer::Config Describe(int tier);
  bool IsWanted(int tier, int row) const;
  void OnList(int seconds, int tier, const List<Goods>& goods);

  List<Goods> list_[kTiers + 1];
  List<int> listCount_;
  double endTime_ = 0;
  int questIng_ = 0, questValue_ = 0;
  Own<Offer> offers_[kTiers + 1];
};
