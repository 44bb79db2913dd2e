// Slaying dragons: what is worn in the ten usual slots is forged anew with the drawings that dragons leave. Each slot has a level,
// which shows on the piece in it, and three groups of slots make suits. Slots count from 0, as messages do.
#pragma once
#include "feature.h"
#include "ui/equip/suit.h"
#include "ui/equip/upgrade_line.h"

class KillDragonCC : public BaseProtocol {
  SINGLETON(KillDragonCC)
  static constexpr int kSlots = 10;
  void Init() override;

  void SendMix(int slot, int level) { SendProto(4, Char(slot), Char(level)); }

  int GetFlag(int slot) const { return list[slot + 1]; }
  int GetWornLevel(int slot) const;             // that the piece in it shows
  int GetMinLevelCount(int level) const;        // slots that have reached it
  static Value GetMixCfg(int slot, int level);  // {props, consume}; nothing above the top
  static std::optional<Suit> GetSuit(int slot, bool of_other = false);  // that the slot belongs to
  static std::vector<Suit> GetSuits();
  static int GetDragonIcon(int item_id, int level);

  Own<UpgradeLine> ups;

 protected:
  void RegisterAllProtocols() override;

 private:
  static Suit MakeSuit(const Value& cfg, bool of_other);
  Upgrade GetUpgrade(int slot) const;
  static bool IsGood(const ItemPtr& worn);
  void Set(int slot, int level);

  List<int> list;
};
