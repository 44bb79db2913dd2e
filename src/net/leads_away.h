// Marks requests that take the role elsewhere. If that ends an activity, the player is asked before the request is sent (GameNet::Send).
// Each feature marks its own below its commands:
//
//   inline const LeadsAway away{kEnter, kFight};
#pragma once
#include <unordered_set>

#include "net/command.h"
#include "net/protocol.h"

class LeadsAway {
 public:
  template <class... Command>
  explicit LeadsAway(const Command&... commands) {
    (Types().insert(MsgType(commands.sys_id, commands.cmd_id)), ...);
  }
  static bool Has(int msg_type) { return Types().contains(msg_type); }

 private:
  static std::unordered_set<int>& Types() {
    static std::unordered_set<int> types;
    return types;
  }
};
