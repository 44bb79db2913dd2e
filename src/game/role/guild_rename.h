// Renames the guild that the role leads.
#pragma once
#include "net/common_reader.h"
#include "net/protocol.h"
#include "net/protocol_id.h"

struct CSGuildRename : Cs<ProtocolIDConst::General, 16> {
  Series item;
  Str name;
  void Io(MsgIo& io) override { io(item, name); }
};
