// A page for each line of holy equipment: its pieces, and the gains of the whole set. The pages about another player are alike.
#include "game/holy_equip/holy_equip_cc.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/suits_page.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"

class HolyEquipCtrl : public HandlersCtrl<HolyEquipCtrl, HolyEquipCC> {
  SINGLETON(HolyEquipCtrl)
};
MODULE(HolyEquipCtrl);

VIEW("Role#HoleEquip", SubTabView);
VIEW("Browse#Holy", SubTabView);

template <class Page>
class HolyPage : public WithSuits<Page> {
  void InitSkin() override { this->config_tab = {{"holy_equip_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    WithSuits<Page>::LoadCallBack(index, loaded_times);
    this->Click("btnUp", [] { Feature::OpenViewByDef("HolyBirdUp"); });
    for (int pair = 1; pair <= HolyEquipCC::MaxCount / 2; ++pair) this->N({"imgPair", pair}).SetRotation(90);
  }
  // Pieces of the third line make pairs, with a bond between them.
  void FlushPanel() override {
    WithSuits<Page>::FlushPanel();
    const auto& suits = this->line->GetConfig().suits;
    for (size_t pair = 1; pair <= HolyEquipCC::MaxCount / 2; ++pair)
      this->N({"imgPair", int(pair)}).SetVisible(pair < suits.size() && suits[pair - 1].GetStage() > 0);
    bool rises = false;  // only for worn pieces
    for (int pos = 1; pos <= HolyEquipCC::MaxCount; ++pos)
      rises = rises || (suits.size() > 1 && this->line->GetConfig().wear && this->line->GetWorn(pos));
    this->N("btnUp").SetVisible(rises).SetRemindFlag(rises && UpgradeLine::OfView("HolyBirdUp")->CanDo());
  }
  std::vector<SuitRow> GetSuits() const override {
    const auto& suits = this->line->GetConfig().suits;  // the last one is the whole set
    std::vector<SuitRow> rows = suits.back().GetShown(2);
    for (SuitRow& row : rows)  // tips describe the skill
      if (row.skill) row.title += "·" + std::exchange(row.skill, {}).name;
    for (size_t pair = 1; pair < suits.size(); ++pair)
      for (SuitRow& row : suits[pair - 1].GetShown()) rows.push_back(std::move(row));
    return rows;
  }
};
VIEW("Role#HoleEquip#*", HolyPage<RolePage>);
VIEW("Browse#Holy#*", HolyPage<BrowsePageOf<HolyEquipCC>>);

VIEW("HolyBirdChoose", ChooseEquipView);

class HolyBirdUpView : public CommonUpView {
  void OnFlush(const Value& t, int index) override {
    CommonUpView::OnFlush(t, index);
    if (t["slot"]) ups->Choose(int(t["slot"]["pos"].Int()));
  }
};
VIEW("HolyBirdUp", HolyBirdUpView);
