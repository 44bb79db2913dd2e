// What other features ask of recharging.
#pragma once
#include "core/port.h"

namespace Chongzhi {
inline Port<void()> GoToRechargeView{"ChongzhiCtrl.GoToRechargeView"};
// The contact for the best customers: {kind of code image, account}, or nothing.
inline Port<void(const Value& list)> SetAppkeyInfo{"ChongzhiCtrl.appkeyInfo"};
}  // namespace Chongzhi
