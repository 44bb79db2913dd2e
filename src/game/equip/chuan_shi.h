// Handed-down equipment: ten slots, from 1, which hold no items. They only have levels, which a material raises.
#pragma once
#include "feature.h"
#include "game/equip/types.h"
#include "net/messages/system_7.h"
#include "ui/equip/upgrade_line.h"

class ChuanShi : public BaseData {
  SINGLETON(ChuanShi)
  static constexpr int kSlots = kHandedDown;
  void Init() override;

  int GetLevel(int slot) const { return levels_[slot]; }
  void SetLevels(const SCChanShiInfo& info);
  void SetLevel(const SCChuanShiUpResult& result);

  static Value GetAttrs(int slot, int level);
  int64_t GetPower() const;  // of all slots

  Own<UpgradeLine> ups;

 private:
  Upgrade GetNext(int slot) const;
  List<int> levels_;
};
