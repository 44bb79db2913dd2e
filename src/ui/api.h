// What the layers below call of the user interface.
#pragma once
#include "core/port.h"

namespace SystemHintApi {
inline Port<void()> ShowNetUnstableTips{"SystemHint.ShowNetUnstableTips"};
}

namespace ViewManagerApi {
// The module of a window; `force` loads it at once.
inline Port<void(std::string path, std::string view_def, bool force)> AddRequire{"ViewManager.AddRequire"};
inline Port<void(const std::string& view_def)> OpenViewByDef{
    "ViewManager.OpenViewByDef"};  // "Nobility#Baron"
}  // namespace ViewManagerApi

namespace XuiApi {
inline Port<void()> Update{"XUI.Update"};  // builds more of the layouts that wait
}

namespace RuleDescTipApi {
inline Port<void(const std::string& text)> Show{"RuleDescTip.Show"};
}

namespace GlobalFuncApi {
inline Port<void(int side)> AdapterStatusBar{"GlobalFunc.AdapterStatusBar"};  // makes room for it
}
