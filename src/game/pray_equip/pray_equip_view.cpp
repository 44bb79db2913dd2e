// Blessed equipment: a page of the window "Active".
#include "game/pray_equip/pray_equip_cc.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/equip_view.h"
#include "ui/equip/suit_view.h"
#include "ui/handlers.h"
#include "ui/widget/role_display.h"

class PrayEquipCtrl : public HandlersCtrl<PrayEquipCtrl, PrayEquipCC> {
  SINGLETON(PrayEquipCtrl)
};
MODULE(PrayEquipCtrl);

// Adds the attributes, the suit, the role and the suit's skill to the page of slots that LinePage
// provides. All of it is read anew from PrayEquipCC at each flush.
class PrayEquipPage : public LinePage {
  void InitSkin() override { config_tab = {{"pray_equip_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    LinePage::LoadCallBack(index, loaded_times);
    attrView_ = CreateAttrView1("phAttr");
    suit_cell_ = CreateCell<SuitCell>("phSuit", "phSuitCell");
    role_ = New<RoleDisplay>(this, "phRole");
  }
  void FlushPanel() override {
    LinePage::FlushPanel();
    role_->Show(RoleLook::Mine());
    // The suit has one row, so the first is the one to show.
    const SuitRow suit = PrayEquipCC::Instance->GetSuit().GetShown().at(0);
    const bool done = suit.IsDone();
    attrView_->SetData(PrayEquipCC::Instance->GetTotalAttr());
    // A copy, because the labels below still need the skill that is cleared here, and because the
    // cell takes the row over by move.
    SuitRow gives = suit;
    gives.skill = {};  // shown elsewhere on the page
    suit_cell_->SetData(SuitCell::Row(std::move(gives)));
    // The skill can be read before it is earned: icon and texts stay grey until the set is
    // complete.
    N("imgSkillIcon").SetGrey(!done);
    N("labSkillName").SetText(suit.skill.name).SetColor(done ? COLOR3B::GOLD : COLOR3B::GRAY);
    N("labSkillDesc").SetText(suit.skill.desc).SetColor(done ? COLOR3B::TU1 : COLOR3B::GRAY);
  }

  Own<AttrView> attrView_;
  Own<SuitCell> suit_cell_;
  Own<RoleDisplay> role_;
};
VIEW("Active#PrayEquip", PrayEquipPage);

VIEW("PrayEquipChoose", ChooseEquipView);

VIEW("PrayEquipSuit", FullSuitView);
