// Small commands of the server that belong to no feature.
#include "feature.h"
#include "game/dig/api.h"
#include "game/misc/api.h"
#include "net/messages/general_cmd.h"

class MiscCC : public BaseProtocol {
  SINGLETON(MiscCC)
  void RegisterAllProtocols() override { sys_id = ProtocolIDConst::General; }

  void SendFuhuo(REALIVE_TYPE kind) { SendProto(GeneralCmd::Revive, Char(kind)); }
  void SendQuicklyTransmit(int point) { SendProto(GeneralCmd::QuicklyTransmit, UShort(point)); }
  void SendSceneTransfer(int scene_id, int x, int y) {
    SendProto(GeneralCmd::SceneTransfer, UShort(scene_id), UShort(x), UShort(y));
  }
  void SendQuestTransfer(int quest) { SendProto(GeneralCmd::QuestTransfer, Int(quest)); }
};

class Misc2CC : public BaseProtocol {
  SINGLETON(Misc2CC)
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::General;
    RegisterProtocol(GeneralCmd::DigResult, [](MsgReader& in) { Dig::DoDigResult(in.UChar()); });
  }

  void SendDigBoss(int64_t corpse) { SendProto(GeneralCmd::DigBoss, LL(corpse)); }
  void SendSetRoleDir(int dir) { SendProto(GeneralCmd::SetRoleDir, UChar(dir)); }
};

PROVIDE(Misc::SendFuhuo, MiscCC::SendFuhuo);
PROVIDE(Misc::SendQuicklyTransmit, MiscCC::SendQuicklyTransmit);
PROVIDE(Misc::SendSceneTransfer, MiscCC::SendSceneTransfer);
PROVIDE(Misc::SendQuestTransfer, MiscCC::SendQuestTransfer);
PROVIDE(Misc2::SendDigBoss, Misc2CC::SendDigBoss);
PROVIDE(Misc2::SendSetRoleDir, Misc2CC::SendSetRoleDir);
