// The window of dragon slaying, which has a page for the rebirth of such pieces, too.
#include "game/kill_dragon/kill_dragon_cc.h"
#include "ui/equip/mix_page.h"

class KillDragonCtrl : public BaseController {
  SINGLETON(KillDragonCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<KillDragonCC>();
    AddRequire("scripts/game/kill_dragon/kill_dragon_view", "KillDragon");
    AddRequire("scripts/game/kill_dragon/kill_dragon_suit_view", "KillDragonSuit");
  }

 private:
  Own<KillDragonCC> cc;
};

class KillDragonView : public BigWindow {
  void InitTabbarData() override {
    InitPagesDef(
        {{"scripts/game/kill_dragon/kill_dragon_mix_page", "KillDragon#Mix"},
         {"scripts/game/dragon_equip/dragon_equip_mix_page", "KillDragon#Reborn"},
         {"scripts/game/athletics_equip/page/athletics_equip_mix_page", "KillDragon#AthleticsEquip"}});
  }
};
VIEW("scripts/game/kill_dragon/kill_dragon_view", KillDragonView);

VIEW("scripts/game/kill_dragon/kill_dragon_mix_page", Mix1Page);
VIEW("scripts/game/kill_dragon/kill_dragon_suit_view", SlotSuitView);
