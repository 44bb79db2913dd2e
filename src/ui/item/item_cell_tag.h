// The label in a corner of an item cell: a ground, a word and a number, as far as its kind has them.
#pragma once
#include "engine/widgets/mosaic.h"
#include "ui/item/item_badge.h"

class ItemCellTag : public XMosaic {
 public:
  void SetData(const ItemTag& tag);  // without a number it is hidden, unless its kind has none

 private:
  void PinTo(Point corner, Size size, Point offset = {});
};
