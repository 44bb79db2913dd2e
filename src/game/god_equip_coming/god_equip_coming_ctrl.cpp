// The god domain: its window, and all that there is in it. Each kind of its bosses has a folder below.
#include "game/god_equip_coming/api.h"
#include "game/god_equip_coming/cross/cross_cc.h"
#include "game/god_equip_coming/dominion/dominion_cc.h"
#include "game/god_equip_coming/god_equip_coming_cc.h"
#include "game/god_equip_coming/privilege/privilege_cc.h"
#include "game/god_equip_coming/rich_man/rich_man_cc.h"
#include "ui/handlers.h"

class GodEquipComingCtrl
    : public HandlersCtrl<GodEquipComingCtrl, GodEquipComingCC, GodEquipDominionCC, GodEquipDominion2CC,
                          GodEquipPrivilegeCC, GodEquipDominionCrossCC, GodEquipDominionCross2CC, RichManCC> {
  SINGLETON(GodEquipComingCtrl)
};
MODULE(GodEquipComingCtrl);

class GodEquipComingView : public BigWindow {
  void InitTabbarData() override {
    condType = 2;  // a press says when they open
    InitPagesDef();
  }
};
VIEW("GodEquipComing", GodEquipComingView);

VIEW("GodEquipComing2", BigWindow);
