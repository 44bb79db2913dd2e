// The window of activeness, with the lines of equipment that grow by it.
#include "feature.h"

class ActiveCtrl : public BaseController {
  SINGLETON(ActiveCtrl)
};

class ActiveView : public BigWindow {
  void InitTabbarData() override {
    InitPagesDef({{"scripts/game/active/page/active_page", "Active#GodWeapon"},
                  {"scripts/game/memory_equip/page/memory_equip_page", "Active#MemoryEquip"},
                  {"scripts/game/pray_equip/page/pray_equip_page", "Active#PrayEquip"},
                  {"scripts/game/glove_equip/page/glove_equip_page", "Active#GloveEquip"},
                  {"scripts/game/epic/page/epic_page", "Active#Epic"}});
  }
};
VIEW("Active", ActiveView);
