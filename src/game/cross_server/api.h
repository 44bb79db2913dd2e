// What other features ask of the cross server.
#pragma once
#include "core/port.h"

namespace CrossServer {
inline Port<bool()> isOpenCross{"CrossServerCC.isOpenCross"};
}  // namespace CrossServer
