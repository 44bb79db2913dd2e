// What other features ask of the inspection of other players.
#pragma once
#include "core/port.h"

namespace BrowseApi {
// Asks the server about somebody, by role id or, when that is 0, by name. Once all is there the call gets {name, prof, sex, circle,
// level, guild_name}, and the window "Browse" can show the rest.
inline Port<void(const std::string& name, int64_t role_id, int server_id, Fn<void(const Value& player)> done)>
    BrowsePlayer{"BrowseCC.BrowsePlayer"};
}  // namespace BrowseApi
