// The window of flying swords: a page for each sword, and one to make and raise its pieces.
#include "game/sword/sword_cc.h"
#include "game/sword/sword_quench_cc.h"
#include "game/sword/sword_zhen_cc.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/piece_page.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/role_display.h"

// SwordQuenchCC::Init asks SwordCC for the number of its lines, so SwordCC must be there by then.
class SwordCtrl : public HandlersCtrl<SwordCtrl, SwordCC, SwordZhenCC, SwordQuenchCC> {
  SINGLETON(SwordCtrl)
};
MODULE(SwordCtrl);

class SwordView : public BigWindow {
  void Open(std::optional<int> index) override {
    // Chosen at each opening, as the role may have changed servers since the last one, and set
    // before the base class opens the window.
    condType = IS_ON_CROSSSERVER ? 1 : 2;
    BigWindow::Open(index);
    UpdateTabbarVisible();
  }
};
VIEW("Sword", SwordView);

// A press on the tab of an inactive sword activates it. Until then the tab isn't selected, so that it can be pressed.
class SwordCommonPage : public SubTabsAtRedDot {
  void OnLoaded(int index) override {
    SubTabsAtRedDot::OnLoaded(index);
    // marks_[0] belongs to sword 1, and so on. Nodes left from an earlier load would shift the
    // marks to other tabs.
    marks_.clear();
    for (int sword = 1; sword <= tabbar->GetCount(); ++sword)
      marks_.push_back(tabbar->GetToggle(sword).Add(XUI::CreateImageView(16, 20, ""), 9));
    tabbar->SetClickItemValidFunc([](int sword) {
      // Elsewhere the press on an inactive sword must get through, since OnTabChange activates the
      // sword by it.
      const bool may = !IS_ON_CROSSSERVER || SwordCC::Instance->GetIsActive(sword);
      if (!may) FloatingTopRightText(L("Common.OnCrossServerTip"));
      return may;
    });
    Bind(EquipLine::WORN_CHANGE, ON(ShowMarks));
    // The event tells only of later changes, so the first state is drawn here.
    ShowMarks();
  }
  // A lock and a glow on inactive swords, a tick on the displayed one.
  void ShowMarks() {
    for (int sword = 1; sword <= int(marks_.size()); ++sword) {
      const bool active = SwordCC::Instance->GetIsActive(sword);
      // One image serves for both marks: the lock if the sword is inactive, otherwise the tick. An
      // active sword that isn't displayed has neither, so the image is hidden.
      marks_[size_t(sword) - 1]
          .SetImage(ResPath::GetCommon1(active ? "ty_xuank1_3" : "ty_djk_suo"))
          .SetVisible(!active || SwordCC::Instance->GetAppear() == sword);
      tabbar->GetToggle(sword).AddRemindEffect(!active && !IS_ON_CROSSSERVER);
      // Only the tab of the open page is touched. Once its sword is active, the tab is selected
      // like an ordinary one.
      if (tabbar_group[size_t(sword) - 1]->open)
        active ? void(tabbar->ChangeToIndex(sword)) : tabbar->ClearSelect();
    }
  }
  int CheckPageOpen() override {
    const int open = SubTabsAtRedDot::CheckPageOpen();
    // The marks depend on which page is open, so they are drawn after the base class has settled
    // that.
    ShowMarks();
    return open;
  }
  int GetDefaultSelect() override {
    // A sword with a reminder goes first, then the first active one, then sword 1. With no
    // reminder and swords 3 and 5 active, it is 3.
    int sword = GetFirstRemind();
    for (int each = 1; !sword && each <= int(tabbar_group.size()); ++each)
      if (SwordCC::Instance->GetIsActive(each)) sword = each;
    return std::max(sword, 1);
  }
  void OnTabChange(int index) override {
    // Read before the base class opens the new page, after which some page would be open in any
    // case. If none is open yet, the window is just being opened, and that must not activate a
    // sword.
    const bool is_press = std::ranges::any_of(tabbar_group, [](ViewDef* def) { return def->open; });
    SubTabsAtRedDot::OnTabChange(index);
    if (is_press && !SwordCC::Instance->GetIsActive(index)) SwordCC::Instance->Activate(index);
    ShowMarks();
  }

  std::vector<Node> marks_;
};
VIEW("Sword#Common", SwordCommonPage);
VIEW("Sword#Mix", SubTabsAtRedDot);
VIEW("Sword#Mix#*", CompoundSubPage);

class SwordCommonBasePage : public PiecePage {
 public:
  SwordCommonBasePage() : PiecePage(SwordCC::Instance) {}

 private:
  void InitSkin() override { config_tab = {{"sword_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    PiecePage::LoadCallBack(index, loaded_times);
    model_ = CreateModel("phDisplay", ResPath::GetHorseUiAnimPath);
    constexpr float kSmall = 0.85f;  // so that it hangs above the pieces
    model_->GetAnimNode()->setScale(kSmall);
    // Each page belongs to one sword, whose number is the index of the view, so the model is set
    // once and not at each flush.
    model_->Show(int(cc_->GetCfg(view_def->index)["appearId"].Int()));
    role_ = New<RoleDisplay>(this, "phRole", RoleDisplay::Parts{RoleDisplay::Body, RoleDisplay::Weapon});
    // The base class deals with the pieces. The level of the sword itself is raised through this
    // panel, whose line is found by the keys of the view.
    ups_ = New<UpgradePanel>(this, UpgradeLine::OfView(view_def->GetKeys()));
  }
  void FlushPanel() override {
    PiecePage::FlushPanel();
    ups_->Flush();
    N("richWay").SetVisible(!IS_ON_CROSSSERVER);
    const int sword = view_def->index;
    const bool active = cc_->GetIsActive(sword);
    N("labLevel").SetText(active ? L("Sword.Level", {cc_->GetLv(sword)}) : "");
    N("grpPos").SetVisible(active);
    N("grpShow").SetVisible(active);
    for (int pos = 1; pos <= SwordCmd::kPlaces; ++pos)
      equip->GetCell(line, pos)->N("labName").SetColor(
          cc_->IsOpen(sword, pos) ? COLOR3B::WHITE_1 : GlobalFunc::GetColor3B(cc_->CanUnlock(sword, pos)));
    Node(model_->GetAnimNode()).SetGrey(!HasSkill());
    role_->Show(RoleLook::Mine());
    // Below the first stage that has a skill, that first skill is shown as a preview: at stage 1
    // with a skill from stage 2, it is the one of stage 2. HasSkill then turns its text, its icon
    // and the model grey.
    const SuitRow::Skill skill =
        cc_->GetSkill(sword, std::max(cc_->GetSuitStage(sword), cc_->GetSkillStart(sword)));
    N("labSkill").SetText(skill.name).SetColor(HasSkill() ? COLOR3B::ORANGE1 : COLOR3B::GRAY);
    N("richSkill").ParseRichText(skill.desc, 18, HasSkill() ? COLOR3B::TU1 : COLOR3B::GRAY);
    N("imgSkill").SetImage(skill.icon).SetGrey(!HasSkill());
  }

  SwordCC* cc_ = SwordCC::Instance;
  Own<ModelAnimate> model_;
  Own<RoleDisplay> role_;
  Own<UpgradePanel> ups_;
};
VIEW("Sword#Common#*", SwordCommonBasePage);

// --- the small windows ---

VIEW("SwordChoose", ChooseEquipView);
class SwordResolveView : public ResolveGridView {
  Value GetMaterials() const override { return Cfg("FeiJianCfg")["mixItem"]; }
};
VIEW("SwordResolve", SwordResolveView);

// A sword that the role has just got.
class SwordActiveView : public DetailView {
  void InitSkin() override { config_tab = {{"sword_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override { model_ = CreateModel("phDisplay", ResPath::GetHorseUiAnimPath); }
  void ShowIndexCallBack(int) override {}
  void OnFlush(const Value& t, int) override {
    const Value cfg = SwordCC::Instance->GetCfg(int(t["active"]["slot"].Int()));
    // For a number without a config the window keeps what it showed.
    if (!cfg) return;
    N("richName").ParseRichText(L("Sword.Active", {cfg["name"]}), 24);
    model_->Show(int(cfg["appearId"].Int()));
  }

  Own<ModelAnimate> model_;
};
VIEW("SwordActive", SwordActiveView);
