// What other features ask of small commands of the server, which belong to no feature.
#pragma once
#include "core/port.h"

namespace Misc {
inline Port<void(int quest)> SendQuestTransfer{"MiscCC.SendQuestTransfer"};  // to where the quest goes on
}
namespace Misc2 {
inline Port<void()> SendRechargeType{"Misc2CC.SendRechargeType"};
}
