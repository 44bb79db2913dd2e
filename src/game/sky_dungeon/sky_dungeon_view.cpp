// The page and the panel of the sky dungeon, and a warning if the holy equipment is too weak for a shield.
#include "game/activity/api.h"
#include "game/boss/api.h"
#include "game/dig/api.h"
#include "game/dungeon/api.h"
#include "game/holy_equip/api.h"
#include "game/scene/api.h"
#include "game/sky_dungeon/sky_dungeon_cc.h"
#include "ui/window/scene_opt_view.h"

// Shows the next layer to fight, with its boss, shield and awards, above a group of three layers
// that contains it. FlushPanel redraws all of it from the role's progress whenever the server
// reports a new one.
class SkyDungeonPage : public SubView {
  static constexpr int kCells = 3;

  struct Cell : BaseRender {  // a layer
    void CreateChildCallBack() override { model = CreateModel("phDisplay", ResPath::GetMonsterAnimPath); }
    void OnFlush() override {
      const int layer = int(data["index"].Int()), cleared = SkyDungeonCC::Instance->currLv;
      N("richLv").ParseRichText(L("SkyDungeon.Tip1"));
      N("labLv").SetText(layer);
      model->Show(int(Boss::GetMosterCfg(int(data["nBossId"].Int()))["modelid"].Int()));
      model->GetAnimNode()->setScale(0.75f);
      N("imgDone").SetVisible(layer <= cleared).SetLocalZOrder(100);
      // Just one layer is marked as the next fight; the ones beyond it carry neither mark.
      N("imgFight").SetVisible(layer == cleared + 1);
    }
    // The cells only display; the fight is started with the button.
    bool CanSelect() const override { return false; }
    Own<ModelAnimate> model;
  };

  void InitSkin() override { config_tab = {{"sky_dungeon_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    cells_ = CreateCellGroup<Cell>(kCells, "phCell");
    boss_ = CreateModel("phBoss", ResPath::GetMonsterBigAnimPath);
    awards_ = CreateItemRow("phAward");
    Click("btnDo", [] {
      Activity::GoElsewhere([] {
        SkyDungeonCC::Instance->SendChallenge();
        CloseViewByDef("TrainingRoom");
      });
    });
    Bind(SkyDungeonCC::EventInfo, ON(FlushPanel));
  }
  void FlushPanel() override {
    // Once all layers are cleared, the last one stays on display and the button is disabled.
    const int top = SkyDungeonCC::GetMaxLv(), next = std::min(cc_->currLv + 1, top);
    const Value row = SkyDungeonCC::GetLvCfg(next);
    const int64_t shield = row["nShieldLev"].Int();
    N("labDesc").SetText(L("SkyDungeon.Tip2", {shield}));
    // delAttact counts in ten-thousandths, so 2500 is shown as 25 percent.
    N("labDesc2").SetText(L("SkyDungeon.Tip3", {shield, row["delAttact"].Int() / 100}));
    N("labDesc3").SetText(L("SkyDungeon.Tip4", {shield}));
    boss_->Show(int(Boss::GetMosterCfg(int(row["nBossId"].Int()))["modelid"].Int()));
    ShowShield(int(shield));
    awards_->SetData(row["showDrops"]);
    N("btnDo").SetEnabled(cc_->HasNext());
    // Number of layers before the group. For layer 5 it is 4 / 3 * 3 = 3, which shows 4 to 6. With
    // 20 layers, layer 20 gives 18, limited to 17, so that the last group is full: 18 to 20. There
    // must be at least three layers.
    const int first = std::min((next - 1) / kCells * kCells, top - kCells);
    for (int i = 1; i <= kCells; ++i) cells_[size_t(i) - 1]->SetData(SkyDungeonCC::GetLvCfg(first + i));
  }
  void ShowShield(int level) {
    const Value effects = SkyDungeonCC::GetCfg()["shieldEff"];
    // Shield levels beyond the end of the list share its last effect.
    const int effect = int(effects[std::min(level, int(effects.Count()))].Int());
    // Leaves an effect that is already shown alone, so a refresh doesn't start its animation
    // again.
    if (std::exchange(shown_effect_, effect) == effect) return;
    Node(shield_effect_).Remove();
    const Placeholder& place = Ph("phBoss");
    constexpr float kMiddle = 130, kAround = 2;  // height of the figure's middle; scale to surround it
    shield_effect_ = RenderUnit::CreateEffectNew(effect, N("grpDisplay"), 100, FrameTime::Effect,
                                                 AnimateSprite::kEndless, Point{place.x, place.y + kMiddle});
    Node(shield_effect_).SetScale(kAround);
  }
  // Forgets the number along with the layout. Otherwise ShowShield would take the effect for shown
  // after reopening and not create it.
  void ReleaseCallBack() override { shown_effect_ = 0; }

  SkyDungeonCC* cc_ = SkyDungeonCC::Instance;
  std::vector<Own<Cell>> cells_;
  Own<ModelAnimate> boss_;
  Own<ItemListView> awards_;
  int shown_effect_ = 0;
  Ref<AnimateSprite> shield_effect_;
};
VIEW("TrainingRoom#SkyDungeon", SkyDungeonPage);

// The panel during a fight. It takes the layer from SkyDungeonCC, enables the next fight after a
// victory and warns of a strong shield when a monster is selected. Opening it again for another
// layer resets its flags.
class SkyDungeonFBView : public SceneOptBaseView {
  void InitSkin() override {
    config_tab = {{"sky_dungeon_ui_cfg", 2}};
    listenSelect = true;
  }
  void OpenCallBack() override { fbId = FubenID::SkyDungeon; }
  void LoadCallBack(int, int) override {
    Click("btnNext", [this] {
      auto go_on = [this] { cc_->SendChallenge(); };
      // While digging is in progress the player is asked first, and the challenge is sent only on
      // consent.
      Dig::IsInProgress() ? AskExit(go_on) : go_on();
    });
    Bind(SkyDungeonCC::EventInfo, [this] { LetGoOn(cc_->HasNext()); });
    // The label is cleared at once, and is_over_ makes GetTimeStr return nothing from then on, so
    // the countdown doesn't come back.
    Bind(SkyDungeonCC::EventResult, [this] { is_over_ = true, SetDesc("labTime", ""); });
    Bind(SkyDungeon::EventHelp, ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {  // also when the next layer begins
    is_over_ = hasPop_ = false;
    FlushPanel();
  }
  void FlushPanel() override {
    // After a victory GetFBLayer takes one off the progress, so the panel stays on the layer just
    // fought. While layer 6 is fought the progress is 5; once it has risen to 6 and the win is
    // known, 6 - 1 + 1 is still 6.
    const int layer = cc_->GetFBLayer() + 1;
    lvCfg_ = SkyDungeonCC::GetLvCfg(layer);
    const Value shield = lvCfg_["nShieldLev"];
    N("labLayer").SetText(L("SkyDungeon.Tip5", {layer}));
    N("richName")
        .ParseRichText(L("SkyDungeon.Tip6", {Boss::GetMosterCfg(int(lvCfg_["nBossId"].Int()))["name"]}));
    N("richDesc")
        .ParseRichText(L("SkyDungeon.Tip7", {shield, lvCfg_["delAttact"].Int() / 100}), 18, COLOR3B::BLUE4);
    N("labDesc").SetText(L("SkyDungeon.Tip8", {shield}));
    const float width = N("btnExit").GetParent().GetContentSize().width, y = N("btnExit").GetPosition().y;
    // A helper has no next layer, so the exit button moves to the middle and the other one is
    // hidden.
    N("btnExit").SetPosition(cc_->IsHelping() ? width / 2 : width / 4, y);
    N("btnNext").SetVisible(!cc_->IsHelping());
    LetGoOn(cc_->HasWon() && cc_->HasNext());
  }
  void LetGoOn(bool can) { N("btnNext").SetGrey(!can).SetTouchEnabled(can); }
  std::string GetTimeStr() override { return is_over_ ? "" : SceneOptBaseView::GetTimeStr(); }
  std::string GetExitDesc() override { return L("SkyDungeon.Tip12"); }
  void CloseCallBack() override {
    // The helped layer and the victory belong to this fight and must not leak into the next one.
    cc_->ClearFight();
    CloseViewByDef("SkyDungeonTip");
  }

  // Opens the warning once per fight.
  void SelectMonsterCallBack(Object* monster, const Value&) override {
    // The exchange has to come last: selecting nothing, or selecting while helping, must not use
    // up the one warning. It is used up even if the checks below find no reason to warn.
    if (!monster || cc_->IsHelping() || std::exchange(hasPop_, true)) return;
    const Value tip = SkyDungeonCC::GetCfg()["tip"][lvCfg_["nShieldLev"]];
    const bool is_weak = HolyEquip::suitLv() < lvCfg_["nShieldLev"].Int();
    // Warns only if the suit is below the shield's level, a tip exists for that level and the
    // tip's own condition holds.
    if (is_weak && tip && GameCondMgr::Instance->Holds(tip["cond"]))
      OpenFlushByDef("SkyDungeonTip", 0, "param",
                     {{"flushTime", 0.01}, {"cfg", tip}, {"target_obj", Box(monster)}});
  }

  SkyDungeonCC* cc_ = SkyDungeonCC::Instance;
  Value lvCfg_;
  bool hasPop_ = false, is_over_ = false;
};
VIEW("SkyDungeonFB", SkyDungeonFBView);
static const FubenPanel sky{[](int id) { return id == FubenID::SkyDungeon; }, "SkyDungeonFB"};

// Stands over the scene until the suit is strong enough.
class SkyDungeonTip : public BaseView {
  void InitSkin() override {
    config_tab = {{"sky_dungeon_ui_cfg", 3}};
    needs_data = true;
    SetRootNodeOffPos({0, 217}, false, {0.5f, 0});
  }
  void LoadCallBack(int, int) override {
    Click("btnDo", ON(OnDo));
    Bind(HolyEquip::EventDress, [this] {
      // Each change of equipment is checked, and the window goes once the suit reaches the level
      // of the tip.
      if (HolyEquip::suitLv() >= cfg_["lv"].Int()) CloseHelper();
    });
    // The advice belongs to the scene in which it was given, so loading another one closes it.
    Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, ON(CloseHelper));
  }
  void OnFlush(const Value& t, int) override {
    // A refresh without this parameter keeps the tip from before.
    if (t["param"]) cfg_ = t["param"]["cfg"];
    if (!cfg_) return;
    N("imgTip").SetImage(ResPath::GetSkyDungeon("zjm_txt_tshy" + cfg_["lv"].Str()));
    N("btnDo").SetText(cfg_["txt"]);
  }
  void OnDo() {
    const std::string window = cfg_["link"].Str();
    OpenViewByDef(window);
    // The parameter goes to the window after it has been opened, and only if the tip has one.
    if (cfg_["param"]) FlushOpenByDef(window, 0, "param", cfg_["param"]);
  }

  Value cfg_;  // {lv, txt, link, param}
};
VIEW("SkyDungeonTip", SkyDungeonTip);
