// Buffs of scene objects. Type and group together identify a buff of an object.
#pragma once
#include "net/common_reader.h"
#include "net/protocol.h"

struct SCAddBuff : Sc<4, 1> {
  LL obj_id;
  UShort buff_id;
  UChar buff_type, buff_group;
  double buff_time = 0;  // when it ends, on the game clock; one type has a plain number to show instead
  Str buff_name;
  double buff_value = 0;
  UShort buff_cycle;
  UChar buff_icon;
  std::vector<BuffAttr> buff_attr_list;
  void Io(MsgIo& io) override;
};

struct SCDelBuff : Sc<4, 2> {
  LL obj_id;
  UChar buff_type, buff_group;
  void Io(MsgIo& io) override { io(obj_id, buff_type, buff_group); }
};

struct SCDelBuffByType : Sc<4, 3> {
  LL obj_id;
  UChar buff_type;
  void Io(MsgIo& io) override { io(obj_id, buff_type); }
};

struct SCUpdateBuff : Sc<4, 4> {
  LL obj_id;
  UShort buff_id;
  UChar buff_type, buff_group;
  double buff_time = 0;  // as in SCAddBuff
  void Io(MsgIo& io) override;
};
