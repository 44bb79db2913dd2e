#include "game/combine_server/place/secret_place.h"

#include "game/boss/api.h"
#include "game/chongzhi/api.h"
#include "game/combine_server/place/commands.h"
#include "game/dungeon/api.h"
#include "game/guaji/api.h"
#include "game/scene/api.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/window/scene_opt_view.h"
#include "ui/window/sub_act_view.h"

void SecretPlace::Init() {
  Listed::Init();
  bossId = int(Value(GetCache(place.panel)).Int());
  RegistRemind(place.remind, place.view, [this] {
    for (int layer = int(GetLayers().Count()); layer > 0; --layer)
      if (CanEnter(layer)) return true;
    return false;
  });
}

std::string SecretPlace::GetButton(int) const { return L("CombineServer.Tip36"); }

std::string SecretPlace::GetBossName() const {
  return bossId ? Boss::GetMosterCfg(bossId)["name"].Str() : "";
}

void SecretPlace::SetBoss(int layer) {
  bossId = int(GetLayers()[layer]["bossId"].Int());
  SetCache(place.panel, std::to_string(bossId));
}

void SecretPlace::OnChange() {
  FlushOpenByDef(place.view);
  DoRemindDelayTime(place.remind);
}

// --- the page of all of them ---

class MiJingPage : public SubActView {
  struct Cell : BaseRender {
    void OnFlush() override {
      const Value boss = Boss::GetMosterCfg(int(data["bossId"].Int()));
      N("imgFace").SetImage(ResPath::GetSpResPath(data["face"].Str()));
      N("labName").SetText(Format("LV.%s %s", {boss["level"], boss["name"]}));
      Node(GetView()).SetRemindFlag(bool(data["dot"]));
    }
  };

  void InitSkin() override { config_tab = {{"combine_server_place_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    cc = SecretPlace::OfView(view_def->GetKeys());
    layers = CreateListView("phList", "phCell", ClassOf<Cell>(), ON(OnClickCell), ScrollDir::Horizontal);
    layers->SetItemsInterval(12);
    drops = CreateItemListView("phDrop");
    SetDesc(cc->GetDesc());
    Click("btnDo", [this] { cc->Enter(selectIndex); });
  }
  void FlushPanel() override {
    Value rows = Value::NewTable();
    for (const Value& layer : cc->GetLayers()) {
      const int number = int(rows.Count()) + 1;
      rows.Push({{"bossId", layer["bossId"]},
                 {"drops", layer["drops"]},
                 {"face", cc->GetFaces() + std::to_string(number)},
                 {"dot", cc->CanEnter(number)}});
    }
    layers->SetDataList(rows);
    layers->SelectIndex(std::min(selectIndex, int(rows.Count())));
  }
  void OnClickCell(int layer, const Value& row) {
    if (!row) return;
    selectIndex = layer;
    drops->SetData(ItemData::GetJobAwards(row["drops"]));
    N("richCount").ParseRichText(cc->GetCountText(layer), 20);
    N("btnDo")
        .SetText(cc->GetButton(layer))
        .SetGrey(cc->GetCount(layer) <= 0)
        .SetRemindFlag(cc->CanEnter(layer));
  }
  double GetLastTime() const override { return cc ? cc->GetLastTime() : 0; }

  SecretPlace* cc = nullptr;
  int selectIndex = 1;
  Own<ListView> layers;
  Own<ItemListView> drops;
};
VIEW(
    "CombineServer#SecretPlace CombineServer#Sword CombineServer#Dragon CombineServer#Tiger "
    "CombineServer#Bird",
    MiJingPage);

// --- the one that asks for something: that the player recharges, or hunts for treasures ---

class CSSecretPlaceCC : public SecretPlace {
  SINGLETON(CSSecretPlaceCC)
  CSSecretPlaceCC()
      : SecretPlace({.view = "CombineServer#SecretPlace",
                     .panel = "SecretPlaceFB",
                     .remind = "CombineServerSP",
                     .faces = "hf_boss_"}) {}
  void Init() override {
    SecretPlace::Init();
    Bind(OtherEventType::TODAY_CHARGE_GOLD_CHANGE, ON(OnChange));
  }

  Value GetLayers() const override { return CombineRow(Cfg("CombineSecretPlaceCfg")["BossList"])["layer"]; }
  int GetCount(int) const override { return left; }
  bool CanEnter(int layer) const override { return left > 0 && GetSPState(layer) == Open; }
  void Enter(int layer) override {
    switch (GetSPState(layer)) {
      case Recharge: return Chongzhi::GoToRechargeView(false, "", true);
      case Hunt: OpenViewByDef("Dream#Main"); return;
      case Open: break;
    }
    if (left <= 0) return FloatingTopRightText(L("CombineServer.Tip38"));
    SetBoss(layer);
    SendProto(CombinePlaceCmd::kEnterSecretPlace, layer);
  }
  std::string GetDesc() const override { return L("CombineServer.Tip40"); }
  std::string GetCountText(int) const override {
    return L("CombineServer.Tip34", {left, Cfg("CombineSecretPlaceCfg")["freeTimes"]});
  }
  std::string GetButton(int layer) const override {
    const int64_t need = GetLayers()[layer]["condition"]["value"].Int();
    switch (GetSPState(layer)) {
      case Recharge: return L("CombineServer.Tip35", {need / 100});
      case Hunt: return L("CombineServer.Tip37", {need});
      case Open: break;
    }
    return SecretPlace::GetButton(layer);
  }
  double GetLastTime() const override { return EventTime::OpenDays("CondCSSecretPlace"); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombinePlaceCmd::kSecretPlace, [this](int visits, int today) {
      left = visits;
      hunts = today;
      OnChange();
      FlushOpenByDef("SecretPlaceFB");
    });
  }

  enum State { Open, Recharge, Hunt };  // what a layer still wants
  State GetSPState(int layer) const {
    const Value condition = GetLayers()[layer]["condition"];
    const int64_t kind = condition["kind"].Int(), need = condition["value"].Int();
    if (kind == Recharge && Chongzhi::GetTodayCharge() < need) return Recharge;
    return kind == Hunt && hunts < need ? Hunt : Open;
  }

  int left = 0, hunts = 0;
};
static const HandlerOf<class CombineServerCtrl, CSSecretPlaceCC> secret_place_handler;

class CSSecretPlaceCom : public SceneOptBaseView {
  void InitSkin() override {
    config_tab = {{"combine_server_place_ui_cfg", 3}};
    view_pos = {123, 390};
    listenTaoFa = true;
  }
  void LoadCallBack(int, int) override {
    Click("grpBoss", [] {
      const CSSecretPlaceCC& cc = *CSSecretPlaceCC::Instance;
      for (const Value& layer : cc.GetLayers())
        if (const Value at = layer["freshPos"]; layer["bossId"] == cc.GetBossId())
          Guaji::MoveToSceneMonster(0, int(at[1].Int()), int(at[2].Int()), cc.GetBossId());
    });
  }
  void FlushPanel() override {
    fbId = SceneApi::GetFubenId();
    N("labDesc").SetText(CSSecretPlaceCC::Instance->GetBossName());
  }
  void UpdateTime() override {
    const bool lives = GlobalFunc::HasMonsterNow();
    N("labState")
        .SetText(L(lives ? "CombineServer.BossLives" : "CombineServer.BossGone"))
        .SetColor(GlobalFunc::GetColor3B(lives));
  }
  bool GetExitNeedAlert() override { return GlobalFunc::HasMonsterNow(); }
  std::string GetExitDesc() override { return L("Boss.Tip22"); }
};
VIEW("SecretPlaceFB", CSSecretPlaceCom);
static const FubenPanel panel{[](int id) { return id == FubenID::SECRET_PLACE; }, "SecretPlaceFB"};
