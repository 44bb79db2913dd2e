// The territories of the three camps, each a boss field. Kills in the territory of another camp bring a bounty.
#include "game/cross_server/api.h"
#include "game/cross_server/camps/commands.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/handlers.h"
#include "ui/window/layer_npc_view.h"

// Holds one boss field per camp and gives the pages, the panel and the guide's dialog a common
// source for territories, levels and relation texts.
class CrossServerThreeCC : public BaseProtocol {
  SINGLETON(CrossServerThreeCC)
  void Init() override {
    BaseProtocol::Init();
    int camp = 0;
    // The order of the pages gives the camp numbers: Wu becomes 1, Shu 2 and Wei 3. MakeField
    // appends, so the field of camp 3 lands at index 2, where GetField looks for it.
    for (const char* page : {"CrossServer#Three#Wu", "CrossServer#Three#Shu", "CrossServer#Three#Wei"})
      MakeField(++camp, page);
  }

 public:
  static Value GetTerritory(int camp) { return Cfg("TerritoryBossCfg")["territoryList"][camp]; }
  // Null for a camp outside 1 to 3. The index is only valid once Init has made the fields.
  const BossField* GetField(int camp) const {
    return camp >= 1 && camp <= 3 ? fields_[size_t(camp - 1)].get() : nullptr;
  }

  // `state`: a text for the color, whether it is the own territory, and the bounty there.
  static std::string GetRelation(int camp, std::string_view state) {
    const bool is_own = camp == CrossServer::myCamp();
    // Fills the places of `state` in a fixed order, so a text passed in must have them as color,
    // relation, bounty. In the own territory the bounty reads as none.
    return Format(state,
                  {GlobalFunc::GetColorStr(is_own), L(is_own ? "CrossServer.Three1" : "CrossServer.Three2"),
                   is_own ? L("Common.No") : Cfg("TerritoryBossCfg")["buffDesc"].Str()});
  }

 private:
  void MakeField(int camp, const char* page) {
    // The callbacks outlive this call, so they keep `camp` by value. Leaving sends move type 0,
    // which brings the role to the city without a plan for its arrival.
    fields_.push_back(New<BossField>(BossField::Config{
        .list = CampCmd::kBosses,
        .update = CampCmd::kBoss,
        .zone = camp,
        .layers = [camp] { return GetTerritory(camp)["allBoss"]; },
        .shown = BossField::Around,
        .respawn_time = [=, this](
                            int layer,
                            int boss) { return GetField(camp)->GetBoss(layer, boss)["freshTime"].Num(); },
        .missing = BossField::Missing::Alive,
        .ask = [camp](int) { SendProto(CampCmd::kAskBosses, camp); },
        .level = [] { return RoleData::Instance->GetRoleCircle(); },
        .range = [](const Value& layer) { return layer["needCircle"]; },
        .enter =
            [=, this](int layer, int) {
              const BossField& field = *GetField(camp);
              // The move types of the territories must be consecutive: camp 3 gives THREE1 + 2. A
              // role that may not enter gets a message, and no request is sent.
              field.CanEnter(layer) ? CrossServer::SendEnter(CrossServer::THREE1 + camp - 1)
                                    : ErrorRemind(L("CrossServer.CondTip3", {field.GetNeededLevel(layer)}));
            },
        .cond = [=, this](int layer, int) { return GetField(camp)->GetLevelText("CrossServer.Sy2", layer); },
        .points = OBJ_ATTR::ACTOR_TAO_FA_POINT,
        .page = page,
        .panel = "CrossServerThreeOpt",
        .npc = "CrossServerThreeNpc",
        .about =
            [camp](int, int) {
              const std::string name = Language("CrossServer")["ThreeName"][camp].Str(),
                                color(GlobalFunc::GetColorStr(camp == CrossServer::myCamp()));
              // Name and color are joined in here, which leaves three %s for GetRelation to fill.
              // The second line needs the color again, but GetRelation supplies it just once.
              return GetRelation(camp, "{wordcolor;%s;" + name + "：%s}\n{wordcolor;" + color + ";%s}");
            },
        .rules = [] { return L("CrossServer.Three4"); },
        .shows_time = false,
        .leave = [] { CrossServer::SendEnter(0); }}));
  }
  std::vector<Own<BossField>> fields_;
};
static const HandlerOf<class CrossServerCtrl, CrossServerThreeCC> camps;

// The tab of the role's own camp comes first.
class CrossServerThreePage : public SubTabView {
  void InitTabbarData() override {
    std::vector<ViewKey> pages;
    for (const auto& page : view_def->child_group) pages.push_back(page.get());
    // With camp 2 the tabs 1, 2, 3 become 2, 1, 3, as the partition keeps the order of the others.
    // A page without an index never counts as the own one.
    std::ranges::stable_partition(
        pages, [](ViewDef* page) { return page->index && page->index == CrossServer::myCamp(); });
    InitPagesDef(pages);
  }
};
VIEW("CrossServer#Three", CrossServerThreePage);

class CrossServerThreeBasePage : public BossFieldListPage {
  std::string GetAliveText() const override { return L("CrossServer.BossThere"); }
  bool IsAvailable(const Value& boss) const override {
    return field->CanEnter(LayerOf(boss)) && BossFieldListPage::IsAvailable(boss);
  }
  void UpdateCondCost() override {
    BossFieldListPage::UpdateCondCost();
    const Value own = Language("CrossServer")["ThreeName"][CrossServer::myCamp()];
    const int layer = LayerOf(select_data);
    // The needed level appears only while the role can't enter, and the line about the own camp
    // only if that camp has a name. The index of the page is the camp of the territory.
    N("richCond")
        .ParseRichText((field->CanEnter(layer) ? "" : field->GetConfig().cond(layer, 1) + "\n") +
                       CrossServerThreeCC::GetRelation(view_def->index, "{wordcolor;%s;%s}：%s") + "\n" +
                       (own ? L("CrossServer.Three3", {own}) : ""));
  }
  // The first living boss for which the role may enter.
  Value GetTreeChild() const override {
    for (const Value& layer : field->GetLayers())
      for (const Value& boss : layer["child"])
        if (field->CanEnter(LayerOf(layer)) && field->IsAlive(LayerOf(layer), BossOf(boss)))
          return {{"trueIndex", layer["trueIndex"]}, {"index", boss["index"]}};
    return {};
  }

  // Before the first list all bosses seem to be alive, so the page chooses again, unless the player has chosen another one.
  void ShowIndexCallBack(int index) override {
    BossFieldListPage::ShowIndexCallBack(index);
    guess_ = field->IsKnown() ? Value() : select_data;
  }
  void FlushPanel() override {
    if (!guess_ || !field->IsKnown()) return BossFieldListPage::FlushPanel();
    // Emptied before FlushMenu, as the nested FlushPanel would otherwise come here again without
    // end. If boss 1 was the guess and the list shows it dead, clearing select_data lets
    // GetTreeChild settle on boss 2. A choice the player has made meanwhile differs from the guess
    // and stays.
    const Value guess = std::exchange(guess_, {});
    if (guess["trueIndex"] == select_data["trueIndex"] && guess["index"] == select_data["index"])
      select_data = {};
    FlushMenu();  // calls FlushPanel again
  }
  Value guess_;
};
VIEW("CrossServer#Three#Wu", CrossServerThreeBasePage);
VIEW("CrossServer#Three#Shu", CrossServerThreeBasePage);
VIEW("CrossServer#Three#Wei", CrossServerThreeBasePage);

class CrossThreeNpcView : public LayerNpcOf<NPC_DIALOG_TYPE::TERRITORY_BOSS> {
  // The camp is the extra value that the guide sends with its dialog, with 1 as the fallback.
  int GetCamp() const { return int(data[3].Int(1)); }
  const BossField* GetField() override { return CrossServerThreeCC::Instance->GetField(GetCamp()); }
  std::string GetDesc() override {
    const Value land = CrossServerThreeCC::GetTerritory(GetCamp());
    return land["npcTitle"].Str() + "：" + land["npcDesc"].Str() + "\n" +
           CrossServerThreeCC::GetRelation(GetCamp(), land["npcState"].View());
  }
  BossField::Layers GetShown(const BossField& field) override {
    const BossField::Layers shown = field.GetShown();
    return field.IsInRange(BossField::InRange(field).back()) ? shown : BossField::Layers();
  }
  void InitCfg() override {
    // The territory's `ask` ignores its argument and asks for the camp it has captured, so the 1
    // picks nothing.
    if (const BossField* field = GetField()) field->GetConfig().ask(1);
  }
};
VIEW("CrossServerThreeNpc", CrossThreeNpcView);
VIEW("CrossServerThreeOpt", BossFieldPanel);  // in the territories of all three camps
