// Steps of the main role.
#pragma once
#include "core/status.h"
#include "net/protocol.h"

struct CSMoveReq : Cs<1, 1> {
  UShort pos_x, pos_y, dir;  // from where, and whither
  void Io(MsgIo& io) override {
    UInt now(Status::NowTime);
    io(pos_x, pos_y, dir, now);
  }
};

// A step of more than one cell.
struct CSRunReq : Cs<1, 2> {
  UShort pos_x, pos_y, dir;
  void Io(MsgIo& io) override {
    UInt now(Status::NowTime);
    io(pos_x, pos_y, dir, now);
  }
};
