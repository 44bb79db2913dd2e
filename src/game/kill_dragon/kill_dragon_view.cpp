// The window of dragon slaying, which has a page for the rebirth of such pieces, too.
#include "game/kill_dragon/kill_dragon_cc.h"
#include "ui/equip/mix_page.h"
#include "ui/handlers.h"

class KillDragonCtrl : public HandlersCtrl<KillDragonCtrl, KillDragonCC> {
  SINGLETON(KillDragonCtrl)
};
MODULE(KillDragonCtrl);

VIEW("KillDragon", BigWindow);

VIEW("KillDragon#Mix", Mix1Page);
VIEW("KillDragonSuit", SlotSuitView);
