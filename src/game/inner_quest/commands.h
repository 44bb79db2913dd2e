// Messages of the trial of inner power, and of its shield.
#pragma once
#include "net/command.h"

namespace InnerQuestCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
inline constexpr FromServer<Char> kDone{kSys, 68};         // quests of today
inline constexpr FromServer<Int, Short> kTrial{kSys, 69};  // seconds until the boss comes, kills
inline constexpr FromClient<> kExchange{kSys, 102};
inline constexpr FromClient<bool> kShield{ProtocolIDConst::General, 59};
}  // namespace InnerQuestCmd
