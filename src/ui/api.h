// What the layers below call of the user interface.
#pragma once
#include "core/port.h"
#include "ui/types.h"

class Node;

namespace SystemHintApi {
inline Port<void()> ShowNetUnstableTips{"SystemHint.ShowNetUnstableTips"};
inline Port<void(const Node& node, const std::string& text, float x, float y)> FloatingLabelByNode{
    "SystemHint.FloatingLabelByNode"};
inline Port<bool()> HasTips{"SystemHint.top_center_list"};  // in the middle, over windows too
}  // namespace SystemHintApi

namespace SysMsgApi {
inline Port<void(const std::string& text)> ErrorRemind{"SysMsgCtrl.ErrorRemind"};
inline Port<void(const std::string& text)> FloatingTopRightText{"SysMsgCtrl.FloatingTopRightText"};
// Starts the client again, after so many seconds or as soon as the player agrees.
inline Port<void(const std::string& text, int seconds)> ShowErrorAlert{"SysMsgCtrl.ShowErrorAlert"};
}  // namespace SysMsgApi

namespace RichTextUtilApi {
inline Port<std::string(int link_id)> GetOpenLinkCfg{"RichTextUtil.GetOpenLinkCfg"};  // its window, or ""
}  // namespace RichTextUtilApi

namespace XuiApi {
inline Port<void()> Update{"XUI.Update"};  // builds more of the layouts that wait
}

namespace RuleDescTipApi {
inline Port<void(const Rules& rules)> Show{"RuleDescTip.Show"};
}  // namespace RuleDescTipApi

namespace GlobalFuncApi {
inline Port<void(int side)> AdapterStatusBar{"GlobalFunc.AdapterStatusBar"};  // makes room for it
}  // namespace GlobalFuncApi

namespace UiInstanceMgrApi {
// {roleID, roleName, sex, job, circle, level, guildName, serverId, blueFlag}; the place is one of the screen.
inline Port<void(const Value& operations, const Value& player, float x, float y)> OpenCustomMenu3{
    "UiInstanceMgr.OpenCustomMenu3"};
// Where something can be had, as a list beside a point of the screen.
inline Port<void(const Value& ways, const Value& parameters, float x, float y)> ShowGetWayTip{
    "UiInstanceMgr.ShowGetWayTip"};
// What the player owns, on top of the screen: there until all who showed it have hidden it.
inline Port<void(bool show)> ShowMoneyBar{"UiInstanceMgr.ShowMoneyBar"};
}  // namespace UiInstanceMgrApi

namespace AlertApi {  // dialogs
inline Port<void(const std::string& text, Fn<void()> on_ok)> ShowCommon{"Alert.ShowCommon"};
// With no way but OK.
inline Port<void(const std::string& text, Fn<void()> on_ok)> ShowJustSure{"Alert.ShowJustSure"};
}  // namespace AlertApi

namespace SysOpenApi {  // the popups of functions that a level opens
// What was open before isn't announced.
inline Port<void(int level, int circle)> SetStart{"SysOpenView.SetStartLevel"};
inline Port<void(int level)> Show{"SysOpenView.Show"};
}  // namespace SysOpenApi
