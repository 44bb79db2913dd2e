// The pages of other looks, one in the window of pets and one in that of wings.
#include "game/pet_illusion/illusion_cc.h"
#include "ui/equip/tip_section.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/role_display.h"

class IllusionCtrl : public HandlersCtrl<IllusionCtrl, IllusionCC> {
  SINGLETON(IllusionCtrl)
};
MODULE(IllusionCtrl);

// One page for both lines: kLine picks the rows of the config and the kind of figure on display.
// The inherited upgrade line does the learning; the page adds only the display and the button for
// putting on.
template <LookState::Line kLine>
class IllusionPage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"illusion_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    display_ = New<RoleDisplay>(this, "phDisplay");
    Click("btnUse", [this] {
      // GetChosen can be null, and then the button does nothing.
      if (const Upgrade* look = ups->GetChosen()) IllusionCC::Instance->Use(kLine, look->slot);
    });
    // Wings change through the wardrobe, so the page is refreshed when the role's appearance does,
    // and the button gets its new text.
    OnRoleAttr({OBJ_ATTR::ACTOR_WING_APPEARANCE}, ON(FlushPanel));
  }
  void OnChoose(const Upgrade& up) override {
    const Value row = IllusionCC::GetCfg(kLine, up.slot);
    // Wings are shown on the player's own figure; a look of the pet starts from an empty one and
    // takes its body from the row.
    RoleLook look = kLine == LookState::Wing ? RoleLook::Mine() : RoleLook();
    if (row["body"]) look.body = int(row["body"].Int());
    look.wings = int(row["wings"].Int());
    display_->Show(look);
    N("labTitle").SetText(row["name"]);
    N("richSkill").ParseRichText(row["skillDesc"].Str(), 18);
    N("btnUse").SetText(
        L(IllusionCC::Instance->IsUsed(kLine, up.slot) ? "Illusion.TakeOff" : "Illusion.PutOn"));
  }

  Own<RoleDisplay> display_;
};
VIEW("Pet#Illusion", IllusionPage<LookState::Pet>);
VIEW("Wing#Illusion", IllusionPage<LookState::Wing>);

// --- tips ---

static Value RowOf(const TipItem& tip) {
  // The type of the item picks the line, and suitId is the number of the look in it.
  const bool of_pet = ItemKinds::GetIsPetIllusion(tip.cfg->type);
  return IllusionCC::GetCfg(of_pet ? LookState::Pet : LookState::Wing, tip.cfg->suitId);
}

static const TipBase base{{ItemKinds::itPetIllusion, ItemKinds::itWingIllusion},
                          [](const TipItem& tip) { return RowOf(tip)["props"]; }};

static const TipSection of_pet{
    27, ItemKinds::GetIsPetIllusion, [](TipText& tip) {
      // Without a row for the item, the section stays empty.
      const Value row = RowOf(tip);
      if (!row) return;
      tip.Title(L("Illusion.ForPet")).PetAttrs(row["attrs"]);
      tip.Skill({row["skillName"].Str(), row["skillDesc"].Str(), ResPath::GetCommon2("cute_skill_1")});
    }};
