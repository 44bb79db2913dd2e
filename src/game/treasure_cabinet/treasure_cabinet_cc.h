// The treasure cabinet: a shop in four tiers, each of which takes tokens of its own that bosses leave. The server puts out other goods each
// hour, or for diamonds.
#pragma once
#include "core/list.h"
#include "feature.h"
#include "game/treasure_cabinet/commands.h"
#include "ui/reward/offer.h"

class TreasureCabinetCC : public BaseProtocol {
  SINGLETON(TreasureCabinetCC)
  void Init() override;
  static constexpr int kTiers = 4;

  void SendRefresh(int tier) { SendProto(CabinetCmd::kRefresh, tier); }
  void SendGetQuest() { SendProto(CabinetCmd::kEndQuest, questIng); }

  static Value GetCfg(int tier) { return Cfg("TreasureCfg")["zbLibs"][tier]; }
  static int GetItemId(int tier) { return int(GetCfg(tier)["needItem"].Int()); }
  // Who leaves its tokens: {name, nBossId, count, link, lack}, the last when the role can't go there yet.
  static Value GetWayCfg(int tier);
  int GetCount(int tier) const { return listCount[tier]; }  // of tokens that today has brought
  double GetLeftTime() const { return std::max(endTime - GetServerTime(), 0.); }

  // Bosses to be killed for tokens; nothing: there is no such quest now.
  Value GetQuest() const { return questIng ? Cfg("TreasureCfg")["questInfo"][questIng] : Value(); }
  int GetQuestValue() const { return questValue; }

 private:
  void RegisterAllProtocols() override;
  using Goods = CabinetCmd::Goods;
  Offer::Config Describe(int tier);
  bool IsWanted(int tier, int row) const;
  void OnList(int seconds, int tier, const List<Goods>& goods);

  List<Goods> list[kTiers + 1];
  List<int> listCount;
  double endTime = 0;
  int questIng = 0, questValue = 0;
  Own<Offer> offers[kTiers + 1];
};
