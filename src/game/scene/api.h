// What other features ask of the stage and of what stands on it.
#pragma once
#include "core/port.h"

namespace RenderUnitApi {
inline Port<void()> InitAsMainStage{"RenderUnit.InitAsMainStage"};
}

namespace GameVoApi {
inline Port<Value()> GetMainRoleVo{"GameVoManager.GetMainRoleVo"};  // role_id, name, server_id
}
