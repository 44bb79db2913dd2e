// The tower of reincarnation: its layers ask for a level of reincarnation, or for golden equipment in all slots. A door leads from each
// into the hall above them, whose bosses come twice a day.
#include "core/format.h"
#include "core/time_util.h"
#include "game/ad/api.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/cross_server/api.h"
#include "game/cross_server/tower/commands.h"
#include "game/golden_equip/api.h"
#include "game/samsara/api.h"
#include "ui/api.h"
#include "ui/handlers.h"
#include "ui/window/layer_npc_view.h"
#include "ui/window/scene_opt_view.h"

// Remembers which bosses of the hall are up, as the server reports them, and answers the views'
// questions about layers, entry limits and boss times from ReinTowerConfig. News changes is_up_
// first and flushes both boss panels afterwards; these then ask GetBossTime for the new state.
class CrossServerTowerCC : public BaseProtocol {
  SINGLETON(CrossServerTowerCC)
  void Init() override {
    BaseProtocol::Init();
    // The layers share one panel and the hall has another. The scenes here must match those that
    // the two views accept in CheckInScene, or a panel opens and hides itself at once.
    for (const Value& scene : GetScenes())
      CommonCtrl::Instance->RegistViewDefByScene(int(scene.Int()), "CrossServerTowerOpt");
    CommonCtrl::Instance->RegistViewDefByScene(GetHallId(), "CrossServerTowerOpt2");
  }

 public:
  static Value GetLayers() { return Cfg("ReinTowerConfig")["allLayer"]; }
  static Value GetScenes() { return Cfg("ReinTowerConfig")["showFbScene"]; }
  static Value GetHall() { return Cfg("ReinTowerConfig")["ReinTempleGodCfg"]; }
  static int GetHallId() { return int(GetHall()["nSceneId"].Int()); }
  static bool CheckInScene(int scene_id) {
    for (const Value& scene : GetScenes())
      if (scene == scene_id) return true;
    return false;
  }

  // With {1, 5} a role needs samsara level 5; another kind compares the value with GetMinStype.
  // CanClimb at the local server reads the same limits, so a new kind has to be added in both
  // places.
  static bool CanEnter(const Value& limit) {
    return limit[2].Int() <=
           (limit[1] == TowerCmd::Samsara ? SamsaraApi::GetLv() : GoldenEquip::GetMinStype());
  }
  // For the samsara kind the text names just the stage that GetStageStar finds in the level.
  static std::string GetCond(const Value& limit) {
    return limit[1] == TowerCmd::Samsara
               ? L("CrossServer.TowerLevel", {GlobalFunc::GetStageStar(int(limit[2].Int()), true).stage})
               : L("CrossServer.TowerSuit", {limit[2]});
  }

  // At most three layers around the highest one that the role can enter, by their numbers, and the place of that one among them.
  struct Shown {
    std::vector<int> layers;
    int place;
  };
  // With six layers, highest 4 gives layers 3, 4, 5 and place 2; highest 1 gives 1, 2, 3 and place
  // 1; highest 6 gives 4, 5, 6 and place 3.
  static Shown GetShowList() {
    const Value rows = GetLayers();
    const int count = int(rows.Count());
    // The search runs from the top down and stops at 1 without testing it, so a role that meets no
    // limit still sees the first layers.
    int highest = count;
    while (highest > 1 && !CanEnter(rows[highest]["enterLimit"])) --highest;
    // The inner max keeps the upper bound at 1 or more: std::clamp is undefined if it lies below
    // the lower one, as it would with two layers.
    const int first = std::clamp(highest - 1, 1, std::max(count - 2, 1));
    Shown shown{{}, highest - first + 1};
    for (int layer = first; layer <= std::min(first + 2, count); ++layer) shown.layers.push_back(layer);
    return shown;
  }

  // Seconds until a boss of the hall comes; 0: it is there.
  double GetBossTime(const Value& boss) const {
    // A monster that no message has named yet counts as absent, and its time is taken from the
    // clock.
    if (const auto is = is_up_.find(BossLayers::GetMonster(boss)); is != is_up_.end() && is->second) return 0;
    constexpr double kHour = 3600, kMinute = 60, kDay = 86400;
    // Seconds since the day began, to be compared with the hours in the config.
    const double now = GetServerTime() - TimeUtil::NowDayTimeStart(GetServerTime());
    // The time is {hour, minute}: {20, 30} asked at 19:00 gives 73800 - 68400 = 5400 seconds; an
    // hour that is past gives a negative number.
    auto until = [&](const Value& time) { return time[1].Num() * kHour + time[2].Num() * kMinute - now; };
    // The first time that is not past wins, so freshTime1 has to be the earlier one.
    for (const char* time : {"freshTime1", "freshTime2"})
      if (until(boss[time]) >= 0) return until(boss[time]);
    // Both are past, so it is tomorrow's first: 12:00 asked at 21:00 gives 86400 + 43200 - 75600 =
    // 54000 seconds, or 15 hours.
    return kDay + until(boss["freshTime1"]);
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(TowerCmd::kBosses, ON(TakeNews));
    // The list from kBosses is just stored, while this message also shows an ad for each boss in
    // it that is alive.
    RegisterProtocol(TowerCmd::kBoss, [this](const BossTimes& news) {
      TakeNews(news);
      for (const BossTime& boss : news.bosses)
        if (!boss.is_dead) Ad::Show(Ad::CrossTower, {{"name", Boss::GetMosterCfg(boss.monster)["name"]}});
    });
  }

  // Bosses that the message leaves out keep their last state, so the same method can take the list
  // and the news of a single boss.
  void TakeNews(const BossTimes& news) {
    for (const BossTime& boss : news.bosses) is_up_[boss.monster] = !boss.is_dead;
    for (const char* panel : {"CrossServerTowerOpt", "CrossServerTowerOpt2"}) FlushOpenByDef(panel);
  }

  std::map<int, bool> is_up_;  // by monster
};
static const HandlerOf<class CrossServerCtrl, CrossServerTowerCC> tower;

class CrossServerTowerPage : public SubView {
  struct Cell : BaseRender {
    void OnFlush() override {
      constexpr int kPictures = 3;
      // The three pictures repeat: layer 3 has picture 3, and layer 4 has (4 - 1) % 3 + 1 = 1
      // again.
      const int picture = int(data["layer"].Int() - 1) % kPictures + 1;
      N("imgBg").SetImage(ResPath::GetLunHuiTower("lhzd_bg2_" + std::to_string(picture)));
      N("labName").SetText(data["name"]);
      // Sets the opacity also for a cell that is filled without a change of the selection.
      OnSelectChange(IsSelect());
    }
    void OnSelectChange(bool selected) override { N("imgBg").SetOpacity(selected ? 255 : 110); }
  };

  void InitSkin() override { config_tab = {{"cross_tower_skin", 1}}; }
  void LoadCallBack(int, int) override {
    layers_ = CreateListView("phList", "phCell", ClassOf<Cell>(), ON(Choose), ScrollDir::Horizontal);
    drops_ = CreateItemListView("phDrop");
    Click("btnEnter", [] { CrossServer::SendEnter(CrossServer::Tower); });
    Click("btnHelp", [] { RuleDescTipApi::Show(L("CrossServer.TowerRules")); });
  }
  // The rows are copies with the layer's number added, because the position in the list doesn't
  // tell it: the list may start at layer 3.
  void FlushPanel() override {
    const auto shown = CrossServerTowerCC::GetShowList();
    Value rows = Value::NewTable();
    for (int layer : shown.layers) {
      Value row = CrossServerTowerCC::GetLayers()[layer].Copy();
      row.Set("layer", layer);
      rows.Push(row);
    }
    layers_->SetDataList(rows);
    // A position among the shown rows, not a layer: with layers 3, 4, 5 and highest 4 it is 2.
    layers_->SelectIndex(shown.place);
  }
  void Choose(int, const Value& row) {
    const Value limit = row["enterLimit"];
    drops_->SetData(ItemApi::GetMyAwards(row["showDrops"]));
    N("richCond")
        .ParseRichText(
            L("CrossServer.TowerNeeds", {GlobalFunc::GetColorStr(CrossServerTowerCC::CanEnter(limit)),
                                         CrossServerTowerCC::GetCond(limit)}),
            18);
  }

  Own<ListView> layers_;
  Own<ItemListView> drops_;
};
VIEW("CrossServer#Tower", CrossServerTowerPage);

class CrossTowerNpcView : public LayerNpcOf<NPC_DIALOG_TYPE::LUN_HUI_TOWER> {
  // Only two layers if the highest one open to the role is the first or the last.
  Value GetLayers() override {
    auto [layers, place] = CrossServerTowerCC::GetShowList();
    // Layers 1, 2, 3 with place 1 become 1, 2, and layers 4, 5, 6 with place 3 become 5, 6. Place
    // 2 keeps its neighbours on both sides. The size check leaves a tower of two layers whole.
    if (place == 1 && layers.size() > 2) layers.pop_back();
    if (place == 3) layers.erase(layers.begin());
    Value rows = Value::NewTable();
    for (int layer : layers) {
      const Value row = CrossServerTowerCC::GetLayers()[layer], limit = row["enterLimit"];
      rows.Push(
          {{"layer", layer},
           {"name", row["name"]},
           {"cond", Format("{color;%s;%s}", {GlobalFunc::GetColorStr(CrossServerTowerCC::CanEnter(limit)),
                                             CrossServerTowerCC::GetCond(limit)})},
           {"awards", row["showDrops"]}});
    }
    return rows;
  }
};
VIEW("CrossServerTowerNpc", CrossTowerNpcView);

// The bosses of the hall. The panel is shown in the tower, and in the hall itself by CrossTowerOpt2View.
class CrossTowerOptView : public SceneOptBaseView {
 protected:
  // The hall's view overrides the two texts and the scene test; the list of bosses and the way out
  // are common to both.
  virtual std::string GetDesc1() { return "可使用火眼金睛查看爆率"; }
  virtual std::string GetDesc2() { return "每击杀一个BOSS消耗5点讨伐令"; }
  virtual bool CheckInScene(int scene_id) { return CrossServerTowerCC::CheckInScene(scene_id); }

 private:
  void InitSkin() override {
    config_tab = {{"cross_tower_skin", 2}};
    view_pos = {170, 390};
    listenTaoFa = true;
  }
  void LoadCallBack(int, int) override {
    SetDesc("labDesc1", GetDesc1());
    SetDesc("labDesc2", GetDesc2());
  }
  void FlushPanel() override { FlushList(); }
  void UpdateTime() override { FlushList(); }  // if no message comes at a boss's hour, the next one is shown
  Value GetBossList() override {
    Value rows = Value::NewTable();
    for (const Value& boss : CrossServerTowerCC::GetHall()["allBoss"]) {
      // GetBossTime gives seconds from now, but the row takes a moment of server time. A boss that
      // is up keeps 0 instead, which must not be turned into the current time.
      const double left = CrossServerTowerCC::Instance->GetBossTime(boss);
      rows.Push({{"nBossId", boss["nBossId"]},
                 {"freshPos", boss["freshPos"]},
                 {"scene", CrossServerTowerCC::GetHallId()},
                 {"endTime", left ? GetServerTime() + left : 0}});
    }
    return rows;
  }
  std::string GetExitDesc() override { return L("Boss.Tip24"); }
  void SureExit() override { CrossServer::SendEnter(0); }
  // Goes through the virtual CheckInScene, so the derived view hides outside the hall without a
  // NeedHide of its own.
  bool NeedHide(int scene_id, SceneType, int) override { return !CheckInScene(scene_id); }
};
VIEW("CrossServerTowerOpt", CrossTowerOptView);

class CrossTowerOpt2View : public CrossTowerOptView {
  std::string GetDesc1() override { return "BOSS掉落无归属"; }
  std::string GetDesc2() override { return "击杀BOSS不消耗讨伐令"; }
  bool CheckInScene(int scene_id) override { return scene_id == CrossServerTowerCC::GetHallId(); }
};
VIEW("CrossServerTowerOpt2", CrossTowerOpt2View);
