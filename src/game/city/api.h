// What other features ask of the royal city.
#pragma once
#include "core/port.h"

namespace CityHegemony {
inline Port<bool()> IsCityHegemonyOver{
    "CityHegemonyCtrl.IsCityHegemonyOver"};  // the first siege of a new server
// Of the list of activities: whether guilds fight for it now, and today at all.
inline Port<bool()> GetIsNowGCOpen{"CityHegemonyCC.GetIsNowGCOpen"},
    GetIsTodayGC{"CityHegemonyCC.GetIsTodayGC"};

inline Port<double()> GetNextStart{"CityHegemonyCC.GetNextStart"};  // by the server's time; 0: there is none

// When the next siege is, as players read it; `cross`: that of the group of servers.
inline Port<std::string(bool cross)> GetNextText{"CityHegemonyCC.GetNextText"};

// Asks about one of its officers, as BrowseApi::BrowsePlayer does; of these the server tells in any case.
inline Port<void(const std::string& name, int64_t role_id, Fn<void(const Value& player)> done)> BrowseOfficer{
    "BrowseCC.BrowseOfficer"};
}  // namespace CityHegemony
