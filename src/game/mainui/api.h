// Icons are named by the keys of their windows, and null while hidden.
#pragma once
#include "core/port.h"

class XNode;

// Invitations, requests and messages that wait for the player, each kind with its icon above the chat.
enum class MAINUI_TIP_TYPE {
  TEAM = 1,
  TEAM_APPLY,
  TEAM_INVITE,
  EXCHANGE,
  SOCIETY,
  FRIEND_CHAT,
  FRIENDSHIP_INVITE,
  PET_FIGHT,
  CROSS_MATCH_APPLY,
  CROSS_5V5_APPLY,
  GUILD_APPLY
};

// --- requests to show something ---
namespace OtherEventType {
inline const Event<void(int levels)> MAINUI_SHOW_ADD_LEVEL{"OtherEventType.MAINUI_SHOW_ADD_LEVEL"};
inline const Event<void(int64_t power, int64_t gain)> MAINUI_SHOW_ADD_POWER{
    "OtherEventType.MAINUI_SHOW_ADD_POWER"};
// `seconds` 0 hides the bar; `then` runs at the end of the time.
using ThenPtr = std::shared_ptr<Fn<void()>>;
inline const Event<void(double seconds, ThenPtr then)> MAINUI_SHOW_CD{"OtherEventType.MAINUI_SHOW_CD"};
inline const Event<void(double seconds, ThenPtr then)> MAINUI_SHOW_MINING{
    "OtherEventType.MAINUI_SHOW_MINING"};
inline const Event<void(int seconds)> MAINUI_SHOW_COUNTDOWN{"OtherEventType.MAINUI_SHOW_COUNTDOWN"};
inline const Event<void(const Value& item)> MAINUI_SHOW_SPECIAL_ITEM_GET{
    "OtherEventType.MAINUI_SHOW_SPECIAL_ITEM_GET"};
inline const Event<void(bool open)> MAINUI_FUNCMENU_SWITCH{"OtherEventType.MAINUI_FUNCMENU_SWITCH"};
inline const Event<void(bool open)> CHANGE_TOP_ICON_STATE{"OtherEventType.CHANGE_TOP_ICON_STATE"};
inline const Event<void(const Value& buff)> SHOW_BUFF_LIST_AND_TIP{"OtherEventType.SHOW_BUFF_LIST_AND_TIP"};
inline const Event<void(bool show)> SHOW_CONNECT_SKILL_GUIDE{"OtherEventType.SHOW_CONNECT_SKILL_GUIDE"};
}  // namespace OtherEventType

namespace MainUIEventType {
inline const Event<> UPDATE_LEFT_STATE{"MainUIEventType.UPDATE_LEFT_STATE"};
inline const Event<> CHAT_CHANGE{"MainUIEventType.CHAT_CHANGE"};
inline const Event<void(int channel_or_tab, bool on)> CHAT_REMIND_CHANGE{
    "MainUIEventType.CHAT_REMIND_CHANGE"};
}  // namespace MainUIEventType

namespace Mainui {
enum class UIMode { NORMAL, PK };  // PK: without quests and the top bar
inline Port<bool()> HasView{"MainuiCtrl.GetView"};
inline Port<void(Fn<void()> loaded)> StartLoad{"MainUi.StartLoad"};
inline Port<UIMode()> GetUiMode{"MainuiCtrl.GetUiMode"};
inline Port<void()> SetNormalUiMode{"MainuiCtrl.SetNormalUiMode"};
inline Port<void(int side)> AdapterStatusBar{"MainuiView.AdapterStatusBar"};

// --- icons ---
// Beside the other parts, outside the top bar and the function menu.
inline Port<XNode*(const std::string& view)> GetPartIcon{"MainuiSmallParts.GetPartIconPos"};
inline Port<XNode*(const std::string& view)> GetVisibleIcon{"MainuiIconBar.GetVisibleIcon"};  // top bar
// The button of the submenu, if the icon has no room in the top bar.
inline Port<XNode*(const std::string& view)> GetMoreIcon{"MainuiIconBar.GetMoreIcon"};
// In the function menu, while that is open.
inline Port<XNode*(const std::string& view)> GetBottomIcon{"MainUiBottom.GetVisibleIcon"};
// In the top bar, if it belongs to that row.
inline Port<XNode*(const std::string& view, int row)> GetIcon{"MainuiIconBar.GetIcon"};
inline Port<void(const std::string& view, const std::string& text)> SetIconLab{"MainuiIcon.SetLab"};
inline Port<void(const std::string& view, const std::string& path)> SetIconPath{"MainuiIcon.SetIconPath"};
// A panel appears at the middle of the upper edge, or has closed: the top bar folds and the target's panel
// moves down for it.
inline Port<void(const std::string& panel, bool on)> UseTop{"MainuiIconBar.UseTop"};
// The icon above the chat for `count` requests of that kind; 0 removes it.
inline Port<void(MAINUI_TIP_TYPE kind, int count, Fn<void()> click)> InvateTip{"MainuiCtrl.InvateTip"};
inline Port<void()> UpdateForNotice{"MainuiSmallParts.UpdateForNotice"};  // a left notice opened or closed
inline Port<void()> UpdateForActRemind{"MainuiSmallParts.UpdateForActRemind"};

// --- other parts ---
inline Port<float()> GetChatHeight{"MainuiChat.height"};
inline Port<XNode*()> GetBottomCenter{"MainuiView.GetPartLayout"};  // a layer for widgets of other features
inline Port<void()> OnClickAutoFight{"MainuiSmallParts.OnClickAutoFight"};
inline Port<XNode*(int skill)> GetSkillIconById{"MainuiSkillBar.GetSkillIconById"};
// The area skill that waits for a tap on the ground; 0: none.
inline Port<int()> GetAreaSkillId{"MainuiData.GetAreaSkillId"};

// --- joystick ---
// True if a tap at this point of the screen is for the scene: outside the joystick's area and not while the
// joystick moves. False before it exists.
inline Port<bool(float x, float y)> IsSceneTap{"MainuiView.joystick.GetRang"};
inline Port<void(int dir)> SimulateJoystickMove{"MainuiView.joystick.SimulateJoystickMove"};  // -1: release

// --- bosses of the wilds ---
inline Port<bool(int scene_id)> IsWildScene{"MainUiWildTargetCC.IsWildScene"};
inline Port<void()> ShowWildTarget{"MainuiWildTarget.Show"};
inline Port<void()> ShowNear{"MainuiNear.Show"};  // the players nearby
}  // namespace Mainui
