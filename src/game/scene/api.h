// What other features ask of the scene and of what stands in it.
#pragma once
#include "core/port.h"

namespace GameVoApi {
inline Port<Value()> GetMainRoleVo{"GameVoManager.GetMainRoleVo"};  // role_id, name, server_id
}

enum class SceneType;  // see net/entity.h

namespace SceneApi {
inline Port<void(int64_t obj_id)> ChangeMainRoleObjId{"Scene.ChangeMainRoleObjId"};
// The role in the scene takes the value into its value object and shows it; false: there is none.
inline Port<bool(int key, double value)> SetMainRoleAttr{"Scene.SetMainRoleAttr"};
inline Port<void(bool watching)> SetIsWatching{"Scene.SetIsWatching"};
inline Port<int()> GetSceneId{"Scene.GetSceneId"};
inline Port<SceneType()> GetSceneType{"Scene.GetSceneType"};
inline Port<void()> StopAll{"MainRole.StopAll"};  // the main role stands still
}  // namespace SceneApi
