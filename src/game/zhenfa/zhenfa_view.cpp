// The window of formations: a page for each to fill its places, and one to raise what stands there.
#include "game/zhenfa/zhenfa_cc.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/piece_page.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"

class ZhenFaCtrl : public BaseController {
  SINGLETON(ZhenFaCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<ZhenFaCC>();
    AddRequire("scripts/game/zhenfa/zhenfa_view", "ZhenFa");
    AddRequire("scripts/game/zhenfa/win/zhenfa_choose_view", "ZhenFaChoose");
    AddRequire("scripts/game/zhenfa/win/zhenfa_skill_view", "ZhenFaSkill");
    AddRequire("scripts/game/zhenfa/win/zhenfa_resolve_view", "ZhenFaResolve");
  }

 private:
  Own<ZhenFaCC> cc;
};

class ZhenFaView : public BigWindow {
  void InitTabbarData() override {
    InitPagesDef({{"scripts/game/zhenfa/page/zf_common_page", "ZhenFa#Common"},
                  {"scripts/game/zhenfa/page/zf_mix_page", "ZhenFa#Mix"}});
  }
};
VIEW("scripts/game/zhenfa/zhenfa_view", ZhenFaView);

class ZFCommonPage : public LineTabs {
 public:
  ZFCommonPage() : LineTabs("scripts/game/zhenfa/page/zf_base_page") {}
};
VIEW("scripts/game/zhenfa/page/zf_common_page", ZFCommonPage);
class ZFMixPage : public LineTabs {
 public:
  ZFMixPage() : LineTabs("scripts/game/zhenfa/page/zf_mix_base_page") {}
};
VIEW("scripts/game/zhenfa/page/zf_mix_page", ZFMixPage);

class ZFBasePage : public PiecePage {
 public:
  ZFBasePage() : PiecePage(ZhenFaCC::Instance) {}

 private:
  void InitSkin() override { config_tab = {{"zhenfa_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    PiecePage::LoadCallBack(index, loaded_times);
    circle = CreateModel("phDisplay", ResPath::GetFaZhenBigAnimPath);
    circle->Show(view_def->index);
  }

  Own<ModelAnimate> circle;
};
VIEW("scripts/game/zhenfa/page/zf_base_page", ZFBasePage);
VIEW("scripts/game/zhenfa/page/zf_mix_base_page", CompoundSubPage);

VIEW("scripts/game/zhenfa/win/zhenfa_choose_view", ChooseEquipView);
class ZhenFaSkillView : public CommonSuitView {
  int GetPosRowCount() const override { return 3; }
};
VIEW("scripts/game/zhenfa/win/zhenfa_skill_view", ZhenFaSkillView);
VIEW("scripts/game/zhenfa/win/zhenfa_resolve_view", ResolveGridView);
