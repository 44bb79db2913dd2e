// What other features ask of guilds.
#pragma once
#include "core/port.h"

enum class GUILD_RELATIONSHIP { NONE, UNION };  // with the player's own

namespace Guild {
inline Port<GUILD_RELATIONSHIP(const std::string& guild)> GetGuildRelationship{"GuildCC.GetGuildRelationship"};
inline Port<bool()> HaveGuild{"GuildCC.HaveGuild"};
inline Port<void(int remind)> HandleRemind{"GuildCC.HandleRemind"};  // a link to something to do there
inline Port<void(int id)> SendExploreAssist{"GuildCC.SendExploreAssist"};
inline Port<void()> CheckNeedShowGuide{"GuildCC.CheckNeedShowGuide"};
}  // namespace Guild
