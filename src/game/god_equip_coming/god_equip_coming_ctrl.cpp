// The god domain: its window, and all that there is in it. Each kind of its bosses has a folder below.
#include "game/god_equip_coming/api.h"
#include "game/god_equip_coming/cross/cross_cc.h"
#include "game/god_equip_coming/dominion/dominion_cc.h"
#include "game/god_equip_coming/god_equip_coming_cc.h"
#include "game/god_equip_coming/privilege/privilege_cc.h"
#include "game/god_equip_coming/rich_man/rich_man_cc.h"

class GodEquipComingCtrl : public BaseController {
  SINGLETON(GodEquipComingCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<GodEquipComingCC>();
    dominionCC = New<GodEquipDominionCC>();
    dominion2CC = New<GodEquipDominion2CC>();
    privilegeCC = New<GodEquipPrivilegeCC>();
    dominionCrossCC = New<GodEquipDominionCrossCC>();
    dominionCross2CC = New<GodEquipDominionCross2CC>();
    richMan2CC = New<RichMan2CC>();
    richManCC = New<RichManCC>();
  }
  void OpenDominion() { OpenViewByDef("GodEquipComing#Dominion"); }

 private:
  Own<GodEquipComingCC> cc;
  Own<GodEquipDominionCC> dominionCC;
  Own<GodEquipDominion2CC> dominion2CC;
  Own<GodEquipPrivilegeCC> privilegeCC;
  Own<GodEquipDominionCrossCC> dominionCrossCC;
  Own<GodEquipDominionCross2CC> dominionCross2CC;
  Own<RichMan2CC> richMan2CC;
  Own<RichManCC> richManCC;
};
PROVIDE(GodEquipComing::OpenDominion, GodEquipComingCtrl::OpenDominion);

class GodEquipComingView : public BigWindow {
  void InitTabbarData() override {
    condType = 2;  // a press says when they open
    InitPagesDef();
  }
};
VIEW("GodEquipComing", GodEquipComingView);

class GodEquipComing2View : public BigWindow {};
VIEW("GodEquipComing2", GodEquipComing2View);
