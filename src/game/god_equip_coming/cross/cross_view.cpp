#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/god_equip_coming/cross/cross_cc.h"
#include "game/tip/api.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/boss/boss_page.h"

using OBJ_ATTR::ACTOR_DOMINION_POWER;

// A tab for each layer, its bosses, and what the chosen one leaves and asks for.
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
      if (!data || !IsUiCreated()) return;
      const double left = CrossDomainCC::Get()->GetField()->GetLeft(int(data["layer"].Int()), GetIndex());
      N("labTime")
          .SetText(left > 0 ? TimeUtil::FormatSecond2Str(std::ceil(left)) : L("SceneOpt.Alive"))
          .SetColor(left > 0 ? COLOR3B::RED : COLOR3B::GREEN);
    }
  };

  void InitSkin() override { config_tab = {{"god_domain_skin", 4}}; }
  void LoadCallBack(int, int) override {
    tabs = CreateListView(
        "phTabs", "phTab", ClassOf<BossTab>(), [this](int tab, const Value&) { ShowLayer(tab); },
        ScrollDir::Horizontal);
    bosses = CreateGridScroll("phBosses", "phBoss", ClassOf<Cell>(), 3, 150, [this](int index, const Value&) {
      boss = index;
      FlushBoss();
    });
    drops = CreateItemListView("phDrop");
    power = CreateProgressBar("bar", 0);
    N("richDesc").ParseRichText(cc->GetTrueCfg()["desc"].Str(), 18);
    Click("btnBuy", [] {
      TipApi::OpenQuickBuyItem(
          {{"item", Cfg("CLIENT_GAME_GLOBAL_CFG")["shen_yu_ti_li"]}, {"button", "购买并使用"}});
    });
    Click("btnEnter", [this] { cc->GetField()->Enter(layer, boss); });
    OnRoleAttr({ACTOR_DOMINION_POWER}, ON(FlushPanel));
    AddRunQuest(
        [this] {
          for (const auto& render : bosses->GetAllItems())
            if (auto* cell = dynamic_cast<Cell*>(render.get()); cell && IsOpen()) cell->FlushTime();
        },
        1);
  }

  void ShowIndexCallBack(int) override {
    layer = 0;
    ShowLayer(cc->GetTopLayer());
  }
  void OnFlush(const Value& t, int) override {
    if (const Value link = t["viewLink"][1]) {
      ShowLayer(int(link[4].Int()));
      if (cc->GetField()->GetBoss(layer, int(link[5].Int()))) boss = int(link[5].Int());
    }
    if (const Value wanted = t["tab"]["tab"]) ShowLayer(int(wanted.Int()));
    FlushPanel();
  }

  void ShowLayer(int to) {
    const BossField& field = *cc->GetField();
    if (to == layer || !field.IsShown(to)) return;
    layer = to;
    boss = 1;
    for (int one = int(field.GetBosses(layer).Count()); one >= 1; --one)
      if (cc->GetCondition(layer, one).met) boss = one;
    FlushPanel();
  }

  void FlushPanel() override {
    Value layers = cc->GetField()->GetLayers();
    for (Value row : layers) row.Set("dot", cc->GetField()->HasDotIn(int(row["trueIndex"].Int())));
    tabs->SetDataList(layers);
    tabs->ChangeToIndex(layer);
    Value rows = layers[layer]["child"];
    for (Value row : rows) {
      row.Set("layer", layer);
      row.Set("can", cc->GetCondition(layer, int(row["index"].Int())).met);
    }
    bosses->SetDataList(rows);
    const int64_t now = RoleData::Instance->GetAttr<int64_t>(ACTOR_DOMINION_POWER),
                  most = Cfg("GodDomainCfg")["maxPower"].Int(1);
    power->SetPercent(float(now * 100 / most), false);
    N("labBar").SetText(std::to_string(now) + "/" + std::to_string(most));
    FlushBoss();
  }
  void FlushBoss() {
    bosses->ChangeToIndex(boss);
    const Value row = cc->GetField()->GetBoss(layer, boss);
    if (!row) return;
    drops->SetData(ItemApi::GetMyAwards(BossLayers::GetDrops({}, row)));
    N("richCond").ParseRichText(cc->GetCondStr(layer, boss), 18);
  }

  CrossDomainCC* cc = CrossDomainCC::Get();
  int layer = 0, boss = 1;
  Own<ListView> tabs;
  Own<GridScroll> bosses;
  Own<ItemListView> drops;
  Own<ProgressBar> power;
};
VIEW("GodEquipComing#Cross", DominionCrossPage);
VIEW("GodEquipComing2#Cross", DominionCrossPage);
VIEW("DominionCrossFB", BossFieldPanel);
VIEW("DominionCrossFB2", BossFieldPanel);
