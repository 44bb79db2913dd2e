// Rebirth: a role of enough levels pays for the next circle, and may lose some of those levels. Circle and level are attributes
// of the role, so no message answers the request.
#pragma once
#include "feature.h"
#include "ui/equip/upgrade_line.h"

class ZhuanShengCC : public BaseProtocol {
  SINGLETON(ZhuanShengCC)
  void Init() override;

  // Nothing above the top.
  static Value GetRoleZhuanshengCfg(int circle);  // what the circle gives to the role's profession
  static Value GetZhuanshengConsumeCfg(int circle) { return Cfg("Circle")["CircleConsumes"][circle]; }

 protected:
  void RegisterAllProtocols() override { sys_id = ProtocolIDConst::Misc; }

 private:
  static Upgrade GetNext();
  Own<UpgradeLine> ups;
};
