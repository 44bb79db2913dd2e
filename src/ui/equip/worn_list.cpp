#include "ui/equip/worn_list.h"

#include "game/bag/api.h"

ItemPtr MakePiece(int item_id) { return item_id ? ItemApi::ToItem(item_id) : nullptr; }

List<ItemPtr> ReadWorn(MsgReader& in) {
  List<ItemPtr> worn;
  for (int count = in.UChar(); count > 0; --count) {
    const int item_id = in.UShort(), level = in.UChar();
    const ItemPtr piece = MakePiece(item_id);
    if (piece && level) piece->stage = level;
    worn.Push(piece);
  }
  return worn;
}
