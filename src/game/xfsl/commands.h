// The message of the spending event.
#pragma once
#include "net/command.h"

namespace XFSLCmd {
inline constexpr FromServer<Int> kSpent{ProtocolIDConst::Activity, 74};  // diamonds
}
