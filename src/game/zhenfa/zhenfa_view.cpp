// The window of formations: a page for each to wear its pieces, and one to upgrade them.
#include "game/zhenfa/zhenfa_cc.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/piece_page.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/role_display.h"
#include "ui/window/habits.h"

class ZhenFaCtrl : public HandlersCtrl<ZhenFaCtrl, ZhenFaCC> {
  SINGLETON(ZhenFaCtrl)
};
MODULE(ZhenFaCtrl);

// Both pages have the four formations as tabs.
VIEW("ZhenFa", StartsAtRedDot<BigWindow>);
VIEW("ZhenFa#Common", SubTabsAtRedDot);
VIEW("ZhenFa#Mix", SubTabsAtRedDot);

class ZFBasePage : public PiecePage {
 public:
  ZFBasePage() : PiecePage(ZhenFaCC::Instance) {}

 private:
  void InitSkin() override { config_tab = {{"zhenfa_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    PiecePage::LoadCallBack(index, loaded_times);
    using enum RoleDisplay::Part;
    circle_ = New<RoleDisplay>(this, "phDisplay", RoleDisplay::Parts{Circle});
    role_ = New<RoleDisplay>(this, "phDisplay", RoleDisplay::Parts{Wings, Body, Weapon});
  }
  void FlushPanel() override {
    PiecePage::FlushPanel();
    RoleLook look = RoleLook::Mine();
    look.circle = view_def->index;
    circle_->Show(look);
    circle_->GetView().SetGrey(!HasSkill());
    role_->Show(look);
  }
  size_t CountStages() const override { return 1; }  // the next one only beside a stage that is reached

  Own<RoleDisplay> circle_, role_;
};
VIEW("ZhenFa#Common#*", ZFBasePage);
VIEW("ZhenFa#Mix#*", CompoundSubPage);

VIEW("ZhenFaChoose", ChooseEquipView);
// The skill at the current stage and at the next one, or at the first stage that has it. The attributes of a stage are on the page.
class ZhenFaSkillView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value& param) const override {
    const std::string page = param["page"].Str("ZhenFa#Common#ZhuXian");
    const EquipLine* formation = EquipLine::OfView(page);
    const int start = ZhenFaCC::Instance->GetSkillStart(GetDefByStr(page)->index);
    std::vector<SuitRow> rows;
    for (SuitRow& row : formation->GetConfig().suits[0].GetShown(size_t(start)))
      if (row.skill && (rows.empty() || (rows.size() == 1 && rows[0].IsDone())))
        rows.push_back(std::move(row));
    return rows;
  }
};
VIEW("ZhenFaSkill", ZhenFaSkillView);
class ZhenFaResolveView : public ResolveGridView {
  Value GetMaterials() const override { return Cfg("ZhenFaCfg")["resolveItem"]; }
};
VIEW("ZhenFaResolve", ZhenFaResolveView);
