// What the server tells of the event for those who spend.
#pragma once
#include "net/command.h"

namespace XFSLCmd {
inline constexpr FromServer<Int> kSpent{ProtocolIDConst::Activity, 74};  // diamonds
}
