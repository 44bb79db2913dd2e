// Messages of the festival.
#pragma once
#include "net/event_commands.h"
#include "net/leads_away.h"
#include "net/messages/general_cmd.h"

namespace AnniversaryCmd {
constexpr int kSys = ProtocolIDConst::General;

// Packs, bargains, things to collect and the shop; each is named by its row.
inline constexpr FromServer<PackMarks> kPacks{kSys, GeneralCmd.FestivalPacks};
inline constexpr FromClient<Char> kClaimPack{kSys, GeneralCmd.FestivalPacks};
// how often each was bought
inline constexpr FromServer<Lot<UChar>> kBargains{kSys, GeneralCmd.FestivalBargains};
inline constexpr FromClient<UChar> kBuyBargain{kSys, GeneralCmd.FestivalBargains};
inline constexpr FromServer<Lot<UChar>> kExchanges{kSys, GeneralCmd.FestivalCollection};  // exchanges left
inline constexpr FromClient<Char> kExchange{kSys, GeneralCmd.FestivalCollection};
inline constexpr FromServer<Lot<ShopGoods, Char>> kGoods{kSys, GeneralCmd.FestivalGoods};
inline constexpr FromClient<UShort> kBuyGoods{kSys, GeneralCmd.FestivalGoods};
// goods, factor of the amount, luck
inline constexpr FromServer<Char, Char, Char> kBought{kSys, GeneralCmd.FestivalBought};
// seconds until the next goods, refreshes left, luck
inline constexpr FromServer<UInt, UShort, Char> kShop{kSys, GeneralCmd.FestivalShop};
inline constexpr FromClient<> kRefreshShop{kSys, GeneralCmd.FestivalShop};

// Awards for recharging: on one day, on several days, and in lines of days.
enum TierKind { Daily = 1, Streak };
// claimed tiers as bits, for both kinds; days by tier
inline constexpr FromServer<UInt, UInt, Lot<UChar>> kTiers{kSys, GeneralCmd.FestivalTiers};
inline constexpr FromClient<UChar, UChar> kClaimTier{kSys, GeneralCmd.FestivalTiers};  // TierKind, tier
// each day of each line: whether it was claimed
inline constexpr FromServer<Lot<Lot<UChar>>> kLines{kSys, GeneralCmd.FestivalLines};
inline constexpr FromClient<Char, Char> kClaimLine{kSys, GeneralCmd.FestivalLines};  // line, day

// Games.
// won, prize i is bit i - 1
inline constexpr FromServer<UInt> kBlessings{kSys, GeneralCmd.FestivalBlessings};
inline constexpr FromClient<> kBless{kSys, GeneralCmd.FestivalBless};
inline constexpr FromServer<UChar> kBlessed{kSys, GeneralCmd.FestivalBless};  // prize
inline constexpr HuntWheelCommands kHunters{.keys = {kSys, GeneralCmd.FestivalKeys},
                                            .log = {kSys, GeneralCmd.FestivalRefundLog},
                                            .draw = {kSys, GeneralCmd.FestivalRefund},
                                            .drawn = {kSys, GeneralCmd.FestivalRefund},
                                            .claim = {kSys, GeneralCmd.FestivalRefundLog}};
// fireworks left; the award that each has shown
inline constexpr FromServer<UChar, Lot<UChar>> kShownFireworks{kSys, GeneralCmd.FestivalFireworks};
inline constexpr FromClient<Char> kLightFirework{kSys, GeneralCmd.FestivalFirework};
// left, which one, its award
inline constexpr FromServer<UChar, UChar, UChar> kFirework{kSys, GeneralCmd.FestivalFirework};

struct Receiver {
  Str name;
  Int money;
  void Io(MsgIo& io) { io(name, money); }
};
// the current packet; whether it was opened
inline constexpr FromServer<Char, bool> kPacket{kSys, GeneralCmd.FestivalPacket};
inline constexpr FromClient<> kOpenPacket{kSys, GeneralCmd.FestivalPacketOpen};
// money; all receivers
inline constexpr FromServer<Int, Lot<Receiver, Short>> kPacketOpened{kSys, GeneralCmd.FestivalPacketOpen};

// whether the award was claimed; which medals were handed in
inline constexpr FromServer<bool, Lot<bool>> kMedals{kSys, GeneralCmd.FestivalMedals};
inline constexpr FromClient<UChar> kHandInMedal{kSys, GeneralCmd.FestivalMedal};
inline constexpr FromServer<UChar> kMedalHandedIn{kSys, GeneralCmd.FestivalMedal};
inline constexpr FromClient<> kClaimMedalAward{kSys, GeneralCmd.FestivalMedalAward};
inline constexpr FromServer<bool> kMedalAward{kSys, GeneralCmd.FestivalMedalAward};  // whether it was claimed

inline constexpr EventBossCommands kBoss{.is_there = {kSys, GeneralCmd.FestivalBoss},
                                         .notice = {kSys, GeneralCmd.FestivalBossNotice},
                                         .enter = {kSys, GeneralCmd.FestivalBossEnter}};
inline const LeadsAway away{kBoss.enter};
}  // namespace AnniversaryCmd
