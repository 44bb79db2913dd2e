// What headers need of the war of guilds.
#pragma once

namespace GuildWar {
// How far a team is with its match, there and in the battles of five against five.
enum State { Closed, CanMatch, Matching, CanEnter };
}  // namespace GuildWar
