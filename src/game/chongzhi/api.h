#pragma once
#include "core/port.h"

namespace Chongzhi {
// Pays an amount of money, or of tokens where prices are in tokens. `type`: what is bought, 0: only diamonds. `refused` is called if
// no money is paid, maybe later, as the channel can refuse, too.
inline Port<void(int amount, int type, const Fn<void()>& refused)> Recharge{"ChongzhiCtrl.Recharge"};
inline Port<void(int amount, int type)> TokenRecharge{"ChongzhiCtrl.TokenRecharge"};  // without a question
// Opens a window for recharging: `view`, or else the packs of diamonds. Where these cost tokens, the window that sells tokens opens instead,
// unless `skip_token` is set. `offers`: prefers an offer for the first recharge, if there is one.
inline Port<void(bool skip_token, const std::string& view, bool offers)> GoToRechargeView{
    "ChongzhiCtrl.GoToRechargeView"};
// The contact for the best customers: {kind of code image, account}; nil: none.
inline Port<void(const Value& list)> SetAppkeyInfo{"ChongzhiCtrl.appkeyInfo"};
inline Port<Value()> GetAppkeyInfo{"ChongzhiCtrl.GetAppkeyInfo"};
inline Port<int64_t()> GetTodayCharge{"ChongzhiCtrl.GetTodayCharge"};
}  // namespace Chongzhi
