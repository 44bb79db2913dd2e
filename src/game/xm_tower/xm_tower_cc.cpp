/*
 * Holds the client's copy of the role's highest floor and time, and sends its requests to enter. A
 * message of the server replaces both and refreshes the open views; a new day refills the time
 * alone. The time left is `remindTime_` less `useTime_`, so whoever sets the first must also clear
 * the second.
 */
#include "game/xm_tower/xm_tower_cc.h"

#include "game/activity/api.h"
#include "game/xm_tower/commands.h"
#include "ui/handlers.h"

void XMTowerCC::Init() {
  BaseProtocol::Init();
  // Only on a new day: a login on the same day doesn't fire PASS_DAY.
  Bind(OtherEventType::PASS_DAY, [this] {
    remindTime_ = GetCfg()["outTime"].Num();
    useTime_ = 0;
  });
  const Value scenes = GetCfg()["sceneRang"];
  CommonCtrl::Instance->RegistViewDefByRang(int(scenes[1].Int()), int(scenes[2].Int()), "XMTowerOpt");
}

void XMTowerCC::RegisterAllProtocols() {
  RegisterProtocol(XMTowerCmd::kInfo, [this](int highest, int64_t left) {
    maxLayer = highest;
    remindTime_ = left;
    useTime_ = 0;
    FlushOpenByDef("TrainingRoom#XMTower");
    FlushOpenByDef("XMTowerOpt");
  });
}

// The last section whose first floor is reached wins. With sections that begin at floors 1, 4 and
// 7, a highest floor of 4 gives 2; a role without any floor gets 1.
int XMTowerCC::GetMaxLayerIndex() const {
  int index = 0, reached = 1;
  for (const Value& section : GetCfg()["bigLayer"])
    if (++index; section["towerRang"][1].Int() <= maxLayer) reached = index;
  return reached;
}

bool XMTowerCC::IsOwnScene(int scene_id) {
  const Value scenes = GetCfg()["sceneRang"];
  return scenes && scene_id >= scenes[1].Int() && scene_id <= scenes[2].Int();
}

// The range isn't checked here: a scene before the first one gives 0 or less.
int XMTowerCC::GetLayerByScene(int scene_id) { return scene_id - int(GetCfg()["sceneRang"][1].Int()) + 1; }

Value XMTowerCC::GetShowAwardsByLayer(int floor) {
  for (const Value& row : GetCfg()["layerDrops"])
    if (floor >= row["layerRang"][1].Int() && floor <= row["layerRang"][2].Int()) return row["showDrops"];
  return Value::NewTable();
}

void XMTowerCC::SendEnter(int floor) {
  if (GetRemindTime() <= 0) return ErrorRemind(L("XMTower.Tip14"));
  Activity::GoElsewhere([floor] {
    SendProto(XMTowerCmd::kEnter, floor);
    CloseViewByDef("TrainingRoom");
  });
}

class XMTowerCtrl : public HandlersCtrl<XMTowerCtrl, XMTowerCC> {
  SINGLETON(XMTowerCtrl)
};
MODULE(XMTowerCtrl);
