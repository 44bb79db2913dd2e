// Nobility: tiers that are bought one after another with diamonds. Each has an award to claim, and privileges
// that other features grant. Tiers count from 1.
#pragma once
#include "feature.h"
#include "game/nobility/commands.h"

class NobilityCC : public BaseProtocol {
  SINGLETON(NobilityCC)
  void SendGetOrBuy(NobilityCmd::Kind kind, int tier) { SendProto(NobilityCmd::kGetOrBuy, kind, tier); }

  // --- the tiers ---
  static Value GetDataList() { return Cfg("NobilityCfg"); }
  static Value GetCfg(int level) { return GetDataList()[level]; }
  static int GetMaxLevel() { return int(GetDataList().Count()); }
  static std::string GetBaronName(int level) { return GetCfg(level)["TitleName"].Str(); }
  static int64_t GetPrice(int level) { return GetCfg(level)["buyConsume"][1]["count"].Int(); }
  static bool isEnough(int level) { return RoleData::Instance->GetDiamond() >= GetPrice(level); }

  // --- the role's tier ---
  int GetLevel() const { return lv_; }
  int GetLevelCheckTemp() const { return std::max(lv_, tempLv_); }
  bool IsTop() const { return lv_ >= GetMaxLevel(); }
  int GetCurrentSelect() const { return IsTop() ? lv_ : lv_ + 1; }  // the next tier, or the top one
  bool CanClaim(int tier) const { return tier <= lv_ && !list_[tier]; }
  bool CanBuy(int tier) const { return tier == lv_ + 1 && !IsTop() && isEnough(tier); }
  Value GetCurrentCfg() const { return GetCfg(lv_); }
  int GetCurrRight(int kind) const;
  bool CanActivAutoRecycle() const { return lv_ >= 2; }
  bool CanShowQuest() const;
  Value GetQuestCfg() const;

 private:
  void RegisterAllProtocols() override;
  void OnResult(int kind, int tier);
  void OnInfo(const List<int>& claimed);
  void OnTrial(int64_t seconds);
  void OnChange();

  int lv_ = 0, tempLv_ = 0;  // 0: none
  List<int> list_;           // whether the award of a tier was claimed
};
