// Another client at the local server of a test, without windows: it sends messages and keeps the received
// ones.
//
//   Player& player = g.UseRealm();
//   SecondClient other(player.server, "故人");
//   other.Send(TeamCmd::kInvite, "剑客");
//   EXPECT_EQ(other.Count(TeamCmd::kInvited), 1);
#pragma once
#include <algorithm>

#include "core/common_const.h"
#include "net/entity.h"
#include "net/messages/system_0.h"
#include "net/messages/system_0_combat.h"
#include "realm/answers.h"
#include "tests/ask.h"

class SecondClient {
 public:
  SecondClient(std::shared_ptr<Server> server, const std::string& name)
      : player([this](int type, const Body& body) { got.emplace_back(type, body.Bytes()); },
               std::move(server)) {
    Send(ProtocolIDConst::Login, 1, Str(name), Int(1));
    Send(ProtocolIDConst::Login, 2, Str(name), UChar(GameEnum::FEMALE), UChar(2), Str());
    MsgReader role(got.back().second, got.back().first);
    role.UChar();
    CSLoginRoleReq enter;
    enter.role_id = role.UInt();
    Send(enter);
    got.clear();
  }

  template <class... F>
  void Send(int sys_id, int cmd_id, const F&... fields) {
    player.Recv(MsgType(sys_id, cmd_id), Body(fields...).Bytes());
  }
  template <class... F, class... A>
  void Send(const FromClient<F...>& cmd, const A&... fields) {
    Ask(player, cmd, fields...);
  }
  void Send(const BaseProtocolStruct& msg) { player.Recv(msg.msg_type, msg.Encode().Bytes()); }
  // Chooses a function of an NPC.
  void Talk(int npc, const std::string& function = "enter") {
    CSNpcTalkReq talk;
    talk.obj_id = int64_t(EntityType::Npc) << 32 | npc;
    talk.func_name = function;
    Send(talk);
  }
  int Count(int sys_id, int cmd_id) const {
    return int(std::ranges::count(got, MsgType(sys_id, cmd_id), &std::pair<int, std::string>::first));
  }

  template <class... F>
  int Count(const FromServer<F...>& cmd) const {
    return Count(cmd.sys_id, cmd.cmd_id);
  }

  // Body of the last one; "": none was received.
  template <class... F>
  std::string Last(const FromServer<F...>& cmd) const {
    const auto last = std::find_if(got.rbegin(), got.rend(), [&](const auto& message) {
      return message.first == MsgType(cmd.sys_id, cmd.cmd_id);
    });
    return last == got.rend() ? "" : last->second;
  }

  std::vector<std::pair<int, std::string>> got;  // message type, body
  Player player;
};
