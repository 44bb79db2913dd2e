// Messages of the point race of teams.
#pragma once
#include "net/leads_away.h"

namespace RaceCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
constexpr int kFuben = 34;  // also of the knockout
inline constexpr FromServer<bool> kOpen{kSys, 46};

// --- the ranking ---

struct Team {
  Str name;  // "": none
  UShort rank;
  UInt points;
  UInt body, weapon;  // of its leader
  void Io(MsgIo& io) { io(name, rank, points, body, weapon); }
};
inline constexpr FromClient<> kAskNear{kSys, 28};
// Place of the own team in the list, 0: not listed; the own team; the teams around it.
inline constexpr FromServer<Char, Team, Lot<Team, Char>> kNear{kSys, 37};

struct Entry {
  Str name;
  UChar members;
  Int points;
  void Io(MsgIo& io) { io(name, members, points); }
};
inline constexpr FromClient<> kAskAll{kSys, 34};
inline constexpr FromServer<Lot<Entry, Short>> kAll{kSys, 49};

// --- challenges ---

inline constexpr FromServer<UChar, UChar> kCount{kSys, 38};  // challenges left; bought today
inline constexpr FromClient<> kBuy{kSys, 29};
inline constexpr FromClient<UShort> kChallenge{kSys, 27};  // rank

struct Look {
  UInt body, weapon;
  UChar sex, prof;
  void Io(MsgIo& io) { io(body, weapon, sex, prof); }
};
struct Rival {
  Str name;
  Look look;
  void Io(MsgIo& io) { io(name, look); }
};
struct Own : Rival {
  UInt hp, most_attack, least_attack;
  UInt criticals, critical_attack;  // chance in 1/10000; extra damage
  void Io(MsgIo& io) { io(name, hp, most_attack, least_attack, criticals, critical_attack, look); }
};
struct Fight {
  bool is_won = false;
  Lot<Own, Char> own;
  Lot<Rival, Char> others;
  void Io(MsgIo& io) { io(is_won, own, others); }
};
inline constexpr FromServer<Fight> kFight{kSys, 36};
struct Standing {  // after a challenge
  UShort rank;
  UInt points;
  UChar left;  // challenges
  UShort top_rank;
  UChar bought;
  UShort change;  // of the rank
  void Io(MsgIo& io) { io(rank, points, left, top_rank, bought, change); }
};
inline constexpr FromServer<Standing> kStanding{kSys, 45};
inline const LeadsAway away{kChallenge};
}  // namespace RaceCmd
