// Messages of duels between servers.
#pragma once
#include "net/common_reader.h"
#include "net/leads_away.h"

namespace DuelCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;

// Whether duels are open; number of players so far; opening time.
inline constexpr FromServer<bool, UInt, ServerTime> kOpen{kSys, 20};
inline constexpr FromServer<UChar> kLeft{kSys, 28};  // matches left today
inline constexpr FromClient<> kWait{kSys, 12};
inline constexpr FromClient<> kCancel{kSys, 13};
inline constexpr FromServer<bool> kWaits{kSys, 21};

struct Ranked {
  Str name;
  UInt points;
  UChar prof;
  UShort server;
  UInt body, weapon;  // only for the first three
};
struct Ranks {
  std::vector<Ranked> all;
  void Io(MsgIo& io) {
    constexpr size_t kSeen = 3;
    UChar count(all.size());
    io(count);
    all.resize(size_t(count));
    for (size_t i = 0; i < all.size(); ++i) {
      Ranked& who = all[i];
      io(who.name, who.points, who.prof, who.server);
      if (i < kSeen) io(who.body, who.weapon);
    }
  }
};
inline constexpr FromClient<> kAskRanking{kSys, 14};
// The player's rank, points and percentage of won fights; the ranking.
inline constexpr FromServer<UChar, UInt, UChar, Ranks> kRanking{kSys, 22};

// --- the fight ---

template <bool kHasEnded>
struct Fighter {
  bool is_own = false;  // of the player's side
  Str name;
  RoleId role_id;
  UChar prof;
  bool kills_most = false;
  UShort kills;
  bool gathers_most = false;
  UShort gathered, points, honor;
  UInt score;  // in the ranking
  Int change;  // of the score
  bool has_left = false;
  void Io(MsgIo& io) {
    io(is_own, name);
    if (kHasEnded) io(role_id);
    io(prof, kills_most, kills, gathers_most, gathered, points);
    if (kHasEnded) io(honor);
    io(score);
    if (kHasEnded) io(change, has_left);
  }
};
inline constexpr FromServer<UChar> kReady{kSys, 23}, kFight{kSys, 24};  // seconds
inline constexpr FromServer<UShort, UShort> kScore{kSys, 25};           // the player's side, the other one
inline constexpr FromClient<> kAskFighters{kSys, 15};
inline constexpr FromServer<Lot<Fighter<false>>> kFighters{kSys, 27};
// 0 draw, 1 victory, 2 defeat.
inline constexpr FromServer<UChar, Lot<Fighter<true>>> kEnd{kSys, 26};
inline const LeadsAway away{kWait};
}  // namespace DuelCmd
