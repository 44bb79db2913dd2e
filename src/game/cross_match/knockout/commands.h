// Messages of the knock-out of teams. The id of a team is that of its leader.
#pragma once
#include "net/common_reader.h"
#include "net/leads_away.h"

namespace KnockoutCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;

// --- the bracket ---

struct Duel {
  Str left, right;
  Char result;  // 1 or 2: the winner
  RoleId left_id, right_id;
  void Io(MsgIo& io) { io(left, right, result, left_id, right_id); }
};
inline constexpr FromServer<Char, Char> kNow{kSys, 48};  // stage, round
inline constexpr FromClient<UChar> kAskStage{kSys, 33};
inline constexpr FromServer<UChar, Lot<Duel>> kStage{kSys, 47};
inline constexpr FromClient<UChar> kWatch{kSys, 39};  // duel of the current stage
inline constexpr FromServer<> kWatches{kSys, 60};
inline constexpr FromServer<UChar> kCamp{kSys, 61};

// --- the own match ---

struct Head {
  UChar prof, sex;
  Str name;
  void Io(MsgIo& io) { io(prof, sex, name); }
};
// Seconds; own team; other team.
inline constexpr FromServer<UChar, Lot<Head>, Lot<Head>> kCalled{kSys, 39};
inline constexpr FromClient<> kEnter{kSys, 30};

template <bool kHasEnded>
struct Fighter {
  bool is_own = false;  // of the player's side
  Str name;
  UChar prof;
  UShort kills, gathered;
  UInt points;
  UShort honor;
  bool stays = true;
  bool kills_most = false, gathers_most = false;
  void Io(MsgIo& io) {
    io(is_own, name, prof, kills, gathered, points);
    if (kHasEnded) io(honor);
    io(stays, kills_most, gathers_most);
  }
};
inline constexpr FromServer<UChar> kReady{kSys, 40}, kFight{kSys, 41};  // seconds
inline constexpr FromServer<UShort, UShort> kScore{kSys, 43};           // the player's side, the other one
inline constexpr FromClient<> kAskFighters{kSys, 31};
inline constexpr FromServer<Int, Int, Lot<Fighter<false>>> kFighters{kSys, 44};  // both scores
// 0 draw, 1 victory, 2 defeat; both scores.
inline constexpr FromServer<UChar, Int, Int, Lot<Fighter<true>>> kEnd{kSys, 42};

// --- praise ---

inline constexpr FromClient<> kAskPraise{kSys, 46};
// Praise that the player can give, has given today and in all; seconds until one more.
inline constexpr FromServer<UChar, UChar, UChar, UShort> kPraise{kSys, 67};
inline constexpr FromClient<RoleId> kGivePraise{kSys, 44};
inline constexpr FromServer<> kPraiseGiven{kSys, 70};  // by anybody

struct Praised {
  RoleId team;
  Str name;
  UInt times;
  void Io(MsgIo& io) { io(team, name, times); }
};
inline constexpr FromClient<> kAskPraised{kSys, 45};
// Rank and praise of the own team.
inline constexpr FromServer<UChar, UInt, Lot<Praised, UShort>> kPraised{kSys, 68};
struct Finalist {
  RoleId team;
  UInt times;
  void Io(MsgIo& io) { io(team, times); }
};
inline constexpr FromClient<> kAskFinalists{kSys, 47};
inline constexpr FromServer<Lot<Finalist>> kFinalists{kSys, 71};
inline const LeadsAway away{kEnter, kWatch};
}  // namespace KnockoutCmd
