// The period of the god domain, which decides what bosses there are.
#pragma once
#include "feature.h"

class GodEquipComingCC : public BaseProtocol {
  SINGLETON(GodEquipComingCC)
  static inline const Event<> EventPeriod{"GodEquipComingCC.EventPeriod"};  // another one has begun
  int actId = 0;                                                            // of the period; 0: there is none
  double endTime = 0;  // of the server, when it ends; 0: never

 protected:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::Misc;
    RegisterProtocol(183, [this](MsgReader& in) {
      actId = in.UChar();
      const uint32_t left = in.UInt();
      endTime = left ? left + GetServerTime() : 0;
      Fire(EventPeriod);
      for (const char* remind : {"GodEquipComing", "DominionBoss", "GodEquipPrivilege"})
        DoRemindDelayTime(remind);
    });
  }
};
