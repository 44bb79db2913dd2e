// Which packs of diamonds the player has bought, as the first purchase brings a bonus.
#pragma once
#include "core/list.h"
#include "core/set_first.h"
#include "feature.h"
#include "game/privilege/api.h"
#include "game/privilege/commands.h"

class PChargeCC : public BaseProtocol {
  SINGLETON(PChargeCC)
  static Value GetCfg();
  bool HasCharge(int index) const { return list_[index]; }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(PrivilegeCmd::kCharged, [this](const List<int>& charged) {
      SetFirst(list_, charged);
      DispatchEvent(PCharge::EventPCharge);
    });
  }

  List<int> list_;
};
