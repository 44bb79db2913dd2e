// Pages of a BossField, which they find by their own record: VIEW("Boss#CircleBoss", BossFieldPage). All fields share one layout. A page
// with its own layout has the nodes of a BossBasePage, richCond for the conditions, and richPoints, which is empty unless kills cost
// points.
#pragma once
#include "ui/boss/boss_field.h"
#include "ui/boss/boss_page.h"

class BossFieldPage : public BossBasePage {
 protected:
  // Layout 5 leaves room for a row of tabs.
  void InitSkin() override { config_tab = {{"boss_field_skin", view_depth > 2 ? 5 : 2}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int index) override;
  Value GetShowList() const override { return field->GetLayers(); }
  double GetBossTime(const Value& boss) const override { return field->GetLeft(LayerOf(boss), BossOf(boss)); }
  bool GetRemind(const Value& boss) const override { return field->GetFlag(LayerOf(boss), BossOf(boss)); }
  void SetRemind(const Value& boss, bool on) override { field->SetFlag(LayerOf(boss), BossOf(boss), on); }
  bool CanRemind(const Value& boss) const override { return field->HasFlags(); }
  bool HasDot(const Value& boss) const override {
    return field->GetConfig().remind && field->HasDotFor(LayerOf(boss), BossOf(boss));
  }
  bool CanPress(const Value& boss) const override;
  Value GetTreeChild() const override;
  void UpdateCondCost() override;
  void OnEnter() override { field->Enter(LayerOf(select_data), BossOf(select_data)); }

  static int LayerOf(const Value& boss) { return int(boss["trueIndex"].Int()); }
  static int BossOf(const Value& boss) { return int(boss["index"].Int()); }
  BossField* field = BossField::OfView(view_def->GetKeys());
};

// With a plain list of all bosses in place of the menu.
class BossFieldListPage : public BossFieldPage {
 protected:
  void InitSkin() override { config_tab = {{"boss_field_skin", view_depth > 2 ? 6 : 3}}; }
};

// A list of layers, and the heads of a layer's bosses on a picture. Its layout has phList with phCell (labName) for the layers, a place
// phPos1, phPos2... for each boss, with phBoss (imgHead, labName, labTime), phDrop, btnEnter, and richCond. A boss whose row has a viewPos
// {x, y} stands there instead.
class BossMapPage : public SubView {
 protected:
  void InitSkin() override { config_tab = {{"boss_field_skin", 4}}; }
  virtual void OnLayer(int layer);  // the player has selected a layer: requests its bosses
  virtual void OnEnter() { field->Enter(layer_, field->GetFirstBoss(layer_)); }

  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int index) override;
  void OnFlush(const Value& t, int index) override;
  void FlushPanel() override;

  int GetLayer() const { return layer_; }
  BossField* field = BossField::OfView(view_def->GetKeys());

 private:
  struct Head : BaseRender {
    void OnFlush() override;
    void FlushTime(const BossField& field, int layer);
  };
  void Choose(int layer);

  int layer_ = 0;
  BossField::Layers shown_;
  Own<ListView> layers_;
  std::vector<Own<Head>> heads_;
  Own<ItemListView> drops_;
};
