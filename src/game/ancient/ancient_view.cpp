// What the role wears of the equipment of gods: a page of its window.
#include "game/ancient/ancient_cc.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"

static std::vector<int> GetAncientSlots() {
  using enum AncientCC::AncientSlot;
  return {Weapon,    Dress, BraceletLeft, RingLeft, Girdle,    Helmet, Necklace, BraceletRight,
          RingRight, Shoes, chop,         cloak,    huangGuan, medal,  drum,     jinZan};
}

class AncientEquipView : public RolePage {
  std::vector<int> GetSlots() const override { return GetAncientSlots(); }
  void FlushPanel() override {
    RolePage::FlushPanel();
    for (int slot : GetSlots()) equip->GetCell(line, slot)->SetVisible(AncientCC::CanShow(slot));
  }
};
VIEW("scripts/game/role/view/page/ancient_equip_view", AncientEquipView);
VIEW("scripts/game/ancient/ancient_choose_view", ChooseEquipView);

// What another player wears of it.
class BrowseGodEquipPage : public BrowsePage {
  std::vector<int> GetSlots() const override { return GetAncientSlots(); }
  void FlushPanel() override {
    BrowsePage::FlushPanel();
    for (int slot : GetSlots()) equip->GetCell(line, slot)->SetVisible(AncientCC::CanShow(slot));
  }
};
VIEW("scripts/game/browse/equip/browse_god_equip_page", BrowseGodEquipPage);
