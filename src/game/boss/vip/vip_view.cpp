/*
 * Shows the VIP bosses one layer at a time. layer_ holds the shown layer: opening the page, a link
 * or a tab changes it, and the list, the selection and the dots are then read from field for that
 * layer. FlushPanel fills the tabs and moves off a layer that is no longer shown. The second view
 * is a BossHelpPanel with its own exit text.
 */
#include "game/boss/vip/vip_cc.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"

// Above the bosses stands a tab for each layer.
class BossVipPage : public BossFieldListPage {
  void InitSkin() override { config_tab = {{"boss_vip_skin", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    tabs_ = CreateListView(
        "phTabs", "phTab", ClassOf<BossTab>(),
        [this](int, const Value& tab) {
          // Ignores the tab of the current layer, so ChangeToIndex in FlushPanel can't lead back
          // into ShowLayer.
          if (tab && LayerOf(tab) != layer_) ShowLayer(LayerOf(tab));
        },
        ScrollDir::Horizontal);
    tabs_->SetSelectCheckCallBack(ON(MayOpen));
    BossFieldListPage::LoadCallBack(index, loaded_times);
  }

  bool MayOpen(int, const Value& tab) {
    const bool may = BossVipCC::Instance->HasOpened(LayerOf(tab));
    if (!may) ErrorRemind(BossVipCC::Instance->SayOpens(LayerOf(tab)));
    return may;
  }

  void ShowIndexCallBack(int index) override {
    const BossField::Layers shown = field->GetShown();
    // 0 matches no layer, as they count from 1, so the list stays empty.
    layer_ = shown.empty() ? 0 : shown.front();
    BossFieldListPage::ShowIndexCallBack(index);
    ScrollToTab();
  }
  // The layer's first living boss, also if a link names another one.
  void Select(int layer, int) override {
    // A hidden layer is refused without a word, one that hasn't opened with a message. MayOpen
    // expects a tab, hence the small table.
    if (!field->IsShown(layer) || !MayOpen(0, {{"trueIndex", layer}})) return;
    ShowLayer(layer);
    ScrollToTab();
  }
  void ScrollToTab() { tabs_->SetSelectItemToLeft(tabs_->GetSelectIndex()); }
  void ShowLayer(int to) {
    layer_ = to;
    // The old selection belongs to the former layer's list.
    select_data = {};
    FlushMenu();
  }

  Value GetShowList() const override {
    Value list = Value::NewTable();
    for (const Value& one : field->GetLayers())
      if (LayerOf(one) == layer_) list.Push(one);
    return list;
  }
  Value GetTreeChild() const override {
    return {{"trueIndex", layer_}, {"index", field->GetFirstBoss(layer_)}};
  }

  bool HasDot(const Value& boss) const override {
    return field->ShouldNotify(layer_, BossOf(boss)) &&
           RoleData::Instance->GetVipLevel() >= field->GetNeededLevel(layer_);
  }

  void FlushPanel() override {
    // A new level may hide the layer that shows.
    if (const BossField::Layers shown = field->GetShown(); !shown.empty() && !field->IsShown(layer_))
      return ShowLayer(shown.front());
    Value rows = field->GetLayers();
    // Places count from 1: if the second row has layer_, chosen becomes 2; it stays 0 without a
    // match.
    int place = 0, chosen = 0;
    for (Value row : rows) {
      ++place;
      if (LayerOf(row) == layer_) chosen = place;
      row.Set("dot", field->HasDotIn(LayerOf(row)));
    }
    tabs_->SetDataList(rows);
    tabs_->ChangeToIndex(chosen);
    N("richCounts").ParseRichText(BossVipCC::Instance->tries.GetText(), 18);
    BossFieldListPage::FlushPanel();
  }

  int layer_ = 0;
  Own<ListView> tabs_;
};
VIEW("Boss#VIPBoss", BossVipPage);

class BossVipPanel : public BossHelpPanel {
  std::string GetExitDesc() override { return L("Boss.Tip40"); }
};
VIEW("BossVIPFB", BossVipPanel);
