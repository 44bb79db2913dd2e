// A page for each line of holy equipment: its pieces, and what the whole set gives. Others are looked at in the same way.
#include "game/holy_equip/holy_equip_cc.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/suit_view.h"

class HolyEquipCtrl : public BaseController {
  SINGLETON(HolyEquipCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<HolyEquipCC>();
  }

 private:
  Own<HolyEquipCC> cc;
};

VIEW("Role#HoleEquip", SubTabView);
VIEW("Browse#Holy", SubTabView);

template <class Page>
class HolyPage : public Page {
  void InitSkin() override { this->config_tab = {{"holy_equip_ui_cfg", 1}}; }
  std::vector<int> GetSlots() const override { return LinePage::GetSlots(); }
  void LoadCallBack(int index, int loaded_times) override {
    Page::LoadCallBack(index, loaded_times);
    suits = this->CreateListView("phSuits", "phSuitCell", ClassOf<SuitCell>());
    suits->SetItemsInterval(10);
  }
  void FlushPanel() override {
    Page::FlushPanel();
    std::vector<Value> rows;
    for (SuitRow& row : this->line->GetConfig().suits[0].GetShown(2))
      rows.push_back(SuitCell::Row(std::move(row)));
    suits->SetDataList(rows);
  }

  Own<ListView> suits;
};
VIEW("Role#HoleEquip#*", HolyPage<RolePage>);

class BrowseHolyPage : public HolyPage<BrowsePage> {
  void Ask(int64_t role_id, int server_id) override {
    HolyEquipCC::Instance->BrowsePlayer(role_id, server_id);
  }
};
VIEW("Browse#Holy#*", BrowseHolyPage);

VIEW("HolyBirdChoose", ChooseEquipView);
