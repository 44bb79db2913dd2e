// The window of the god furnace: a page for each of its slots. Other pages are in the folders of their features.
#include "game/god_furnace/api.h"
#include "game/god_furnace/god_furnace_cc.h"
#include "game/role/api.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/rich_text/write_marks.h"
#include "ui/widget/common_action.h"
#include "ui/widget/fight_power_view.h"
#include "ui/window/habits.h"

class GodFurnaceCtrl : public HandlersCtrl<GodFurnaceCtrl, GodFurnaceCC> {
  SINGLETON(GodFurnaceCtrl)
};
MODULE(GodFurnaceCtrl);

VIEW("GodFurnace", StartsAtRedDot<BigWindow>);

// Serves all four pages. The index of the page doubles as the slot number, so the order of the
// pages has to follow the slots.
class GFBasePage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"god_furnace_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    const Placeholder& at = Ph("phPower");
    power_ = New<FightPowerView>(at.x, at.y, at.parent, 10, true);
    display_ = CreateModel("phDisplay", ResPath::GetGodFurnaceAnimPath);
    CommonAction::ShowJumpAction(display_->GetAnimNode(), 10);
    // Comes after power_ and display_ are created, because OnChoose uses both and may be called as
    // soon as the base class has loaded.
    CompoundSubPage::LoadCallBack(index, loaded_times);
    using enum OBJ_ATTR::Key;
    OnRoleAttr({ACTOR_GOLD, ACTOR_BIND_GOLD, CREATURE_LEVEL}, ON(FlushPanel));
    // The event reaches the page of each loaded slot, so only the open page of the raised slot
    // plays the effect.
    Bind(GodFurnace::EventUpgrade, [this](int slot) {
      const Placeholder& shown = Ph("phDisplay");
      if (slot == view_def->index && IsOpen())
        PlayEffectOnceNew(33, Point{shown.x, shown.y}, shown.parent.As());
    });
  }
  void OnChoose(const Upgrade& up) override {
    // An upgrade carries the level it leads to, so one less is the present level. An offer of
    // level 11 shows level 10, which still belongs to stage 1.
    const auto [stage, star] = GlobalFunc::GetStageStar(up.level - 1);
    N("richTitle").ParseRichText(up.name, 24, COLOR3B::TITLE);
    N("richStar").ParseRichText(Stars(star));
    display_->Show(int(GodFurnaceCC::GetCfg(view_def->index)["model"][stage].Int()));
    // An offer of level 1 means that the slot has no star yet. It shows the model of stage 1, but
    // in grey.
    Node(display_->GetAnimNode()).SetGrey(up.level == 1);
    power_->SetNumber(CommonDataManagerApi::GetAttrSetScore(up.attrs, RoleApi::GetRoleJob()));
  }

  Own<FightPowerView> power_;
  Own<ModelAnimate> display_;
};
VIEW("GodFurnace#Hallow", GFBasePage);
VIEW("GodFurnace#Sword", GFBasePage);
VIEW("GodFurnace#Book", GFBasePage);
VIEW("GodFurnace#Blood", GFBasePage);
