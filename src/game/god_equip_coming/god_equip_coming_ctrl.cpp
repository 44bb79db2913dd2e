// The window of the god domain. Each kind of its bosses has a subfolder.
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
    condType = 2;  // closed tabs stay visible, and a press tells their condition
    InitPagesDef();
  }
};
VIEW("GodEquipComing", GodEquipComingView);

VIEW("GodEquipComing2", BigWindow);
