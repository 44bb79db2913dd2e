// Whom the player attacks. The mode that counts is an attribute of the role, ACTOR_PK_MODE: the server changes it
// when it agrees.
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

// Potions that lower the battle value: as many as it takes.
static Value GetRedItem() { return Cfg("PkConfig")["redItem"][1]; }
static const BuyLimit potions{
    {.is_for = [](int item_id) { return GetRedItem()["nItemId"] == item_id; },
     .most =
         [] {
           const int64_t each = std::max<int64_t>(GetRedItem()["nValue"].Int(), 1);
           return (RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_PK_VALUE) + each - 1) / each;
         }}};

PROVIDE(Pk::SendMode, PKCC::SendMode);
