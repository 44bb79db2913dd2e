#pragma once
#include "core/port.h"

namespace TrainingRoom {
// The server has sent curLayer, after the login.
inline const Event<> EventUpdate{"TrainingRoomCC.EventUpdate"};
inline Port<int()> curLayer{"TrainingRoomCC.curLayer"};
// The tower's earnings while the role was offline, once after the login: a list of {type, id, count, privilegeCount}, the
// last a part of the count.
inline const Event<void(const Value& profit)> EventOfflineProfit{"TrainingRoomCC.EventOfflineProfit"};
inline Port<void()> SendQueryProfit{"TrainingRoomCC.SendQueryProfit"},
    SendGetProfit{"TrainingRoomCC.SendGetProfit"};
}  // namespace TrainingRoom
