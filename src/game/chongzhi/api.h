// What other features ask of recharging.
#pragma once
#include "core/port.h"

namespace Chongzhi {
// Pays so many units of money, or tokens where prices are in those. `type`: what is bought, 0 nothing but diamonds. `refused`: no money
// goes out after all, which the channel may say later.
inline Port<void(int amount, int type, const Fn<void()>& refused)> Recharge{"ChongzhiCtrl.Recharge"};
inline Port<void(int amount, int type)> TokenRecharge{"ChongzhiCtrl.TokenRecharge"};  // with tokens, unasked
// Opens the window in which that can be done: the named one, or else the one that fits. `skip_token`: with
// money, also when prices are in tokens. `offers`: first one that is only for the first time, as long as
// there is any.
inline Port<void(bool skip_token, const std::string& view, bool offers)> GoToRechargeView{
    "ChongzhiCtrl.GoToRechargeView"};
// The contact for the best customers: {kind of code image, account}, or nothing.
inline Port<void(const Value& list)> SetAppkeyInfo{"ChongzhiCtrl.appkeyInfo"};
inline Port<Value()> GetAppkeyInfo{"ChongzhiCtrl.GetAppkeyInfo"};
inline Port<int64_t()> GetTodayCharge{"ChongzhiCtrl.GetTodayCharge"};
}  // namespace Chongzhi
