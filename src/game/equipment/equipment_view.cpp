// The window of forging, and its pages for strengthening.
#include "game/equipment/qianghua_data.h"
#include "ui/api.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"

class EquipmentCtrl : public BaseController {
  SINGLETON(EquipmentCtrl)
};

VIEW("Equipment", BigWindow);

VIEW("Equipment#Strength", SubTabView);

class StrengthBasePage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"equipment_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("btnSuit", [] { OpenViewByDef("EquipmentQHSuit"); });
    Click("btnHelp", [] { RuleDescTipApi::Show(L("Equipment.Rules")); });
  }
  void OnChoose(const Upgrade& up) override {
    const int level = up.level - 1;
    const auto [stage, star] = GlobalFunc::GetStageStar(level, false, QianghuaCtrl::StarCount);
    N("labLevel").SetText(QianghuaCtrl::FormatLevStr(level));
    N("richStar").ParseRichText(Format("{star;%d;%d;%d}", {star, QianghuaCtrl::StarCount, stage}));
    const Value rate = QianghuaCtrl::GetStrengthenConsume(up.slot, up.level)["showRate"];
    N("richRate").ParseRichText(rate ? L("Equipment.StrengthRate", {COLORSTR::GREEN, rate}) : "", 18);
  }
};
VIEW("Equipment#Strength#Base", StrengthBasePage);

class QiangHuaSuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value&) const override {
    return QianghuaCtrl::Instance->GetSuit().GetShown();
  }
};
VIEW("EquipmentQHSuit", QiangHuaSuitView);
