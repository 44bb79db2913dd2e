// Rewards for recharging. Chongzhi::GetTodayCharge is the amount of today,
// OtherEventType::TODAY_CHARGE_GOLD_CHANGE its event.
#pragma once
#include "core/port.h"

namespace Charge {
inline Port<bool()> CheckSuccessionDone{"ChargeCC.CheckSuccessionDone"};
}  // namespace Charge
