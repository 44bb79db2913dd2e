// An item cell with hints while it is empty, such as the name of its slot, and with double clicks. It is the
// base of cells in bags and slots.
#pragma once
#include "core/color_def.h"
#include "ui/item/item_cell.h"

class BaseCell : public ItemCell {
 public:
  void SetBgTa(const std::string& path);  // a picture while the cell is empty; "": none
  // While the cell is empty, it shows a faint picture of the item that belongs there, which `look` describes,
  // and a name below it.
  void SetSlot(const std::string& look, const std::string& name = "");

  // Single clicks then wait a moment for a second one. Double clicks come from locked and empty cells too.
  void SetDoubleClick(bool on) { doubleClick_ = on; }
  virtual void DoDoubleClick() {}
  void DoSingleClick() { ItemCell::OnClick(); }

  void OnFlush() override;
  void OnClick() override;

 protected:
  virtual bool ShowsHints() const { return !data; }
  void FlushHints();

 private:
  Node bg_ta_, item_desc_;
  int clickTimer_ = 0;
  bool doubleClick_ = false;
};
