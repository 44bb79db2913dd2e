/*
 * Shows the personal bosses twice: as a page of cards from which a fight is asked for, and as a
 * small panel while the fight runs. The cards get their rows from GetShowLayer and their state
 * from GodEquipPrivilegeCC, whose event flushes the page after each report of used fights. The
 * panel gets nothing from the page: it finds its boss by the scene and its progress by the
 * monsters in view.
 */
#include "game/bag/api.h"
#include "game/dungeon/api.h"
#include "game/god_equip_coming/privilege/privilege_cc.h"
#include "game/scene/api.h"
#include "ui/window/scene_opt_view.h"

// A card for each kind of boss.
class PrivilegePage : public SubView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      model = CreateModel("phModel", ResPath::GetMonsterBigAnimPath);
      drops = CreateItemListView("phDrop");
      drops->SetItemsInterval(6);
      Click("btnEnter", [this] { OnEnter(); });
    }
    void OnFlush() override {
      if (!data) return;
      drops->SetData(ItemApi::GetMyAwards(cc->GetCombineCfg(data)["dropshow"]));
      N("labRare").SetText(data["rareDesc"]);
      if (const Value monster = cc->GetMonster(data)) {
        N("labName").SetText(monster["name"]);
        N("labLevel").SetText(monster["level"].Str() + L("Common.Ji"));
        model->Show(int(monster["modelid"].Int()));
      }
      FlushState();
    }
    void FlushState() {
      const int kind = GetIndex(), left = cc->GetLeftTimes(kind);
      // IsByQuest holds only for a role that isn't noble enough, so the button names the quest
      // just where the quest is what lets the role in.
      const bool by_quest = cc->IsByQuest(kind), is_active = by_quest || cc->IsActive(kind);
      N("richCond")
          .ParseRichText(L("GodEquipComing.Tip8",
                           {GlobalFunc::GetColorStr(left > 0), left, GlobalFunc::GetColorStr(is_active),
                            cc->GetCfg()["sameCfg"][kind]["btnDesc"]}),
                         18);
      SetBtn("btnEnter", by_quest ? L("Vip.Tip10") : "挑 战", true, is_active && left > 0);
      N("btnEnter").AddClickGuide(by_quest);
    }
    void OnEnter() {
      const int kind = GetIndex();
      // The realm ignores a challenge that fails these tests and sends no answer, so the player
      // learns the reason only here.
      if (!cc->GetLeftTimes(kind)) return Feature::ErrorRemind(L("GodEquipComing.Tip16"));
      if (!cc->IsActive(kind) && !cc->IsByQuest(kind)) return Feature::ErrorRemind(L("GodEquipComing.Tip10"));
      cc->SendChallenge(kind);
    }
    Node CreateSelectEffect() override { return {}; }

    GodEquipPrivilegeCC* cc = GodEquipPrivilegeCC::Instance;
    Own<ModelAnimate> model;
    Own<ItemListView> drops;
  };

  void InitSkin() override { config_tab = {{"god_domain_skin", 2}}; }
  void LoadCallBack(int, int) override {
    cards_ = CreateListView("phList", "phCell", ClassOf<Cell>(), {}, ScrollDir::Horizontal);
    cards_->SetItemsInterval(12);
    cards_->ListMove(N("btnLeft"), N("btnRight"), cards_->GetView()->getContentSize().width);
    Bind(GodEquipPrivilegeCC::EventList, ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    FlushPanel();
    const auto* cc = GodEquipPrivilegeCC::Instance.get();
    int first = 1;
    // Runs downwards so that the lowest kind that can be fought wins: with 2 and 4 open, the list
    // starts at 2. If none is open, it starts at 1. The count is that of the shown cards, so
    // FlushPanel has to come first.
    for (int kind = int(cards_->GetDataList().Count()); kind >= 1; --kind)
      if (cc->IsActive(kind) && cc->GetLeftTimes(kind) > 0) first = kind;
    cards_->SetSelectItemToLeft(first);
  }
  void FlushPanel() override { cards_->SetDataList(GodEquipPrivilegeCC::GetShowLayer()); }

  Own<ListView> cards_;
};
VIEW("GodEquipComing#Privilege", PrivilegePage);
VIEW("GodEquipComing2#Privilege", PrivilegePage);

// The panel during the fight.
class PrivilegeFbCom : public SceneOptBaseView {
  void InitSkin() override { config_tab = {{"god_domain_skin", 3}}; }
  void ShowIndexCallBack(int) override {
    has_met_ = false;
    FlushPanel();
  }
  // No event is bound for the boss's arrival or death, so the panel looks again at each call.
  void UpdateTime() override { FlushPanel(); }
  void FlushPanel() override {
    has_met_ |= !SceneApi::GetMonsters().empty();
    const bool is_done = !GetExitNeedAlert();
    SetDesc("labDesc", is_done ? "" : L("GodEquipComing.Tip14"));
    const Value monster = cc_->GetMonster(cc_->GetActCfg()["peivlegeList"][GetKind()]);
    N("richGoal")
        .ParseRichText(L("GodEquipComing.Tip11", {GlobalFunc::GetColorStr(!is_done), monster["name"].Str()}),
                       18);
  }
  // By the scene, as nothing else is known after a lost link.
  static int GetKind() { return GodEquipPrivilegeCC::GetKindAt(SceneApi::GetSceneId()); }
  std::string GetExitDesc() override { return L("GodEquipComing.Tip9"); }
  // No monster in view means a victory only after one has been seen. On entry has_met_ is false
  // and leaving needs an alert; with the boss in view HasMonsterNow keeps the alert; once it is
  // dead both parts are false, and FlushPanel takes that for done.
  bool GetExitNeedAlert() override { return !has_met_ || GlobalFunc::HasMonsterNow(); }
  bool NeedHide(int scene_id, SceneType, int) override { return !cc_->GetKindAt(scene_id); }

  GodEquipPrivilegeCC* cc_ = GodEquipPrivilegeCC::Instance;
  bool has_met_ = false;  // the boss, or its corpse, has come into view
};
VIEW("PrivilegeFB", PrivilegeFbCom);

// Picks the panel by dungeon id, from the same kAlone that the realm uses to open the dungeons,
// while NeedHide goes by the scene.
static const FubenPanel panel{[](int id) { return std::ranges::count(GodDomainCmd::kAlone, id) > 0; },
                              "PrivilegeFB"};
