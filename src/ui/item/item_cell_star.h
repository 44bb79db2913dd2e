// The stars on an item cell, five at most. From the sixth star on, the first ones get the next better
// picture.
#pragma once
#include "engine/widgets/mosaic.h"
#include "ui/item/item_badge.h"

class ItemCellStar : public XMosaic {
 public:
  ItemCellStar();
  void SetData(const ItemStars& stars);
};
