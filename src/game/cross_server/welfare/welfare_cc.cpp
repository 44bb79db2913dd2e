// Bosses of welfare: dungeons that cost tickets. An NPC in the city lets the role in.
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/cross_server/api.h"
#include "game/cross_server/welfare/commands.h"
#include "game/cross_server/welfare/welfare.h"
#include "game/dungeon/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"
#include "ui/window/layer_npc_view.h"
#include "ui/window/scene_opt_view.h"

// Keeps the number of bosses that the server reports for the dungeon's panel, and gives the page
// and the NPC's view the same awards and costs.
class CrossServerFLCC : public BaseProtocol {
  SINGLETON(CrossServerFLCC)
 public:
  std::optional<int> flBossCount;  // bosses left; none: not received yet

  // Uses the function that also picks the loot at the local server, so the awards shown follow the
  // same rule as the drops.
  static Value GetAwards(const Value& row) {
    return GetWelfareAwards(row, OtherData::Instance->GetCombindCount());
  }
  static std::string GetCost(const Value& row) { return Cost(row["consume"][1]).GetText(); }

 protected:
  void RegisterAllProtocols() override {
    // The count is stored before the flush, because the panel reads it from here.
    RegisterProtocol(CrossWelfareCmd::kLeft, [this](int left) {
      flBossCount = left;
      FlushOpenByDef("CrossServerFLOpt");
    });
  }
};
static const HandlerOf<class CrossServerCtrl, CrossServerFLCC> welfare;

class CrossServerBossFLPage : public SubView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      awards = CreateItemListView("phAward");
      awards->SetItemsInterval(4);
      model = CreateModel("phModel", ResPath::GetMonsterBigAnimPath);
      // The request is the same for all cells; which dungeon to enter is chosen later at the NPC.
      Click("btnDo", [] { CrossServer::SendEnter(CrossServer::FL); });
    }
    void OnFlush() override {
      // The first boss of the list stands for the whole dungeon with its level and model.
      const Value monster = Boss::GetMosterCfg(int(data["bossList"][1]["nBossId"].Int()));
      N("labName").SetText(data["rateDesc"]);
      N("labLv").SetText(monster["level"].Str() + L("Common.Ji"));
      N("richCost").ParseRichText(CrossServerFLCC::GetCost(data));
      model->Show(int(monster["modelid"].Int()));
      awards->SetData(ItemApi::GetMyAwards(CrossServerFLCC::GetAwards(data)));
    }
    Node CreateSelectEffect() override { return {}; }
    Own<ItemListView> awards;
    Own<ModelAnimate> model;
  };

  void InitSkin() override { config_tab = {{"cross_server_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>(), {}, ScrollDir::Horizontal);
    // Fills the cells again when the bag changes, so that costs are worked out anew.
    OnBagChange(ON(FlushPanel));
  }
  void FlushPanel() override { list_->SetDataList(Cfg("CrossWelfareCfg")); }

  Own<ListView> list_;
};
VIEW("CrossServer#FuLi", CrossServerBossFLPage);

class CrossFLNpcView : public LayerNpcOf<NPC_DIALOG_TYPE::FU_LI_BOSS> {
  // Forgets the count of an earlier dungeon. A leftover 0 would show in the next one, and would
  // let the role leave without the alert, until kLeft arrives.
  void InitCfg() override { CrossServerFLCC::Instance->flBossCount.reset(); }
  // The server says whether one ticket is enough.
  Value GetLayers() override {
    constexpr int kLate = 3;
    // Before the first merge the rows carry no awards. From kLate merges on, the hint for a
    // missing ticket is a different one.
    const int merges = GetCombindCount();
    Value layers = Value::NewTable();
    for (const Value& row : Cfg("CrossWelfareCfg")) {
      const int ticket = int(row["consume"][1]["id"].Int());
      // Counted before the push, so the first row gets 0 + 1 = 1. The number must equal the row's
      // index in CrossWelfareCfg, by which EnterWelfare looks up the choice.
      Value layer{{"layer", layers.Count() + 1},
                  {"name", row["rateDesc"]},
                  {"cond", CrossServerFLCC::GetCost(row)},
                  {"awards", merges ? CrossServerFLCC::GetAwards(row) : Value()}};
      // These texts are added just for a role without a single ticket.
      if (!BagApi::GetItemNumInBagById(ticket)) {
        layer.Set("lack_dialog", L("CrossServer.Fl5", {ItemData::GetItemConfig(ticket)->name}));
        layer.Set("lack_hint", L(merges >= kLate ? "CrossServer.Fl8" : "CrossServer.Fl6"));
      }
      layers.Push(layer);
    }
    return layers;
  }
};
VIEW("CrossServerFLNpc", CrossFLNpcView);

class CrossFLOptView : public SceneOptBaseView {
  void InitSkin() override {
    config_tab = {{"cross_server_opt_ui_cfg", 2}};
    view_pos = {150, 390};
  }
  void OpenCallBack() override { fbId = Fuben::GetFbId(); }
  void FlushPanel() override {
    fbId = Fuben::GetFbId();
    // Without a count the text stays empty rather than claim that no boss is left.
    const std::optional<int> count = CrossServerFLCC::Instance->flBossCount;
    N("richCount")
        .ParseRichText(count ? L("CrossServer.Fl7", {GlobalFunc::GetColorStr(*count > 0), *count}) : "", 20);
  }
  // An empty optional differs from 0, so the alert also comes while the count is unknown; a
  // received 0 alone lets the role leave unasked.
  bool GetExitNeedAlert() override { return CrossServerFLCC::Instance->flBossCount != 0; }
  void SureExit() override { CrossServer::SendEnter(0); }
};
VIEW("CrossServerFLOpt", CrossFLOptView);
// Takes the ids as one unbroken range, whereas the rules below name them one by one. A further
// dungeon has to be added to both.
static const FubenPanel welfare_panel{
    [](int id) { return id >= FubenID::CROSS_FL_1 && id <= FubenID::CROSS_FL_3; }, "CrossServerFLOpt"};
static const SceneRules<AutoPickupSceneLogic> rules{
    {FubenID::CROSS_FL_1, FubenID::CROSS_FL_2, FubenID::CROSS_FL_3}};
