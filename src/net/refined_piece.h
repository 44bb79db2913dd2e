// A slot of the equipment of gods or of supreme equipment, in messages: its piece, with the level and the rows of attributes that it got by
// refining.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

// A row of attributes of a refined piece or a god grain: its index in the table, and its stars.
struct AttrRow {
  UChar index, star;
  AttrRow() = default;
  explicit AttrRow(const ItemDataWrapper::Star& row) : index(row.index), star(row.star) {}
  operator ItemDataWrapper::Star() const { return {.index = index, .star = star}; }
  void Io(MsgIo& io) { io(index, star); }
};

struct RefinedPiece {
  // A locked row stays when the others are rolled again. These rows have no layers, so `layer` stores the
  // lock.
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
  ItemPtr MakeItem(F make) const {  // `make` gets its id; null: the slot is empty
    if (!item_id) return nullptr;
    ItemPtr item = make(int(item_id));
    item->is_bind = is_bind;
    item->fuseLv = level;
    item->attr.assign(rows.begin(), rows.end());
    return item;
  }
  void Io(MsgIo& io) { io(slot, item_id, is_bind, level, rows); }
};
