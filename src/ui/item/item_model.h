// The animations that some kinds of equipment show on their cells in place of an icon.
#pragma once
#include "engine/base/geometry.h"
#include "game/bag/types.h"
#include "ui/res_path.h"

struct ItemModel {
  ResPath::Anim anim;  // empty: the item has an icon
  Point at;            // in the cell
  int z = 2;
  float scale = 1;
};
// `in_slot`: in a slot of worn equipment, where more kinds are animated.
ItemModel GetItemModel(const ItemCfgPtr& cfg, bool in_slot);
