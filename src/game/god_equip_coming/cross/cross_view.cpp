/*
 * Draws the page on which a player picks a layer and a boss, sees loot and requirements, and
 * enters. The selection lives in layer_ and boss_: tabs, cells and outside requests change it, and
 * FlushPanel redraws everything from it. FlushPanel also writes the layer and the fitness into the
 * boss rows, which the cells then read. A repeating timer refreshes only the countdowns, so the
 * lists are not rebuilt for them.
 */
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/god_equip_coming/cross/cross_cc.h"
#include "game/tip/api.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/boss/boss_page.h"

using OBJ_ATTR::ACTOR_DOMINION_POWER;

// A tab for each layer, its bosses, and loot and requirements of the selected one.
class DominionCrossPage : public SubView {
  struct Cell : BaseRender {
    void OnFlush() override {
      if (!data) return;
      const Value monster = Boss::GetMosterCfg(int(data["bossId"].Int()));
      N("imgHead").SetImage(ResPath::GetBossIcon(int(monster["modelid"].Int())));
      N("imgHead").SetGrey(!data["can"]);
      N("labName").SetText(monster["name"]);
      FlushTime();
    }
    void FlushTime() {
      // The timer calls this as well as OnFlush, so a cell may have no row or no UI yet.
      if (!data || !IsUiCreated()) return;
      // The remaining time is rounded up, so 0.2 seconds still reads as 1; the text for a living
      // boss appears only once nothing is left.
      const double left = CrossDomainCC::Get()->GetField()->GetLeft(int(data["layer"].Int()), GetIndex());
      N("labTime")
          .SetText(left > 0 ? TimeUtil::FormatSecond2Str(std::ceil(left)) : L("SceneOpt.Alive"))
          .SetColor(left > 0 ? COLOR3B::RED : COLOR3B::GREEN);
    }
  };

  void InitSkin() override { config_tab = {{"god_domain_skin", 4}}; }
  void LoadCallBack(int, int) override {
    tabs_ = CreateListView(
        "phTabs", "phTab", ClassOf<BossTab>(), [this](int tab, const Value&) { ShowLayer(tab); },
        ScrollDir::Horizontal);
    bosses_ =
        CreateGridScroll("phBosses", "phBoss", ClassOf<Cell>(), 3, 150, [this](int index, const Value&) {
          boss_ = index;
          FlushBoss();
        });
    drops_ = CreateItemListView("phDrop");
    power_ = CreateProgressBar("bar", 0);
    N("richDesc").ParseRichText(cc_->GetTrueCfg()["desc"].Str(), 18);
    Click("btnBuy", [] {
      TipApi::OpenQuickBuyItem(
          {{"item", Cfg("CLIENT_GAME_GLOBAL_CFG")["shen_yu_ti_li"]}, {"button", "购买并使用"}});
    });
    Click("btnEnter", [this] { cc_->GetField()->Enter(layer_, boss_); });
    OnRoleAttr({ACTOR_DOMINION_POWER}, ON(FlushPanel));
    AddRunQuest(
        [this] {
          for (const auto& render : bosses_->GetAllItems())
            if (auto* cell = dynamic_cast<Cell*>(render.get()); cell && IsOpen()) cell->FlushTime();
        },
        1);
  }

  // Keeps the chosen boss, unless another layer is the highest now.
  void ShowIndexCallBack(int) override {
    ShowLayer(cc_->GetTopLayer());
    // ShowLayer returns without drawing if the layer is unchanged, so the panel is refreshed here
    // in any case.
    FlushPanel();
  }
  void OnFlush(const Value& t, int) override {
    if (const Value wanted = t["select"]; wanted[1]) {
      // The layer goes first because changing it resets boss_. The wanted boss is then taken only
      // if the current layer has a row for it.
      ShowLayer(int(wanted[1].Int()));
      if (cc_->GetField()->GetBoss(layer_, int(wanted[2].Int()))) boss_ = int(wanted[2].Int());
    }
    if (const Value wanted = t["tab"]["tab"]) ShowLayer(int(wanted.Int()));
    FlushPanel();
  }

  void ShowLayer(int to) {
    const BossField& field = *cc_->GetField();
    // Should ChangeToIndex in FlushPanel report the selection back, the equal layer ends the call
    // here instead of starting another round.
    if (to == layer_ || !field.IsShown(to)) return;
    layer_ = to;
    boss_ = 1;
    // Counting down without a break leaves the lowest boss whose condition is met: if 2 and 4
    // qualify, boss_ becomes 4 and then 2. If none does, it stays 1.
    for (int one = int(field.GetBosses(layer_).Count()); one >= 1; --one)
      if (cc_->GetCondition(layer_, one).met) boss_ = one;
    FlushPanel();
  }

  void FlushPanel() override {
    Value layers = cc_->GetField()->GetLayers();
    for (Value row : layers) row.Set("dot", cc_->GetField()->HasDotIn(int(row["trueIndex"].Int())));
    tabs_->SetDataList(layers);
    // layer_ serves as tab index and as index into layers, which holds as long as the visible
    // layers run from 1 without a gap, as UpTo makes them.
    tabs_->ChangeToIndex(layer_);
    Value rows = layers[layer_]["child"];
    for (Value row : rows) {
      row.Set("layer", layer_);
      row.Set("can", cc_->GetCondition(layer_, int(row["index"].Int())).met);
    }
    bosses_->SetDataList(rows);
    // The lower bound of 1 prevents a division by zero. The percentage is cut to a whole number:
    // 45 of 120 gives 37.
    const int64_t now = RoleData::Instance->GetAttr<int64_t>(ACTOR_DOMINION_POWER),
                  most = std::max<int64_t>(Cfg("GodDomainCfg")["maxPower"].Int(), 1);
    power_->SetPercent(float(now * 100 / most), false);
    N("labBar").SetText(std::to_string(now) + "/" + std::to_string(most));
    FlushBoss();
  }
  void FlushBoss() {
    bosses_->ChangeToIndex(boss_);
    const Value row = cc_->GetField()->GetBoss(layer_, boss_);
    if (!row) return;
    drops_->SetData(ItemApi::GetMyAwards(BossLayers::GetDrops({}, row)));
    N("richCond").ParseRichText(cc_->GetCondStr(layer_, boss_), 18);
  }

  CrossDomainCC* cc_ = CrossDomainCC::Get();
  // Layer 0 matches no real layer, so the first ShowLayer is not mistaken for a repeated choice.
  int layer_ = 0, boss_ = 1;
  Own<ListView> tabs_;
  Own<GridScroll> bosses_;
  Own<ItemListView> drops_;
  Own<ProgressBar> power_;
};
// One class serves both pages, as cc_ is picked when the page is created. The names must equal
// those in the configs' page and panel.
VIEW("GodEquipComing#Cross", DominionCrossPage);
VIEW("GodEquipComing2#Cross", DominionCrossPage);
VIEW("DominionCrossFB", BossFieldPanel);
VIEW("DominionCrossFB2", BossFieldPanel);
