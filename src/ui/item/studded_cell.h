// A piece of equipment with the stones that are set in it, as an entry of a list: phItem, and phStone1, phStone2... in its layout. A press on
// the piece opens its tip, one beside it chooses the entry.
#pragma once
#include "ui/item/base_cell.h"

class StuddedCell : public BaseRender {
 protected:
  void CreateChildCallBack() override;

  Own<BaseCell> cell;
  std::vector<Own<ItemCell>> stones;
};
