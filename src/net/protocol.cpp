#include "net/protocol.h"

#include "core/debug.h"
#include "net/game_net.h"

Body& Body::Add(const BaseProtocolStruct& message) {
  MsgIo io(*this);
  const_cast<BaseProtocolStruct&>(message).Io(io);
  return *this;
}

void BaseProtocolStruct::EncodeAndSend() const { GameNet::Instance->Send(msg_type, Encode()); }

int ProtocolPool::RegisterMsg(std::unique_ptr<BaseProtocolStruct> msg) {
  int msg_type = File(*msg, "RegisterMsg");
  if (msg_type >= 0) bare_.push_back(std::move(msg));
  return msg_type;
}

BaseProtocolStruct* ProtocolPool::GetProtocolByType(int msg_type) const {
  auto found = protocol_list_by_type_.find(msg_type);
  return found == protocol_list_by_type_.end() ? nullptr : found->second;
}

int ProtocolPool::File(BaseProtocolStruct& msg, const char* by) {
  if (protocol_list_by_type_.try_emplace(msg.msg_type, &msg).second) return msg.msg_type;
  ErrorLog(std::string(by) + "协议重复注册 sys_id:" + std::to_string(msg.sys_id) + "  " +
           std::to_string(msg.cmd_id));
  return -1;
}
