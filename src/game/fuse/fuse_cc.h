// Two ways to better the pieces that are worn in the ten usual slots. Fusing takes copies of a piece and adds to its attributes;
// enchanting feeds it any other equipment and gives it stars. Both stay with the piece.
#pragma once
#include "feature.h"
#include "game/fuse/commands.h"
#include "ui/equip/upgrade_line.h"

class FuseCC : public BaseProtocol {
  SINGLETON(FuseCC)
  static constexpr int kSlots = 10;  // as messages count them, from 0
  static inline const Event<void(int slot)> EventResult{"FuseCC.EventResult"};
  void Init() override;

  void SendFuse(int slot, const std::vector<ItemPtr>& items) {
    SendProto(FuseCmd::kFuse, slot, ListSeries(items));
  }
  void SendEat(int slot, const std::vector<ItemPtr>& items) {
    SendProto(FuseCmd::kDevour, slot, ListSeries(items));
  }
  void SendUp(int slot) { SendProto(FuseCmd::kRaiseStar, slot); }

  // --- fusing ---
  static Value GetCfg(int item_id, int level = 1);                             // nil above the top
  static Value GetFuseAttr() { return Cfg("EquipFusionCfg")["starAddEate"]; }  // by level: percent more

  // --- enchanting ---
  static int GetEnchantmentMaxLv();
  static Value GetEnchantmentAttribute(const ItemPtr& item);  // {props, defenseDrop} of its stars
  static ItemPtr GetLowest(int slot);                         // of the pieces that can be enchanted there
  static bool CanBeEnchanted(int slot, const ItemPtr& worn);
  static bool CanStarUp(const ItemPtr& worn);
  int GetEnchantmentRedIndex() const;  // the first slot that can have a star now, from 1; -1: none

  static bool IsRaised(const ItemPtr& item);  // fused or enchanted; the player is asked before its use
  int64_t GetScore(const ItemPtr& item);      // added by fusing and enchanting
  static bool IsMaterial(const ItemPtr& item);

  Own<UpgradeLine> ups;

 private:
  void RegisterAllProtocols() override;
  Upgrade GetUpgrade(int slot) const;
  void Fuse(const Upgrade& up);
  std::map<int, int64_t> star_scores_;  // by stars; a cache, as the bag compares all its pieces
  Own<Alert> alert_;
};
