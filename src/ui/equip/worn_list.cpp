#include "ui/equip/worn_list.h"

#include "game/bag/api.h"

List<ItemPtr> ToWorn(const List<WornPiece>& pieces) {
  List<ItemPtr> worn;
  for (const auto& [item_id, level] : pieces) {
    const ItemPtr piece = item_id ? ItemApi::ToItem(item_id) : nullptr;
    if (piece && level) piece->stage = level;
    worn.Push(piece);
  }
  return worn;
}
