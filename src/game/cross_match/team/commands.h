// Messages of teams of three and of five. The id of a team is that of its leader.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace ArenaTeamCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;

struct Applicant {
  RoleId role_id;
  Str name;
  UChar prof, sex;
  UInt score;  // or combat power
  void Io(MsgIo& io) { io(role_id, name, prof, sex, score); }
};

// Messages that both arenas share, each with its own numbers.
struct Numbers {
  FromClient<> found, ask_members, ask_teams, ask_applicants, dismiss, exit;
  FromClient<RoleId> join, expel;  // a team; a member
  FromClient<bool> take_all;       // accepts all requests
  FromServer<Applicant> applied;
  FromServer<bool, Lot<Applicant, UShort>> applicants;  // all requests are accepted; the requests
  FromServer<> left;
};
inline constexpr Numbers kThree{.found{kSys, 17},
                                .ask_members{kSys, 23},
                                .ask_teams{kSys, 18},
                                .ask_applicants{kSys, 24},
                                .dismiss{kSys, 22},
                                .exit{kSys, 26},
                                .join{kSys, 19},
                                .expel{kSys, 25},
                                .take_all{kSys, 21},
                                .applied{kSys, 33},
                                .applicants{kSys, 34},
                                .left{kSys, 35}};
inline constexpr Numbers kFive{.found{kSys, 65},
                               .ask_members{kSys, 66},
                               .ask_teams{kSys, 67},
                               .ask_applicants{kSys, 73},
                               .dismiss{kSys, 68},
                               .exit{kSys, 71},
                               .join{kSys, 69},
                               .expel{kSys, 72},
                               .take_all{kSys, 74},
                               .applied{kSys, 104},
                               .applicants{kSys, 105},
                               .left{kSys, 103}};
inline constexpr FromClient<RoleId, Char> kAnswerThree{kSys, 20};  // 1: yes, 2: no
inline constexpr FromClient<Char, RoleId> kAnswerFive{kSys, 70};

// --- members ---

struct Member {
  bool leads = false;
  RoleId role_id;
  Str name;
  UInt body, weapon;
  UChar prof, sex;
};
struct MemberOfThree : Member {
  Int points;  // of the team
  void Io(MsgIo& io) { io(leads, role_id, name, body, weapon, prof, sex, points); }
};
struct MemberOfFive : Member {
  bool is_online = true;
  void Io(MsgIo& io) { io(role_id, leads, name, prof, sex, is_online, body, weapon); }
};
inline constexpr FromServer<Lot<MemberOfThree>> kMembersOfThree{kSys, 31};
inline constexpr FromServer<UChar, Lot<MemberOfFive>> kMembersOfFive{kSys, 101};  // level
inline constexpr FromServer<UChar, UChar> kLevel{kSys, 106};  // of the team of five; percent of fights won

// --- all teams ---

struct Team {
  RoleId leader;
  Str name;
  UChar people;
  void Io(MsgIo& io) { io(leader, name, people); }
};
struct TeamOfThree : Team {
  UInt points;
  void Io(MsgIo& io) {
    Team::Io(io);
    io(points);
  }
};
struct TeamOfFive : Team {
  UChar level, rate;  // percent of fights won
  void Io(MsgIo& io) {
    Team::Io(io);
    io(level, rate);
  }
};
inline constexpr FromServer<Lot<TeamOfThree, Short>> kTeamsOfThree{kSys, 32};
inline constexpr FromServer<Lot<TeamOfFive, Int>> kTeamsOfFive{kSys, 102};
}  // namespace ArenaTeamCmd
