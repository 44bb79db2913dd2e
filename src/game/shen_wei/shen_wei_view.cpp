// The window of prestige: level, quests and ranking.
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/browse/api.h"
#include "game/rank/api.h"
#include "game/shen_wei/api.h"
#include "game/shen_wei/shen_wei_cc.h"
#include "game/tip/api.h"
#include "ui/api.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/rich_text/write_marks.h"
#include "ui/widget/role_display.h"

class ShenWeiCtrl : public HandlersCtrl<ShenWeiCtrl, ShenWeiCC> {
  SINGLETON(ShenWeiCtrl)
};
MODULE(ShenWeiCtrl);

VIEW("ShenWei", BigWindow);

// Three parts are refreshed separately: OnChoose draws the level, FlushQuests the quests and
// FlushRank the ranking. The latter two do nothing while the page is closed, so ShowIndexCallBack
// runs both on opening.
class ShenWeiPage : public CompoundSubPage {
  // A row shows exactly one of btnGet, btnGo and imgDone, since a quest that is done never counts
  // as met.
  struct QuestRender : BaseRender {
    void CreateChildCallBack() override {
      // The index sent is the quest's place in the table, not the row's place in the sorted list.
      // OnClick comes first because OnQuests later starts the flight from the selected row.
      Click("btnGet", [this] { OnClick(), ShenWeiCC::Instance->SendGetAward(int(data["index"].Int())); });
      Click("btnGo", [this] {
        // After a claim the list is sorted again, and an unmet quest with btnGo may come under the
        // finger. Without this check the next quick tap would leave the window.
        if (Engine::Get<Presses>().IsTappingOn()) return;  // until now there was an award
        const Value row = Cfg("PrestigeSysConfig")["prestigeQuest"][int(data["index"].Int())];
        OpenViewByDef(row["link"].Str());
      });
    }
    void OnFlush() override {
      const bool done = bool(data["done"]), met = bool(data["met"]);
      N("richName").ParseRichText(data["name"], 20, COLOR3B::OLIVE);
      N("richProgress")
          .ParseRichText(
              L("ShenWei.Tip6", {GlobalFunc::GetColorStr(met || done), data["progress"], data["target"]}));
      N("richAward").ParseRichText(L("ShenWei.Tip7", {data["award"]}));
      N("btnGet").SetVisible(met).SetRemindFlag(met);
      is_free = met;
      N("btnGo").SetVisible(!met && !done);
      N("imgDone").SetVisible(done);
    }
    Node CreateSelectEffect() override { return {}; }
  };

  // One of the first three of the ranking. The server describes his look.
  struct RankRender : BaseRender {
    void CreateChildCallBack() override { role = New<RoleDisplay>(this, "phRole"); }
    void OnFlush() override {
      // An empty place arrives as {value = 0} without a name, and then shows the text for no
      // holder.
      const int level = int(data["value"].Int());
      const std::string name = data["name"].Str();
      N("richStage").ParseRichText(ShenWeiCC::GetNameByLevel(level));
      N("labRate").SetText(L("ShenWei.Tip8", {ShenWeiCC::GetWeiShiRate(index)}));
      N("labName").SetText(name.empty() ? L("ShenWei.NoPost") : name);
      // The ranking is flushed again and again; while the name stays the same, the figure is
      // neither rebuilt nor asked for again.
      if (std::exchange(shown, name) == name) return;
      // A plain figure by class and sex stands here until the answer with the real look arrives.
      role->Show(name.empty() ? RoleLook()
                              : RoleLook::OfClass(int(data["prof"].Int()), int(data["sex"].Int())));
      if (name.empty()) return;
      BrowseApi::BrowsePlayer(name, 0, 0, Tie([this, name](const Value& who) {
                                // Another player may have taken the place while the answer was
                                // under way; his figure must not get the old look.
                                if (shown != name) return;
                                auto get = [&who](const char* key) { return int(who[key].Int()); };
                                role->Show({.circle = get("circle_look"),
                                            .wings = get("wing"),
                                            .body = get("model"),
                                            .weapon = get("weapon"),
                                            .hoop = get("hoop")});
                              }));
    }
    Own<RoleDisplay> role;
    // Name of the player whose figure was last requested; empty for none.
    std::string shown;
  };

  void InitSkin() override { config_tab = {{"shen_wei_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    quests_ = CreateListView("phQuests", "phQuestCell", ClassOf<QuestRender>());
    podium_ = CreateCellGroup<RankRender>(3, "phRankCell");
    // Must exist before OnChoose runs, which uses it without a check.
    bar_ = CreateProgressBar("bar");
    role_ = New<RoleDisplay>(this, "phRole", RoleDisplay::Parts{RoleDisplay::Body, RoleDisplay::Weapon});
    CompoundSubPage::LoadCallBack(index, loaded_times);
    // The label reacts to clicks only if the configuration names an item.
    if (const int item = int(Cfg("PrestigeSysConfig")["itemID"].Int()))
      Click("richWay", [item] { TipApi::OpenWayTipById(item); });
    Click("richNames", [] { OpenViewByDef("ShenWeiPerView"); });
    Click("btnHelp", [] { RuleDescTipApi::Show(L("ShenWei.Rules")); });
    // Only this event says whether a quest was claimed, so it goes through OnQuests, which may
    // play the effect first. The other events just redraw.
    Bind(ShenWeiCC::EventUpdateQuest, ON(OnQuests));
    Bind(ShenWei::EventQuest, ON(FlushQuests));
    Bind(RankApi::EventUpdateRank, ON(FlushRank));
    Bind(RankApi::EventUpdateMy, ON(FlushRank));
    using enum OBJ_ATTR::Key;
    OnRoleAttr({ACTOR_BATTLE_POWER, CREATURE_LEVEL, ACTOR_CIRCLE}, ON(FlushQuests));
  }
  // Draws the ranking known so far at once; the answer to the query comes later through the
  // RankApi events and draws it again.
  void ShowIndexCallBack(int index) override {
    CompoundSubPage::ShowIndexCallBack(index);
    role_->Show(RoleLook::Mine());
    FlushQuests();
    FlushRank();
    RankApi::Query(RankApi::kShenWei);
  }

  void OnChoose(const Upgrade& up) override {
    // `up` is the step to the next level, so the current level is one less.
    const int level = up.level - 1;
    // Plays only when the level rises while the page exists. The first call finds -1 and stays
    // quiet, so opening the page at level 5 shows no effect.
    if (old_level_ >= 0 && old_level_ < level) PlayEffectOnceNew(33);
    old_level_ = level;
    // The need is 0 at the last level, where the price is empty: then only the experience is shown
    // and the bar is full.
    const int64_t exp = ShenWeiCC::GetExp(), need = up.price["count"].Int();
    N("richName").ParseRichText(ShenWeiCC::GetNameByLevel(level), 26);
    N("richStar").ParseRichText(Stars(GlobalFunc::GetStageStar(level).star));
    N("labExp").SetText(need ? std::to_string(exp) + "/" + std::to_string(need) : std::to_string(exp));
    // Experience is not spent on levels and can exceed the need. With 87 of 23 the bar would get
    // 378 percent without the cap.
    bar_->SetPercent(need ? std::min(float(exp) * 100 / float(need), 100.f) : 100, false);
  }

  // --- quests ---

  // The experience of a claimed quest flies into the bar.
  void OnQuests(bool claimed) {
    if (!IsOpen()) return;
    // Must come before FlushQuests, which replaces the rows and may move the claimed quest away
    // from the button where the flight starts.
    if (claimed && quests_->GetSelectItem())
      RenderUnit::flyEffect(quests_->GetSelectItem()->N("btnGet"), N("bar"), 43, 0.8f,
                            Tie([this] { PlayEffectOnceNew(42, {}, N("bar").As()); }));
    FlushQuests();
  }
  void FlushQuests() {
    if (!IsOpen()) return;
    std::vector<Value> rows;
    for (const ShenWeiCC::Quest& quest : ShenWeiCC::Instance->GetQuestShowList())
      rows.push_back({{"index", quest.index},
                      {"name", quest.name},
                      {"progress", quest.progress},
                      {"target", quest.target},
                      {"award", quest.award},
                      {"met", quest.IsMet()},
                      {"done", quest.is_done}});
    quests_->SetDataList(rows);
  }

  // --- the ranking ---

  void FlushRank() {
    if (!IsOpen()) return;
    const Value first = RankApi::GetFirst(RankApi::kShenWei);
    // Places count from 1, the cells from 0. Missing places get a record too, so that a cell whose
    // player dropped out is emptied.
    for (size_t place = 1; place <= podium_.size(); ++place)
      podium_[place - 1]->SetData(first[place] ? first[place] : Value{{"value", 0}});
    const int mine = RankApi::GetMyRank(RankApi::kShenWei);
    N("labRate").SetText(L("ShenWei.Tip4", {ShenWeiCC::GetWeiShiRate(mine)}));
  }

  // Level drawn last; -1 before the first time.
  int old_level_ = -1;
  Own<ListView> quests_;
  std::vector<Own<RankRender>> podium_;
  Own<ProgressBar> bar_;
  Own<RoleDisplay> role_;
};
VIEW("ShenWei#ShenWei", ShenWeiPage);

// All stages.
class ShenWeiPerView : public PopupView {
  // `data` is the name itself and `index` picks the need beside it, so prestigeName and
  // prestigeNeed must list the stages in the same order.
  struct Cell : BaseRender {
    void OnFlush() override {
      N("richName").ParseRichText(data, 20);
      N("labNeed").SetText(Cfg("PrestigeSysConfig")["prestigeNeed"][index]);
    }
    bool CanSelect() const override { return false; }
  };
  void InitSkin() override { config_tab = {{"shen_wei_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetDataList(Cfg("PrestigeSysConfig")["prestigeName"]);
  }
  Own<ListView> list_;
};
VIEW("ShenWeiPerView", ShenWeiPerView);
