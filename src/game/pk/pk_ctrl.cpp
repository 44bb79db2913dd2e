// Whom the player attacks. The mode that counts is an attribute of the role, ACTOR_PK_MODE: the server changes it
// when it agrees.
#include "game/pk/api.h"

class PKCC : public BaseProtocol {
  SINGLETON(PKCC)
  void SendMode(int mode) { SendProto(3, UChar(mode)); }

 private:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::PK;
    RegisterProtocol(3, [](MsgReader& in) { in.UChar(); });  // the attribute says it too
  }
};

class PkCtrl : public BaseController {
  SINGLETON(PkCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<PKCC>();
  }
  Own<PKCC> cc;
};

PROVIDE(Pk::SendMode, PKCC::SendMode);
