// What the layers below call of the user interface.
#pragma once
#include "core/port.h"

namespace SystemHintApi {
inline Port<void()> ShowNetUnstableTips{"SystemHint.ShowNetUnstableTips"};
}

namespace ViewManagerApi {
// The module of a window that `def` names; `force` loads it at once.
inline Port<void(const std::string& path, const std::string& def, bool force)> AddRequire{
    "ViewManager.AddRequire"};
}  // namespace ViewManagerApi
