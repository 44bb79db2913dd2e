// What the scene asks of escorts between camps.
#pragma once
#include "core/port.h"

namespace EscortCamp {
inline Port<void(int64_t obj_id)> CheckIsMyCampCar{"EscortCampCC.CheckIsMyCampCar"};  // a cart came into view
inline Port<void()> HandCar{"EscortCampCC.HandCar"};  // the NPC at the end takes the cart
}  // namespace EscortCamp
