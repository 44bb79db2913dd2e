// The PK mode. The valid one is the attribute ACTOR_PK_MODE, which the server changes when it grants the request.
#include "game/pk/api.h"
#include "game/pk/commands.h"
#include "ui/buy/buy_limit.h"
#include "ui/handlers.h"

class PKCC : public BaseProtocol {
  SINGLETON(PKCC)
  void SendMode(int mode) { SendProto(PKCmd::kSetMode, mode); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(PKCmd::kMode, [](int) {});
  }
};

class PkCtrl : public HandlersCtrl<PkCtrl, PKCC> {
  SINGLETON(PkCtrl)
};
MODULE(PkCtrl);

// Limits the purchase of potions to as many as the role's PK value needs.
static Value GetRedItem() { return Cfg("PkConfig")["redItem"][1]; }
static const BuyLimit potions{
    {.is_for = [](int item_id) { return GetRedItem()["nItemId"] == item_id; },
     .most =
         [] {
           const int64_t each = std::max<int64_t>(GetRedItem()["nValue"].Int(), 1);
           return (RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_PK_VALUE) + each - 1) / each;
         }}};

PROVIDE(Pk::SendMode, PKCC::SendMode);
