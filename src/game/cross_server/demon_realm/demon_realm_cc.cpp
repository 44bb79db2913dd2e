// The demon realm: the boss of each layer drops the tokens for the next one, and the last layer leads to the
// thrones.
#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/cross_server/demon_realm/commands.h"
#include "game/cross_server/demon_realm/demon_realm.h"
#include "game/guaji/api.h"
#include "game/scene/api.h"
#include "ui/common/scene_func.h"
#include "ui/handlers.h"
#include "ui/window/activity_handler.h"
#include "ui/window/scene_npc_view.h"
#include "ui/window/scene_opt_view.h"

// Keeps which bosses live and how much time is left, for the dialogs and the three scene panels,
// which are flushed as soon as the server sends news.
class CrossServerMYSDCC : public ActivityHandler {
  SINGLETON(CrossServerMYSDCC)
  void Init() override {
    ActivityHandler::Init();
    // Each list of scenes in the config has its own panel, registered under every scene id in that
    // list.
    for (const auto& [scenes, panel] : {std::pair{"sceneNormal", "CrossServerMYSD1Opt"},
                                        {"sceneTop", "CrossServerMYSD2Opt"},
                                        {"sceneTopBoss", "CrossServerMYSD3Opt"}})
      for (const Value& scene : GetRealmCfg()[scenes])
        CommonCtrl::Instance->RegistViewDefByScene(int(scene.Int()), panel);
  }

 public:
  // `boss` counts from 1. A layer without a message so far counts as dead throughout, so no boss
  // is shown as alive before the server has told of him.
  bool GetMYSDBossIsAlive(int layer, int boss = 1) const {
    const auto states = bosses_.find(layer);
    return states != bosses_.end() && states->second[boss];
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(DemonRealmCmd::kBosses, [this](int layer, const List<bool>& there) {
      // A message replaces the states of its whole layer. Those of the top layer are read by two
      // panels, the list in the shared scene and the panel of a single boss.
      bosses_[layer] = there;
      for (const char* panel : {"CrossServerMYSD1Opt", "CrossServerMYSD2Opt", "CrossServerMYSD3Opt"})
        FlushOpenByDef(panel);
    });
  }

  std::map<int, List<bool>> bosses_;  // by layer: which of its bosses are alive
};
static const HandlerOf<class CrossServerCtrl, CrossServerMYSDCC> demon_realm;
// The handler keeps the time left, from which the panel of the normal layers makes its countdown.
static const DailyActivity demon_activity{DAILY_ACTIVITY_TYPE::MYSD,
                                          [](UInt left) { CrossServerMYSDCC::Instance->SetLastTime(left); }};

static std::string GetBossName(const Value& boss) {
  return Boss::GetMosterCfg(int(boss["nBossId"].Int()))["name"].Str();
}
// The boss's place with a link, or that he is dead.
static std::string GetState(const char* alive, const char* dead, const Value& boss, const Value& at,
                            int layer, int place = 1) {
  // `at` comes apart from `boss` because a top boss has two positions: freshPos in the shared
  // scene and RealFresh in his own. `place` is his number within the layer.
  return CrossServerMYSDCC::Instance->GetMYSDBossIsAlive(layer, place)
             ? L(alive, {at[1], at[2], boss["nBossId"]})
             : L(dead);
}
static std::string GetTokens(const char* text, int64_t need) {
  // The color tells whether the tokens suffice: 3 of 5 gives the color for false, 5 of 5 the one
  // for true.
  const int count = BagApi::GetItemNumInBagById(int(GetRealmCfg()["nItemId"].Int()));
  return L(text, {GlobalFunc::GetColorStr(count >= need), count, need});
}

// --- the NPCs at the entrances ---

// The dialog stays open until the new scene closes it.
class CrossMYSDNpc1View : public ActivityNpcView<NPC_DIALOG_TYPE::MYSD_1> {
  void OnDo() override { NpcTalk::Answer(npcID, 0); }
};
VIEW("CrossServerMYSD1Npc", CrossMYSDNpc1View);

class CrossMYSDNpc2View : public ActivityNpcView<NPC_DIALOG_TYPE::MYSD_2> {
  void InitCfg() override { layer_ = GetRealmLayer(SceneApi::GetSceneId()); }
  std::string GetTitleStr() override { return L("CrossServer.mysd3"); }
  std::string GetDesc() override { return L("CrossServer.mysd7"); }
  // The awards belong to the next layer, boss and cost to the present one: on layer 2 the role
  // sees the awards of layer 3, but needs the needCount of row 2.
  Value GetShowAward() override { return GetRealmCfg()["allGrade"][layer_ + 1]["awards"]; }
  std::string GetCond() override {
    const Value row = GetRealmCfg()["allGrade"][layer_], boss = row["bossLists"][1];
    return L("CrossServer.mysd2",
             {layer_ + 1, GetBossName(boss),
              GetState("CrossServer.mysd4", "CrossServer.mysd5", boss, boss["freshPos"], layer_)});
  }
  std::string GetCost() override {
    return GetTokens("CrossServer.mysd6", GetRealmCfg()["allGrade"][layer_]["needCount"].Int());
  }
  int layer_ = 1;
};
VIEW("CrossServerMYSD2Npc", CrossMYSDNpc2View);

// --- in its scenes ---

class CrossMYSDOptView : public SceneOptBaseView {
 protected:
  CrossMYSDOptView(int layout, const char* scenes) : layout_(layout), scenes_(scenes) {}

 private:
  void InitSkin() override {
    config_tab = {{"cross_halls_ui_cfg", layout_}};
    confirmsExits = true;
    view_pos = {160, 390};
  }
  std::string GetExitDesc() override { return L("Boss.Tip24"); }
  void SureExit() override { Activity::SendQuit(); }
  // Hides the panel outside the scenes of its own list, so two panels show together only if their
  // lists share a scene.
  bool NeedHide(int scene_id, SceneType, int) override { return !IsSceneOf(scenes_, scene_id); }

  const int layout_;
  // Only the pointer is kept, so the constructor needs a string literal or another text that
  // outlives the view.
  const char* const scenes_;
};

class CrossMYSDOpt1View : public CrossMYSDOptView {
 public:
  CrossMYSDOpt1View() : CrossMYSDOptView(6, "sceneNormal") {}

 private:
  void LoadCallBack(int, int) override {
    awards_ = CreateItemListView("phAward");
    awards_->SetItemsInterval(5);
    // The tokens are counted in the bag, so the panel must follow its changes; the messages about
    // bosses don't report them.
    OnBagChange(ON(FlushPanel));
    Click("btnNext", [] { GlobalFunc::GoToFirstNpc(); });
  }
  void FlushPanel() override {
    const int layer = GetRealmLayer(SceneApi::GetSceneId());
    const Value row = GetRealmCfg()["allGrade"][layer], boss = row["bossLists"][1];
    awards_->SetData(GetRealmCfg()["allGrade"][layer + 1]["awards"]);
    N("richItem").ParseRichText(GetTokens("CrossServer.mysd6", row["needCount"].Int()), 20);
    N("richBoss")
        .ParseRichText(
            L("CrossServer.mysd1", {GetBossName(boss), GetState("CrossServer.mysd8", "CrossServer.mysd9",
                                                                boss, boss["freshPos"], layer)}),
            20);
  }
  std::string GetTimeStr() override {
    const double left = CrossServerMYSDCC::Instance->GetLastTime();
    // Without time left the text is empty, rather than a countdown at zero.
    return left > 0 ? L("CrossServer.Wz10", {TimeUtil::FormatSecond2Str(left)}) : "";
  }
  Own<ItemListView> awards_;
};
VIEW("CrossServerMYSD1Opt", CrossMYSDOpt1View);

class CrossMYSDOpt2View : public CrossMYSDOptView {
 public:
  CrossMYSDOpt2View() : CrossMYSDOptView(7, "sceneTop") {}

 private:
  struct Row : BaseRender {
    void CreateChildCallBack() override {
      Node(view).AddClickEventListener(Tie([this] {
        // Read at the press and not when the row is created, so the click follows the data that
        // the row holds by then.
        const Value at = data["freshPos"];
        Guaji::MoveToPos(0, int(at[1].Int()), int(at[2].Int()));
      }));
    }
    void OnFlush() override {
      // The row's index serves as the number of the boss in the server's message, so the list must
      // keep the order of bossLists.
      const bool is_alive = CrossServerMYSDCC::Instance->GetMYSDBossIsAlive(GetTopLayer(), GetIndex());
      N("richName").ParseRichText(L("CrossServer.mysd11", {GetBossName(data)}), 20);
      N("labState")
          .SetText(L(is_alive ? "SceneOpt.Alive" : "CrossServer.mysd10"))
          .SetColor(is_alive ? COLOR3B::GREEN : COLOR3B::RED);
    }
    Node CreateSelectEffect() override { return {}; }
  };
  RenderClass GetListRender() override { return ClassOf<Row>(); }
  Value GetBossList() override {
    // The scene must be the nSceneId of the top layer. GetRealmLayer gives 1 for an unknown scene,
    // and the rows would then show bosses of layer 1 with the states of the top layer.
    return GetRealmCfg()["allGrade"][GetRealmLayer(SceneApi::GetSceneId())]["bossLists"];
  }
  void FlushPanel() override { FlushList(); }
};
VIEW("CrossServerMYSD2Opt", CrossMYSDOpt2View);

class CrossMYSDOpt3View : public CrossMYSDOptView {
 public:
  CrossMYSDOpt3View() : CrossMYSDOptView(8, "sceneTopBoss") {}

 private:
  void FlushPanel() override {
    // In the scene of the third row of bossLists `place` is 3, and the same number picks his name,
    // his position and his state.
    const int place = GetTopBoss(SceneApi::GetSceneId());
    const Value boss = GetRealmCfg()["allGrade"][GetTopLayer()]["bossLists"][place];
    N("labBoss").SetText(GetBossName(boss));
    N("richState")
        .ParseRichText(
            GetState("CrossServer.mysd4", "CrossServer.mysd5", boss, boss["RealFresh"], GetTopLayer(), place),
            20);
  }
};
VIEW("CrossServerMYSD3Opt", CrossMYSDOpt3View);
