/*
 * Draws at most five stars in a row and shows higher counts by better pictures.
 */
#include "ui/item/item_cell_star.h"

#include <span>

#include "ui/item/item_cell.h"
#include "ui/res_path.h"

static constexpr const char* kTwo[] = {"ty_star_5", "ty_star_6"};
static constexpr const char* kFive[] = {"ty_star_1", "ty_star_2", "ty_star_3", "ty_star_5", "ty_star_6"};

// Indexed by ItemStars::Kind, so the rows must keep its order.
static constexpr struct {
  float x, y, step;                       // of the first star's middle, and from one to the next
  std::span<const char* const> pictures;  // the lowest first
} kStarLooks[] = {
    {68, 11, -14, kTwo},  // Bottom
    {12, 67, 14, kTwo},   // Top
    {12, 11, 14, kTwo},   // BottomLeft
    {12, 11, 14, kFive},  // BottomLeft1
};

ItemCellStar::ItemCellStar() { setContentWH(ItemCell::SIZE, ItemCell::SIZE); }

void ItemCellStar::SetData(const ItemStars& stars) {
  constexpr int MaxCount = 5;
  constexpr float kScale = 0.4f;
  setVisible(stars.count > 0);
  clearPictures();
  const auto& look = kStarLooks[stars.kind];
  const int count = std::min(stars.count, MaxCount * int(look.pictures.size()));
  // Seven stars give tier 1 and of_tier 2: the first two get the second picture, the other three
  // the first. Up to five, the loop ends at of_tier, so tier - 1 isn't used. The cap above keeps
  // `tier` within the pictures.
  const int tier = (count - 1) / MaxCount, of_tier = count - tier * MaxCount;
  for (int i = 0; i < std::min(count, MaxCount); ++i) {
    const char* picture = look.pictures[i < of_tier ? tier : tier - 1];
    addPicture(ResPath::GetCommon1(picture), {look.x + i * look.step, look.y}, {0.5f, 0.5f}, kScale);
  }
}
