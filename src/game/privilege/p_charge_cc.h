// Which amounts of diamonds the player has bought before: the first time brings more.
#pragma once
#include "core/list.h"
#include "feature.h"
#include "game/privilege/api.h"

class PChargeCC : public BaseProtocol {
  SINGLETON(PChargeCC)
  static Value GetCfg();
  bool HasCharge(int index) const { return list[index]; }

 private:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::Misc;
    RegisterProtocol(203, [this](MsgReader& in) {
      const int count = in.UChar();
      for (int index = 1; index <= count; ++index) list.Set(index, in.UChar());
      DispatchEvent(PCharge::EventPCharge);
    });
  }

  List<int> list;
};
