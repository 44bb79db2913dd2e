// All payments of the role, and what it has spent today, in diamonds.
#pragma once
#include "net/protocol.h"
#include "net/protocol_id.h"

struct SCTotalCharge : Sc<ProtocolIDConst::General, 15> {
  LL diamonds;
  void Io(MsgIo& io) override { io(diamonds); }
};

struct SCSpentToday : Sc<ProtocolIDConst::General, 60> {
  LL diamonds;
  void Io(MsgIo& io) override { io(diamonds); }
};
