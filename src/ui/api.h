// What the layers below call of the user interface.
#pragma once
#include "core/port.h"

namespace SystemHintApi {
inline Port<void()> ShowNetUnstableTips{"SystemHint.ShowNetUnstableTips"};
}

namespace ViewManagerApi {
// The module of a window; `force` loads it at once.
inline Port<void(std::string path, std::string view_def, bool force)> AddRequire{"ViewManager.AddRequire"};
}  // namespace ViewManagerApi
