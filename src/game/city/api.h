#pragma once
#include "core/port.h"

namespace CityHegemony {
// False from the third day of a new server until 20:30 on the day of its first siege.
inline Port<bool()> IsCityHegemonyOver{"CityHegemonyCtrl.IsCityHegemonyOver"};
// For the list of activities: whether there is a siege now, and whether there is one today.
inline Port<bool()> GetIsNowGCOpen{"CityHegemonyCC.GetIsNowGCOpen"},
    GetIsTodayGC{"CityHegemonyCC.GetIsTodayGC"};

// The time of the next siege as a text; `cross`: for the city of the group of servers.
inline Port<std::string(bool cross)> GetNextText{"CityHegemonyCC.GetNextText"};

// Like BrowseApi::BrowsePlayer, for the city's officers, whom the server always describes.
inline Port<void(const std::string& name, int64_t role_id, Fn<void(const Value& player)> done)> BrowseOfficer{
    "BrowseCC.BrowseOfficer"};
}  // namespace CityHegemony
