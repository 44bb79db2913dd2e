// The card of an NPC who leads into several layers: what waits in each, what it takes, and a button that answers him with its
// number. For a BossField that names it as its `npc` nothing more has to be written:
//
//   VIEW("CrossServerLHNpc", LayerNpcOf<NPC_DIALOG_TYPE::LUN_HUI>);
//
// Others say which layers there are in GetLayers.
#pragma once
#include "ui/boss/boss_field.h"
#include "ui/list/list_view.h"
#include "ui/window/scene_npc_view.h"

class LayerNpcView : public SceneNpcBaseView {
 public:
  using SceneNpcBaseView::SceneNpcBaseView;

 protected:
  // {layer, name, cond, awards}; `cond` is rich, and `layer` the answer. With a `lack` the player only reads that, with a `refusal`
  // the same at the edge of the screen.
  virtual Value GetLayers();
  virtual const BossField* GetField() { return BossField::Find(view_def->GetKeys()); }
  // `desc` of the record, or the rules of the field.
  std::string GetDesc() override;

  void InitSkin() override { config_tab = {{"scene_opt_ui_cfg", 4}}; }
  void OnLoaded(int index) override;
  void FlushPanel() override;

 private:
  struct Row;
  Own<ListView> rows_;
};

template <NPC_DIALOG_TYPE kind>
struct LayerNpcOf : LayerNpcView {
  LayerNpcOf() : LayerNpcView(kind) {}
};
