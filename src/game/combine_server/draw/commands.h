// Messages of the lotteries of a merged server. A drawn prize is claimed after the client has shown it.
#pragma once
#include "net/event_commands.h"

namespace CombineDrawCmd {
constexpr int kMisc = ProtocolIDConst::Misc, kActivity = ProtocolIDConst::Activity,
              kMisc2 = ProtocolIDConst::Misc2;
constexpr int kSachetTiers = 4;

// Numbers for sale. One of them is drawn in the evening.
inline constexpr FromServer<Lot<UChar>> kNumbers{kMisc, 248};  // the role's own
inline constexpr FromClient<> kBuyNumber{kMisc, 245};
inline constexpr FromServer<UChar> kLuckyNumber{kMisc, 249};  // 0: not drawn yet
inline constexpr FromServer<Unread> kNumbersClosed{kMisc, 253};

// points; progress of the tasks: kills, spending, recharging
inline constexpr FromServer<UShort, UChar, UChar, UChar> kDice{kMisc, 250};
inline constexpr FromClient<> kThrowDice{kMisc, 246};
inline constexpr FromServer<UChar, UChar> kDiceThrown{kMisc, 251};

// diamonds spent; won prizes, prize i is bit i
inline constexpr FromServer<UInt, UInt> kTurntable{kActivity, 114};
inline constexpr FromClient<> kTurn{kActivity, 65};
inline constexpr FromServer<UChar> kTurned{kActivity, 115};  // cell
inline constexpr FromClient<> kClaimTurned{kActivity, 66};

// day, whether the great prize was claimed, draws left, luck, won cells
inline constexpr FromServer<Char, bool, UInt, UShort, Lot<UChar>> kRaffle{kActivity, 211};
inline constexpr FromServer<UInt> kRaffleDraws{kActivity, 209};  // left
inline constexpr FromClient<> kDrawRaffle{kActivity, 126};
inline constexpr FromServer<UChar, UChar> kRaffleDrawn{kActivity, 210};  // cell, luck
inline constexpr FromClient<Int> kClaimRaffle{kActivity, 131};           // item, though the server knows it
inline constexpr FromClient<> kClaimGreat{kActivity, 127};
inline constexpr FromServer<bool> kGreat{kActivity, 212};  // whether it was claimed

// The golden wheel and the store for its points.
// day, keys, won cells
inline constexpr FromServer<Char, UInt, Lot<UChar>> kGold{kActivity, 215};
inline constexpr FromServer<UInt> kGoldKeys{kActivity, 213};
inline constexpr FromClient<> kTurnGold{kActivity, 128};
inline constexpr FromServer<UChar, UInt> kGoldTurned{kActivity, 214};  // cell, keys
// muted goods, goods i is bit i; points; number left of each
inline constexpr FromServer<UInt, UInt, Lot<UChar>> kGoldStore{kActivity, 217};
inline constexpr FromClient<Char> kBuyGold{kActivity, 129};
// points, goods, number left
inline constexpr FromServer<UInt, UChar, UChar> kGoldBought{kActivity, 216};
inline constexpr FromClient<UInt> kMuteGold{kActivity, 130};

struct TowerWin {
  Str player;
  UShort item_id;
  void Io(MsgIo& io) { io(player, item_id); }
};
inline constexpr FromServer<UChar, UShort> kTower{kMisc2, 224};  // luck, draws left
inline constexpr FromClient<> kDrawTower{kMisc2, 180};
inline constexpr FromServer<UChar> kTowerDrawn{kMisc2, 227};  // prize
inline constexpr FromClient<> kClaimTower{kMisc2, 181};
inline constexpr FromServer<UChar, Lot<TowerWin>> kTowerLog{kMisc2, 225};   // DrawLog::Mode
inline constexpr FromServer<UChar, Lot<UShort>> kOwnTowerLog{kMisc2, 226};  // DrawLog::Mode, items

// diamonds recharged today; prize of each sachet, 0: closed
inline constexpr FromServer<UInt, Lot<UChar>> kSachets{kMisc2, 249};
inline constexpr FromClient<Char> kOpenSachet{kMisc2, 193};
inline constexpr FromServer<UChar, UChar> kSachetOpened{kMisc2, 250};  // sachet, prize
inline constexpr FromClient<Char> kClaimSachet{kMisc2, 194};

// days with recharging, turns used, whether the last award was claimed; won prizes, prize i is bit i - 1
inline constexpr FromServer<UChar, UChar, bool, UInt> kChargeWheel{kMisc2, 251};
inline constexpr FromClient<> kTurnCharge{kMisc2, 195};
inline constexpr FromServer<UChar> kChargeTurned{kMisc2, 252};  // cell
inline constexpr FromClient<> kClaimCharge{kMisc2, 196};
inline constexpr FromClient<> kClaimLast{kMisc2, 197};
inline constexpr FromServer<bool> kLast{kMisc2, 253};  // whether it was claimed

inline constexpr HuntWheelCommands kRoulette{.keys = {kMisc2, 236},
                                             .log = {kMisc2, 237},
                                             .draw = {kMisc2, 187},
                                             .drawn = {kMisc2, 238},
                                             .claim = {kMisc2, 188}};
}  // namespace CombineDrawCmd
