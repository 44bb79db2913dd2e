// Ports for the layers below the user interface.
#pragma once
#include "core/port.h"
#include "ui/types.h"

class Node;

namespace SystemHintApi {
inline Port<void()> ShowNetUnstableTips{"SystemHint.ShowNetUnstableTips"};
inline Port<void(const Node& node, const std::string& text, float x, float y)> FloatingLabelByNode{
    "SystemHint.FloatingLabelByNode"};
inline Port<bool()> HasTips{"SystemHint.top_center_list"};  // a notice shows at the top centre
}  // namespace SystemHintApi

namespace SysMsgApi {
inline Port<void(const std::string& text)> ErrorRemind{"SysMsgCtrl.ErrorRemind"};
inline Port<void(const std::string& text)> FloatingTopRightText{"SysMsgCtrl.FloatingTopRightText"};
// Restarts the client after so many seconds, or as soon as the player confirms.
inline Port<void(const std::string& text, int seconds)> ShowErrorAlert{"SysMsgCtrl.ShowErrorAlert"};
}  // namespace SysMsgApi

namespace RichTextUtilApi {
inline Port<std::string(int link_id)> GetOpenLinkCfg{"RichTextUtil.GetOpenLinkCfg"};  // its window; "": none
}  // namespace RichTextUtilApi

namespace XuiApi {
inline Port<void()> Update{"XUI.Update"};  // builds some of the queued layouts
}

namespace RuleDescTipApi {
inline Port<void(const Rules& rules)> Show{"RuleDescTip.Show"};
}  // namespace RuleDescTipApi

namespace GlobalFuncApi {
inline Port<void(int side)> AdapterStatusBar{"GlobalFunc.AdapterStatusBar"};  // STATUS_BAR_DIR
}  // namespace GlobalFuncApi

namespace UiInstanceMgrApi {
// `player`: {roleID, roleName, sex, job, circle, level, guildName, serverId, blueFlag}. x and y are on the
// screen.
inline Port<void(const Value& operations, const Value& player, float x, float y)> OpenCustomMenu3{
    "UiInstanceMgr.OpenCustomMenu3"};
// Lists ways, such as those to get an item, beside a point of the screen.
inline Port<void(const Value& ways, const Value& parameters, float x, float y)> ShowGetWayTip{
    "UiInstanceMgr.ShowGetWayTip"};
// The player's currencies, at the top of the screen. They stay until each caller that showed them has hidden
// them.
inline Port<void(bool show)> ShowMoneyBar{"UiInstanceMgr.ShowMoneyBar"};
}  // namespace UiInstanceMgrApi

namespace AlertApi {  // dialogs
inline Port<void(const std::string& text, Fn<void()> on_ok)> ShowCommon{"Alert.ShowCommon"};
// With an OK button only.
inline Port<void(const std::string& text, Fn<void()> on_ok)> ShowJustSure{"Alert.ShowJustSure"};
}  // namespace AlertApi

namespace SysOpenApi {  // popups for features that a new level opens
// Features that are open at this level already aren't announced.
inline Port<void(int level, int circle)> SetStart{"SysOpenView.SetStartLevel"};
inline Port<void(int level)> Show{"SysOpenView.Show"};
}  // namespace SysOpenApi
