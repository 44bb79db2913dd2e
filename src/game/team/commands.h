// Messages of teams, and of the prayers of their members.
#pragma once
#include "net/common_reader.h"
#include "net/leads_away.h"

namespace TeamCmd {
constexpr int kSys = ProtocolIDConst::Team;
constexpr int kMostMembers = 10;

struct Member : MemberInfo {
  UInt sworn;
  Char vip;
  UChar nobility;
  void Io(MsgIo& io) {
    MemberInfo::Io(io);
    io(sworn, vip, nobility);
  }
};
inline constexpr FromClient<> kAsk{kSys, 15};
// members, leader, team; 0: none
inline constexpr FromServer<Lot<Member, Char>, RoleId, Int> kInfo{kSys, 1};
inline constexpr FromServer<Member> kMember{kSys, 2};
inline constexpr FromServer<RoleId> kLeft{kSys, 3};
inline constexpr FromServer<RoleId> kLeader{kSys, 4};
inline constexpr FromServer<Unread> kShares{kSys, 5};  // how drops are shared out, which players can't choose
inline constexpr FromServer<Unread> kShared{kSys, 6};
inline constexpr FromServer<RoleId> kOffline{kSys, 7};
inline constexpr FromServer<RoleId, UChar> kAlive{kSys, 11};
// role, scene, x, y, whether out of sight
inline constexpr FromServer<RoleId, Int, UShort, UShort, UChar> kPlace{kSys, 12};

inline constexpr FromClient<> kFound{kSys, 13};
inline constexpr FromClient<Str> kInvite{kSys, 1};
inline constexpr FromServer<MemberBrief> kInvited{kSys, 10};
inline constexpr FromClient<Str, bool, bool> kAnswerInvite{kSys, 11};  // inviter, yes, automatically
inline constexpr FromClient<Str> kApply{kSys, 3};                      // to that player's team
inline constexpr FromServer<MemberBrief> kApplied{kSys, 9};
inline constexpr FromClient<RoleId, bool> kAnswerApply{kSys, 10};  // applicant, yes
inline constexpr FromClient<> kLeave{kSys, 2};
inline constexpr FromClient<RoleId> kSetLeader{kSys, 4};
inline constexpr FromClient<RoleId> kExpel{kSys, 5};
inline constexpr FromClient<> kDismiss{kSys, 9};
inline constexpr FromClient<> kAskNearby{kSys, 14};
inline constexpr FromServer<Lot<Lot<TeamInfo>, Short>> kNearby{kSys, 14};
inline constexpr FromClient<> kThrowDice{kSys, 19};
inline constexpr FromServer<Char, Str> kDice{kSys, 17};                // points, name of the player
inline constexpr FromServer<UInt, UShort, UInt, Str> kCall{kSys, 19};  // role, scene, place, name
inline constexpr FromClient<Short, Int> kFollowCall{kSys, 20};         // scene, place

struct Prayers {
  Char level;
  Int value, total;
  Char left[3];  // by kind
  void Io(MsgIo& io) { io(level, value, total, left[0], left[1], left[2]); }
};
inline constexpr FromClient<> kAskPrayers{kSys, 18};
inline constexpr FromServer<Prayers> kPrayers{kSys, 15};
inline constexpr FromClient<UChar> kPray{kSys, 16};  // kind
inline constexpr FromClient<> kRaise{kSys, 17};
inline constexpr FromServer<Char> kLevel{kSys, 16};
inline constexpr FromServer<Int> kTotal{kSys, 18};
inline const LeadsAway away{kFollowCall};
}  // namespace TeamCmd
