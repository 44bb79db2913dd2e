// Messages of the welfare hall.
#pragma once
#include "net/command.h"

namespace WelfareCmd {
constexpr int kTreasures = 5;  // that are drawn before they can be claimed
constexpr int kMisc = ProtocolIDConst::Misc, kMisc2 = ProtocolIDConst::Misc2,
              kOnlineAward = ProtocolIDConst::OnlineAward;

// Login awards, and the calendar to sign in.
inline constexpr FromClient<> kAskLogins{kMisc, 149};
inline constexpr FromServer<UInt, Lot<UChar>> kLogins{kMisc, 120};  // days; REWARD_STATE by row
inline constexpr FromClient<UChar> kClaimLogin{kMisc, 125};         // the row's id
// whether the award was claimed
inline constexpr FromServer<bool> kStars{ProtocolIDConst::General, 61};
inline constexpr FromClient<> kClaimStars{kMisc2, 185};
// claimed totals and signed days, i is bit i - 1; number of signed days, today
inline constexpr FromServer<UInt, UInt, UShort, UChar> kSigns{kMisc, 172};
inline constexpr FromClient<UChar> kSign{kMisc, 179};            // day
inline constexpr FromServer<UChar, UShort> kSigned{kMisc, 169};  // day, number of signed days
inline constexpr FromClient<UChar> kClaimTotal{kMisc, 176};      // row
inline constexpr FromServer<UInt> kTotals{kMisc, 168};           // claimed by bits

// Time online and offline.
struct Online {
  UChar type;  // this and the next two are of a weekly exchange, which no window offers
  Int points, exchanged;
  Int seconds;        // today
  Lot<Char> claimed;  // by the index of the award
  void Io(MsgIo& io) { io(type, points, exchanged, seconds, claimed); }
};
inline constexpr FromClient<> kAskOnline{kOnlineAward, 2};
inline constexpr FromServer<Online> kOnline{kOnlineAward, 1};
inline constexpr FromServer<Unread> kWeeklyExchange{kOnlineAward, 2};
inline constexpr FromClient<UChar> kClaimOnline{kOnlineAward, 1};  // index
inline constexpr FromServer<UInt> kAway{kMisc, 6};                 // seconds

// Activities that were missed.
struct Missed {
  UChar id;
  Short times;
  void Io(MsgIo& io) { io(id, times); }
};
inline constexpr FromServer<Lot<Missed>> kMissed{kMisc, 189};
// 1: for gold, 2: for diamonds; id, 0: all of them
inline constexpr FromClient<UChar, UChar> kFindBack{kMisc, 197};

// free draws, paid draws; drawn prizes
inline constexpr FromServer<Char, Char, Lot<Char>> kTreasure{kMisc2, 70};
inline constexpr FromClient<UChar, UChar> kDrawTreasure{kMisc2, 64};  // 1: free, 2: chosen; index
inline constexpr FromClient<> kClaimTreasure{kMisc2, 65};

// Notices with an award, and codes.
inline constexpr FromServer<bool> kNoticeOpen{kMisc2, 124};
inline constexpr FromServer<Int> kNotice{kMisc2, 71};  // the version whose award was claimed
inline constexpr FromClient<> kClaimNotice{kMisc2, 66};
// its start and its end; "": no merger ahead
inline constexpr FromServer<Str, Str> kMergerAhead{kMisc, 242};
inline constexpr FromServer<bool> kMerger{kMisc, 243};  // its award was claimed
inline constexpr FromClient<> kClaimMerger{kMisc, 242};
// claimed awards: for following the account, which quests know, too; for the phone number
inline constexpr FromServer<UChar, bool> kChannel{kMisc, 244};
inline constexpr FromClient<Str> kUseCode{kMisc, 102};
}  // namespace WelfareCmd
