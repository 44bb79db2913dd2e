/*
 * Reads or writes the two messages that bring a buff's time. BuffTime passes type 139 as an Int
 * and other types through detail::IoCD, so buff_type must go through io before it is called.
 */
#include "net/messages/system_4.h"

static void BuffTime(MsgIo& io, int buff_type, double& time) {
  constexpr int kPlainNumber = 139;
  if (buff_type != kPlainNumber) return detail::IoCD(io, time);
  Int number;
  if (!io.IsReading()) number = time;
  io(number);
  if (io.IsReading()) time = number;
}

void SCAddBuff::Io(MsgIo& io) {
  io(obj_id, buff_id, buff_type, buff_group);
  BuffTime(io, buff_type, buff_time);
  io(buff_name);
  IoObjBuffAttr(io, buff_type, buff_value);
  io(buff_cycle, buff_icon);
  io.List<Int>(buff_attr_list);
}

void SCUpdateBuff::Io(MsgIo& io) {
  io(obj_id, buff_id, buff_type, buff_group);
  BuffTime(io, buff_type, buff_time);
}
