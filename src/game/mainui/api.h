#pragma once
#include "core/port.h"

namespace Mainui {
inline Port<void(Fn<void()> loaded)> StartLoad{"MainUi.StartLoad"};
}
