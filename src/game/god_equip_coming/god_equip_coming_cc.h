// The period of the god domain, which decides on the bosses.
#pragma once
#include "feature.h"
#include "game/god_equip_coming/commands.h"

class GodEquipComingCC : public BaseProtocol {
  SINGLETON(GodEquipComingCC)
  static inline const Event<> EventPeriod{"GodEquipComingCC.EventPeriod"};  // another one has begun
  int actId = 0;                                                            // of the period; 0: there is none
  double endTime = 0;                                                       // by the server's clock; 0: never

 protected:
  void RegisterAllProtocols() override {
    RegisterProtocol(GodDomainCmd::kPeriod, [this](int period, int64_t left) {
      actId = period;
      endTime = left ? double(left) + GetServerTime() : 0;
      Fire(EventPeriod);
      for (const char* remind : {"GodEquipComing", "DominionBoss", "GodEquipPrivilege"})
        DoRemindDelayTime(remind);
    });
  }
};
