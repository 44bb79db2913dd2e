// The limits of a guild, on both sides.
#pragma once

namespace GuildLimits {
inline constexpr int kMembers = 50, kStore = 100;
}  // namespace GuildLimits
