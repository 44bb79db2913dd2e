// What other features ask of the royal city.
#pragma once
#include "core/port.h"

namespace CityHegemony {
inline Port<bool()> IsCityHegemonyOver{
    "CityHegemonyCtrl.IsCityHegemonyOver"};  // the first siege of a new server
// Of the list of activities: whether guilds fight for it now, and today at all.
inline Port<bool()> GetIsNowGCOpen{"CityHegemonyCC.GetIsNowGCOpen"},
    GetIsTodayGC{"CityHegemonyCC.GetIsTodayGC"};
}  // namespace CityHegemony
