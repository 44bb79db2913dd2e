// What other features ask of small commands of the server.
#pragma once
#include "core/port.h"

namespace Misc2 {
inline Port<void()> SendRechargeType{"Misc2CC.SendRechargeType"};
}
