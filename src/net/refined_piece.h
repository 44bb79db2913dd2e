// A slot of the equipment of gods or of supreme equipment, as messages describe it: the piece in it, and what that was refined to,
// the level and the rows of attributes that it has got by that. Client and server share it.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

// Which attributes a row has, and how many stars: of refined pieces, and of god grains.
struct AttrRow {
  UChar index, star;
  AttrRow() = default;
  explicit AttrRow(const ItemDataWrapper::Star& row) : index(row.index), star(row.star) {}
  operator ItemDataWrapper::Star() const { return {.index = index, .star = star}; }
  void Io(MsgIo& io) { io(index, star); }
};

struct RefinedPiece {
  // A locked row stays when the others are made anew. Rows have no layers, so the lock is kept there.
  static bool IsLocked(const ItemDataWrapper::Star& row) { return row.layer > 0; }
  static void Lock(ItemDataWrapper::Star& row, bool lock) { row.layer = lock; }
  struct Row : AttrRow {
    bool is_locked = false;
    Row() = default;
    explicit Row(const ItemDataWrapper::Star& row) : AttrRow(row), is_locked(IsLocked(row)) {}
    operator ItemDataWrapper::Star() const { return {.layer = is_locked, .index = index, .star = star}; }
    void Io(MsgIo& io) {
      AttrRow::Io(io);
      io(is_locked);
    }
  };

  Char slot;
  Int item_id;  // 0: the slot is empty
  Char is_bind;
  UChar level;
  Lot<Row> rows;

  RefinedPiece() = default;
  RefinedPiece(int slot, const ItemPtr& item) : slot(slot) {
    if (!item) return;
    item_id = item->item_id;
    is_bind = item->is_bind;
    level = item->fuseLv;
    rows = Lot<Row>(item->attr);
  }
  template <class F>
  ItemPtr MakeItem(F make) const {  // by its id; none: the slot is empty
    if (!item_id) return nullptr;
    ItemPtr item = make(int(item_id));
    item->is_bind = is_bind;
    item->fuseLv = level;
    item->attr.assign(rows.begin(), rows.end());
    return item;
  }
  void Io(MsgIo& io) { io(slot, item_id, is_bind, level, rows); }
};
