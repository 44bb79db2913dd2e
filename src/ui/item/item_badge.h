// The marks on an item cell that show the item's grade: a tag in a corner and a row of stars. They depend on
// the kind of item.
#pragma once
#include "game/bag/types.h"
#include "net/common_reader.h"

struct ItemTag {
  // clang-format off
  enum Kind {
    None,
    Level,  // no tag, but the picture of a level
    God, Jie, JieBottom, DragonMat, Bird, Mount, RealAncient, AncientRock, TianMo, Athletics, Supreme, Totem,
    Glove, FlyUp, DressPart1, DressPart2, IllusionPart1, IllusionPart2,
    YuanShen, XinMo,        // with a look for each number
    Fabao, ZZEquip, Common  // with a look for each variant, see GetItemTag
  };
  // clang-format on
  Kind kind = None;
  int number = 0, variant = 0;
  bool operator==(const ItemTag&) const = default;
};
// Cells without animations leave YuanShen out. `own_level`: methods show the level that the role has in their slot.
ItemTag GetItemTag(const ItemDataWrapper& item, const ItemCfgPtr& cfg, bool own_level = false);

struct ItemStars {
  enum Kind { Bottom, Top, BottomLeft, BottomLeft1 };
  int count = 0;
  Kind kind = Bottom;
  bool operator==(const ItemStars&) const = default;
};
ItemStars GetItemStars(const ItemDataWrapper& item, const ItemCfgPtr& cfg);
