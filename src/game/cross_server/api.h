// What other features ask of the cross server.
#pragma once
#include "core/port.h"

namespace CrossServer {
inline Port<bool()> isOpenCross{"CrossServerCC.isOpenCross"};
inline Port<bool()> isCrossState{"CrossServerCC.isCrossState"};
inline Port<void()> CheckNeedMove{"CrossServerCC.CheckNeedMove"};  // to where the role wanted to go there
inline Port<void(int move_type)> SendEnter{"CrossServerCC.SendEnter"};
// What the role does once it has arrived.
inline Port<void(int x, int y, int option, int data)> SetEnterSceneOpt{"CrossServerCC.SetEnterSceneOpt"};
}  // namespace CrossServer
