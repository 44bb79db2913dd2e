// Pieces that are worn in places of their own, in a message with all of them: a WornLine of the server sends it (realm/worn_line.h), and
// ToWorn makes items of it at the client (ui/equip/worn_list.h).
#pragma once
#include "net/command.h"

struct WornPiece {
  UShort item_id;  // 0: the place is empty
  UChar level;
  void Io(MsgIo& io) { io(item_id, level); }
};
using WornNews = FromServer<Lot<WornPiece>>;  // by place
