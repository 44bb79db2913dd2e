// A page for each line of holy equipment: its pieces, and what the whole set gives. Others are looked at in the same way.
#include "game/holy_equip/holy_equip_cc.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/suits_page.h"
#include "ui/handlers.h"

class HolyEquipCtrl : public HandlersCtrl<HolyEquipCtrl, HolyEquipCC> {
  SINGLETON(HolyEquipCtrl)
};

VIEW("Role#HoleEquip", SubTabView);
VIEW("Browse#Holy", SubTabView);

template <class Page>
class HolyPage : public WithSuits<Page> {
  void InitSkin() override { this->config_tab = {{"holy_equip_ui_cfg", 1}}; }
};
VIEW("Role#HoleEquip#*", HolyPage<RolePage>);
VIEW("Browse#Holy#*", HolyPage<BrowsePageOf<HolyEquipCC>>);

VIEW("HolyBirdChoose", ChooseEquipView);
