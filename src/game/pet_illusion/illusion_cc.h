// Other looks of the battle pet and of wings: an item teaches one, and then the player can put it on.
#pragma once
#include "feature.h"
#include "game/pet_illusion/types.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class IllusionCC : public BaseProtocol {
  SINGLETON(IllusionCC)
  void Init() override;

  static Value GetCfg(int line, int look) { return LookState::GetCfg(line)[look]; }
  bool IsUsed(int line, int look) const;
  void Use(int line, int look);  // puts the look on, or off if it is in use
  double GetXinMoAddRate(int slot) const { return state_.GetDemonRate(slot); }

 private:
  void RegisterAllProtocols() override;
  Upgrade GetNext(int line, int look) const;

  LookState state_;
  Own<UpgradeLine> ups_[LookState::kLines + 1];
  Own<EquipLine> wings_;  // for the wardrobe, which shows them
};
