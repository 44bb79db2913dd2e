// The server's notice that the player's role has died.
#pragma once
#include "net/protocol.h"
#include "net/protocol_id.h"

struct SCDeathNotice : Sc<ProtocolIDConst::General, 1> {
  Str killer;
  UInt free_time, lock_time;  // seconds until it revives automatically, and until it may on the spot
  void Io(MsgIo& io) override { io(killer, free_time, lock_time); }
};
