// The storage beside the bag. Its pages count from 1.
#pragma once
#include "net/common_reader.h"
#include "net/protocol.h"

// Starts at 1 and counts up to 5 for OP_DEL_LOCK. The values travel as req_type, so their order
// must stay.
enum class LOCK_OP_ID { OP_UNLOCK = 1, OP_LOCK, OP_SET_LOCK, OP_CHG_LOCK, OP_DEL_LOCK };
// Starts at 0, unlike LOCK_OP_ID: NOT_LOCKED is 0, UNLOCKED 1 and LOCKED 2.
enum class LOCKSTATEID { NOT_LOCKED, UNLOCKED, LOCKED };

struct StorageId {
  UChar storage_id;
  void Io(MsgIo& io) { io(storage_id); }
};
// In both move requests storage_id names the page of the storage, whichever way the item goes.
struct StorageItem {
  UChar storage_id;
  Series item_series;
  void Io(MsgIo& io) { io(storage_id, item_series); }
};

// --- from the client ---

struct CSStorageListReq : Cs<23, 1, StorageId> {};
struct CSMoveItemToStorageFromBag : Cs<23, 2, StorageItem> {};
struct CSMoveItemToBagFromStorage : Cs<23, 3, StorageItem> {};
struct CSStorageRentInfoReq : Cs<23, 4> {};
struct CSRemoveStorageItem : Cs<23, 5, StorageItem> {};

// The length depends on req_type: OP_LOCK sends nothing more, OP_CHG_LOCK sends both passwords,
// and the other operations send just `password`.
struct CSStorageLockReq : Cs<23, 6> {
  UChar req_type;            // LOCK_OP_ID
  Str password, n_password;  // current one, new one
  void Io(MsgIo& io) override {
    // Must come first, because on reading the two conditions below test the value that has just
    // arrived.
    io(req_type);
    if (req_type != LOCK_OP_ID::OP_LOCK) io(password);
    if (req_type == LOCK_OP_ID::OP_CHG_LOCK) io(n_password);
  }
};

struct CSStorageLockTypeReq : Cs<23, 7> {};

struct CSStorageMoneyReq : Cs<23, 8> {
  UChar type, money_type;
  Int money_num;
  void Io(MsgIo& io) override { io(type, money_type, money_num); }
};

struct CSStorageBuyCell : Cs<23, 10> {
  UShort cell_id;
  void Io(MsgIo& io) override { io(cell_id); }
};

// --- from the server ---

struct SCStorageList : Sc<23, 1> {
  UChar pack_idx, storage_id;
  UShort count;
  std::vector<ItemPtr> storage_list;
  void Io(MsgIo& io) override {
    io(pack_idx, storage_id);
    io.List(count, storage_list);
    if (!io.IsReading()) return;
    // The page is sent once for the whole list, so after reading it is copied into each item. When
    // writing, the items are left as they are.
    for (const ItemPtr& item : storage_list) item->storage_id = storage_id;
  }
};

struct SCStorageAddItem : Sc<23, 2> {
  UChar storage_id;
  ItemPtr item;
  void Io(MsgIo& io) override {
    io(storage_id, item);
    // As in SCStorageList, the item gets its page from the message around it, which needs the item
    // to have been read first.
    if (io.IsReading()) item->storage_id = storage_id;
  }
};

struct SCStorageRemoveItem : Sc<23, 3, StorageItem> {};

struct SCStorageDeadline : Sc<23, 4> {
  UChar storage_id;
  UInt deadline;
  void Io(MsgIo& io) override { io(storage_id, deadline); }
};

struct SCStoragRentInfo : Sc<23, 5> {
  UChar storage_count;
  // The entries have no page number with them, so their position is the one link to a page.
  std::vector<UInt> rant_info;
  void Io(MsgIo& io) override { io.List(storage_count, rant_info); }
};

struct SCStoragItemNumchange : Sc<23, 6, StorageItem> {
  UShort item_change_num;  // new number
  void Io(MsgIo& io) override {
    // The page and series must precede the number. Without this call the override would send the
    // number alone.
    StorageItem::Io(io);
    io(item_change_num);
  }
};

struct SCStoragLockType : Sc<23, 7> {
  UChar lock_type;  // LOCKSTATEID
  void Io(MsgIo& io) override { io(lock_type); }
};
