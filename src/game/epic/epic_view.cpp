// Epic equipment and the epic soul: a page of the window of activeness, with a tab for each.
#include "game/epic/epic_cc.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/equip_view.h"
#include "ui/equip/resolve_view.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/star_chart.h"

class EpicCtrl : public HandlersCtrl<EpicCtrl, EpicCC> {
  SINGLETON(EpicCtrl)
};
MODULE(EpicCtrl);

// A server may open it before the soul. Then there is only one page, and no tabs.
class EpicPage : public SubTabView {
  // The soul may open while the page is shown, so a change of the conditions checks the tabs
  // again.
  void LoadCallBack(int, int) override { Bind(OtherEventType::GAME_COND_CHANGE, ON(FlushPanel)); }
  void FlushPanel() override { tabbar->SetVisible(IsOpen() && GameCondMgr::Instance->GetValue("CondId174")); }
};
VIEW("Active#Epic", EpicPage);

class EpicEquipPage : public LinePage {
  void InitSkin() override { config_tab = {{"epic_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    LinePage::LoadCallBack(index, loaded_times);
    suits_ = CreateListView("phAttr", "phAttrCell", ClassOf<SuitCell>());
    suits_->SetItemsInterval(10);
    Click("btnUp", [] { OpenViewByDef("EpicEquipUp"); });
    Click("imgSkill", [] { OpenViewByDef("EpicSuit"); });
    // Reminders can change while the page stays open, so the dot is redrawn for its own group, and
    // other groups are ignored.
    Bind(OtherEventType::REMINDGROUP_CAHANGE, [this](Name group) {
      if (group == "EpicUpBtn") ShowUpDot();
    });
  }
  void FlushPanel() override {
    LinePage::FlushPanel();
    ShowUpDot();
    // The first rows of both sides, then their next stages.
    std::vector<SuitRow> sides[] = {EpicCC::Instance->GetSuit(EpicCC::Defense).GetShown(),
                                    EpicCC::Instance->GetSuit(EpicCC::Attack).GetShown()};
    // Takes a row from both sides in turn, defence first. Two rows of defence and one of attack
    // give defence, attack, defence, as a side that has run out is skipped.
    std::vector<Value> rows;
    for (size_t place = 0; place < std::max(sides[0].size(), sides[1].size()); ++place)
      for (std::vector<SuitRow>& side : sides)
        if (place < side.size()) rows.push_back(SuitCell::Row(std::move(side[place])));
    suits_->SetDataList(rows);
    // Taken by value because the Suit and its list are gone after this statement. There must be at
    // least one row for at(0).
    const SuitRow whole = EpicCC::Instance->GetSuit(EpicCC::Whole).GetShown().at(0);
    N("labSkill")
        .SetText(L("Epic.Skill", {whole.skill.name, whole.skill.level}))
        .SetColor(whole.IsDone() ? COLOR3B::ORANGE1 : COLOR3B::GRAY);
    N("imgSkill").SetImage(whole.skill.icon).SetGrey(!whole.IsDone());
    N("richSkill").ParseRichText(whole.skill.desc, 18);
  }
  void ShowUpDot() { N("btnUp").SetRemindFlag(RemindManager::Instance->GetRemindGroup("EpicUpBtn") > 0); }

  Own<ListView> suits_;
};
VIEW("Active#Epic#Equip", EpicEquipPage);

// Ten stars around the flame, for each stage.
class EpicSoulPage : public SubView {
  void InitSkin() override { config_tab = {{"epic_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    bar_ = CreateProgressBar("bar");
    flame_ = CreateModel("phDisplay", ResPath::GetEpicAnimPath);
    flame_->Show(1);
    stars_ = New<StarChart>(this, "phPos", "phCell", 5);
    // Finds soul_ by this page's key, which EpicCC::Init lists under views. The panel calls
    // ShowUp, so the bar and stars which that fills are made before it.
    ups_ = New<UpgradePanel>(this, UpgradeLine::OfView(view_def->GetKeys()), ON(ShowUp));
  }
  void FlushPanel() override { ups_->Flush(); }
  // Draws the level already reached, which is one below up.level, the level to buy. The stars
  // burst if up.level has grown since the last call: from 4 to 5 the burst is for the star of
  // level 4. The first call finds 0 and just stores the level.
  void ShowUp(const Upgrade& up) {
    const auto [stage, star] = GlobalFunc::GetStageStar(up.level - 1);
    if (const int before = std::exchange(last_level_, up.level); before && before < up.level)
      stars_->Burst(star);
    N("labTitle").SetText(L("Epic.Tip6", {GlobalFunc::GetChinese(stage)}));
    stars_->SetStars(star);
    if (up.IsTop()) return;
    const int64_t have = up.price[1]["have"].Int(), need = up.price[1]["count"].Int();
    // With 500 points of 30 needed the percentage would be about 1667, so the bar stops at 100
    // while the label still shows 500/30.
    bar_->SetPercent(std::min(float(have) * 100 / float(need), 100.f));
    N("labBar").SetText(std::to_string(have) + "/" + std::to_string(need));
  }

  Own<UpgradePanel> ups_;
  Own<ProgressBar> bar_;
  Own<ModelAnimate> flame_;
  Own<StarChart> stars_;
  int last_level_ = 0;  // 0: not yet shown
};
VIEW("Active#Epic#Soul", EpicSoulPage);

// --- the small windows ---

VIEW("EpicSelect", ChooseEquipView);
// The keys of these windows are the ones that EpicCC::Init names as choose, resolve and suit, so
// they have to change together.
VIEW("EpicResolve", ResolveListView);

// JoinAttrs changes the rows in place, which are this call's own list.
class EpicSuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value&) const override {
    std::vector<SuitRow> rows = EpicCC::Instance->GetSuit(EpicCC::Whole).GetShown();
    for (SuitRow& row : rows) row.JoinAttrs();
    return rows;
  }
};
VIEW("EpicSuit", EpicSuitView);

// The material comes from pieces that are taken apart.
class EpicEquipUpView : public CommonUpView {
  void LoadCallBack(int index, int loaded_times) override {
    CommonUpView::LoadCallBack(index, loaded_times);
    N("richWay").ParseRichText(L("Epic.Tip11"));
    N("labMax").SetText(L("Epic.Top"));
    Click("richWay", [] { OpenViewByDef("EpicResolve"); });
    // New pieces can reach the bag while this window is open, so the dot follows its reminder as
    // well as a flush.
    Bind(OtherEventType::REMINDGROUP_CAHANGE, [this](Name group) {
      if (group == "EpicResolveBtn") ShowResolveDot();
    });
  }
  void OnChoose(const Upgrade&) override { N("richWay").SetVisible(true); }  // even with enough items
  void FlushPanel() override {
    CommonUpView::FlushPanel();
    ShowResolveDot();
  }
  void ShowResolveDot() {
    N("richWay").SetRemindFlag(RemindManager::Instance->GetRemindGroup("EpicResolveBtn") > 0);
  }
};
VIEW("EpicEquipUp", EpicEquipUpView);
