#include "game/circle/zhuan_sheng_cc.h"

#include "core/config_manager.h"
#include "game/role/api.h"

void ZhuanShengCC::Init() {
  BaseProtocol::Init();
  ups = New<UpgradeLine>(UpgradeLine::Config{.next = [](int) { return std::vector{GetNext()}; },
                                             .send = [this](const Upgrade&, bool) { SendBaseProto(82); },
                                             .views = {"Role#ZhuanSheng"},
                                             .remind = "CanZhuansheng",
                                             .cond = "CondId17"});
  OnRoleAttr({OBJ_ATTR::ACTOR_CIRCLE, OBJ_ATTR::CREATURE_LEVEL}, [this] { ups->OnChange(); });
}

Value ZhuanShengCC::GetRoleZhuanshengCfg(int circle) {
  const int prof = RoleData::Instance->GetRoleBaseProf();
  return ConfigManager::Instance->GetServerConfig("vocation/circleAddProp/prop" +
                                                  std::to_string(prof))[circle];
}

Upgrade ZhuanShengCC::GetNext() {
  const int circle = RoleData::Instance->GetRoleCircle() + 1;
  const Value cfg = GetZhuanshengConsumeCfg(circle);
  Upgrade up{
      .slot = 1, .level = circle, .next_attrs = GetRoleZhuanshengCfg(circle), .price = cfg["consumes"]};
  up.attrs = circle > 1 ? GetRoleZhuanshengCfg(circle - 1) : CommonDataManagerApi::MulAtt(up.next_attrs, 0);
  if (RoleData::Instance->GetRoleLevel() < cfg["reqLevel"].Int())
    up.lack = L("Circle.TooLow", {cfg["reqLevel"]});
  return up;
}
