// The window of the stones: the worn pieces, the holes of the chosen one, and the attributes of its stones.
#include "core/growth.h"
#include "game/ancient/api.h"
#include "game/ancient_rock/ancient_rock_cc.h"
#include "ui/api.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/equip_view.h"
#include "ui/handlers.h"
#include "ui/item/studded_cell.h"
#include "ui/list/list_view.h"
#include "ui/widget/stage_place.h"

class AncientRockCtrl : public HandlersCtrl<AncientRockCtrl, AncientRockCC> {
  SINGLETON(AncientRockCtrl)
};
MODULE(AncientRockCtrl);

class AncientRockPage : public LinePage {
  // A worn piece in the list with its four stones. Its red dot sums up the holes, so the player
  // sees which piece to choose.
  struct PieceCell : StuddedCell {
    void OnFlush() override {
      const int piece = int(data.Int());
      const ItemPtr worn = AncientRockCC::GetPiece(piece);
      cell->SetData(worn);
      // The name is cleared for a missing piece, as the cell may have shown one before.
      worn ? ItemData::SetItemColorName(int(worn->item_id), N("labName")) : void(N("labName").SetText(""));
      const EquipLine* line = EquipLine::OfView("AncientRock#Rock");
      bool better = false;
      for (int pos = 1; pos <= RockHole::kHoles; ++pos) {
        const RockHole hole{piece, pos};
        stones[size_t(pos) - 1]->SetData(AncientRockCC::Instance->GetStone(hole));
        // The loop goes on after a hit, because it also has to fill the remaining stones. Locked
        // holes are left out: a better stone could not go in there.
        better |= !line->GetLock(hole.GetSlot()) && line->HasBetter(hole.GetSlot());
      }
      Node(view).SetRemindFlag(better);
    }
  };

  void InitSkin() override { config_tab = {{"ancient_rock_skin", 1}}; }
  // Always the holes of the chosen piece, so the result changes with piece_ and the cells have to
  // follow; Choose sees to that.
  std::vector<int> GetSlots() const override {
    std::vector<int> slots;
    for (int pos = 1; pos <= RockHole::kHoles; ++pos) slots.push_back(RockHole{piece_, pos}.GetSlot());
    return slots;
  }
  void LoadCallBack(int index, int loaded_times) override {
    LinePage::LoadCallBack(index, loaded_times);
    list_ = CreateListView("phList", "phPiece", ClassOf<PieceCell>(),
                           [this](int, const Value& chosen) { Choose(int(chosen.Int())); });
    attrs_ = CreateAttrView1("phAttr");
    StagePlace(N("imgSlot").As()).Light({-75, -75, 150, 150});
    Click("btnHelp", [] {
      std::string rules;
      for (const Value& line : AncientRockCC::GetCfg()["desc"])
        rules += (rules.empty() ? "" : "\n\n") + line.Str();
      RuleDescTipApi::Show(rules);
    });
    Click("richWay", [this] { GlobalFunc::HandleLink({{"way", 57}}, N("richWay")); });
    // A new stone in the bag can light the red dots of pieces that are not chosen, so the whole
    // list is refreshed.
    OnBagChange([this] { list_->RefreshCurItems(); });
  }
  // Opens on the first piece, in the order of the window, with an unlocked hole for which a better
  // stone is at hand. If there is none it takes the first worn piece, and with nothing worn it
  // keeps piece_ and only redraws.
  void ShowIndexCallBack(int) override {
    const std::vector<int> pieces = AncientRockCC::GetShowList();
    if (pieces.empty()) return FlushPanel();
    const auto first = std::ranges::find_if(pieces, [this](int of) {
      for (int pos = 1; pos <= RockHole::kHoles; ++pos)
        if (const int slot = RockHole{of, pos}.GetSlot(); !line->GetLock(slot) && line->HasBetter(slot))
          return true;
      return false;
    });
    Choose(first == pieces.end() ? pieces[0] : *first);
    // The list counts from 1: a piece found at offset 2 is item 3.
    list_->SetSelectItemToTop(first == pieces.end() ? 1 : int(first - pieces.begin()) + 1);
  }
  // Chooses the piece to which a stone flies.
  void OnFlush(const Value& t, int index) override {
    // The piece is chosen before the base class handles the flight, so that the cells already
    // belong to the target's piece.
    if (t["fly"]) Choose(RockHole::OfSlot(int(t["fly"]["slot"].Int())).piece);
    LinePage::OnFlush(t, index);
  }
  void Choose(int of) {
    // The cells get new slots only when the piece really changes; the redraw below happens either
    // way, as choosing the same piece may follow a change of its stones.
    if (std::exchange(piece_, of) != of) equip->SetSlots(GetPlaces());
    FlushPanel();
  }
  void FlushPanel() override {
    LinePage::FlushPanel();
    for (int slot : GetSlots()) {
      const Node name = equip->GetCell(line, slot)->N("labName");
      // The name takes the colour of its stone; an empty hole goes back to the plain one, since
      // the same cell serves all pieces in turn.
      if (const ItemPtr stone = line->GetWorn(slot))
        ItemData::SetItemColorName(int(stone->item_id), name);
      else
        name.SetColor(COLOR3B::G_W2);
    }
    const std::vector<int> pieces = AncientRockCC::GetShowList();
    list_->SetDataList(pieces);
    // The new data may have moved the chosen piece, so its selection is set again by number. If it
    // is no longer worn, it has no place in the list and the selection is left alone.
    if (const auto at = std::ranges::find(pieces, piece_); at != pieces.end())
      list_->ChangeToIndex(int(at - pieces.begin()) + 1);
    const ItemPtr worn = AncientRockCC::GetPiece(piece_);
    // The chosen piece can have been taken off while the page is open, which leaves worn null
    // here.
    N("labPiece").SetText(worn ? ItemData::GetItemName(int(worn->item_id)) : L("AncientRock.NoPiece"));
    N("imgSlot").SetImage(Ancient::GetBigImage(int(AncientRockCC::GetCfg()["showPos"][piece_].Int())));
    const AncientRockCC& cc = *AncientRockCC::Instance;
    attrs_->SetData(cc.GetAttrs(piece_));
    const std::vector<SuitRow> shown = cc.GetSuit(piece_).GetShown();
    if (shown.empty()) return;
    // Of the rows that the suit offers for display, the last one is used.
    const SuitRow& suit = shown.back();
    // addPropRate is not part of the SuitRow, so the config row for the same stage is looked up;
    // the rate stays grey until that stage is complete.
    const Value row = GetReached(AncientRockCC::GetCfg()["suitLists"], suit.stage);
    N("richSuit").ParseRichText(suit.GetTitle(), 20, COLOR3B::GOLD);
    N("richGives")
        .ParseRichText(suit.GetAttrs() + "\n" +
                           WordColor(suit.IsDone() ? COLORSTR::TU1 : COLORSTR::GRAY,
                                     L("AncientRock.Rate", {row["addPropRate"]})),
                       18);
  }

  int piece_ = 1;
  Own<ListView> list_;
  Own<AttrView> attrs_;
};

// Its only page needs no tab.
class AncientRockView : public BigWindow {
  void LoadCallBack(int, int) override { tabbar->SetVisible(false); }
};
VIEW("AncientRock", AncientRockView);
VIEW("AncientRock#Rock", AncientRockPage);
VIEW("AncientRockChoose", ChooseEquipView);
