// A slot of the equipment of gods or of supreme equipment, as messages describe it: the piece in it, and what that was refined to,
// the level and the rows of attributes that it has got by that. Client and server share it.
#pragma once
#include "net/common_reader.h"
#include "net/protocol.h"

struct RefinedPiece {
  int slot = 0;
  ItemPtr item;  // none: the slot is empty

  // A locked row stays when the others are made anew. Rows have no layers, so the lock is kept there.
  static bool IsLocked(const ItemDataWrapper::Star& row) { return row.layer > 0; }
  static void Lock(ItemDataWrapper::Star& row, bool lock) { row.layer = lock; }

  template <class F>
  static RefinedPiece Read(MsgReader& in, F make_item) {  // by its id
    RefinedPiece piece{.slot = in.Char()};
    const int item_id = in.Int(), bound = in.Char(), level = in.UChar();
    std::vector<ItemDataWrapper::Star> rows;
    for (int count = in.UChar(); count > 0; --count) {
      ItemDataWrapper::Star row{.index = in.UChar(), .star = in.UChar()};
      Lock(row, in.UChar());
      rows.push_back(row);
    }
    if (!item_id) return piece;
    piece.item = make_item(item_id);
    piece.item->is_bind = bound;
    piece.item->fuseLv = level;
    piece.item->attr = std::move(rows);
    return piece;
  }

  Body Write() const {
    if (!item) return Body(Char(slot), Int(0), Char(0), UChar(0), UChar(0));
    Body body(Char(slot), Int(int(item->item_id)), Char(int(item->is_bind)), UChar(int(item->fuseLv)),
              UChar(int(item->attr.size())));
    for (const auto& row : item->attr)
      body.Add(Body(UChar(row.index), UChar(row.star), UChar(IsLocked(row))));
    return body;
  }
};
