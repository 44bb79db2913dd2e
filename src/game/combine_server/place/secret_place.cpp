/*
 * Shows the secret places in the client: one page for all of them, the shared base behind it, and
 * the old place with its own panel in the dungeon. A view finds its place by its name and asks it
 * for layers, counts and texts; pressing the button calls Enter, which remembers the boss and
 * sends the request. Server messages change the state of a place, and OnChange then redraws the
 * open page and updates the reminder. The server decides on entering; the checks here only spare
 * useless requests or lead to the page where a condition can be met.
 */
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
  // An empty cache gives 0, for which GetBossName returns an empty name.
  bossId_ = int(Value(GetCache(place.panel)).Int());
  // The reminder is on if at least one layer can be entered. Since it goes through the virtual
  // CanEnter, conditions of a subclass count as well.
  RegistRemind(place.remind, place.view, [this] {
    for (int layer = int(GetLayers().Count()); layer > 0; --layer)
      if (CanEnter(layer)) return true;
    return false;
  });
}

std::string SecretPlace::GetButton(int) const { return L("CombineServer.Tip36"); }

std::string SecretPlace::GetBossName() const {
  return bossId_ ? Boss::GetMosterCfg(bossId_)["name"].Str() : "";
}

// Must run before the request to enter, while GetLayers still holds the boss of that moment. The
// id is kept rather than the layer, as the bosses of a layer may change by the day.
void SecretPlace::SetBoss(int layer) {
  bossId_ = int(GetLayers()[layer]["bossId"].Int());
  SetCache(place.panel, std::to_string(bossId_));
}

void SecretPlace::OnChange() {
  FlushOpenByDef(place.view);
  DoRemindDelayTime(place.remind);
}

// --- the common page ---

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
  // The place is looked up only here, so the page has none before it is loaded; GetLastTime checks
  // for that.
  void LoadCallBack(int, int) override {
    cc_ = SecretPlace::OfView(view_def->GetKeys());
    layers_ = CreateListView("phList", "phCell", ClassOf<Cell>(), ON(OnClickCell), ScrollDir::Horizontal);
    layers_->SetItemsInterval(12);
    drops_ = CreateItemListView("phDrop");
    SetDesc(cc_->GetDesc());
    Click("btnDo", [this] { cc_->Enter(selectIndex_); });
  }
  void FlushPanel() override {
    Value rows = Value::NewTable();
    for (const Value& layer : cc_->GetLayers()) {
      // The loop gives no index, so the layer number comes from the rows pushed so far. It
      // completes the picture name, as in hf_sword_1 for the first layer.
      const int number = int(rows.Count()) + 1;
      rows.Push({{"bossId", layer["bossId"]},
                 {"drops", layer["drops"]},
                 {"face", cc_->GetFaces() + std::to_string(number)},
                 {"dot", cc_->CanEnter(number)}});
    }
    layers_->SetDataList(rows);
    // Selecting again runs OnClickCell, which redraws the drops, the count and the button after
    // each change. The limit keeps the index within a list that may have become shorter.
    layers_->SelectIndex(std::min(selectIndex_, int(rows.Count())));
  }
  void OnClickCell(int layer, const Value& row) {
    if (!row) return;
    selectIndex_ = layer;
    drops_->SetData(ItemData::GetJobAwards(row["drops"]));
    N("richCount").ParseRichText(cc_->GetCountText(layer), 20);
    // Grey depends on the challenges left alone. A layer that still needs a recharge or hunts
    // stays bright, because its button leads to the page for it, but has no dot.
    N("btnDo")
        .SetText(cc_->GetButton(layer))
        .SetGrey(cc_->GetCount(layer) <= 0)
        .SetRemindFlag(cc_->CanEnter(layer));
  }
  double GetLastTime() const override { return cc_ ? cc_->GetLastTime() : 0; }

  SecretPlace* cc_ = nullptr;
  int selectIndex_ = 1;
  Own<ListView> layers_;
  Own<ItemListView> drops_;
};
VIEW(
    "CombineServer#SecretPlace CombineServer#Sword CombineServer#Dragon CombineServer#Tiger "
    "CombineServer#Bird",
    MiJingPage);

// --- the old place, whose layers need recharging or treasure hunts ---

class CSSecretPlaceCC : public SecretPlace {
  SINGLETON(CSSecretPlaceCC)
  CSSecretPlaceCC()
      : SecretPlace({.view = "CombineServer#SecretPlace",
                     .panel = "SecretPlaceFB",
                     .remind = "CombineServerSP",
                     .faces = "hf_boss_"}) {}
  void Init() override {
    SecretPlace::Init();
    // Recharges do not come with the message of this place, unlike the hunts, so the page and the
    // reminder need this event to notice that a layer has opened.
    Bind(OtherEventType::TODAY_CHARGE_GOLD_CHANGE, ON(OnChange));
  }

  Value GetLayers() const override { return CombineRow(Cfg("CombineSecretPlaceCfg")["BossList"])["layer"]; }
  // The layers share one number of visits, so the argument is not used.
  int GetCount(int) const override { return left_; }
  bool CanEnter(int layer) const override { return left_ > 0 && GetSPState(layer) == Open; }
  void Enter(int layer) override {
    // The condition is tested before the visits, so a locked layer leads to its page even when no
    // visit is left.
    switch (GetSPState(layer)) {
      case Recharge: return Chongzhi::GoToRechargeView(false, "", true);
      case Hunt: OpenViewByDef("Dream#Main"); return;
      case Open: break;
    }
    if (left_ <= 0) return FloatingTopRightText(L("CombineServer.Tip38"));
    SetBoss(layer);
    SendProto(CombinePlaceCmd::kEnterSecretPlace, layer);
  }
  std::string GetDesc() const override { return L("CombineServer.Tip40"); }
  std::string GetCountText(int) const override {
    return L("CombineServer.Tip34", {left_, Cfg("CombineSecretPlaceCfg")["freeTimes"]});
  }
  std::string GetButton(int layer) const override {
    const int64_t need = GetLayers()[layer]["condition"][2].Int();
    switch (GetSPState(layer)) {
      // The need is in hundredths of the unit shown: 600 gives 6.
      case Recharge: return L("CombineServer.Tip35", {need / 100});
      case Hunt: return L("CombineServer.Tip37", {need});
      case Open: break;
    }
    return SecretPlace::GetButton(layer);
  }
  double GetLastTime() const override {
    return EventTime::MergedDay(int(Cfg("CombineSecretPlaceCfg")["closeDay"].Int()) - 1);
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombinePlaceCmd::kSecretPlace, [this](int visits, int today) {
      left_ = visits;
      hunts_ = today;
      OnChange();
      // OnChange refreshes only the page, so the panel in the dungeon is refreshed separately.
      FlushOpenByDef("SecretPlaceFB");
    });
  }

  // The values match the kinds in the config, 1 for recharging and 2 for hunts, and GetSPState
  // compares them directly. Their order must not change.
  enum State { Open, Recharge, Hunt };  // what a layer still needs
  State GetSPState(int layer) const {
    const Value condition = GetLayers()[layer]["condition"];
    const int64_t kind = condition[1].Int(), need = condition[2].Int();
    if (kind == Recharge && Chongzhi::GetTodayCharge() < need) return Recharge;
    // With a need of 10 hunts, 9 still give Hunt and 10 give Open. A layer without a known kind is
    // open.
    return kind == Hunt && hunts_ < need ? Hunt : Open;
  }

  int left_ = 0, hunts_ = 0;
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
      // The client remembers the boss but not the layer, so the position is taken from the layer
      // that has this boss.
      for (const Value& layer : cc.GetLayers())
        if (const Value at = layer["freshPos"]; layer["bossId"] == cc.GetBossId())
          Guaji::MoveToSceneMonster(0, int(at[1].Int()), int(at[2].Int()), cc.GetBossId());
    });
  }
  void OpenCallBack() override { fbId = Fuben::GetFbId(); }
  void FlushPanel() override {
    fbId = Fuben::GetFbId();
    N("labDesc").SetText(CSSecretPlaceCC::Instance->GetBossName());
  }
  void UpdateTime() override {
    // Asked anew at each update, since the death of the boss sends no message to this panel.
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
