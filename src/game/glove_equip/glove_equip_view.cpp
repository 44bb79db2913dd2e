// The page of gloves: two sets of three, and the upgrade of one of them.
#include "game/glove_equip/glove_equip_cc.h"
#include "ui/equip/tip_section.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"

class GloveEquipCtrl : public HandlersCtrl<GloveEquipCtrl, GloveEquipCC> {
  SINGLETON(GloveEquipCtrl)
};
MODULE(GloveEquipCtrl);

class GloveEquipPage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"glove_equip_ui_cfg", 1}}; }
  // The suits come from the config of the equipment line behind this view, so their order there
  // decides which goes to richSuit 1 and 2. Of each suit the first shown row is used; at(0) throws
  // if there is none.
  void FlushPanel() override {
    CompoundSubPage::FlushPanel();
    int group = 0;
    for (const Suit& suit : EquipLine::OfView(view_def->GetKeys())->GetConfig().suits) {
      const SuitRow row = suit.GetShown().at(0);
      N({"richSuit", ++group}).ParseRichText(row.GetTitle() + "\n" + row.GetAttrs(), 18);
    }
  }
  // No glove in from means the place is empty, so the same button then offers to wear one.
  void OnChoose(const Upgrade& up) override {
    N("btnDo").SetText(L(up.from ? "GloveEquip.Raise" : "GloveEquip.Wear"));
  }
};
VIEW("Active#GloveEquip", GloveEquipPage);

// A glove without a stage counts as stage 1, as in the client's StageOf, so one in the bag shows
// the supreme attributes it would have when put on.
static const TipSection supreme{2, ItemKinds::GetIsGlove, [](TipText& tip) {
                                  const int stage = tip.item->stage.value_or(1);
                                  tip.Title(L("GloveEquip.Supreme"))
                                      .Attrs(GloveEquipCC::GetSupremeAttrCfg(tip.cfg->stype, stage),
                                             COLORSTR::RED);
                                }};
