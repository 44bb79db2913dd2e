// The window of formations: a page for each to fill its places, and one to raise what stands there.
#include "engine/widgets/check_box.h"
#include "game/zhenfa/zhenfa_cc.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/equip_view.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"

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
VIEW("ZhenFa#Common", SubTabView);
VIEW("ZhenFa#Mix", SubTabView);

class ZFBasePage : public LinePage {
  void InitSkin() override { config_tab = {{"zhenfa_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    LinePage::LoadCallBack(index, loaded_times);
    rows = CreateListView("phAttr", "phAttrCell", ClassOf<SuitCell>());
    circle = CreateModel("phDisplay", ResPath::GetFaZhenBigAnimPath);
    Click("checkShow", ON(OnCheck));
    Click("btnResolve", [] { OpenViewByDef("ZhenFaResolve"); });
  }
  void FlushPanel() override {
    LinePage::FlushPanel();
    const int f = view_def->index, stage = cc->GetSuitStage(f),
              start = int(ZhenFaCC::GetCfg(f)["skillStart"].Int());
    N("labTitle").SetText(ZhenFaCC::GetCfg(f)["name"]);
    N("labRequire")
        .SetText(stage >= start ? "Lv." + std::to_string(stage - start + 1) : L("ZhenFa.Tip6", {start}))
        .SetColor(GlobalFunc::GetColor3B(stage >= start));
    if (auto* box = N("checkShow").As<XCheckBox>()) box->setSelected(cc->GetAppear() == f);
    circle->Show(f);
    std::vector<Value> list;
    for (SuitRow& row : cc->GetSuit(f).GetShown()) {
      row.skill = {};
      list.push_back(SuitCell::Row(std::move(row), 2));
    }
    rows->SetDataList(list);
  }
  void OnCheck() {
    const int f = view_def->index, stage = cc->GetSuitStage(f);
    if (cc->GetAppear() == f) return cc->SendAppear(0);
    if (stage < ZhenFaCC::GetCfg(f)["skillStart"].Int()) {
      ErrorRemind(L("ZhenFa.Tip2"));
      return FlushPanel();
    }
    cc->SendAppear(f);
  }

  ZhenFaCC* cc = ZhenFaCC::Instance;
  Own<ListView> rows;
  Own<ModelAnimate> circle;
};
VIEW("ZhenFa#Common#*", ZFBasePage);

class ZFMixBasePage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"zhenfa_ui_cfg", 2}}; }
};
VIEW("ZhenFa#Mix#*", ZFMixBasePage);

VIEW("ZhenFaChoose", ChooseEquipView);
class ZhenFaSkillView : public CommonSuitView {
  int GetPosRowCount() const override { return 3; }
};
VIEW("ZhenFaSkill", ZhenFaSkillView);
VIEW("ZhenFaResolve", ResolveGridView);
