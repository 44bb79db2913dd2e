// The stars on an item cell, five at most. From the sixth on, the next better picture takes the place of the
// first ones.
#pragma once
#include "engine/widgets/mosaic.h"
#include "ui/item/item_badge.h"

class ItemCellStar : public XMosaic {
 public:
  ItemCellStar();
  void SetData(const ItemStars& stars);
};
