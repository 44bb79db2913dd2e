// Messages of the divine-wing event.
#pragma once
#include "net/event_commands.h"
#include "net/leads_away.h"

namespace WingActCmd {
constexpr int kSys = ProtocolIDConst::Activity2;

inline constexpr FromServer<bool, bool> kLogin{kSys, 233};  // claimed awards: for the login, for recharging
inline constexpr FromClient<Char> kClaimLogin{kSys, 165};   // 1: login, 2: recharging
inline constexpr FromServer<Lot<UChar>> kPacks{kSys, 243};  // how often each was bought
inline constexpr FromClient<UChar> kBuyPack{kSys, 172};

// Recharged diamonds, and the claimed tiers: tier i is bit i - 1.
inline constexpr FromServer<UInt, UInt> kCharge{kSys, 236};
inline constexpr FromClient<Char> kClaimCharge{kSys, 167};
inline constexpr FromServer<UInt, UInt> kTickets{kSys, 244};  // like kCharge, for the wheel's tickets
inline constexpr FromClient<Char> kClaimTickets{kSys, 173};

inline constexpr FromClient<> kDraw{kSys, 174};
inline constexpr FromServer<Char> kDrawn{kSys, 245};        // cell
inline constexpr FromClient<> kClaimPrize{kSys, 175};       // once the pointer has stopped
inline constexpr FromServer<Char, UInt> kWheel{kSys, 246};  // draws; won, cell i is bit i - 1

inline constexpr FromServer<UInt, UInt> kPoints{kSys, 239};  // all, earned today
inline constexpr ExchangeCommands<> kGoods{{kSys, 238}, {kSys, 237}, {kSys, 168}, {kSys, 169}};

inline constexpr HuntWheelCommands kHunters{
    .keys = {kSys, 240}, .log = {kSys, 241}, .draw = {kSys, 170}, .drawn = {kSys, 242}, .claim = {kSys, 171}};
inline constexpr EventBossCommands kBoss{
    .is_there = {kSys, 234}, .notice = {kSys, 235}, .enter = {kSys, 166}};
inline const LeadsAway away{kBoss.enter};
}  // namespace WingActCmd
