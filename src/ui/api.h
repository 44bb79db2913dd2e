// What the layers below call of the user interface.
#pragma once
#include "core/port.h"

namespace SystemHintApi {
inline Port<void()> ShowNetUnstableTips{"SystemHint.ShowNetUnstableTips"};
}

namespace SysMsgApi {
inline Port<void(const std::string& text)> ErrorRemind{"SysMsgCtrl.ErrorRemind"};
inline Port<void(const std::string& text)> FloatingTopRightText{"SysMsgCtrl.FloatingTopRightText"};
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
