// The pages of a BossField, which they find by their own record: VIEW("Boss#CircleBoss", BossFieldPage). Each has a layout for all
// fields; another one is like that of a BossBasePage, with richCond for what it takes, and richPoints, which only shows where kills
// cost points.
#pragma once
#include "ui/boss/boss_field.h"
#include "ui/boss/boss_page.h"

class BossFieldPage : public BossBasePage {
 protected:
  // Lower where a row of tabs stands above it.
  void InitSkin() override { config_tab = {{"boss_field_skin", view_depth > 2 ? 5 : 2}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int index) override;
  void FlushPanel() override;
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

 private:
  BossField::Layers shown_;
};

// With a plain list of all bosses in place of the menu.
class BossFieldListPage : public BossFieldPage {
 protected:
  void InitSkin() override { config_tab = {{"boss_field_skin", view_depth > 2 ? 6 : 3}}; }
};

// Layers, and the heads of their bosses at places on a picture. Its layout has phList with phCell (labName) for the layers, phPos1
// to phPos8 as far as there are bosses, with phBoss (imgHead, labName, labTime); phDrop, btnEnter, and richCond.
// A boss whose row has a viewPos {x, y} stands there instead.
class BossMapPage : public SubView {
 protected:
  void InitSkin() override { config_tab = {{"boss_field_skin", 4}}; }
  virtual void OnLayer(int layer);  // has been chosen: asks for what isn't known of it
  virtual void OnEnter() { field->Enter(layer_, 1); }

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
