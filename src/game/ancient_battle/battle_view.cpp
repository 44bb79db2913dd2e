// The window of the battlefields, and the panel in one.
#include "game/ancient_battle/battle_cc.h"
#include "game/ancient_battle/battle_cond.h"
#include "game/boss/api.h"
#include "game/guild/api.h"
#include "game/scene/api.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/boss/boss_page.h"
#include "ui/cost/cost.h"

VIEW("AncientBattle", BigWindow);

// --- a battlefield: a tab for each kind of its bosses, and their categories ---

class BattlePage : public BossBasePage {
  void InitSkin() override { config_tab = {{"ancient_battle_skin", 1}}; }
  // FlushPanel dereferences tabs_, so the list has to exist before anything can flush the page.
  void LoadCallBack(int index, int loaded_times) override {
    tabs_ = CreateListView(
        "phTabs", "phTab", ClassOf<BossTab>(), [this](int tab, const Value&) { ShowKind(tab); },
        ScrollDir::Horizontal);
    // Returning false refuses the tab before ShowKind is called, so a role without a guild gets
    // the notice and keeps its present list. Other tabs pass unchecked.
    tabs_->SetSelectCheckCallBack([this](int tab, const Value&) {
      if (tab != BattleCC::Family || Guild::HaveGuild()) return true;
      ErrorRemind(cc_->GetText("Tip5"));
      return false;
    });
    BossBasePage::LoadCallBack(index, loaded_times);
    OnBagChange(ON(FlushPanel));
    for (const BattleCC::Kind of : {BattleCC::Family, BattleCC::Common})
      SetHasReminded(cc_->GetConfig().reminds[of]);
    // The dots of the tabs are computed in FlushPanel, so a change of either remind has to flush
    // the page. Those of other features are ignored.
    Bind(OtherEventType::REMIND_CAHANGE, [this](Name remind) {
      if (std::ranges::count(cc_->GetConfig().reminds, remind)) FlushPanel();
    });
  }
  // Each showing chooses the kind anew: members of a guild begin with Family, others with Common.
  // It is set before the base call because GetShowList, GetTreeChild and Field all depend on
  // kind_.
  void ShowIndexCallBack(int index) override {
    kind_ = Guild::HaveGuild() ? BattleCC::Family : BattleCC::Common;
    BossBasePage::ShowIndexCallBack(index);
  }

  // Ignores the current kind and numbers that are no kind. The selection is dropped because its
  // index counts bosses in the field of the old kind, and would name a different boss in the new
  // one.
  void ShowKind(int tab) {
    if (tab == kind_ || (tab != BattleCC::Family && tab != BattleCC::Common)) return;
    kind_ = BattleCC::Kind(tab);
    select_data = {};
    FlushMenu();
  }

  // `tabTree` chooses the best of some categories.
  void OnFlush(const Value& t, int index) override {
    BossBasePage::OnFlush(t, index);
    if (const Value wanted = t["tabTree"]) {
      ShowKind(int(wanted["tab"].Int(1)));
      ChooseCategory(wanted["clientDic"]);
    }
  }
  // A boss is numbered across its whole field, not within a category, so the category that holds
  // it must be searched for. Numbers below 1 mean the first boss. If the boss isn't listed,
  // nothing is chosen.
  void Select(int kind, int boss) override {
    ShowKind(kind);
    for (const Value& category : GetShowList())
      for (const Value& one : category["child"])
        if (one["index"] == std::max(boss, 1)) return Choose(category["trueIndex"].Int(), one["index"].Int());
  }
  // A later wanted category replaces the choice only if the role can enter it; one that it can't
  // enter counts only while nothing is chosen. With 1 and 3 wanted and only 1 open, 1 stays; with
  // only 3 open, 3 replaces 1. If none is wanted, Choose gets 0.
  void ChooseCategory(const Value& types) {
    int64_t chosen = 0;
    for (const Value& category : GetShowList())
      if (types[category["trueIndex"]] && (category["canEnter"] || !chosen))
        chosen = category["trueIndex"].Int();
    Choose(chosen, 1);
  }

  // Joins the visible categories with the bosses of the field. A boss without a clientType belongs
  // to category 1.
  Value GetShowList() const override {
    Value list = Value::NewTable();
    for (const Value& row : cc_->GetCategories(kind_))
      list.Push({{"name", row["name"]},
                 {"trueIndex", row["clientType"]},  // stays when other categories come or go
                 {"canEnter", CheckBattleCond(row["cond"]).met},
                 {"child", Value::NewTable()}});
    // Counts bosses of hidden categories too, so that an index means the same boss to the field
    // and in the enter request. If the first boss is hidden, the second is still 2.
    int index = 0;
    for (const Value& boss : Field().GetBosses(1)) {
      ++index;
      Value of;
      for (const Value& category : list)
        if (category["trueIndex"] == boss["clientType"].Int(1)) of = category["child"];
      if (of)
        of.Push(
            {{"index", index}, {"bossId", boss["nBossId"]}, {"showDrop", BossLayers::GetDrops({}, boss)}});
    }
    return list;
  }
  // The last category that the role can enter, and there the first boss that is alive.
  Value GetTreeChild() const override {
    // Later categories overwrite earlier ones, and those without bosses are passed over. If none
    // remains, both results are null.
    Value best;
    for (const Value& category : GetShowList())
      if (category["canEnter"] && category["child"][1]) best = category;
    // Stands when every boss of the category is dead.
    Value boss = best["child"][1];
    for (const Value& one : best["child"])
      if (Field().IsAlive(1, BossOf(one))) {
        boss = one;
        break;
      }
    return {{"trueIndex", best["trueIndex"]}, {"index", boss["index"]}};
  }

  double GetBossTime(const Value& boss) const override { return Field().GetLeft(1, BossOf(boss)); }
  // Rounds up, so that 0.3 seconds left still shows as one second and zero appears only when the
  // time is over.
  std::string FormatLeft(double seconds) const override {
    return TimeUtil::FormatSecond2HMS(std::ceil(seconds));
  }
  bool CanRemind(const Value&) const override { return false; }
  void UpdateCondCost() override {
    N("richCond").ParseRichText(Field().GetConfig().cond(1, BossOf(select_data)), 18);
  }

  // The order of the rows has to agree with the values of Kind, since ShowKind casts the position
  // of a tab to one.
  void FlushPanel() override {
    Value rows = Value::NewTable();
    for (const BattleCC::Kind of : {BattleCC::Family, BattleCC::Common})
      rows.Push({{"name", cc_->GetText(of == BattleCC::Family ? "TAB1" : "TAB2")},
                 {"dot", RemindManager::Instance->GetRemind(cc_->GetConfig().reminds[of]) > 0}});
    tabs_->SetDataList(rows);
    // ShowKind returns at once for a tab equal to kind_, so marking the tab here can't start
    // another change of kind.
    tabs_->ChangeToIndex(kind_);
    BossBasePage::FlushPanel();
  }

  // The price is checked first: a role that can't pay gets a notice and no request is sent.
  void OnEnter() override {
    const int boss = BossOf(select_data);
    if (!Cost(cc_->GetPrice(kind_, boss)).IsEnough()) return ErrorRemind(cc_->GetText("Tip4"));
    Field().Enter(1, boss);
  }

  static int BossOf(const Value& boss) { return int(boss["index"].Int()); }
  // Follows kind_, so a reference taken before ShowKind would still point to the field of the old
  // kind.
  BossField& Field() const { return *cc_->GetField(kind_); }

  // The key of the view decides which battlefield this is, which lets one class serve both pages.
  BattleCC* cc_ = BattleCC::OfView(view_def->GetKeys());
  BattleCC::Kind kind_ = BattleCC::Common;
  Own<ListView> tabs_;
};
VIEW("AncientBattle#Guild", BattlePage);
VIEW("AncientBattle#Rein", BattlePage);

// --- the panel ---

class BattlePanel : public BossFightPanel {
  static constexpr double kStayAfterDeath = 600;  // in seconds

  // Forgets the boss of an earlier visit. Otherwise a panel opened again during a long wait would
  // count from the old death and send the role out at once.
  void ShowIndexCallBack(int) override { seen_at_ = 0; }

  // The role leaves some time after a boss that it has met, but not while it waits for its first one.
  void UpdateTime() override {
    BossFightPanel::UpdateTime();
    const double now = Status::NowTime;
    const bool lives = GetBoss()["endTime"].Num() <= GetServerTime();
    // Moves along while the boss lives, so the countdown starts at its death. If it was last alive
    // at 1000 and now is 1400, 600 - 400 leaves 200 seconds, shown as 00:03:20. A boss that
    // returns in time stops the countdown.
    if (lives) seen_at_ = now;
    if (lives || !seen_at_) return SetDesc("labDesc", cc_->GetConfig().about);
    const double left = kStayAfterDeath - (now - seen_at_);
    // seen_at_ isn't cleared, so the exit is requested again at further updates until the role has
    // left or the boss lives.
    if (left <= 0) return SureExit();
    SetDesc("labDesc", Format("%s后将自动退出场景", {TimeUtil::FormatSecond2HMS(std::ceil(left))}));
  }

  BattleCC* cc_ = BattleCC::OfView(view_def->GetKeys());
  double seen_at_ = 0;  // when the boss was last alive; 0: not since the role is here
};
VIEW("AncientBattleLeft", BattlePanel);
VIEW("ReinBattleFB", BattlePanel);
