// The window of forging, and its pages for strengthening.
#include "game/equipment/qianghua_data.h"
#include "ui/api.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"

class EquipmentCtrl : public BaseController {
  SINGLETON(EquipmentCtrl)
  void Init() override {
    BaseController::Init();
    AddRequire("scripts/game/equipment/equipment_view", "Equipment");
  }
};

class EquipmentView : public BigWindow {
  void InitTabbarData() override {
    InitPagesDef({{"scripts/game/equipment/view/qianghua_view", "Equipment#Strength"},
                  {"scripts/game/equipment/view/stone_view", "Equipment#Stone"},
                  {"scripts/game/equipment/view/stone_mix_view", "Equipment#StoneMix"},
                  {"scripts/game/zhuling/page/zhuling_page", "Equipment#ZhuLing"},
                  {"scripts/game/fuse/fuse_page", "Equipment#Fuse"},
                  {"scripts/game/zhu_long/page/zhu_long_page", "Equipment#ZhuLong"}});
  }
};
VIEW("scripts/game/equipment/equipment_view", EquipmentView);

class QianghuaView : public SubTabView {
  void InitTabbarData() override {
    InitPagesDef(
        {{"scripts/game/equipment/strength/strength_base_page", "Equipment#Strength#Base"},
         {"scripts/game/equipment/strength/golden_equip_strength_page", "Equipment#Strength#Golden"}});
  }
};
VIEW("scripts/game/equipment/view/qianghua_view", QianghuaView);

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
    N("richStar").ParseRichText(Stars(star, QianghuaCtrl::StarCount));
    const Value rate = QianghuaCtrl::GetStrengthenConsume(up.slot, up.level)["showRate"];
    N("richRate").ParseRichText(rate ? L("Equipment.StrengthRate", {COLORSTR::GREEN, rate}) : "", 18);
  }
};
VIEW("scripts/game/equipment/strength/strength_base_page", StrengthBasePage);

class QiangHuaSuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value&) const override {
    return QianghuaCtrl::Instance->GetSuit().GetShown();
  }
  int GetPosRowCount() const override { return 5; }
};
VIEW("scripts/game/equipment/view/qianghua_suit_view", QiangHuaSuitView);
