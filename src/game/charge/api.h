// What other features ask of rewards for recharging. What was recharged today is Chongzhi::GetTodayCharge, and
// OtherEventType::TODAY_CHARGE_GOLD_CHANGE tells of it.
#pragma once
#include "core/port.h"

namespace Charge {
inline Port<bool()> CheckSuccessionDone{"ChargeCC.CheckSuccessionDone"};
}  // namespace Charge
