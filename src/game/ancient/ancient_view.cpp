// The page with the equipment of gods, of the own role or of another player.
#include "game/ancient/ancient_cc.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"

// One layout for both pages: the base class supplies the line, which tells whether the own role or
// another player is shown.
template <class Page>
class AncientPage : public Page {
  using Cc = AncientCC;
  // The page's order, not that of the enum: BraceletLeft, slot 4, comes third and Helmet, slot 2,
  // sixth.
  std::vector<int> GetSlots() const override {
    return {Cc::Weapon, Cc::Dress,    Cc::BraceletLeft,  Cc::RingLeft,  Cc::Girdle,
            Cc::Helmet, Cc::Necklace, Cc::BraceletRight, Cc::RingRight, Cc::Shoes};
  }
  std::vector<EquipView::Slot> GetBeside(bool right) const override {
    auto slots = EquipView::SlotsOf(this->line, right ? std::vector<int>{Cc::jinZan, Cc::drum, Cc::medal}
                                                      : std::vector<int>{Cc::huangGuan, Cc::cloak, Cc::chop});
    // The two rings belong to another line, chosen by whether this one can wear pieces.
    slots.push_back({EquipLine::Find(this->line->GetConfig().wear ? "Role" : "Browse"),
                     right ? kDominateRing : kFlameRing});
    return slots;
  }
  bool Shows(const EquipView::Slot& slot) const override {
    constexpr int kMerges = 3;
    // Has to be tested first, because the lines' numbers overlap: 3 is the flame ring there but
    // Necklace here, and 8 is the other ring there but Girdle here.
    if (slot.line == this->line) return Cc::CanShow(slot.slot);
    return slot.slot == kFlameRing || this->GetCombindCount() >= kMerges;
  }

  static constexpr int kFlameRing = 3, kDominateRing = 8;
};

class AncientEquipView : public AncientPage<RolePage> {
  void OnFlush(const Value& t, int index) override {
    // Closes the exchange of chops of office, which would cover this page.
    if (t["fly"]) CloseViewByDef("OfficeExchangeView");
    AncientPage<RolePage>::OnFlush(t, index);
  }
};
VIEW("Role#RoleInfoList#ChuanShi", AncientEquipView);
VIEW("AncientChoose", ChooseEquipView);

VIEW("Browse#Equip#God", AncientPage<BrowsePage>);
