// The name of the player's own guild is RoleApi::GetGuildName.
#pragma once
#include <memory>

#include "core/port.h"

struct ChatMsg;  // see ui/chat/chat_log.h

enum class GUILD_RELATIONSHIP { NONE, UNION };  // with the player's own

namespace Guild {
inline Port<GUILD_RELATIONSHIP(const std::string& guild)> GetGuildRelationship{
    "GuildCC.GetGuildRelationship"};
inline Port<bool()> HaveGuild{"GuildCC.HaveGuild"};
inline Port<bool(int64_t role_id)> IsMember{"GuildCC.IsMember"};  // of the player's own
inline Port<std::string(int position)> GetGuildPosition{
    "GuildCC.GetGuildPosition"};  // the name of a SOCIAL_MASK_DEF
inline Port<void(const std::shared_ptr<ChatMsg>& msg)> AddChatMsg{"GuildCC.AddChatMsg"};  // on its channel
inline Port<void(int remind)> HandleRemind{"GuildCC.HandleRemind"};  // a link to something to do there
inline Port<void(int id)> SendExploreAssist{"GuildCC.SendExploreAssist"};
inline Port<void()> CheckNeedShowGuide{"GuildCC.CheckNeedShowGuide"};

inline const Event<> HaveGuildStateChange{
    "GuildCC.HaveGuildStateChange"};                              // the role has joined one, or left
inline const Event<> GuildInfoChange{"GuildCC.GuildInfoChange"};  // its members, or its name
}  // namespace Guild
