// The page of the dungeon in the sky, its panel, and what tells whose holy equipment is too weak for a shield.
#include "game/boss/api.h"
#include "game/dungeon/api.h"
#include "game/holy_equip/api.h"
#include "game/scene/api.h"
#include "game/sky_dungeon/sky_dungeon_cc.h"
#include "ui/window/scene_opt_view.h"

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
      N("imgFight").SetVisible(layer == cleared + 1);
    }
    bool CanSelect() const override { return false; }
    Own<ModelAnimate> model;
  };

  void InitSkin() override { config_tab = {{"sky_dungeon_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    cells = CreateCellGroup<Cell>(kCells, "phCell");
    boss = CreateModel("phBoss", ResPath::GetMonsterBigAnimPath);
    awards = CreateItemRow("phAward");
    Click("btnDo", [this] {
      cc->SendChallenge();
      CloseViewByDef("TrainingRoom");
    });
    Bind(SkyDungeonCC::EventInfo, ON(FlushPanel));
  }
  void FlushPanel() override {
    const int top = SkyDungeonCC::GetMaxLv(), next = std::min(cc->currLv + 1, top);
    const Value row = SkyDungeonCC::GetLvCfg(next);
    const int64_t shield = row["nShieldLev"].Int();
    N("labDesc").SetText(L("SkyDungeon.Tip2", {shield}));
    N("labDesc2").SetText(L("SkyDungeon.Tip3", {shield, row["delAttact"].Int() / 100}));
    N("labDesc3").SetText(L("SkyDungeon.Tip4", {shield}));
    boss->Show(int(Boss::GetMosterCfg(int(row["nBossId"].Int()))["modelid"].Int()));
    ShowShield(int(shield));
    awards->SetData(row["showDrops"]);
    N("btnDo").SetEnabled(cc->HasNext());
    const int first = std::min((next - 1) / kCells * kCells, top - kCells);
    for (int i = 1; i <= kCells; ++i) cells[size_t(i) - 1]->SetData(SkyDungeonCC::GetLvCfg(first + i));
  }
  void ShowShield(int level) {
    const Value effects = SkyDungeonCC::GetCfg()["shieldEff"];
    const int effect = int(effects[std::min(level, int(effects.Count()))].Int());
    if (std::exchange(shown_effect, effect) == effect) return;
    Node(shield_effect).Remove();
    const Placeholder& place = Ph("phBoss");
    constexpr float kMiddle = 130, kAround = 2;  // the figure
    shield_effect = RenderUnit::CreateEffectNew(effect, N("grpDisplay"), 100, FrameTime::Effect,
                                                AnimateSprite::kEndless, Point{place.x, place.y + kMiddle});
    Node(shield_effect).SetScale(kAround);
  }
  void ReleaseCallBack() override { shown_effect = 0; }

  SkyDungeonCC* cc = SkyDungeonCC::Instance;
  std::vector<Own<Cell>> cells;
  Own<ModelAnimate> boss;
  Own<ItemListView> awards;
  int shown_effect = 0;
  Ref<AnimateSprite> shield_effect;
};
VIEW("TrainingRoom#SkyDungeon", SkyDungeonPage);

class SkyDungeonFBView : public SceneOptBaseView {
  void InitSkin() override {
    config_tab = {{"sky_dungeon_ui_cfg", 2}};
    listenSelect = true;
  }
  void OpenCallBack() override { fbId = FubenID::SkyDungeon; }
  void LoadCallBack(int, int) override {
    Click("btnNext", [this] { cc->SendChallenge(); });
    Bind(SkyDungeonCC::EventInfo, [this] { LetGoOn(cc->HasNext()); });
    Bind(SkyDungeonCC::EventResult, [this] { is_over = true, UpdateTime(); });
    Bind(SkyDungeon::EventHelp, ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {  // also when the next layer begins
    is_over = hasPop = false;
    FlushPanel();
  }
  void FlushPanel() override {
    const int layer = cc->GetFBLayer() + 1;
    lvCfg = SkyDungeonCC::GetLvCfg(layer);
    const Value shield = lvCfg["nShieldLev"];
    N("labLayer").SetText(L("SkyDungeon.Tip5", {layer}));
    N("richName")
        .ParseRichText(L("SkyDungeon.Tip6", {Boss::GetMosterCfg(int(lvCfg["nBossId"].Int()))["name"]}));
    N("richDesc")
        .ParseRichText(L("SkyDungeon.Tip7", {shield, lvCfg["delAttact"].Int() / 100}), 18, COLOR3B::BLUE4);
    N("labDesc").SetText(L("SkyDungeon.Tip8", {shield}));
    const float width = N("btnExit").GetParent().GetContentSize().width, y = N("btnExit").GetPosition().y;
    N("btnExit").SetPosition(cc->IsHelping() ? width / 2 : width / 4, y);
    N("btnNext").SetVisible(!cc->IsHelping());
    LetGoOn(false);
  }
  void LetGoOn(bool can) { N("btnNext").SetGrey(!can).SetTouchEnabled(can); }
  std::string GetTimeStr() override { return is_over ? "" : SceneOptBaseView::GetTimeStr(); }
  std::string GetExitDesc() override { return L("SkyDungeon.Tip12"); }
  void CloseCallBack() override {
    cc->ClearHelp();
    CloseViewByDef("SkyDungeonTip");
  }

  // Once in each fight.
  void SelectMonsterCallBack(Object* monster, const Value&) override {
    if (!monster || cc->IsHelping() || std::exchange(hasPop, true)) return;
    const Value tip = SkyDungeonCC::GetCfg()["tip"][lvCfg["nShieldLev"]];
    const bool is_weak = HolyEquip::suitLv() < lvCfg["nShieldLev"].Int();
    if (is_weak && tip && (!tip["cond"] || GameCondMgr::Instance->GetValue(Name(tip["cond"].View()))))
      OpenFlushByDef("SkyDungeonTip", 0, "param",
                     {{"flushTime", 0.01}, {"cfg", tip}, {"target_obj", Box(monster)}});
  }

  SkyDungeonCC* cc = SkyDungeonCC::Instance;
  Value lvCfg;
  bool hasPop = false, is_over = false;
};
VIEW("SkyDungeonFB", SkyDungeonFBView);
static const FubenPanel sky{[](int id) { return id == FubenID::SkyDungeon; }, "SkyDungeonFB"};

// Stands over the scene until the suit is strong enough.
class SkyDungeonTip : public BaseView {
  void InitSkin() override {
    config_tab = {{"sky_dungeon_ui_cfg", 3}};
    can_penetrate = needs_news = true;
    SetRootNodeOffPos({0, 217}, false, {0.5f, 0});
  }
  void LoadCallBack(int, int) override {
    Click("btnDo", ON(OnDo));
    Bind(HolyEquip::EventDress, [this] {
      if (HolyEquip::suitLv() >= cfg["lv"].Int()) CloseHelper();
    });
    Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, ON(CloseHelper));
  }
  void OnFlush(const Value& t, int) override {
    if (t["param"]) cfg = t["param"]["cfg"];
    if (!cfg) return;
    N("imgTip").SetImage(ResPath::GetSkyDungeon("zjm_txt_tshy" + cfg["lv"].Str()));
    N("btnDo").SetText(cfg["txt"]);
  }
  void OnDo() {
    const std::string window = cfg["link"].Str();
    OpenViewByDef(window);
    if (cfg["param"]) FlushOpenByDef(window, 0, "param", cfg["param"]);
  }

  Value cfg;  // {lv, txt, link, param}
};
VIEW("SkyDungeonTip", SkyDungeonTip);
