// Drops on the ground.
#pragma once
#include "net/common_reader.h"
#include "net/protocol.h"

struct SCCreateDrop : Sc<15, 10> {
  LL obj_id;
  Str name;
  UShort item_id;  // or one of DropKind
  UShort item_num;
  UChar zhuanshen_level, quanghua_level, item_type;
  Int level;
  UShort effectID;  // light above it; 0: none
  UShort pos_x, pos_y, icon_id;
  UInt color;  // of the name: 0xAARRGGBB
  UChar is_remind;
  Int dir;
  CD lock_time;  // can't be picked up before
  ServerTime fall_time;
  LL expire_time;  // ms
  UChar isBao;     // 1 and 2 have a light of their own
  void Io(MsgIo& io) override {
    io(obj_id, name, item_id, item_num, zhuanshen_level, quanghua_level, item_type, level, effectID, pos_x,
       pos_y, icon_id, color, is_remind, dir, lock_time, fall_time, expire_time, isBao);
  }
};

// Values of `item_id` for drops that aren't items.
namespace DropKind {
enum : int { Gold = 0, Ore1 = 65520, Ore2, Ore3, Coin = 65534, Diamond };
}
