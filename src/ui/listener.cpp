/*
 * Ties a handler to one server message, named by its two ids, and logs an error when GameNet
 * refuses it.
 */
#include "ui/listener.h"

#include "core/debug.h"

void Listener::RegisterMsg(int sys_id, int cmd_id, std::function<void(MsgReader& in)> method,
                           const char* style) {
  if (!GameNet::Instance->RegisterMsgOperate(MsgType(sys_id, cmd_id), Tie(std::move(method))))
    ErrorLog(std::string(style) + "协议重复注册 sys_id:" + std::to_string(sys_id) + "  " +
             std::to_string(cmd_id));
}
