// Messages of sworn friendship.
#pragma once
#include "net/boss_layers.h"
#include "net/common_reader.h"
#include "net/leads_away.h"

namespace SwornCmd {
constexpr int kSlots = 5;
constexpr int kSys = ProtocolIDConst::Sworn;
struct Friend {
  RoleId role_id;  // 0: none
  Str name;
  UChar prof, sex;
  UInt value;
  ServerTime left;  // when the friend went offline; unset: online
  void Io(MsgIo& io) { io(role_id, name, prof, sex, value, left); }
};
struct Bond {
  UInt level, mine, friends;  // the shared level, and the value of each
  UShort ring;
  void Io(MsgIo& io) { io(level, mine, friends, ring); }
};
struct Pair {
  Str one;
  RoleId id;
  Str other;
  RoleId other_id;
  UInt value;
  void Io(MsgIo& io) { io(one, id, other, other_id, value); }
};
using Pieces = Lot<UShort>;  // items by slot; 0: none

inline constexpr FromClient<RoleId> kInvite{kSys, 1};
inline constexpr FromServer<RoleId, Str> kInvited{kSys, 1};  // role id, name
enum { Yes = 1, No };
inline constexpr FromClient<RoleId, Char> kAnswer{kSys, 2};
inline constexpr FromServer<Friend> kFriend{kSys, 2};
inline constexpr FromClient<> kBreakOff{kSys, 3};
inline constexpr FromServer<> kBrokenOff{kSys, 4};
inline constexpr FromServer<Bond> kBond{kSys, 3};
inline constexpr FromClient<> kRaise{kSys, 11};
inline constexpr FromClient<Char> kGive{kSys, 8};     // flower
inline constexpr FromServer<UChar> kGiven{kSys, 17};  // flower
inline constexpr FromClient<> kAskRanks{kSys, 15};
inline constexpr FromServer<Lot<Pair>> kRanks{kSys, 15};
inline constexpr FromServer<Unread> kShowFunction{kSys, 16};  // announces it

inline constexpr FromClient<Char, Series> kWear{kSys, 4};   // slot, item
inline constexpr FromServer<UChar, UShort> kWorn{kSys, 5};  // slot, item
inline constexpr FromClient<> kAskPieces{kSys, 6};
inline constexpr FromServer<Pieces> kPieces{kSys, 6};
inline constexpr FromServer<UShort, Pieces> kFriendsPieces{kSys, 7};  // level of the ring
inline constexpr FromClient<> kRaiseRing{kSys, 7};
inline constexpr FromServer<UShort> kRing{kSys, 8};

inline constexpr FromServer<UInt> kFriendCharged{kSys, 9};  // today
inline constexpr FromServer<Lot<UChar>> kGifts{kSys, 10};   // 1: claimed
inline constexpr FromClient<Char> kClaimGift{kSys, 9};

inline constexpr FromServer<UChar> kSharedLeft{kSys, 11};  // fights with the boss that both fight
inline constexpr FromClient<> kFightShared{kSys, 10};
inline constexpr FromServer<> kCalled{kSys, 12};  // to the shared boss
inline constexpr FromClient<Char> kFollow{kSys, 12};
inline constexpr FromServer<Bosses<"*ptf">> kBosses{kSys, 14};  // personal ones
inline constexpr FromServer<Bosses<"ptf">> kBoss{kSys, 13};
inline constexpr FromClient<Char, bool> kSetFlag{kSys, 13};
inline constexpr FromClient<Char> kFight{kSys, 14};
inline const LeadsAway away{kFightShared, kFight};
}  // namespace SwornCmd
