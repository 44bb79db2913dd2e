#include "game/sky_dungeon/sky_dungeon_cc.h"

#include "ui/handlers.h"
#include "ui/window/result_view.h"

void SkyDungeonCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Misc2;
  RegisterProtocol(95, [this](MsgReader& in) {
    currLv = in.UShort();
    DispatchEvent(EventInfo);
  });
  RegisterProtocol(96, [this](MsgReader& in) {
    helpLv = in.UShort();
    Fire(SkyDungeon::EventHelp);
  });
  RegisterProtocol(106, ON(OnResult));
}

void SkyDungeonCC::OnResult(MsgReader& in) {
  constexpr int kLost = 2;
  const int code = in.UChar();
  if (code == kLost) CommonFailView1::Show({.ways = Cfg("CLIENT_GAME_GLOBAL_CFG")["fail_view_ways"][2]});
  DispatchEvent(EventResult, code);
}

void SkyDungeonCC::SendChallenge() {
  ClearHelp();
  SendBaseProto(88);
}

void SkyDungeonCC::SendHelp(int64_t role_id) {
  if (role_id != RoleData::Instance->GetRoleID()) SendProto(89, UInt(role_id));
}

void SkyDungeonCC::GoHelp(int64_t role_id) {
  ShowCommon(alert, L("SkyDungeon.Tip13"), [this, role_id] { SendHelp(role_id); });
}

PROVIDE(SkyDungeon::GoHelp, SkyDungeonCC::GoHelp);
PROVIDE(SkyDungeon::currLv, SkyDungeonCC::currLv);
PROVIDE(SkyDungeon::HasNext, SkyDungeonCC::HasNext);
PROVIDE(SkyDungeon::SendChallenge, SkyDungeonCC::SendChallenge);

class SkyDungeonCtrl : public HandlersCtrl<SkyDungeonCtrl, SkyDungeonCC> {
  SINGLETON(SkyDungeonCtrl)
};
