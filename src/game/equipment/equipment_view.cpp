// The window of forging, and its pages for strengthening.
#include "game/equipment/qianghua_data.h"
#include "ui/api.h"
#include "ui/equip/strength_page.h"
#include "ui/equip/suit_view.h"
#include "ui/runtime/game_cond_mgr.h"

class EquipmentCtrl : public BaseController {
  SINGLETON(EquipmentCtrl)
};
MODULE(EquipmentCtrl);

// The page that makes gems has no tab: that of gems leads there.
class EquipmentView : public BigWindow {
  void InitTabbarData() override {
    InitPagesDef();
    std::erase(tabbar_group, mix_);
  }
  int GetDefaultSelect() override { return mix_->open ? 0 : BigWindow::GetDefaultSelect(); }
  int CheckPageOpen() override {
    if (mix_->open && tabbar) tabbar->ClearSelect();
    return BigWindow::CheckPageOpen();
  }
  void OnGameCondChange(Name cond) override {
    if (!mix_->open) BigWindow::OnGameCondChange(cond);
  }
  // Guides also name its tabs "tab#1", "tab#2"...
  Node OnGetUiNode(const std::string& name) override {
    const Value tab = GlobalFunc::GetViewTabIndex(name);
    return tab && tabbar ? tabbar->GetToggle(int(tab.Int())) : BigWindow::OnGetUiNode(name);
  }

  const ViewKey mix_ = "Equipment#StoneMix";
};
VIEW("Equipment", EquipmentView);

// Without this condition there is no golden strengthening, and so no tabs.
class StrengthView : public SubTabView {
  void OnShown(int index, bool has_just_loaded) override {
    SubTabView::OnShown(index, has_just_loaded);
    if (!GameCondMgr::Instance->GetValue("CondId337")) tabbar->SetVisible(false);
  }
};
VIEW("Equipment#Strength", StrengthView);

struct StrengthBasePage : StrengthPage {
  StrengthBasePage()
      : StrengthPage({"EquipmentQHSuit", QianghuaCtrl::StarCount, &QianghuaCtrl::GetStrengthenConsume}) {}
};
VIEW("Equipment#Strength#Base", StrengthBasePage);

class QiangHuaSuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value&) const override {
    return QianghuaCtrl::Instance->GetSuit().GetShown(2);
  }
};
VIEW("EquipmentQHSuit", QiangHuaSuitView);
