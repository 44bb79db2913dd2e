// Messages of friends, foes and the black list.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace FriendCmd {
constexpr int kSys = ProtocolIDConst::Friend;

// A player on these lists. kNews has the fields in another order (Seen).
struct Known {
  UChar kinds;  // a bit for each FriendType
  RoleId role_id;
  bool is_online = false;
  Str name;
  Int prof, level, portrait;
  Short circle;
  Int sex;
  Str guild;
  Int intimacy, away;  // away: seconds since the role was online
  UChar has_team, vip;
  bool is_sworn = false;
  UInt signs;  // of the desktop client
  UChar nobility;
  void Io(MsgIo& io) {
    io(kinds, role_id, is_online, name, prof, level, portrait, circle, sex, guild, intimacy, away, has_team,
       vip, is_sworn, signs, nobility);
  }
};
struct Seen : Known {  // without is_sworn
  void Io(MsgIo& io) {
    io(kinds, role_id, name, prof, level, portrait, circle, sex, guild, is_online, intimacy, away, has_team,
       vip, signs, nobility);
  }
};
inline constexpr FromClient<> kAsk{kSys, 3};
inline constexpr FromServer<Lot<Known, Int>> kAll{kSys, 3};
inline constexpr FromServer<Lot<Seen, Int>> kNews{kSys, 8};

struct Change {
  UChar operation, kind;  // FriendOperate, FriendType
  RoleId role_id;
  bool is_online = false;
  // Only if a player is added:
  Str name;
  Int level, prof, portrait;
  Short circle;
  Int sex;
  Str guild;
  Int intimacy;
  UChar vip;
  UInt signs;
  UChar nobility;
  void Io(MsgIo& io) {
    io(operation, kind, role_id, is_online);
    if (!operation) io(name, level, prof, portrait, circle, sex, guild, intimacy, vip, signs, nobility);
  }
};
// operation, kind, role id, name, flag
inline constexpr FromClient<UChar, UChar, RoleId, Str, Maybe<UChar>> kChange{kSys, 1};
inline constexpr FromServer<Change> kChanged{kSys, 2};

struct Applicant {
  UChar kind;  // always the same
  RoleId role_id;
  Str name;
  Int power;
  Short level;
  UChar prof, sex;
  Str guild;
  Short circle;
  void Io(MsgIo& io) { io(kind, role_id, name, power, level, prof, sex, guild, circle); }
};
inline constexpr FromServer<Applicant> kApplied{kSys, 1};
inline constexpr FromClient<bool, UChar, RoleId> kAnswer{kSys, 2};  // accepted, kind, role id
inline constexpr FromClient<Str> kTrace{kSys, 5};                   // name; asks where that player is

struct Letter {
  RoleId role_id;
  Str name;
  ServerTime time;
  Int level, sex, prof;
  Str text;
  Int is_master;
  UChar vip, nobility;
  void Io(MsgIo& io) { io(role_id, name, time, level, sex, prof, text, is_master, vip, nobility); }
};
inline constexpr FromServer<Lot<Letter, Int>> kLetters{kSys, 9};  // letters of the time offline
}  // namespace FriendCmd
