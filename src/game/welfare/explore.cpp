// How long the role was away.
#include "feature.h"
#include "game/welfare/api.h"
#include "ui/handlers.h"

class ExploreCC : public BaseProtocol {
  SINGLETON(ExploreCC)
  int64_t offlineTime = 0;

 protected:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::Misc;
    RegisterProtocol(6, [this](MsgReader& in) {
      offlineTime = in.UInt();
      Fire(Explore::EXPLORE_DATA);
    });
  }
};
static const HandlerOf<class WelfareCtrl, ExploreCC> explore_handler;
PROVIDE(Explore::offlineTime, ExploreCC::offlineTime);
