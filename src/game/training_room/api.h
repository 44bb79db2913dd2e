// What other features ask of the training tower.
#pragma once
#include "core/port.h"

namespace TrainingRoom {
inline const Event<> EventUpdate{
    "TrainingRoomCC.EventUpdate"};  // the highest layer that the role has cleared
inline Port<int()> curLayer{"TrainingRoomCC.curLayer"};
// What it earned while the role was away, told once: {type, id, count, privilegeCount} each, the last a part of the count.
inline const Event<void(const Value& profit)> EventOfflineProfit{"TrainingRoomCC.EventOfflineProfit"};
inline Port<void()> SendQueryProfit{"TrainingRoomCC.SendQueryProfit"},
    SendGetProfit{"TrainingRoomCC.SendGetProfit"};
}  // namespace TrainingRoom
