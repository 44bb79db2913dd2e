// The window of holy equipment, with a page for each line, and those where its pieces are raised and deified.
#include "game/ancient_holy/ancient_holy_cc.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/equip_view.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/widget/role_display.h"

VIEW("AncientHoly", BigWindow);

// One class serves the pages of all lines. It adds names with levels, suits, skills and the two
// upgrade buttons to the common equipment page.
class AncientHolyBasePage : public LinePage {
  void InitSkin() override { config_tab = {{"ancient_holy_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    LinePage::LoadCallBack(index, loaded_times);
    // The position of the page picks the line, so the tabs must stand in the order of
    // HolyLine::GetAll. FlushPanel needs cc_.
    cc_ = AncientHolyCtrl::Instance->GetCC(view_def->index);
    const std::string name = cc_->cfg.name;
    rows_ = CreateListView("phAttr", "phAttrCell", ClassOf<SuitCell>());
    rows_->SetItemsInterval(8);
    wearer_ = New<RoleDisplay>(this, "phRole");
    // The figure wears the line's fixed clothes and weapon from its config, whatever the role has
    // on.
    wearer_->Show({.body = int(cc_->cfg.GetCfg()["clothesId"].Int()),
                   .weapon = int(cc_->cfg.GetCfg()["equipId"].Int())});
    for (int type : {HolyLine::Attack, HolyLine::Defence})
      Click({"imgSuit", type}, [name, type] {
        // The name and type are captured by value, since both are gone when the button is clicked.
        OpenFlushByDef(name + "Skill", 0, "param", {{"type", type}});
      });
    Click("btnUp", [name] { OpenViewByDef(name + "Up"); });
    Click("btnGod", [name] { OpenViewByDef(name + "God"); });
    OnBagChange(ON(FlushPanel));
  }
  void OnFlush(const Value& t, int index) override {
    LinePage::OnFlush(t, index);
    // Sent by OnDress when an empty slot gets a piece. Other flushes have no slot and play
    // nothing.
    if (const Value slot = t["filled"]["slot"])
      PlayEffectOnceNew(61, {}, equip->GetCell(line, int(slot.Int()))->GetView());
  }
  void FlushPanel() override {
    LinePage::FlushPanel();
    // Runs after the base has flushed the cells, and adds the deified level to the name: +2 at
    // level 2, nothing at 0. Empty slots are left to the base.
    for (int slot = 1; slot <= HolyLine::kSlots; ++slot)
      if (const ItemPtr item = cc_->GetVo(slot))
        equip->GetCell(line, slot)
            ->N("labName")
            .SetText(line->GetName(slot) + (item->fuseLv ? "+" + std::to_string(item->fuseLv) : ""));
    std::vector<Value> list;
    // These copies of the suits had their skills removed in Init, so the list shows attributes
    // only; the skills are drawn below.
    for (const Suit& suit : line->GetConfig().suits)
      for (SuitRow& row : suit.GetShown()) list.push_back(SuitCell::Row(std::move(row)));
    rows_->SetDataList(list);
    for (auto type : {HolyLine::Attack, HolyLine::Defence}) {
      const int level = cc_->GetSuit(type).GetStage();
      // An incomplete suit has level 0, for which there is no skill to show. The first stage then
      // lends its icon and name, with the icon grey and the label inactive.
      const SuitRow::Skill skill = cc_->cfg.GetSkillInfo(type, std::max(level, 1));
      N({"imgSuit", type}).SetImage(skill.icon).SetGrey(!level);
      N({"labSuit", type}).SetText(skill.name);
      N({"labSuitLv", type})
          .SetText(level ? "Lv." + std::to_string(level) : L("AncientHoly.Inactive"))
          .SetColor(GlobalFunc::GetColor3B(level));
    }
    // Both windows need at least one piece of this line.
    N("btnUp").SetEnabled(cc_->HasAnyEquip()).SetRemindFlag(cc_->CanUp());
    N("btnGod").SetEnabled(cc_->HasAnyEquip()).SetRemindFlag(cc_->CanGod());
  }

  AncientHolyBaseCC* cc_ = nullptr;
  Own<ListView> rows_;
  Own<RoleDisplay> wearer_;
};
VIEW("AncientHoly#*", AncientHolyBasePage);

class AncientHolyBaseUpView : public CommonUpView {
  void InitSkin() override { config_tab = {{"ancient_holy_ui_cfg", 2}}; }
};
VIEW("AncientHolyUp AngelUp AoBingUp DemonUp QiTianUp", AncientHolyBaseUpView);

class AncientHolyBaseGodView : public CommonUpView {
  void InitSkin() override { config_tab = {{"ancient_holy_ui_cfg", 3}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CommonUpView::LoadCallBack(index, loaded_times);
    // The window's own name can't be extended directly: AngelGod has to become AngelSuit, so the
    // line's name is taken first.
    const std::string suit = AncientHolyCtrl::Instance->GetCCOf(view_def->GetKeys())->cfg.name + "Suit";
    Click("btnSuit", [suit] { OpenViewByDef(suit); });
  }
  // Adds to the text that a label already has, so the names must be set anew before each choice,
  // or the levels would pile up. A missing item, such as the target at the top level, is skipped.
  void OnChoose(const Upgrade& up) override {
    for (const auto& [label, item] : {std::pair{"labEquip", up.from}, {"labTarget", up.to}})
      if (item && item->fuseLv) N(label).SetText(N(label).GetText() + "+" + std::to_string(item->fuseLv));
  }
};
VIEW("AncientHolyGod AngelGod AoBingGod DemonGod QiTianGod", AncientHolyBaseGodView);

VIEW("AncientHolyChoose AngelChoose AoBingChoose DemonChoose QiTianChoose", ChooseEquipView);

// Shows the suit counted by deified levels, not by stages.
class AncientHolySuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value&) const override {
    return AncientHolyCtrl::Instance->GetCCOf(view_def->GetKeys())->GetGodSuit().GetShown();
  }
};
VIEW("AncientHolySuit AngelSuit AoBingSuit DemonSuit QiTianSuit", AncientHolySuitView);

class AncientHolySkillView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value& param) const override {
    // Anything but Defence, including a missing type, shows the attack suit.
    const auto type = param["type"].Int() == HolyLine::Defence ? HolyLine::Defence : HolyLine::Attack;
    // Takes the suit from the handler rather than from line_, whose copies have no skills.
    return AncientHolyCtrl::Instance->GetCCOf(view_def->GetKeys())->GetSuit(type).GetShown();
  }
};
VIEW("AncientHolySkill AngelSkill AoBingSkill DemonSkill QiTianSkill", AncientHolySkillView);
