// The window of an NPC who lets the player into several layers: awards, conditions and a button for each. For a BossField that names it as
// its `npc` this is all:
//
//   VIEW("CrossServerLHNpc", LayerNpcOf<NPC_DIALOG_TYPE::LUN_HUI>);
//
// Others override GetLayers.
#pragma once
#include "ui/boss/boss_field.h"
#include "ui/list/list_view.h"
#include "ui/window/scene_npc_view.h"

class LayerNpcView : public SceneNpcBaseView {
 public:
  using SceneNpcBaseView::SceneNpcBaseView;

 protected:
  // Rows {layer, name, cond, awards}: `layer` is sent as the answer, `cond` is rich text. If the role can't enter, the button only tells
  // the reason: `lack` is a notice, `lack_dialog` a dialog, with `lack_hint` below it.
  virtual Value GetLayers();
  virtual BossField::Layers GetShown(const BossField& field) { return field.GetShown(); }
  virtual const BossField* GetField() { return BossField::Find(view_def->GetKeys()); }
  // `desc` of the record, or else the rules of the field.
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
