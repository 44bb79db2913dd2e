#include "ui/listener.h"

void Listener::Hear(int sys_id, int cmd_id, std::function<void(MsgReader& in)> method) {
  const int msg_type =
      ProtocolPool::Instance->RegisterMsg(std::make_unique<BaseProtocolStruct>(sys_id, cmd_id));
  if (msg_type < 0) return;
  GameNet::Instance->RegisterMsgOperate(
      msg_type, Tie([method = std::move(method)](BaseProtocolStruct&, MsgReader& in) { method(in); }));
}
