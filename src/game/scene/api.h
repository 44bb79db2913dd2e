// What other features ask of the scene and of what stands in it.
#pragma once
#include "core/port.h"

namespace GameVoApi {
inline Port<Value()> GetMainRoleVo{"GameVoManager.GetMainRoleVo"};  // role_id, name, server_id
}
