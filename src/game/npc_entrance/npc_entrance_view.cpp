// The scenes that an NPC lets the player into, with awards, conditions and prices.
#include "core/config_manager.h"
#include "game/npc/api.h"
#include "game/npc_entrance/npc_entrance_ctrl.h"
#include "game/scene/scene.h"
#include "ui/rich_text/scroll_text.h"
#include "ui/window/habits.h"

// Shows one row of EnterSceneNpcCfg. The index arrives with the flush parameter "param", set when
// the ENTRANCE dialog comes in; each cell then checks its own conditions and answers that dialog.
class NpcEntranceView : public OpensWithSound<ClosesWithScene<DetailView>> {
  struct Cell : BaseRender {
    void CreateChildCallBack() override { Click("btnGo", ON(Go)); }
    void OnFlush() override {
      const Value scene = ConfigManager::Instance->GetSceneConfig(int(data["nSceneId"].Int()));
      // The entrance's own name comes first; the scene's name is the fallback.
      N("labScene").SetText(data["name"].Str(scene["name"].Str()));
      N("richDesc").ParseRichText(NpcEntranceCtrl::GetCondStr(data["conds"]), 18, COLOR3B::GREEN);
    }
    void Go() {
      // If a condition fails, the window stays open and the player can choose another scene.
      if (!NpcEntranceCtrl::GetCondDone(data["conds"])) return;
      // The server uses this number to index the same `sceneList`, so the cells must keep the
      // order of the config: the second cell sends "enter,2".
      NpcTalk::Answer(NPC_DIALOG_TYPE::ENTRANCE, index);
      CloseViewByDef("NpcEntrance");
    }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"npc_entrance_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    const Placeholder& place = Ph("phDesc");
    // Created only now because its size comes from the loaded layout.
    desc_.emplace(place.x, place.y, place.w, place.h);
    PutAt("phDesc", desc_->GetView());
    awards_ = CreateItemListView("phAward");
    scenes_ = CreateListView("phEntrance", "phEntranceCell", ClassOf<Cell>());
  }
  void OnFlush(const Value& t, int) override {
    const Value cfg = NpcEntranceCtrl::GetCfg(int(t["param"]["index"].Int()));
    if (!cfg) return;
    // The scene may be missing or may not hold this NPC; the title is then left empty.
    const Npc* npc = Scene::Instance ? Scene::Instance->GetNpcByNpcId(int(cfg["npcId"].Int())) : nullptr;
    N("labTitle").SetText(npc ? npc->GetName() : "");
    desc_->SetData(cfg["desc"]);
    N("grpAward").SetVisible(bool(cfg["drops"]));
    awards_->SetData(cfg["drops"]);
    scenes_->SetDataList(cfg["sceneList"]);
    scenes_->JumpToTop();
  }

  std::optional<ScrollText> desc_;
  Own<ItemListView> awards_;
  Own<ListView> scenes_;
};
VIEW("NpcEntrance", NpcEntranceView);
