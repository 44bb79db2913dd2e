// What others ask of the main interface. Buttons go by the keys of their windows, and are none while they
// don't show.
#pragma once
#include "core/port.h"

class XNode;

// Whoever invites the player somewhere, or has something to be answered.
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

// --- what it shows when it is told ---
namespace OtherEventType {
inline const Event<void(int levels)> MAINUI_SHOW_ADD_LEVEL{"OtherEventType.MAINUI_SHOW_ADD_LEVEL"};
inline const Event<void(int64_t power, int64_t gain)> MAINUI_SHOW_ADD_POWER{
    "OtherEventType.MAINUI_SHOW_ADD_POWER"};
// 0 seconds hide the bar; `then` runs when they are over.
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
enum class UIMode { NORMAL, PK };  // PK: only what a fight needs
inline Port<bool()> HasView{"MainuiCtrl.GetView"};
inline Port<void(Fn<void()> loaded)> StartLoad{"MainUi.StartLoad"};
inline Port<UIMode()> GetUiMode{"MainuiCtrl.GetUiMode"};
inline Port<void()> SetNormalUiMode{"MainuiCtrl.SetNormalUiMode"};
inline Port<void(int side)> AdapterStatusBar{"MainuiView.AdapterStatusBar"};

// --- its buttons ---
inline Port<XNode*(const std::string& view)> GetPartIcon{
    "MainuiSmallParts.GetPartIconPos"};  // beside the bars
inline Port<XNode*(const std::string& view)> GetVisibleIcon{"MainuiIconBar.GetVisibleIcon"};  // on top
inline Port<XNode*(const std::string& view)> GetMoreIcon{
    "MainuiIconBar.GetMoreIcon"};  // behind which that one stands, for want of room on top
inline Port<XNode*(const std::string& view)> GetBottomIcon{
    "MainUiBottom.GetVisibleIcon"};  // in the open menu
inline Port<XNode*(const std::string& view, int row)> GetIcon{
    "MainuiIconBar.GetIcon"};  // on top, in that row
inline Port<void(const std::string& view, const std::string& text)> SetIconLab{"MainuiIcon.SetLab"};
inline Port<void(const std::string& view, const std::string& path)> SetIconPath{"MainuiIcon.SetIconPath"};
// A panel shows in the middle of the upper edge, or has gone: the buttons there make room for it.
inline Port<void(const std::string& panel, bool on)> UseTop{"MainuiIconBar.UseTop"};
// An icon with the number of what waits for the player; 0 takes it away.
inline Port<void(MAINUI_TIP_TYPE kind, int count, Fn<void()> click)> InvateTip{"MainuiCtrl.InvateTip"};
inline Port<void()> UpdateForNotice{"MainuiSmallParts.UpdateForNotice"};  // one came or went at the left side
inline Port<void()> UpdateForActRemind{"MainuiSmallParts.UpdateForActRemind"};

// --- its bars ---
inline Port<float()> GetChatHeight{"MainuiChat.height"};            // of the chat at the lower edge
inline Port<XNode*()> GetBottomCenter{"MainuiView.GetPartLayout"};  // where others may put something
inline Port<void()> OnClickAutoFight{"MainuiSmallParts.OnClickAutoFight"};
inline Port<XNode*(int skill)> GetSkillIconById{"MainuiSkillBar.GetSkillIconById"};
inline Port<int()> GetAreaSkillId{
    "MainuiData.GetAreaSkillId"};  // that waits for a target on the ground; 0: none

// --- its joystick ---
// Whether a tap at that point of the screen is meant for the scene: not where the joystick rests, nor while
// it moves, nor before there is one.
inline Port<bool(float x, float y)> IsSceneTap{"MainuiView.joystick.GetRang"};
inline Port<void(int dir)> SimulateJoystickMove{"MainuiView.joystick.SimulateJoystickMove"};  // -1: it ends

// --- bosses of the wilds ---
inline Port<bool(int scene_id)> IsWildScene{"MainUiWildTargetCC.IsWildScene"};
inline Port<void()> ShowWildTarget{"MainuiWildTarget.Show"};
inline Port<void()> ShowNear{"MainuiNear.Show"};  // the players nearby
}  // namespace Mainui
