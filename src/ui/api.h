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
inline Port<void(const std::string& view_def)> CloseViewByDef{"ViewManager.CloseViewByDef"};
inline Port<void(const std::string& view_def, int index, const std::string& key, const Value& value)>
    FlushViewByDef{"ViewManager.FlushViewByDef"};
}  // namespace ViewManagerApi

namespace SysMsgApi {
inline Port<void(const std::string& text)> ErrorRemind{"SysMsgCtrl.ErrorRemind"};
}

namespace RichTextUtilApi {
inline Port<std::string(int link_id)> GetOpenLinkCfg{"RichTextUtil.GetOpenLinkCfg"};  // its window, or ""
}

namespace XuiApi {
inline Port<void()> Update{"XUI.Update"};  // builds more of the layouts that wait
}

namespace RuleDescTipApi {
inline Port<void(const std::string& text)> Show{"RuleDescTip.Show"};
}

namespace GlobalFuncApi {
inline Port<void(int side)> AdapterStatusBar{"GlobalFunc.AdapterStatusBar"};  // makes room for it
}
