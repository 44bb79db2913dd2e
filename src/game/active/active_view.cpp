// The window of activeness: god weapons with the daily tasks that raise them, and lines of equipment.
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/active/active_cc.h"
#include "game/active/god_weapon_cc.h"
#include "game/scene/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/rich_text/write_marks.h"

class ActiveCtrl : public HandlersCtrl<ActiveCtrl, ActiveCC, GodWeaponCC> {
  SINGLETON(ActiveCtrl)
};
MODULE(ActiveCtrl);

class ActiveView : public BigWindow {
  void LoadCallBack(int, int) override {
    Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, [] { CloseViewByDef("Active"); });
  }
};
VIEW("Active", ActiveView);

static std::string GetSkillIcon(int weapon) {
  return ResPath::GetCommon2("sb_skill_" + std::to_string(weapon));
}

// The tasks come from ActiveCC, the weapon from the upgrade panel, which reports its choice to
// ShowWeapon. FlushPanel refreshes both, but leaves the weapon alone while sweeping_ is set.
class ActivePage : public SubView {
  struct Cell : BaseRender {  // a daily task
    void CreateChildCallBack() override { Click("btnDo", ON(Do)); }
    void OnFlush() override {
      const auto [done, got] = GetTask();
      const int64_t most = data["limitTimes"].Int();
      N("richDesc")
          .ParseRichText(L("Active.Tip2", {data["desc"].Str("-"), GlobalFunc::GetColorStr(done < most), done,
                                           most, data["score"]}),
                         18);
      N("imgDone").SetVisible(got == most);
      // Without an award to claim, the button is only of use if the task has a link. A task with
      // limit 3, done once and claimed once, shows neither button nor mark if it has none.
      N("btnDo").SetVisible(got != most && (got < done || data["viewLink"]));
      SetBtn("btnDo", L(got < done ? "Active.Take" : "Active.Go"), true, got < done);
      is_free = got < done;
    }
    void Do() {
      const auto [done, got] = GetTask();
      if (got < done) return ActiveCC::Instance->SendGetAwardReq(int(data["index"].Int()));
      if (Engine::Get<Presses>().IsTappingOn())
        return;  // until now there was an award, and the link may lead far away
      const Value link = data["viewLink"];
      if (!link["win"]) return GlobalFunc::HandleLink(link, N("btnDo"));
      const std::string window = link["win"].Str();
      // The parameter is wrapped in a list of one, the form that OnFlush of this page reads as
      // param[1].
      link["param"] ? OpenFlushByDef(window, 0, "param", Value::List({link["param"]}))
                    : void(OpenViewByDef(window));
    }
    ActiveCC::Task GetTask() const { return ActiveCC::Instance->GetVo(int(data["index"].Int())); }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"daily_active_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    display_ = CreateModel("phDisplay", ResPath::GetGodWeaponUiAnimPath);
    tasks_ = CreateListView("phTasks", "phCell", ClassOf<Cell>());
    UpgradeLine* line = UpgradeLine::OfView(view_def->GetKeys());
    ups_ = New<UpgradePanel>(this, line, ON(ShowWeapon));
    // Do gets a copy of the upgrade, so it doesn't depend on the panel's pointer while it works.
    Click("btnDo", [this, line] {  // not on the old state, see Wake
      const Upgrade* up = sweeping_ ? nullptr : ups_->GetChosen();
      if (up) line->Do(Upgrade(*up), false);
    });
    constexpr int kGlow = 6;  // quality of the best items
    const Size frame = N("imgFrame").GetContentSize();
    N("imgFrame")
        .Add(RenderUnit::CreateAnimSprite(ResPath::GetItemCellQualityAnim(kGlow)), 9)
        .SetPosition(frame.width / 2, frame.height / 2);
    Click("imgFrame", [this] { OpenFlushByDef("GWSkill", 0, "param", {{"index", weapon_}}); });
  }
  void ShowIndexCallBack(int) override {
    sweeping_ = false;  // the page may have closed meanwhile
    int first = 1;
    while (first < GodWeaponCC::WeaponCount && !cc_->HasRemind(first)) ++first;
    // Has to come before Choose, as it selects the previous weapon again.
    ups_->Flush();
    // The loop stops at the last weapon without having asked about it, so it is asked here. If no
    // weapon has a remind, the choice falls back to the first.
    ups_->Choose(cc_->HasRemind(first) ? first : 1);
    FlushPanel();
  }

  // The keys can come together: param shows a weapon and ends a running effect's hold on the page,
  // toWake also awakens the weapon it names but is ignored beside param, and award marks a claimed
  // task. Without any of them the page is just refreshed.
  void OnFlush(const Value& t, int) override {
    if (const Value param = t["param"]) {
      sweeping_ = false;
      Choose(param[1]);
    } else if (const Value woken = t["toWake"]) {
      Choose(woken[1]);
      // Needs the choice made before, since Wake takes its weapon from weapon_.
      Wake();
    }
    // The effect starts at the row's button, so it is launched before FlushPanel gives the list
    // its new order.
    if (const Value award = t["award"]) ShowAward(award["task"]);
    FlushPanel();
  }
  void Choose(const Value& which) {
    ups_->Flush();  // selects the previous weapon again
    // Indexes start at 1, so 0 becomes the first weapon, and a number beyond the end the last one.
    ups_->Choose(std::clamp(int(which.Int()), 1, GodWeaponCC::WeaponCount));
  }
  // Awakens the weapon after a light effect, during which the page keeps its old state.
  void Wake() {
    constexpr double kDelay = 0.15;
    constexpr int kZ = 200;
    constexpr float kFrame = 0.18f;  // slow enough to see it awaken
    // While a wake is pending, further calls do nothing.
    if (wake_timer_) return;
    wake_timer_ = AddDelayTimer(
        [this, named = weapon_] {
          wake_timer_ = 0;
          // Set before the request is sent, so a refresh caused by its answer can't show the
          // awakened weapon too early. The end of the effect clears it and then catches up with
          // FlushPanel.
          sweeping_ = true;
          N("btnDo").SetRemindFlag(false);
          RenderUnit::PlayEffectOnceNew(23, {}, N("grpDisplay"), Tie([this] {
                                          sweeping_ = false;
                                          FlushPanel();
                                          CloseSoon();
                                        }),
                                        kZ, kFrame);
          cc_->SendUpgrade(named);
        },
        kDelay);
  }
  void CloseCallBack() override { CancelQuest(close_timer_); }
  // Closes the window once the player is idle: it may have opened by itself, and the role waits for that.
  void CloseSoon() {
    constexpr double kShown = 20;  // seconds, as there is much to read
    // Restarts the wait, so that at most one close timer runs.
    CancelQuest(close_timer_);
    close_timer_ = AddDelayTimer(
        [this] {
          // This timer has fired, so its id is dropped before CloseSoon could cancel it.
          close_timer_ = 0;
          // If the player isn't idle yet, a full wait follows. After a press at second 15 the
          // check at 20 fails, and without further presses the window closes at 40.
          Engine::Get<Presses>().IsIdle(kShown) ? CloseViewByDef("Active") : CloseSoon();
        },
        kShown);
  }
  void ShowAward(const Value& task) {
    // If the task has no row in the list, no effect is shown.
    for (const auto& row : tasks_->GetAllItems())
      if (row->GetData()["index"] == task)
        RenderUnit::flyEffect(row->N("btnDo"), N("labPoints"), 43, 0.8f,
                              Tie([this] { PlayEffectOnceNew(42, {}, N("labPoints").As()); }));
  }

  void FlushPanel() override {
    N("labPoints").SetText(L("Active.Now", {ActiveCC::GetPoints()}));
    tasks_->SetDataList(ActiveCC::Instance->GetShowList());
    // Points and tasks stay up to date even during the effect; only the weapon waits.
    if (!sweeping_) ups_->Flush();
  }
  void ShowWeapon(const Upgrade& up) {
    // Wake and the click on the skill frame work with the weapon that is set here.
    weapon_ = up.slot;
    const Value cfg = GodWeaponCC::GetCfg(weapon_), offset = cfg["offset"];
    const auto [level, skill] = cc_->GetVo(weapon_);
    const Placeholder& at = Ph("phDisplay");
    display_->Show(weapon_);
    // Each weapon has its own offset from the placeholder, x first and then y.
    display_->GetAnimNode()->setPosition(at.x + float(offset[1].Num()), at.y + float(offset[2].Num()));
    // Level 0 means that the weapon is still asleep, here and in the lines below.
    N("grpDisplay").SetImgsGrey(!level);
    N("labTitle").SetText(up.name);
    N("labLv")
        .SetText(level ? L("Active.Level", {GodWeapons::GetShownLevel(level)}) : L("Active.Asleep"))
        .SetColor(level ? COLOR3B::GREEN : COLOR3B::GRAY);
    const Cost price(up.price);
    N("richCost").ParseRichText(price.GetText(), 20);
    N("grpBar").SetVisible(level);
    // With 30 held of 40 needed the bar stands at 75; 50 held would give 125 and is cut to 100. At
    // the top level or asleep the parts of the price aren't read at all.
    N("bar").SetPercent(up.IsTop() || !level
                            ? 100
                            : std::min(100.f, 100 * float(price.parts[0].have) / float(price.parts[0].need)));
    N("richWay").SetVisible(!level);
    N("btnDo").SetText(Language("Active")["Tip12"][level ? 2 : 1]);
    // The weapon can be shown again during the effect, when the button ignores clicks, so it
    // mustn't call for one.
    if (sweeping_) N("btnDo").SetRemindFlag(false);
    N("imgSkillIcon").SetImage(GetSkillIcon(weapon_)).SetGrey(!skill);
    N("labSkill").SetText(cfg["skillName"]);
    N("imgFrame").SetRemindFlag(cc_->HasSkillRemind(weapon_));
  }

  GodWeaponCC* cc_ = GodWeaponCC::Instance;
  Own<ModelAnimate> display_;
  Own<ListView> tasks_;
  Own<UpgradePanel> ups_;
  // For both timers 0 means that none is pending; Wake relies on it.
  int weapon_ = 1, wake_timer_ = 0, close_timer_ = 0;
  bool sweeping_ = false;  // the light effect of an awakening weapon plays
};
VIEW("Active#GodWeapon", ActivePage);

// The skill of a weapon at this level and the next. Opened with {index, justShow}; justShow hides the button.
class GodWeaponSkillView : public DetailView {
  void InitSkin() override { config_tab = {{"daily_active_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    ups_ = New<UpgradePanel>(this, UpgradeLine::OfView(view_def->GetKeys()), ON(ShowSkill));
  }
  void OnFlush(const Value& t, int) override {
    if (const Value param = t["param"]) {
      // A missing or zero index opens the first weapon. Both values stay as they are when a later
      // flush brings no param.
      weapon_ = std::max(int(param["index"].Int()), 1);
      just_show_ = param["justShow"].Int();
    }
    FlushPanel();
  }
  void FlushPanel() override {
    ups_->Flush();
    // Chosen anew after each Flush, so the view stays with the weapon it was opened for.
    ups_->Choose(weapon_);
  }
  void ShowSkill(const Upgrade& up) {
    const Value cfg = GodWeaponCC::GetCfg(up.slot);
    // The upgrade carries the level it leads to, so the present one is one less: 0 for a skill not
    // yet learned. A view that is only shown presents level 1.
    const int level = just_show_ ? 1 : up.level - 1;
    // Where the table has no row for the level, the text is emptied, so nothing stays from an
    // earlier weapon.
    auto write = [&](const char* text, int at, bool works) {
      const Value row = cfg["skills"][at];
      N(text).ParseRichText(
          row ? L("Active.Tip4", {cfg["skillName"], at, Language("Active")["Tip7"][works ? 2 : 1]}) + "\n" +
                    row["desc"].Str()
              : "",
          18);
    };
    N("imgSkillIcon").SetImage(GetSkillIcon(up.slot)).SetGrey(!level);
    const bool works = level && !just_show_;
    // An upgrade to level 3 gives level 2: row 2 is written as working and row 3 as next. For an
    // unlearned skill, or with justShow, row 1 is written as not working, and the next text asks
    // for row 0, which leaves it empty as rows count from 1.
    write("richCurr", std::max(level, 1), works);
    write("richNext", works ? level + 1 : 0, false);
    // If something is lacking, that is written in red in place of the price.
    N("richCost")
        .ParseRichText(up.lack.empty() ? Cost(up.price).GetText() : WordColor(COLORSTR::RED, up.lack), 18);
    N("btnDo").SetText(Language("Active")["Learn"][level ? 2 : 1]);
    if (just_show_)
      for (const char* panel : {"panelOpt", "panelMax"}) N(panel).SetVisible(false);
  }

  Own<UpgradePanel> ups_;
  int weapon_ = 1;
  bool just_show_ = false;
};
VIEW("GWSkill", GodWeaponSkillView);
