// Temples of the four beasts, with a boss each. The role may enter if it wears enough of the supreme equipment of that beast.
#pragma once
#include "game/four_temple/commands.h"
#include "ui/boss/boss_field.h"

class FourTempleCC : public BaseProtocol {
  SINGLETON(FourTempleCC)
  void Init() override;
  enum Type { QL = 1, BH, ZQ, XW };

  void SendEnter(int temple) {
    field_->Expect(temple);
    SendProto(FourTempleCmd::kEnter, temple);
  }

  static Value GetCfgByType(int temple) { return Cfg("FourImagesTempleConfig")[temple]; }
  static bool IsOpen(int temple);  // the role wears enough
  static bool CanEnter(int temple);
  static std::string GetCond(int temple);

 private:
  void RegisterAllProtocols() override;
  Own<BossField> field_;
};
