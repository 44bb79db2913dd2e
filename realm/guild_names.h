// Names that a new guild can't have.
#pragma once
#include <algorithm>

#include "realm/people.h"

namespace GuildNames {
// Made-up guilds of activities. Roles without a guild fight for them.
inline std::vector<std::string> Rivals() { return {"听雨阁", "凌云阁", "铁血盟"}; }

inline bool IsTaken(Server& server, const std::string& name) {
  return std::ranges::count(Rivals(), name) || std::ranges::count(People::All(server), name, &Person::guild);
}
}  // namespace GuildNames
