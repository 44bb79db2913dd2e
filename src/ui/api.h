// What the layers below call of the user interface.
#pragma once
#include "core/port.h"

namespace SystemHintApi {
inline Port<void()> ShowNetUnstableTips{"SystemHint.ShowNetUnstableTips"};
}

namespace SysMsgApi {
inline Port<void(const std::string& text)> ErrorRemind{"SysMsgCtrl.ErrorRemind"};
inline Port<void(const std::string& text)> FloatingTopRightText{"SysMsgCtrl.FloatingTopRightText"};
}  // namespace SysMsgApi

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

// What a player can do with another one, from the menu that opens on a name.
namespace ROLE_ENUM_TYPE {
enum : int { Equip, Change, Private, AddFriend, DelFriend, AddBlack, DelBlack, DelFoe, TrackFoe, InviteTeam };
}

namespace UiInstanceMgrApi {
// {roleID, roleName, sex, job, circle, level, guildName, serverId, blueFlag}; the place is one of the screen.
inline Port<void(const Value& operations, const Value& player, float x, float y)> OpenCustomMenu3{
    "UiInstanceMgr.OpenCustomMenu3"};
}  // namespace UiInstanceMgrApi
