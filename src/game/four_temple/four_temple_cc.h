// Temples of the four beasts, with a boss each. The role may enter if it wears enough pieces of that beast's line (zz_equip).
#pragma once
#include "game/four_temple/commands.h"
#include "ui/boss/boss_field.h"

class FourTempleCC : public BaseProtocol {
  SINGLETON(FourTempleCC)
  void Init() override;
  enum Type { QL = 1, BH, ZQ, XW };

  void Enter(int temple) { field_->Enter(temple, 1); }  // or tells the player why not

  static Value GetCfgByType(int temple) { return Cfg("FourImagesTempleConfig")[temple]; }
  static bool IsOpen(int temple);    // to the role's level and rebirths
  static bool CanEnter(int temple);  // the role wears enough
  static std::string GetCond(int temple);

 private:
  void RegisterAllProtocols() override;
  Own<BossField> field_;
};
