// Steps of the main role.
#pragma once
#include "core/status.h"
#include "net/protocol.h"

struct RoleStep {
  UShort pos_x, pos_y, dir;  // start tile and direction
  void Io(MsgIo& io) {
    UInt now(Status::NowTime);
    io(pos_x, pos_y, dir, now);
  }
};
struct CSMoveReq : Cs<1, 1, RoleStep> {};
struct CSRunReq : Cs<1, 2, RoleStep> {};  // more than one tile
