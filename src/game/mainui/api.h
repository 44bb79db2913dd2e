#pragma once
#include "core/port.h"

class XNode;

namespace Mainui {
enum class UIMode { NORMAL, PK };
inline Port<void(Fn<void()> loaded)> StartLoad{"MainUi.StartLoad"};
inline Port<UIMode()> GetUiMode{"MainuiCtrl.GetUiMode"};
inline Port<void()> SetNormalUiMode{"MainuiCtrl.SetNormalUiMode"};
inline Port<bool(int scene_id)> IsWildScene{"MainUiWildTargetCC.IsWildScene"};
inline Port<void()> ShowWildTarget{"MainuiWildTarget.Show"};
inline Port<bool()> HasView{"MainuiCtrl.GetView"};
inline Port<void(int side)> AdapterStatusBar{"MainuiView.AdapterStatusBar"};
// The visible button of a window, by its key: beside the bars, in them, in the open menu.
inline Port<XNode*(const std::string& view)> GetPartIcon{"MainuiSmallParts.GetPartIconPos"};
inline Port<XNode*(const std::string& view)> GetVisibleIcon{"MainuiIconBar.GetVisibleIcon"};
inline Port<XNode*(const std::string& view)> GetBottomIcon{"MainUiBottom.GetVisibleIcon"};
inline Port<float()> GetChatHeight{"MainuiChat.height"};  // of the chat at the lower edge
// Whether a tap at that point of the screen is meant for the scene: not where the joystick rests, nor while
// it moves, nor before there is one.
inline Port<bool(float x, float y)> IsSceneTap{"MainuiView.joystick.GetRang"};
inline Port<int()> GetAreaSkillId{
    "MainuiData.GetAreaSkillId"};  // that waits for a target on the ground; 0: none
}  // namespace Mainui
