// Another player who is in the game at the local server of a test; the test plays their client.
//
//   Player& player = g.UseRealm();
//   Neighbour other(player, "风清扬");
//   other.Ask(step);
//   EXPECT_TRUE(other.Last<SCObjMove>());
#pragma once
#include "core/common_const.h"
#include "net/messages/system_0.h"
#include "net/protocol_id.h"
#include "realm/answers.h"

struct Neighbour {
  std::vector<std::pair<int, std::string>> told;  // the messages that it got
  Player player;

  Neighbour(Player& beside, const std::string& name)
      : player([this](int type, const Body& body) { told.emplace_back(type, body.Bytes()); }, beside.server) {
    player.Recv(MsgType(ProtocolIDConst::Login, 1), Body(Str(name), Int(1)).Bytes());
    const int make_role = MsgType(ProtocolIDConst::Login, 2);
    player.Recv(make_role, Body(Str(name), UChar(GameEnum::MALE), UChar(1), Str()).Bytes());
    MsgReader made(told.back().second, make_role);
    if (made.UChar()) throw std::runtime_error("the server makes no role called " + name);
    CSLoginRoleReq enter;
    enter.role_id = made.UInt();
    Ask(enter);
  }

  void Ask(const BaseProtocolStruct& request) { player.Recv(request.msg_type, request.Encode().Bytes()); }
  template <class Msg>
  std::optional<Msg> Last() const {  // of a kind; none: it got none
    Msg msg;
    for (auto got = told.rbegin(); got != told.rend(); ++got) {
      if (got->first != msg.msg_type) continue;
      MsgReader in(got->second, got->first);
      msg.Decode(in);
      return msg;
    }
    return {};
  }
};
