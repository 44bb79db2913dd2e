#pragma once
#include "core/port.h"

namespace FirstChargeGift {
inline Port<bool()> IsSecondOpen{"FirstChargeGift2CC.IsOpen"};
inline Port<bool()> FinishCharge{"FirstChargeGiftCtrl.FinishCharge"};
inline Port<bool()> CanUseSecond{"FirstChargeGift2CC.CanUse"};  // today's gift can be claimed or paid for
}  // namespace FirstChargeGift
