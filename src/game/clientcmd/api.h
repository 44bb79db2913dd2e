#pragma once
#include "core/port.h"

namespace ClientCmdApi {
inline Port<void()> ClearMemory{"ClientCmdCtrl.ClearMemory"};
}
