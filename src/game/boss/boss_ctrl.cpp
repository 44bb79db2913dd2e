// Bosses: what all kinds of them share. The kinds are in the folders below.
#include "game/boss/api.h"
#include "game/boss/handlers.h"
#include "game/boss/remind_view.h"
#include "ui/boss/boss_field.h"

// The player's flags, which the server keeps for all kinds.
class BossCC : public BaseProtocol {
  SINGLETON(BossCC)
  void SendSetRemind(int kind, int boss, int layer, bool on) {
    SendProto(62, UChar(kind), UChar(boss), UChar(layer), UChar(on));
  }

 protected:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::Misc2;
    RegisterProtocol(67, ON(OnFlags));
  }

 private:
  void OnFlags(MsgReader& in) {
    const int kind = in.UChar(), layer = in.UChar();
    const bool has_all_layers = kind == Boss::Circle || kind == Boss::Beauty || kind == Boss::ShengYu;
    if (BossField* field = BossField::OfKind(kind)) field->ReadFlags(in, has_all_layers ? 0 : layer);
  }
};
PROVIDE(Boss::SendSetRemind, BossCC::SendSetRemind);

class BossCtrl : public BaseController {
  SINGLETON(BossCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<BossCC>();
    for (const auto& make : BossHandler::All()) handlers.push_back(make());
  }

  void ShowRemindView(const Boss::Comes& boss) { UiInstanceMgr::Instance->Get<BossRemindView>().Show(boss); }

 private:
  Own<BossCC> cc;
  std::vector<Own<Object>> handlers;
};
PROVIDE(Boss::ShowRemindView, BossCtrl::ShowRemindView);
