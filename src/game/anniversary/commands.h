// Messages of the festival.
#pragma once
#include "net/event_commands.h"
#include "net/leads_away.h"

namespace AnniversaryCmd {
constexpr int kSys = ProtocolIDConst::General;

// Packs, bargains, things to collect and the shop; each is named by its row.
inline constexpr FromServer<PackMarks> kPacks{kSys, 22};
inline constexpr FromClient<Char> kClaimPack{kSys, 22};
// how often each was bought
inline constexpr FromServer<Lot<UChar>> kBargains{kSys, 23};
inline constexpr FromClient<UChar> kBuyBargain{kSys, 23};
inline constexpr FromServer<Lot<UChar>> kExchanges{kSys, 24};  // exchanges left
inline constexpr FromClient<Char> kExchange{kSys, 24};
inline constexpr FromServer<Lot<ShopGoods, Char>> kGoods{kSys, 25};
inline constexpr FromClient<UShort> kBuyGoods{kSys, 25};
// goods, factor of the amount, luck
inline constexpr FromServer<Char, Char, Char> kBought{kSys, 26};
// seconds until the next goods, refreshes left, luck
inline constexpr FromServer<UInt, UShort, Char> kShop{kSys, 27};
inline constexpr FromClient<> kRefreshShop{kSys, 27};

// Awards for recharging: on one day, on several days, and in lines of days.
enum TierKind { Daily = 1, Streak };
// claimed tiers as bits, for both kinds; days by tier
inline constexpr FromServer<UInt, UInt, Lot<UChar>> kTiers{kSys, 28};
inline constexpr FromClient<UChar, UChar> kClaimTier{kSys, 28};  // TierKind, tier
// for each line, an entry for each day that counts so far; 1: claimed
inline constexpr FromServer<Lot<Lot<UChar>>> kLines{kSys, 29};
inline constexpr FromClient<Char, Char> kClaimLine{kSys, 29};  // line, day

// Games.
// won, prize i is bit i - 1
inline constexpr FromServer<UInt> kBlessings{kSys, 30};
inline constexpr FromClient<> kBless{kSys, 31};
inline constexpr FromServer<UChar> kBlessed{kSys, 31};  // prize
inline constexpr HuntWheelCommands kHunters{
    .keys = {kSys, 32}, .log = {kSys, 34}, .draw = {kSys, 33}, .drawn = {kSys, 33}, .claim = {kSys, 34}};
// fireworks left; the award that each has shown
inline constexpr FromServer<UChar, Lot<UChar>> kShownFireworks{kSys, 35};
inline constexpr FromClient<Char> kLightFirework{kSys, 36};
// left, which one, its award
inline constexpr FromServer<UChar, UChar, UChar> kFirework{kSys, 36};

struct Receiver {
  Str name;
  Int money;
  void Io(MsgIo& io) { io(name, money); }
};
// the current packet; whether it was opened
inline constexpr FromServer<Char, bool> kPacket{kSys, 37};
inline constexpr FromClient<> kOpenPacket{kSys, 38};
// money; all receivers
inline constexpr FromServer<Int, Lot<Receiver, Short>> kPacketOpened{kSys, 38};

// whether the award was claimed; which medals were handed in
inline constexpr FromServer<bool, Lot<bool>> kMedals{kSys, 39};
inline constexpr FromClient<UChar> kHandInMedal{kSys, 40};
inline constexpr FromServer<UChar> kMedalHandedIn{kSys, 40};
inline constexpr FromClient<> kClaimMedalAward{kSys, 41};
inline constexpr FromServer<bool> kMedalAward{kSys, 41};  // whether it was claimed

inline constexpr EventBossCommands kBoss{.is_there = {kSys, 42}, .notice = {kSys, 43}, .enter = {kSys, 44}};
inline const LeadsAway away{kBoss.enter};
}  // namespace AnniversaryCmd
