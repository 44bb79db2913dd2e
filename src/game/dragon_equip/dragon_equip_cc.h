// Rebirth: what was forged anew by slaying dragons can be reborn, as often as its slot has slain. Each time asks for a material,
// which superfluous drawings are melted into. Slots count from 0, as messages do.
#pragma once
#include "feature.h"
#include "ui/equip/suit.h"
#include "ui/equip/upgrade_line.h"

class DragonEquipCC : public BaseProtocol {
  SINGLETON(DragonEquipCC)
  static constexpr int kSlots = 10;
  void Init() override;

  void SendMix(int slot, int level) { SendProto(7, Char(slot), Char(level)); }

  int GetFlag(int slot) const { return list[slot + 1]; }
  int GetWornLevel(int slot) const;             // that the piece in it shows
  static Value GetMixCfg(int slot, int level);  // {props, consume}; nothing above the top
  static int GetLimit(int level);               // so many dragons must have been slain for it
  static std::string GetPrefix(int level);      // of the names of pieces
  static std::optional<Suit> GetSuit(int slot, bool of_other = false);  // that the slot belongs to
  static std::vector<Suit> GetSuits();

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
