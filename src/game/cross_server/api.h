// What other features ask of the cross server.
#pragma once
#include "core/port.h"

namespace CrossServer {
inline Port<bool()> isOpenCross{"CrossServerCC.isOpenCross"};
inline Port<bool()> isCrossState{"CrossServerCC.isCrossState"};
inline Port<void()> CheckNeedMove{"CrossServerCC.CheckNeedMove"};  // to where the role wanted to go there
inline Port<void(int move_type)> SendEnter{"CrossServerCC.SendEnter"};
inline Port<void()> SendOut{"CrossServerCC.SendOut"};  // back to the role's own server
inline Port<bool()> GetMjIsOpen{"CrossServerCC.GetMjIsOpen"};  // the secret area
// What the role does once it has arrived.
inline Port<void(int x, int y, int option, int data)> SetEnterSceneOpt{"CrossServerCC.SetEnterSceneOpt"};
// Dialogs of NPCs there: the first is told how many seconds are left until the role may enter, the others open windows.
inline Port<void(int seconds)> SetWZEnterCD{"CrossServerCC.SetWZEnterCD"};
inline Port<void()> CheckOpenBHNpc{"CrossServerCtrl.CheckOpenBHNpc"},
    CheckOpenZQNpc{"CrossServerCtrl.CheckOpenZQNpc"};
}  // namespace CrossServer

// Its bosses of reincarnation.
namespace CrossServerBossLH {
inline Port<void()> UpdateLunHuiLevel{"CrossServerBossLHCC.UpdateLunHuiLevel"};  // the role's level has come
}  // namespace CrossServerBossLH
