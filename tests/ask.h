// Sends a request to the local server as the player's client would:
//
//   Ask(player, GuildCmd::kApply, 1);
#pragma once
#include "net/command.h"
#include "realm/answers.h"

template <class... F, class... A>
void Ask(Player& player, const FromClient<F...>& cmd, const A&... fields) {
  player.Recv(MsgType(cmd.sys_id, cmd.cmd_id), cmd.Write(fields...).Bytes());
}
