// Pieces that are worn in places of their own, as one message tells all of them: a WornLine of the server (realm/worn_line.h) does, and
// ToWorn at the client makes items of them (ui/equip/worn_list.h).
#pragma once
#include "net/command.h"

struct WornPiece {
  UShort item_id;  // 0: the place is empty
  UChar level;
  void Io(MsgIo& io) { io(item_id, level); }
};
using WornNews = FromServer<Lot<WornPiece>>;  // by place
