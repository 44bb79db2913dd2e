// What was handed down to the role: ten slots, from 1, beside those of what it wears. Nothing is put into them; they only have
// levels, which rise for a material.
#pragma once
#include "feature.h"
#include "net/messages/system_7.h"
#include "ui/equip/upgrade_line.h"

class ChuanShi : public BaseData {
  SINGLETON(ChuanShi)
  static constexpr int kSlots = 10;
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
