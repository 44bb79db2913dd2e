/*
 * Keeps the role's progress and the state of its current fight as the server reports them, and
 * sends challenges and help. Views read this state after the events fired here.
 */
#include "game/sky_dungeon/sky_dungeon_cc.h"

#include "game/activity/api.h"
#include "game/sky_dungeon/commands.h"
#include "ui/handlers.h"
#include "ui/window/result_view.h"

void SkyDungeonCC::RegisterAllProtocols() {
  using namespace SkyDungeonCmd;
  RegisterProtocol(kLayer, [this](int layer) {
    currLv = layer;
    DispatchEvent(EventInfo);
  });
  RegisterProtocol(kHelping, [this](int layer) {
    helpLv_ = layer;
    // Helping starts a new fight, so a victory in the one before no longer counts.
    has_won_ = false;
    Fire(SkyDungeon::EventHelp);
  });
  RegisterProtocol(kResult, [this](int result) {
    has_won_ = result == Won;
    if (result == Lost) CommonFailView1::Show({.ways = Cfg("CLIENT_GAME_GLOBAL_CFG")["fail_view_ways"][2]});
    DispatchEvent(EventResult, result);
  });
}

void SkyDungeonCC::SendChallenge() {
  Activity::GoElsewhere([this] {
    // Otherwise the layer of a role helped earlier would still be taken for the current one.
    ClearFight();
    SendProto(SkyDungeonCmd::kFight);
  });
}

void SkyDungeonCC::SendHelp(int64_t role_id) {
  // A role can't help itself, so its own call for help is ignored.
  if (role_id != RoleData::Instance->GetRoleID()) SendProto(SkyDungeonCmd::kHelp, role_id);
}

void SkyDungeonCC::GoHelp(int64_t role_id) {
  ShowCommon(alert_, L("SkyDungeon.Tip13"), [this, role_id] { SendHelp(role_id); });
}

PROVIDE(SkyDungeon::GoHelp, SkyDungeonCC::GoHelp);
PROVIDE(SkyDungeon::currLv, SkyDungeonCC::currLv);
PROVIDE(SkyDungeon::HasNext, SkyDungeonCC::HasNext);
PROVIDE(SkyDungeon::SendChallenge, SkyDungeonCC::SendChallenge);

class SkyDungeonCtrl : public HandlersCtrl<SkyDungeonCtrl, SkyDungeonCC> {
  SINGLETON(SkyDungeonCtrl)
};
MODULE(SkyDungeonCtrl);
