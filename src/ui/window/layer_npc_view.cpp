/*
 * Lists the layers an NPC offers and lets the player choose one. GetLayers builds the rows from
 * the boss field, FlushPanel completes them and hands them to the list, and the button of a Row
 * either tells why the role can't enter or answers the NPC and closes the window. Changes of the
 * bag, level or circle build the rows anew, so that the reasons stay current.
 */
#include "ui/window/layer_npc_view.h"

struct LayerNpcView::Row : BaseRender {
  void CreateChildCallBack() override {
    awards = CreateItemListView("phAward");
    awards->SetItemsInterval(8);
    Click("btnGo", [this] {
      // The dialog goes before the notice if a row has both. Either one returns before an answer
      // is sent.
      if (data["lack_dialog"]) {
        if (Alert* dialog = ShowJustSure(alert, data["lack_dialog"].Str()))
          dialog->SetAdditionStr(data["lack_hint"].Str(), AlertAdditionPos::Bottom, COLOR3B::YELLOW3);
        return;
      }
      if (data["lack"]) return FloatingTopRightText(data["lack"].Str());
      NpcTalk::Answer(NPC_DIALOG_TYPE(data["kind"].Int()), int(data["layer"].Int()));
      CloseViewByDef(data["view"].Str());
    });
  }
  void OnFlush() override {
    N("labName").SetText(data["name"]);
    N("richCond").ParseRichText(data["cond"]);
    awards->SetData(data["awards"]);
  }
  Node CreateSelectEffect() override { return {}; }
  Own<ItemListView> awards;
  Own<Alert> alert;
};

Value LayerNpcView::GetLayers() {
  Value layers = Value::NewTable();
  const BossField* field = GetField();
  // Without a field the list is simply empty.
  if (!field) return layers;
  for (const Value& row : field->GetLayers(GetShown(*field))) {
    const int layer = int(row["trueIndex"].Int());
    const auto& lack = field->GetConfig().lack;
    layers.Push({{"layer", layer},
                 {"name", row["name"]},
                 {"cond", field->GetConfig().cond(layer, 1)},
                 {"awards", row["child"][1]["showDrop"]},
                 {"lack", lack && !field->CanEnter(layer) ? Value(lack(layer, 1)) : Value()}});
  }
  return layers;
}

std::string LayerNpcView::GetDesc() {
  const BossField* field = GetField();
  const Value desc = view_def->row["desc"];
  return !desc && field && field->GetConfig().rules ? field->GetConfig().rules() : desc.Str();
}

void LayerNpcView::OnLoaded(int index) {
  // FlushPanel uses rows_, so the list is created before anything that can call it.
  rows_ = CreateListView("phLayers", "phLayer", ClassOf<Row>());
  OnBagChange(ON(FlushPanel));
  OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL, OBJ_ATTR::ACTOR_CIRCLE}, ON(FlushPanel));
  SceneNpcBaseView::OnLoaded(index);
}

void LayerNpcView::FlushPanel() {
  Value layers = GetLayers();
  // Row needs both when its button is tapped. They are added here, so an override of GetLayers
  // need not supply them.
  for (Value layer : layers) {
    layer.Set("kind", int(npcID));
    layer.Set("view", view_def->GetKeys());
  }
  rows_->SetDataList(layers);
}
