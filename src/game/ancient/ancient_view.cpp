// What the role wears of the equipment of gods: a page of its window.
#include "game/ancient/ancient_cc.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"

template <class Page>
class AncientPage : public Page {
  std::vector<int> GetSlots() const override {
    using enum AncientCC::AncientSlot;
    return {Weapon,    Dress, BraceletLeft, RingLeft, Girdle,    Helmet, Necklace, BraceletRight,
            RingRight, Shoes, chop,         cloak,    huangGuan, medal,  drum,     jinZan};
  }
  std::vector<EquipView::Slot> GetPlaces() const override {
    std::vector<EquipView::Slot> places = Page::GetPlaces();
    if (EquipLine* rings = GetRings())
      for (int ring : {kFlameRing, kDominateRing}) places.push_back({rings, ring});
    return places;
  }
  void FlushPanel() override {
    constexpr int kMerges = 3;
    Page::FlushPanel();
    for (int slot : GetSlots()) this->equip->GetCell(this->line, slot)->SetVisible(AncientCC::CanShow(slot));
    if (EquipLine* rings = GetRings())
      this->equip->GetCell(rings, kDominateRing)->SetVisible(this->GetCombindCount() >= kMerges);
  }

  static constexpr int kFlameRing = 3, kDominateRing = 8;
  EquipLine* GetRings() const { return EquipLine::OfView(this->line->GetConfig().wear ? "Role" : "Browse"); }
};

class AncientEquipView : public AncientPage<RolePage> {};
VIEW("Role#RoleInfoList#ChuanShi", AncientEquipView);
VIEW("AncientChoose", ChooseEquipView);

// What another player wears of it.
class BrowseGodEquipPage : public AncientPage<BrowsePage> {};
VIEW("Browse#Equip#God", BrowseGodEquipPage);
