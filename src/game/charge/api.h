// What other features ask of rewards for recharging. What was recharged today is Chongzhi::GetTodayCharge.
#pragma once
#include "core/port.h"

namespace Charge {
inline Port<bool()> CheckSuccessionDone{"ChargeCC.CheckSuccessionDone"};
inline const Event<> EventCharge{
    "charge_event_charge"};  // the player has recharged today, or a new day has begun
}  // namespace Charge
