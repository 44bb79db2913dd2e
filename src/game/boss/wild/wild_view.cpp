// The page of the wilds, with lands, scenes and the way there, and the dialog of the NPCs who lead to some of them.
#include "game/bag/api.h"
#include "game/bag/item_data.h"
#include "game/boss/wild/wild_cc.h"
#include "game/quest/api.h"
#include "ui/grid/grid_scroll.h"
#include "ui/item/item_list_view.h"
#include "ui/list/accordion.h"
#include "ui/widget/model_animate.h"
#include "ui/window/scene_npc_view.h"

namespace {

std::string GetLevels(const Value& scene) {
  const Value levels = scene["showLv"];
  return levels[2] ? L("Boss.Tip114", {levels[1], levels[2]})
                   : GlobalFunc::GetCircleLvStr(int(scene["needCircle"].Int()), int(levels[1].Int()));
}
// Scene takes both its count of living bosses and its red point from this one key, so the two
// can't refer to different scenes.
WildPlace PlaceOf(const Value& scene) {
  return {int(scene["topIndex"].Int()), int(scene["childIndex"].Int())};
}

}  // namespace

// The accordion drives this page. ShowIndexCallBack fills it and selects a place, the select
// callback passes the scene to Choose, and Choose stores it in select_data_ for OnEnter.
// FlushPanel refreshes just the rows, so the details of the chosen scene stay as Choose left them.
class BossWildPage : public SubView {
  struct Land : AccordionTxtRender {
    // The row's index is used as the number of the land, here and in the query of the click
    // callback, so rows must stay in the order of the lands.
    int GetRemind() override { return BossWildCC::Instance->HasRedPointByLand(index); }
  };

  struct Scene : AccordionItemRender {
    void OnFlush() override {
      const int alive = BossWildCC::Instance->GetSceneAliveCount(PlaceOf(data));
      N("labLevel").SetText(GetLevels(data));
      N("imgHead").SetImage(ResPath::GetBossIcon(int(data["bossIcon"].Int(1))));
      // With 2 alive and a bossCount of 5 the last part reads "2/5", in the colour for true; with
      // none alive it reads "0/5" in the colour for false.
      N("richName")
          .ParseRichText(L("Boss.Tip115", {data["tabName"], GlobalFunc::GetColorStr(alive > 0),
                                           std::to_string(alive) + "/" + data["bossCount"].Str()}),
                         18);
      OnCheckRemind();
    }
    int GetRemind() override { return BossWildCC::Instance->HasRedPoint(PlaceOf(data)); }
  };

  void InitSkin() override { config_tab = {{"boss_wild_skin", 1}}; }

  void LoadCallBack(int, int) override {
    const Placeholder at = Ph("phMenu");
    menu_ = New<Accordion>();
    PutAt("phMenu", menu_->CreateView({.width = at.w,
                                       .height = at.h,
                                       .itemRender = ClassOf<Land>(),
                                       .child_render = ClassOf<Scene>(),
                                       .child_skin = Ph("phScene").part}));
    menu_->SetSelectCallBack([this](int, const Value& scene) { Choose(scene); });
    menu_->SetClickCallBack([this](int index, const Value& row) {
      // Only a land's row has "child". Pressing a land that isn't expanded asks the server about
      // it; pressing the expanded one again sends nothing.
      if (row["child"] && index != menu_->GetExpandIndex()) cc_->SendQuery(index);
      return true;
    });
    model_ = CreateModel("phModel", ResPath::GetMonsterBigAnimPath);
    drops_ = CreateItemListView("phDrop");
    Click("btnEnter", ON(OnEnter));
  }

  void ShowIndexCallBack(int) override {
    const Value lands = BossWildCC::GetListCfg();
    // A place wanted by another feature comes before the quest, and the quest before the default.
    // A wanted place of land 2 thus selects that land and sends the query for 2, whatever the
    // quest says.
    const std::optional<WildPlace> wanted = cc_->TakeSelect();
    const bool is_first = !wanted && Quest::GetCurQuestExt()["firstWild"];  // starts in the first scene
    const WildPlace place = wanted ? *wanted : is_first ? WildPlace() : BossWildCC::GetDefaultTop(lands);
    // The rows must be there before one of them can be selected.
    menu_->SetData(lands);
    menu_->SetSelectItemToTop(place.scene, place.land, false);
    if (!is_first) cc_->SendQuery(place.land);
  }

  void FlushPanel() override {
    menu_->FlushAll();
    menu_->OnCheckRemind();
  }

  void Choose(const Value& scene) {
    // Without a scene the last choice stays, both on the page and in select_data_.
    if (!scene) return;
    select_data_ = scene;
    model_->Show(int(scene["bossModel"].Int(1)));
    N("labName").SetText(scene["bossName"]);
    std::string stars;
    // One image tag for each star: a showStar of 3 gives three, a missing one counts as 4, and 0
    // leaves the text empty.
    for (int64_t i = scene["showStar"].Int(4); i > 0; --i)
      stars += "{image;" + ResPath::GetCommon1("ty_star") + ";22,20;0.6}";
    N("richStars").ParseRichText(stars);
    drops_->SetData(ItemApi::GetMyAwards(scene["drops"]));
    // A scene without a level text gets Boss.Tip109 instead of a condition with a gap. The colour
    // comes from the same check that OnEnter makes.
    const std::string levels = GetLevels(scene);
    N("richCond")
        .ParseRichText(levels.empty() ? L("Boss.Tip109") : L("Boss.Tip108", {levels}), 18,
                       BossWildCC::CanEnter(scene) ? COLOR3B::GREEN : COLOR3B::RED);
    N("btnEnter").SetText(L("Boss.Tip106", {scene["tabName"], scene["bossCount"]}));
  }

  void OnEnter() {
    if (!select_data_) return;
    // Checked again at the press, as the colour shows only what held when the scene was chosen.
    if (!BossWildCC::CanEnter(select_data_)) return ErrorRemind(L("Boss.Tip107"));
    // An index of 0 means no transfer, so the press then does nothing.
    if (const int point = int(select_data_["chuanSongIndex"].Int())) GlobalFunc::TransferTo(point, true);
  }

  Node OnGetUiNode(const std::string& name) override {
    return name == "BossWildBtn" ? N("btnEnter") : SubView::OnGetUiNode(name);
  }

  BossWildCC* cc_ = BossWildCC::Instance;
  Value select_data_;  // the chosen scene
  Own<Accordion> menu_;
  Own<ModelAnimate> model_;
  Own<ItemListView> drops_;
};
VIEW("Boss#WildBoss#Wild", BossWildPage);

// InitCfg picks the row of the config, and the title, description, drops and condition are all
// read from it, so it has to run before them.
class BossWildNpcView : public SceneNpcBaseView {
 public:
  BossWildNpcView() : SceneNpcBaseView(NPC_DIALOG_TYPE::WILD_BOSS) {}

 private:
  void InitSkin() override { config_tab = {{"boss_wild_skin", 2}}; }
  // Without a fourth argument in the NPC's data the first row is used.
  void InitCfg() override { row_ = Cfg("EnterWildBossNpcCfg")[data[3].Int(1)]; }
  std::string GetTitleStr() override { return row_["title"].Str(); }
  std::string GetSub1Str() override { return "怪物刷新"; }
  std::string GetSub2Str() override { return "怪物掉落"; }
  void LoadCallBack(int, int) override {
    constexpr float kLine = 90;
    drops_ = CreateGridScroll("phDrops", {}, ClassOf<ItemCell>(), 6, kLine);
  }
  void FlushPanel() override { drops_->SetDataList(ItemData::GetJobAwards(row_["drops"])); }
  std::string GetDesc() override { return row_["desc"].Str(); }

  // Builds the level condition from the first scene alone. Conditions of 60 for type 1 and 80 for
  // type 2 give a range text and a check from 60 to 80. With only the 60, the text comes from
  // GetCircleLvStr and the check runs up to kEndless.
  std::string GetCond() override {
    constexpr int kLowest = 1, kHighest = 2, kEndless = 9999;
    std::map<int64_t, int> levels;
    for (const Value& cond : row_["sceneList"][1]["conds"])
      levels[cond["type"].Int()] = int(cond["value"].Int());
    // A type that isn't listed reads as 0 here, since the map adds it on access. So a high of 0
    // means no upper limit.
    const int low = levels[kLowest], high = levels[kHighest];
    std::string text = GlobalFunc::GetCircleLvStr(0, low);
    if (high) text = L("Boss.Tip114", {low, high});
    if (text.empty()) text = L("Boss.Tip109");
    return L("Boss.Tip110",
             {GlobalFunc::GetColorStr(GlobalFunc::CheckRoleLevelRang(low, high ? high : kEndless)), text});
  }

  Value row_;  // of the place that the NPC leads to
  Own<GridScroll> drops_;
};
VIEW("BossWildNpc", BossWildNpcView);
