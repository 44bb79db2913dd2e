// The window of dragon slaying, which has a page for the rebirth of such pieces, too.
#include "game/kill_dragon/kill_dragon_cc.h"
#include "ui/equip/mix_page.h"

class KillDragonCtrl : public BaseController {
  SINGLETON(KillDragonCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<KillDragonCC>();
  }

 private:
  Own<KillDragonCC> cc;
};

VIEW("KillDragon", BigWindow);

VIEW("KillDragon#Mix", Mix1Page);
VIEW("KillDragonSuit", SlotSuitView);
