// What other features ask of activities.
#pragma once
#include "core/port.h"

namespace Activity {
inline Port<bool(int activity_id)> GetSysActivityIsOpen{"ActivityCC.GetSysActivityIsOpen"};
inline Port<int()> curAct{"ActivityCC.curAct"};                   // that the role takes part in; 0: none
inline Port<bool()> HasLeftNotice{"ActivityCtrl.HasLeftNotice"};  // one shows at the left side of the screen
inline Port<void()> CheckOtherNotice{"ActivityCtrl.CheckOtherNotice"};  // what it announces may have changed
}  // namespace Activity

// Events that the server opens for some days, by their SysActivityType.
namespace Activity {
inline Port<double(int event)> GetSysActivityLastTime{
    "ActivityCC.GetSysActivityLastTime"};  // seconds; below 0 it should be over
inline Port<int(int event)> GetSysActivityCurDay{"ActivityCC.GetSysActivityCurDay"};  // at least 1
inline Port<int(int event)> GetSurplusActivityDay{
    "ActivityCC.GetSurplusActivityDay"};  // days left, today counts
}  // namespace Activity
