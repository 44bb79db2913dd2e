// Messages that are structs: each class states its system, its command, and its fields (see msg_io.h).
//
//   struct CSUpSkillReq : Cs<5, 3> { ... };       the client sends it: CSUpSkillReq request;
//                                                 request.skill_id = 12;  request.EncodeAndSend();
//   struct SCUpSkillResult : Sc<5, 2> { ... };    the server sends it: see RegisterProtocol of controllers
//
// Fields that several messages share stand in a record, and the messages name it:
//
//   struct CSDeleteItemReq : Cs<8, 1, ItemSeries> {};
//
// Each message is read into a new struct, without values of earlier messages. Its handler copies or moves out the fields that it keeps.
#pragma once
#include "core/object.h"
#include "net/msg_io.h"

constexpr int MsgType(int sys_id, int cmd_id) { return cmd_id * 256 + sys_id; }

struct BaseProtocolStruct {
  int msg_type = 0, sys_id = 0, cmd_id = 0;

  BaseProtocolStruct() = default;
  BaseProtocolStruct(int sys, int cmd) { InitMsgType(sys, cmd); }
  virtual ~BaseProtocolStruct() = default;
  void InitMsgType(int sys, int cmd) { msg_type = MsgType(sys_id = sys, cmd_id = cmd); }
  int GetSysId() const { return sys_id; }
  int GetCmdId() const { return cmd_id; }

  virtual void Io(MsgIo& io) {}
  void Decode(MsgReader& in) {
    MsgIo io(in);
    Io(io);
  }
  Body Encode() const { return Body(*this); }
  void EncodeAndSend() const;
};

template <int Sys, int Cmd, HasIo... Records>
struct Sc : BaseProtocolStruct, Records... {
  Sc() : BaseProtocolStruct(Sys, Cmd) {}
  void Io(MsgIo& io) override { (Records::Io(io), ...); }
};
template <int Sys, int Cmd, HasIo... Records>
using Cs = Sc<Sys, Cmd, Records...>;
