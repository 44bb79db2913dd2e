/*
 * Registers a feature's message handlers and sends its requests; sys_id and cmd_id together give
 * the message type.
 */
#include "ui/base_protocol.h"

#include "core/debug.h"

void BaseProtocol::Init() {
  Feature::Init();
  RegisterAllProtocols();
}

void BaseProtocol::RegisterProtocol(int cmd_id, std::function<void(MsgReader&)> method) {
  int msg_type = ProtocolPool::Instance->RegisterMsg(std::make_unique<BaseProtocolStruct>(sys_id, cmd_id));
  // A negative type ends here, before a handler is attached.
  if (msg_type < 0) return;
  if (!method)
    return ErrorLog("BaseProtocol:RegisterProtocol error func not exist msgID : " + std::to_string(cmd_id));
  // Handlers read their fields straight from the reader, so the struct is dropped.
  GameNet::Instance->RegisterMsgOperate(
      msg_type, Tie([method = std::move(method)](BaseProtocolStruct&, MsgReader& in) { method(in); }));
}

void BaseProtocol::Send(int cmd_id, const Body& body) {
  GameNet::Instance->Send(MsgType(sys_id, cmd_id), body);
}
