// Messages of the celebrations, which are in the same order for each.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace CelebrationCmd {
constexpr int kSys = ProtocolIDConst::Misc2, kLaterSys = ProtocolIDConst::Activity2;

struct Commands {
  FromClient<> ask;
  FromClient<UChar> claim_tier;
  FromServer<UChar> tier_claimed;
  FromServer<Lot<UChar>> tiers;  // claimed ones
  FromClient<> claim_my_day, claim_guild_day;
};
constexpr Commands MakeCommands(int sys_id, int told, int asked) {  // first numbers
  return {.ask = {sys_id, asked + 1},
          .claim_tier = {sys_id, asked + 2},
          .tier_claimed = {sys_id, told + 3},
          .tiers = {sys_id, told + 4},
          .claim_my_day = {sys_id, asked + 4},
          .claim_guild_day = {sys_id, asked + 5}};
}

// The first celebration, in which the player offers items.
struct Points {
  Int total, today, guild_total, guild_today;
  bool is_claimed = false, is_guild_claimed = false;  // the awards of the day
  void Io(MsgIo& io) { io(total, today, guild_total, guild_today, is_claimed, is_guild_claimed); }
};
struct Ranked {
  Str name;
  UChar position;
  Int points;
  void Io(MsgIo& io) { io(name, position, points); }
};
inline constexpr Commands kFirst = MakeCommands(kSys, 178, 148);
inline constexpr FromServer<bool> kOpen{kSys, 177};
inline constexpr FromServer<UChar, UChar> kLeft{kSys, 178};  // type, offers left
inline constexpr FromServer<Points> kPoints{kSys, 179};
inline constexpr FromServer<Lot<UChar>> kAllLeft{kSys, 180};        // by type
inline constexpr FromClient<UChar, Lot<Series>> kOffer{kSys, 148};  // type, items
inline constexpr FromClient<> kAskRanking{kSys, 151};
inline constexpr FromServer<Lot<Ranked, Int>> kRanking{kSys, 183};  // the best first

// The later celebrations, in which deeds count, and recharging gives awards, too.
struct Done {
  UChar done, claimed;
  void Io(MsgIo& io) { io(done, claimed); }
};
struct LaterCommands : Commands {
  FromServer<UChar, Done> done;             // type
  FromServer<Int, Int, bool, bool> points;  // total, today; whether both awards of the day were claimed
  FromServer<Lot<Done>> all_done;           // by type
  FromClient<UChar> claim;                  // type
  FromServer<UInt> recharge;                // claimed, row i is bit i - 1
  FromClient<UChar> claim_recharge;         // row
};
constexpr LaterCommands MakeLater(int told, int asked) {
  return {MakeCommands(kLaterSys, told, asked),
          {kLaterSys, told},
          {kLaterSys, told + 1},
          {kLaterSys, told + 2},
          {kLaterSys, asked},
          {kLaterSys, told + 5},
          {kLaterSys, asked + 3}};
}
inline constexpr LaterCommands kWing = MakeLater(76, 50), kWing2 = MakeLater(170, 118),
                               kMount2 = MakeLater(110, 75);
}  // namespace CelebrationCmd
