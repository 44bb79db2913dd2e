// What dragon slayers wear: a page of the role's window, its small windows, and that of another player.
#include "game/tu_long_equip/tu_long_equip_cc.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/equip/suit_view.h"

class TuLongEquipCtrl : public BaseController {
  SINGLETON(TuLongEquipCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<TuLongEquipCC>();
  }

 private:
  Own<TuLongEquipCC> cc;
};

template <class Page>
class TuLongPage : public Page {
  std::vector<int> GetSlots() const override {
    using enum TuLongEquipCC::Slot;
    return {22, 23, 26, 28, 30, 24, 25, 27, 29, 31, kHat, kSoul, kShield, kHeart};
  }
  void FlushPanel() override {
    Page::FlushPanel();
    for (int slot : GetSlots())
      this->equip->GetCell(this->line, slot)->SetVisible(TuLongEquipCC::CanShow(slot));
  }
};

class TuLongEquipPage : public TuLongPage<RolePage> {};
VIEW("scripts/game/tu_long_equip/tu_long_equip_page", TuLongEquipPage);
class BrowseTuLongEquipPage : public TuLongPage<BrowsePage> {};
VIEW("scripts/game/browse/equip/browse_tu_long_equip_page", BrowseTuLongEquipPage);

VIEW("TuLongEquipChoose", EquipListView);
VIEW("TuLongEquipResolve", ResolveGridView);

class TuLongEquipSuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value& param) const override {
    std::vector<SuitRow> rows;
    const size_t open = TuLongEquipCC::GetSuits().size();
    const auto& suits = EquipLine::OfView(view_def->GetKeys())->GetConfig().suits;
    for (size_t i = 0; i < std::min(open, suits.size()); ++i)
      for (SuitRow& row : suits[i].GetShown()) {
        row.JoinAttrs();
        rows.push_back(std::move(row));
      }
    return rows;
  }
};
VIEW("TuLongEquipSuit", TuLongEquipSuitView);
