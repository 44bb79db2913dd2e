// The time for which the role was offline.
#include "feature.h"
#include "game/welfare/api.h"
#include "game/welfare/commands.h"
#include "ui/handlers.h"

// Stores the seconds away from kAway before it fires EXPLORE_DATA, so a listener that reads the
// offlineTime port in its handler gets the new value.
class ExploreCC : public BaseProtocol {
  SINGLETON(ExploreCC)
  int64_t offlineTime = 0;

 protected:
  void RegisterAllProtocols() override {
    RegisterProtocol(WelfareCmd::kAway, [this](int64_t seconds) {
      offlineTime = seconds;
      Fire(Explore::EXPLORE_DATA);
    });
  }
};
static const HandlerOf<class WelfareCtrl, ExploreCC> explore_handler;
PROVIDE(Explore::offlineTime, ExploreCC::offlineTime);
