// Messages of activities that take place at certain hours, and records that several of them share.
#pragma once
#include "net/command.h"
#include "net/sent_award.h"

namespace ActivityCmd {
constexpr int kSys = ProtocolIDConst::Activity;

// --- the activity that the role takes part in; types are those of DAILY_ACTIVITY_TYPE ---

// Further fields of the message, which depend on the activity's type.
struct Details {
  Details() = default;
  explicit Details(Body of_type) : body(std::move(of_type)) {}
  void Io(MsgIo& io) {
    if (io.IsReading())
      rest = std::exchange(io.In(), MsgReader(""));
    else
      io.Out().Add(body);
  }
  Body body;           // to send
  MsgReader rest{""};  // to read, while the message is handled
};
inline constexpr FromServer<UInt, Details> kInfo{kSys, 21};  // type
inline constexpr FromServer<> kLeft{kSys, 22};
inline constexpr FromClient<UChar> kQuit{kSys, 20};       // type
inline constexpr FromServer<bool, Char> kOpen{kSys, 50};  // it has begun, or is over; type

// --- rankings, of players or of guilds ---

template <class Points>
struct RankedAs {
  Str name;
  Points points;
  void Io(MsgIo& io) { io(name, points); }
};
using Ranked = RankedAs<Int>;

// Rows for windows: {rank, name, point}.
template <class Entry>
Value ListRanks(const List<Entry>& ranking) {
  Value ranks = Value::NewTable();
  int rank = 0;
  for (const Entry& entry : ranking)
    ranks.Push({{"rank", ++rank}, {"name", entry.name}, {"point", entry.points}});
  return ranks;
}

struct Standing {  // the player's own rank and points, and the first places
  Short rank;      // 0: none
  Int points;
  Lot<Ranked> first;
  void Io(MsgIo& io) { io(rank, points, first); }
};
inline constexpr FromServer<Standing> kSiegeStanding{kSys, 45}, kFlagStanding{kSys, 46};

// The names of the first three, and the player's own rank with its awards.
struct Result {
  Str first[3];
  UShort rank;
  Lot<ActivityAward> awards;
  void Io(MsgIo& io) { io(first[0], first[1], first[2], rank, awards); }
};

// --- the money tree, which appears for a ticket ---

inline constexpr FromServer<UChar> kTreeShaken{kSys, 249};  // how often, so far

// --- events that the server opens for some days ---

// SysActivityType, whether it is open, seconds left, its day.
inline constexpr FromServer<UChar, bool, Int, Int> kEvent{kSys, 71};
}  // namespace ActivityCmd
