// What dragon slayers wear: a page of the role's window, its small windows, and that of another player.
#include "game/ring_wraith/api.h"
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

// Beside the ten pieces stand rare ones and ring wraiths, without gaps from below, as far as they are open.
template <class Page>
class TuLongPage : public Page {
  static constexpr int kBeside = 3;  // on each side, the lowest first
  std::vector<EquipView::Slot> GetBeside(bool right) const {
    using enum TuLongEquipCC::Slot;
    EquipLine* wraiths = TuLongEquipCC::Instance->GetWraiths(!this->line->GetConfig().wear);
    return {
        {this->line, right ? kShield : kHat}, {wraiths, right ? 2 : 1}, {this->line, right ? kHeart : kSoul}};
  }
  std::vector<EquipView::Slot> GetPlaces() const override {
    auto places = EquipView::SlotsOf(this->line, {22, 23, 26, 28, 30, 24, 25, 27, 29, 31});
    for (bool right : {false, true})
      for (const EquipView::Slot& slot : GetBeside(right)) places.push_back(slot);
    return places;
  }
 protected:
  void FlushPanel() override {
    Page::FlushPanel();
    int place = 10;
    for (bool right : {false, true}) {
      place += kBeside;
      int shown = 0;
      for (const EquipView::Slot& slot : GetBeside(right)) {
        const bool shows = slot.line == this->line ? TuLongEquipCC::CanShow(slot.slot)
                                                   : GameCondMgr::Instance->GetValue("CondId505");
        EquipSlotCell* cell = this->equip->GetCell(slot.line, slot.slot);
        cell->SetVisible(shows);
        const Placeholder& at = this->Ph({"phPos", place - shown});
        if (shows) cell->SetPosition(at.x, at.y), ++shown;
      }
    }
  }
};

class TuLongEquipPage : public TuLongPage<RolePage> {};
VIEW("Role#RoleInfoList#TuLongEquip", TuLongEquipPage);
class BrowseTuLongEquipPage : public TuLongPage<BrowsePage> {
  void LoadCallBack(int index, int loaded_times) override {
    TuLongPage::LoadCallBack(index, loaded_times);
    Bind(RingWraith::EventOther, ON(FlushPanel));
  }
  void Ask(int64_t role_id, int server_id) override { RingWraith::BrowsePlayer(role_id, server_id); }
};
VIEW("Browse#Equip#TuLongEquip", BrowseTuLongEquipPage);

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
