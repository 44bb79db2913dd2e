/*
 * Fills a list entry with its equipment cell and the small pictures of its stones.
 */
#include "ui/item/studded_cell.h"

void StuddedCell::CreateChildCallBack() {
  constexpr float kScale = 0.45f;
  cell = CreateItemCell<BaseCell>("phItem");
  // Stops at the first missing number.
  for (int place = 1; HasPh({"phStone", place}); ++place) {
    stones.push_back(CreateItemPicture({"phStone", place}));
    Node(stones.back()->GetView()).SetScale(kScale);
  }
}
