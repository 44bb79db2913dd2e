// The window of forging, and its pages for strengthening.
#include "game/equipment/qianghua_data.h"
#include "ui/api.h"
#include "ui/equip/strength_page.h"
#include "ui/equip/suit_view.h"

class EquipmentCtrl : public BaseController {
  SINGLETON(EquipmentCtrl)
};
MODULE(EquipmentCtrl);

VIEW("Equipment", BigWindow);

VIEW("Equipment#Strength", SubTabView);

struct StrengthBasePage : StrengthPage {
  StrengthBasePage()
      : StrengthPage({"EquipmentQHSuit", QianghuaCtrl::StarCount, &QianghuaCtrl::GetStrengthenConsume}) {}
};
VIEW("Equipment#Strength#Base", StrengthBasePage);

class QiangHuaSuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value&) const override {
    return QianghuaCtrl::Instance->GetSuit().GetShown();
  }
};
VIEW("EquipmentQHSuit", QiangHuaSuitView);
