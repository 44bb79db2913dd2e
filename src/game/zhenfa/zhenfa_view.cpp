// The window of formations: a page for each to fill its places, and one to raise what stands there.
#include "game/zhenfa/zhenfa_cc.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/piece_page.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/widget/role_display.h"

class ZhenFaCtrl : public BaseController {
  SINGLETON(ZhenFaCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<ZhenFaCC>();
  }

 private:
  Own<ZhenFaCC> cc;
};

// Both pages have the four formations as tabs.
VIEW("ZhenFa", BigWindow);
VIEW("ZhenFa#Common", LineTabs);
VIEW("ZhenFa#Mix", LineTabs);

class ZFBasePage : public PiecePage {
 public:
  ZFBasePage() : PiecePage(ZhenFaCC::Instance) {}

 private:
  void InitSkin() override { config_tab = {{"zhenfa_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    PiecePage::LoadCallBack(index, loaded_times);
    role = New<RoleDisplay>(this, "phDisplay");
  }
  void FlushPanel() override {
    PiecePage::FlushPanel();
    RoleLook look = RoleLook::Mine();
    look.circle = view_def->index;
    role->Show(look);
  }

  Own<RoleDisplay> role;
};
VIEW("ZhenFa#Common#*", ZFBasePage);
VIEW("ZhenFa#Mix#*", CompoundSubPage);

VIEW("ZhenFaChoose", ChooseEquipView);
VIEW("ZhenFaSkill", CommonSuitView);
VIEW("ZhenFaResolve", ResolveGridView);
