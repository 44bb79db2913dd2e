// Gifts for the battle pet, each sold once for diamonds: palsy, speed and attack. Enough gifts of the last two kinds bring an award.
#pragma once
#include "feature.h"
#include "net/pet_commands.h"

class PetGiftCC : public BaseProtocol {
  SINGLETON(PetGiftCC)
  enum Kind { Palsy = 1, Speed, Attack };

  void Buy(int kind, int index);
  void SendGetCutAward() { SendProto(PetCmd::kClaimGiftAward); }

  static Value GetTypeCfg(int kind) { return Cfg("BattlePetGift")[kind]["allGift"]; }
  static bool CanPay(const Value& gift);
  static int64_t GetPrice(const Value& gift) { return gift["consume"][1]["count"].Int(); }

  bool HasBought(int kind, int index) const { return list_[kind][index] == 1; }
  int GetBoughtCount(int kind) const;
  bool HasActive(int kind) const { return GetBoughtCount(kind) > 0; }
  bool HasBoughtAll(int kind) const { return GetBoughtCount(kind) >= int(GetTypeCfg(kind).Count()); }
  double GetAddPercent(int kind) const;
  static bool IsNoble(const Value& gift);  // the role's tier is high enough
  bool CanBuy(int kind, int index) const;
  bool CanBuy(int kind) const;  // any of them
  int GetCutFlag() const { return cutFlag_; }
  bool CheckGiftDone() const;

 private:
  void RegisterAllProtocols() override;
  void OnInfo(const List<Lot<UChar>>& kinds);
  void OnCut(int state);

  List<List<int>> list_;  // whether a gift was bought, by kind
  int cutFlag_ = PetCmd::Not;
};
