/*
 * Makes one item for each entry of a message, so an empty place stays in the list as a null.
 */
#include "ui/equip/worn_list.h"

#include "game/bag/api.h"

ItemPtr MakePiece(int item_id) { return item_id ? ItemApi::ToItem(item_id) : nullptr; }

List<ItemPtr> ToWorn(const List<WornPiece>& pieces) {
  List<ItemPtr> worn;
  for (const auto& [item_id, level] : pieces) {
    const ItemPtr piece = MakePiece(item_id);
    if (piece && level) piece->stage = level;
    worn.Push(piece);
  }
  return worn;
}
