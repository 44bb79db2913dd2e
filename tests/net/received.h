// Messages out of bodies that a test writes by hand.
#pragma once
#include <gtest/gtest.h>

#include "net/protocol.h"

template <class Msg>
Msg Received(const Body& body) {
  Msg msg;
  MsgReader in(body.Bytes());
  msg.Decode(in);
  EXPECT_EQ(in.Left(), 0u);
  return msg;
}

// And written again it is the same body.
template <class Msg>
Msg BothWays(const Body& body) {
  Msg msg = Received<Msg>(body);
  EXPECT_EQ(msg.Encode(), body);
  return msg;
}
