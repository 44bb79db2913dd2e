// Messages of the world boss.
#pragma once
#include "net/activity_commands.h"

namespace WorldBossCmd {
constexpr int kSys = ProtocolIDConst::Activity;
enum Kind { Players = 1, Guilds };
using Ranked = ActivityCmd::RankedAs<LL>;
struct Info {      // the details in ActivityCmd::kInfo
  UInt left;       // seconds
  UChar inspired;  // bonuses bought by the player
  void Io(MsgIo& io) { io(left, inspired); }
};
struct Result {
  Str last, first[3];  // players with the last strike, and with the most damage
  Short rank, guild_rank;
  Lot<ActivityAward> awards;
  void Io(MsgIo& io) { io(last, first[0], first[1], first[2], rank, guild_rank, awards); }
};
inline constexpr FromClient<> kInspire{kSys, 30};
// The boss, Kind, the player's rank and points, the best.
inline constexpr FromServer<LL, UChar, UShort, LL, Lot<Ranked>> kRanks{kSys, 33};
inline constexpr FromServer<Result> kResult{kSys, 35};
}  // namespace WorldBossCmd
