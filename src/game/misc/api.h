// What other features ask of small commands of the server, which belong to no feature.
#pragma once
#include "core/port.h"

namespace Misc {
inline Port<void(int quest)> SendQuestTransfer{"MiscCC.SendQuestTransfer"};  // to where the quest goes on
}
namespace Misc2 {
inline Port<void()> SendRechargeType{"Misc2CC.SendRechargeType"};
// Out of the game.
inline Port<void()> ReturnToRole{"Misc2CC.ReturnToRole"};
inline Port<void(bool log_out)> ReturnToLogin{"Misc2CC.ReturnToLogin"};  // of the channel's account too
}
