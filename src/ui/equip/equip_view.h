// The slots of a line of equipment, on any page. Each shows its piece, or its name while it is empty, and a red dot while the bag has a
// better one. A press opens the tip of the piece, or the chooser of an empty slot.
//
// The page keeps a place for each slot, phPos1, phPos2..., and phCell with phItem in it; without a labName the name is in the empty cell:
//
//   equip = New<EquipView>(this, EquipView::SlotsOf(line, {1, 2, 3, 4}));
//
// LinePage is a page with nothing else.
#pragma once
#include "ui/equip/equip_line.h"
#include "ui/item/base_cell.h"
#include "ui/sub_view.h"

// One slot; phCell is its layout.
struct EquipSlotCell : BaseRender {
  EquipLine* line = nullptr;
  int slot = 0;

  void CreateChildCallBack() override;
  void OnFlush() override;
  bool CanSelect() const override { return false; }
  void OnClick() override;
  void Forget() { seen_.reset(); }  // no effect for its next piece, as the slot or the page is new

 private:
  void FlashIfNew(int64_t holds);
  Own<BaseCell> cell_;
  std::optional<int64_t> seen_;
};

class EquipView : public Feature {
 public:
  struct Slot {
    EquipLine* line;
    int slot;  // as numbered in messages
  };
  static std::vector<Slot> SlotsOf(EquipLine* line, const std::vector<int>& slots);

  EquipView(Panel* page, std::vector<Slot> slots) : page_(page), slots_(std::move(slots)) {}
  void Init() override;
  void Flush();
  void SetSlots(const std::vector<Slot>& slots);  // other slots in the same places, from the next Flush on
  EquipSlotCell* GetCell(const EquipLine* line, int slot) const;
  // A piece that its line sent flying (EquipLine::Fly) lands in its slot, and is worn if it still is the better one. `flying`: {vo, slot}.
  void Fly(const Value& flying);

 private:
  void FlashPartner(const ItemPtr& item);

  Panel* page_;
  std::vector<Slot> slots_;
  std::vector<Own<EquipSlotCell>> cells_;
};

// The page of one line, which it finds by its own record (EquipLine::Config::page). Features add more in LoadCallBack and FlushPanel, and
// call these first. btnSuit opens the line's suit window.
class LinePage : public SubView {
 protected:
  void Init() override;
  void LoadCallBack(int index, int loaded_times) override;
  void OnFlush(const Value& t, int index) override;
  void FlushPanel() override { equip->Flush(); }
  // In the order of the places; default: 1, 2, 3...
  virtual std::vector<int> GetSlots() const;
  // The same, for pages that also have slots of other lines.
  virtual std::vector<EquipView::Slot> GetPlaces() const { return EquipView::SlotsOf(line, GetSlots()); }

  EquipLine* line = nullptr;
  Own<EquipView> equip;
};
