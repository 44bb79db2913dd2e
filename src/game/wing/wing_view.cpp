// The window of wings: a page for the wings and their pieces, and two to make pieces. Another player's window has a page for his wings.
#include "game/role/api.h"
#include "game/wing/wing_cc.h"
#include "ui/api.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/twin_line_page.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/fight_power_view.h"
#include "ui/widget/role_display.h"

class WingCtrl : public HandlersCtrl<WingCtrl, WingCC> {
  SINGLETON(WingCtrl)
};
MODULE(WingCtrl);

VIEW("Wing", BigWindow);

// Wings, and one of their two lines of pieces.
class WingPage : public TwinLinePage {
 protected:
  WingPage() : TwinLinePage(WingCC::EquipCount) {}
  void LoadCallBack(int index, int loaded_times) override {
    TwinLinePage::LoadCallBack(index, loaded_times);
    // Made here so that both kinds of page can show a figure in their FlushPanel.
    wearer = New<RoleDisplay>(this, "phDisplay");
  }
  // Title and stars follow GetWingLevel, so a page for somebody else overrides that method and
  // keeps this code.
  void FlushPanel() override {
    TwinLinePage::FlushPanel();
    const int level = GetWingLevel();
    N("labTitle").SetText(WingCC::GetName(level));
    N("richStar").ParseRichText(Stars(GlobalFunc::GetStageStar(level).star));
  }
  virtual int GetWingLevel() const { return WingCC::GetLevel(); }

  Own<RoleDisplay> wearer;
};

// Shows the role's own wings and lets him look at other stages. The stage he has and the stage in
// view are kept apart, so a flush after a raise doesn't disturb his browsing unless the stage
// itself changed.
class WingNaturePage : public WingPage {
  void InitSkin() override { config_tab = {{"wing_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    WingPage::LoadCallBack(index, loaded_times);
    const Placeholder& at = Ph("phPower");
    power_ = New<FightPowerView>(at.x, at.y, at.parent, 10, true);
    // The upgrade line is found by the key of this view, so the key has to match the one WingCC
    // gives in its config.
    ups_ = New<UpgradePanel>(this, UpgradeLine::OfView(view_def->GetKeys()));
    Click("btnLeft", [this] { Browse(-1); });
    Click("btnRight", [this] { Browse(1); });
    for (const char* button : {"btnLeft", "btnRight"}) N(button).SetLocalZOrder(100);  // in front of wings
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("SwingLevelConfig")["desc"]); });
    Click("btnLong", [] { OpenViewByDef(kCasting); });
    Click("btnBreak", [] { OpenViewByDef("WingBreak"); });
    Click("btnPromote", [] { OpenViewByDef("WingPromote"); });
    // Reminds can change while the page is open without a flush of the whole panel.
    Bind(OtherEventType::REMIND_CAHANGE, ON(FlushReminds));
  }
  void ShowIndexCallBack(int index) override {
    // Forgets the stage so that the next flush finds a difference and shows the role's own.
    // Otherwise a page opened again could still show the stage browsed last.
    stage_ = 0;
    WingPage::ShowIndexCallBack(index);
    GameCondMgr& conds = *GameCondMgr::Instance;
    N("btnLong").SetVisible(conds.GetValue("CondId43"));
    for (const char* button : {"btnBreak", "btnPromote"}) N(button).SetVisible(conds.GetValue("CondId338"));
  }
  void FlushPanel() override {
    WingPage::FlushPanel();
    const int level = WingCC::GetLevel(), now = GlobalFunc::GetStageStar(level).stage;
    // Stores the new stage and compares the old one. Going from star 3 to 4 of stage 2 leaves a
    // view of stage 3 alone; reaching stage 3 shows that stage.
    if (std::exchange(stage_, now) != now) ShowStage(now);
    N("btnRight").SetVisible(show_stage_ < GetLast());  // the first star adds a stage to view
    // Level 0 has no attributes to score, so an empty table stands in for them.
    power_->SetNumber(CommonDataManagerApi::GetAttrSetScore(
        level ? WingCC::GetAttrs(level) : Value::NewTable(), RoleApi::GetRoleJob()));
    ups_->Flush();
    FlushReminds();
  }
  void FlushReminds() {
    for (auto [button, remind] : {std::pair{"btnBreak", "WingBreak"}, {"btnPromote", "WingPromote"}})
      N(button).SetRemindFlag(RemindManager::Instance->GetRemind(remind) > 0);
  }

  // The last stage that can be viewed: the one after the role's.
  int GetLast() const { return WingCC::GetLevel() ? std::min(stage_ + 1, WingCC::GetMaxStage()) : stage_; }
  // The clamp makes a step past either end harmless. It needs a last stage of at least 1, so
  // FlushPanel has to set `stage_` before the buttons are used.
  void Browse(int step) { ShowStage(std::clamp(show_stage_ + step, 1, GetLast())); }
  void ShowStage(int shown) {
    show_stage_ = shown;
    // Starts from the role's look and replaces just the wings. This is a local preview, and
    // nothing is sent.
    RoleLook look = RoleLook::Mine();
    look.wings = shown;
    wearer->Show(look);
    N("btnLeft").SetVisible(shown > 1);
    // Repeated from FlushPanel because a click on the arrows comes here without a flush.
    N("btnRight").SetVisible(shown < GetLast());
  }

  static constexpr const char* kCasting = "Equipment#ZhuLong#Wing";
  int stage_ = 0, show_stage_ = 1;  // `stage_` 0: FlushPanel shows the role's own stage
  Own<UpgradePanel> ups_;
  Own<FightPowerView> power_;
};
VIEW("Wing#Nature", WingNaturePage);

// --- making pieces ---

VIEW("Wing#Compound", SubTabView);

class WingBaseCompoundPage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"wing_ui_cfg", 2}}; }
  void OnChoose(const Upgrade& up) override {
    // The index of the page serves as the number of the line, so the two pages have to keep the
    // order of WingCC::Line. `row` is the recipe within the place.
    const int level = int(WingCC::GetCompoundCfg(view_def->index)["allPos"][up.slot][up.row]["wingLv"].Int());
    N("richRequire")
        .ParseRichText(up.IsTop() ? ""
                                  : L("Wing.RequireLv", {GlobalFunc::GetColorStr(WingCC::GetLevel() >= level),
                                                         GlobalFunc::GetStageStar(level).stage}),
                       18);
  }
};
VIEW("Wing#Compound#*", WingBaseCompoundPage);

class WingEquipView : public EquipListView {
  void OnFlush(const Value& t, int index) override {
    EquipListView::OnFlush(t, index);
    // The slot is a place from 1 to 12: 6 still belongs to the lesser line, 7 is the first of
    // gods.
    const int line = param["slot"].Int() > WingCC::EquipCount ? WingCC::God : WingCC::Vice;
    SetTitle(Language("Wing")["Choose"][line].Str());
  }
  std::vector<ItemPtr> GetList(const Value& param) const override { return GetUsableFirst(param); }
};
VIEW("WingSoulStone", WingEquipView);

// --- another player's wings ---

class BrowseAdvanceWingPage : public Browsing<WingPage> {
  void InitSkin() override { config_tab = {{"wing_ui_cfg", 3}}; }
  // The answer goes to WingCC's second list, and the line that has this page is refreshed from
  // there.
  void Ask(int64_t role_id, int server_id) override { WingCC::Instance->BrowsePlayer(role_id, server_id); }
  int GetWingLevel() const override { return int(BrowseApi::GetAttr(OBJ_ATTR::ACTOR_SWING_LEVEL)); }
  void FlushPanel() override {
    Browsing<WingPage>::FlushPanel();
    // Has to come after the base's flush, which writes the title from the level.
    if (!GetWingLevel()) N("labTitle").SetText("-");
    RoleLook look = GetBrowsedLook();
    // With `true`, level 0 gives stage 0, so a player without wings isn't shown with those of the
    // first stage.
    look.wings = GlobalFunc::GetStageStar(GetWingLevel(), true).stage;
    wearer->Show(look);
  }
};
VIEW("Browse#Advance#Wing", BrowseAdvanceWingPage);
