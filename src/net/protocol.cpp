/*
 * Encodes messages through their virtual Io, without copying them, and sends them by type.
 */
#include "net/protocol.h"

#include "net/game_net.h"

Body& Body::Add(const BaseProtocolStruct& message) {
  MsgIo io(*this);
  const_cast<BaseProtocolStruct&>(message).Io(io);
  return *this;
}

void BaseProtocolStruct::EncodeAndSend() const { GameNet::Instance->Send(msg_type, Encode()); }
