#pragma once
#include "core/port.h"

namespace ClientCmdApi {
inline Port<void(const std::string& line)> Cmd{"ClientCmdCtrl.Cmd"};  // of the developers' console
inline Port<void()> ClearMemory{"ClientCmdCtrl.ClearMemory"};
inline Port<double()> mem_clear_value{"ClientCmdCtrl.mem_clear_value"};  // bytes of textures; above it does
}  // namespace ClientCmdApi
