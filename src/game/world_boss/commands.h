// What client and server tell each other of the world boss.
#pragma once
#include "net/activity_commands.h"

namespace WorldBossCmd {
constexpr int kSys = ProtocolIDConst::Activity;
enum Kind { Players = 1, Guilds };
using Ranked = ActivityCmd::RankedAs<LL>;
struct Info {      // ActivityCmd::kInfo
  UInt left;       // seconds
  UChar inspired;  // so often
  void Io(MsgIo& io) { io(left, inspired); }
};
struct Result {
  Str last, first[3];  // who struck last, and who struck most
  Short rank, guild_rank;
  Lot<ActivityAward> awards;
  void Io(MsgIo& io) { io(last, first[0], first[1], first[2], rank, guild_rank, awards); }
};
inline constexpr FromClient<> kInspire{kSys, 30};
// The boss, Kind, the own place and points.
inline constexpr FromServer<LL, UChar, UShort, LL, Lot<Ranked>> kRanks{kSys, 33};
inline constexpr FromServer<Result> kResult{kSys, 35};
}  // namespace WorldBossCmd
