#pragma once
#include "core/port.h"

namespace EscortCamp {
inline Port<void(int64_t obj_id)> CheckIsMyCampCar{"EscortCampCC.CheckIsMyCampCar"};  // a cart came into view
inline Port<void()> SendEnter{"EscortCampCC.SendEnter"};       // enters the scene of the escort
inline Port<bool()> IsAccept{"EscortCampCC.IsAccept"};         // the player escorts a cart
inline Port<int64_t()> carHandler{"EscortCampCC.carHandler"};  // the player's cart; 0: none
inline Port<bool()> isAutoEscorting{"EscortCampCC.isAutoEscorting"};
inline Port<void(bool on)> SetAutoEscorting{"EscortCampCC.SetAutoEscorting"};
inline Port<void()> HandCar{"EscortCampCC.HandCar"};  // the NPC at the end takes the cart
}  // namespace EscortCamp
