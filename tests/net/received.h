// Decodes a body that a test has written by hand.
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

// The same, and expects that the message encodes to that body.
template <class Msg>
Msg BothWays(const Body& body) {
  Msg msg = Received<Msg>(body);
  EXPECT_EQ(msg.Encode(), body);
  return msg;
}
