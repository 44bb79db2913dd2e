#pragma once
#include "core/port.h"

namespace FirstChargeGift {
inline Port<bool()> IsSecondOpen{"FirstChargeGift2CC.IsOpen"};
inline Port<bool()> FinishCharge{"FirstChargeGiftCtrl.FinishCharge"};
}  // namespace FirstChargeGift
