// All payments of the role, and what it has spent today, in diamonds.
#pragma once
#include "net/messages/general_cmd.h"
#include "net/protocol.h"
#include "net/protocol_id.h"

struct SCTotalCharge : Sc<ProtocolIDConst::General, GeneralCmd.TotalCharge> {
  LL diamonds;
  void Io(MsgIo& io) override { io(diamonds); }
};

struct SCSpentToday : Sc<ProtocolIDConst::General, GeneralCmd.SpentToday> {
  LL diamonds;
  void Io(MsgIo& io) override { io(diamonds); }
};
