// The pages of dragon-slaying equipment for the role and for other players, and its small windows.
#include "game/ring_wraith/api.h"
#include "game/tu_long_equip/tu_long_equip_cc.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/equip/suit_view.h"
#include "ui/handlers.h"

class TuLongEquipCtrl : public HandlersCtrl<TuLongEquipCtrl, TuLongEquipCC> {
  SINGLETON(TuLongEquipCtrl)
};
MODULE(TuLongEquipCtrl);

// Beside the ten pieces stand rare ones and ring wraiths, as far as they are open.
template <class Page>
class TuLongPage : public Page {
  // The ten slots before kHat, 22 to 31, each once. They are deliberately not in numerical order,
  // so a sorted list would move the pieces on the page.
  std::vector<int> GetSlots() const override { return {22, 23, 26, 28, 30, 24, 25, 27, 29, 31}; }
  // Each side gets a rare piece, a ring wraith and another rare piece: the right one kShield,
  // wraith 2 and kHeart, the left one kHat, wraith 1 and kSoul.
  std::vector<EquipView::Slot> GetBeside(bool right) const override {
    using enum TuLongEquipCC::Slot;
    // A line without `wear` is that of a browsed player, so the wraiths have to come from the same
    // player.
    EquipLine* wraiths = TuLongEquipCC::Instance->GetWraiths(!this->line->GetConfig().wear);
    return {
        {this->line, right ? kShield : kHat}, {wraiths, right ? 2 : 1}, {this->line, right ? kHeart : kSoul}};
  }
  // Wraiths belong to another line and count from 1, so their numbers must not reach CanShow,
  // which knows the slots of this equipment.
  bool Shows(const EquipView::Slot& slot) const override {
    return slot.line == this->line ? TuLongEquipCC::CanShow(slot.slot)
                                   : GameCondMgr::Instance->GetValue("CondId505");
  }
};

VIEW("Role#RoleInfoList#TuLongEquip", TuLongPage<RolePage>);

class BrowseTuLongEquipPage : public TuLongPage<BrowsePage> {
  void LoadCallBack(int index, int loaded_times) override {
    TuLongPage::LoadCallBack(index, loaded_times);
    // Ask goes through the ring wraiths, so their event has to redraw this page too.
    Bind(RingWraith::EventOther, ON(FlushPanel));
  }
  void Ask(int64_t role_id, int server_id) override { RingWraith::BrowsePlayer(role_id, server_id); }
};
VIEW("Browse#Equip#TuLongEquip", BrowseTuLongEquipPage);

VIEW("TuLongEquipChoose", EquipListView);
class TuLongEquipResolveView : public ResolveGridView {
  Value GetMaterials() const override { return Cfg("RefineGodEquipCfg")["resolveItem"]; }
};
VIEW("TuLongEquipResolve", TuLongEquipResolveView);

class TuLongEquipSuitView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value& param) const override {
    std::vector<SuitRow> rows;
    const auto& suits = EquipLine::OfView(view_def->GetKeys())->GetConfig().suits;
    // The suits of rare pieces follow in the same list, so the loop stops at kSuits and not at the
    // end.
    for (size_t i = 0; i < TuLongEquipCC::kSuits; ++i)
      for (SuitRow& row : suits[i].GetShown()) {
        row.JoinAttrs();
        rows.push_back(std::move(row));
      }
    return rows;
  }
};
VIEW("TuLongEquipSuit", TuLongEquipSuitView);
