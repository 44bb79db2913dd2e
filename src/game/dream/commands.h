// Messages of the treasure hunt, its store, wheels and greater treasures.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace DreamCmd {
constexpr int kSys = ProtocolIDConst::Dream;
constexpr int kRoom = 780;               // items that the store holds
constexpr int kSlots = 8, kChests = 10;  // of a wheel; greater treasures

inline constexpr FromServer<Char, Int, Char> kMain{kSys, 1};  // row of the treasures, seconds left, activity
inline constexpr FromClient<UChar> kDraw{kSys, 2};            // kind
inline constexpr FromServer<> kDrawn{kSys, 2};
inline constexpr FromServer<UInt> kLuck{kSys, 30};
inline constexpr FromServer<Unread> kLuckHelped{kSys, 31};

struct Stored {
  Series series;
  UShort item_id, count;
  UChar is_bind;
  Char destiny;
  void Io(MsgIo& io) { io(series, item_id, count, is_bind, destiny); }
};
inline constexpr FromClient<> kAskStore{kSys, 4};
inline constexpr FromServer<Lot<Stored, UShort>> kStore{kSys, 4};
inline constexpr FromClient<Series> kTake{kSys, 9};                     // zeros: all of them
inline constexpr FromServer<Lot<Series, UShort>, bool> kGone{kSys, 9};  // items; false: refused
inline constexpr FromServer<Series, UShort> kCount{kSys, 14};           // of a stack
inline constexpr FromClient<UChar, UChar> kMelt{kSys, 17};              // lowest and highest grade
inline constexpr FromClient<UChar, UInt> kExchange{kSys, 18};           // goods, count
inline constexpr FromServer<Unread> kExchanged{kSys, 22};

struct Found {
  UChar type;
  UShort id;
  Str player;
  void Io(MsgIo& io) { io(type, id, player); }
};
inline constexpr FromClient<> kAskLogs{kSys, 3};
// whether these are the player's own; DrawLog::Mode
inline constexpr FromServer<bool, UChar, Lot<Found, UShort>> kLog{kSys, 6};

struct Rebate {
  Str player;
  UShort times;
  void Io(MsgIo& io) { io(player, times); }
};
inline constexpr FromServer<UInt> kRebates{kSys, 27};  // claimed, by bits
inline constexpr FromServer<UInt> kToday{kSys, 29};    // hunts
inline constexpr FromClient<UChar> kClaimRebate{kSys, 20};
inline constexpr FromClient<> kAskRebateLog{kSys, 21};
inline constexpr FromServer<UChar, Lot<Rebate>> kRebateLog{kSys, 28};  // DrawLog::Mode

// The ten greater treasures.
// library of DmTreasureCfg, chances left, hunts, won
inline constexpr FromServer<UChar, UChar, UInt, Lot<bool>> kTreasures{kSys, 33};
inline constexpr FromServer<UInt, UChar> kChances{kSys, 34};  // hunts, chances left
inline constexpr FromClient<> kDrawTreasure{kSys, 22};
inline constexpr FromServer<UChar, UChar> kTreasure{kSys, 32};  // chances left, place

// The wheels. A slot is a row of RotaryAwards; kWheel has the slots by their position on the circle.
struct Slot {
  bool was_won = false;
  UChar slot;
  void Io(MsgIo& io) { io(was_won, slot); }
};
struct Spun {
  Str player;
  UShort id;
  void Io(MsgIo& io) { io(player, id); }
};
inline constexpr FromServer<Int, UShort, Lot<Slot>> kWheel{kSys, 21};  // hunts, spins left
inline constexpr FromServer<Int, UShort> kSpins{kSys, 20};             // hunts, spins left
inline constexpr FromClient<> kSpin{kSys, 14};
inline constexpr FromServer<UChar, UShort> kSpinResult{kSys, 19};  // slot, spins left
inline constexpr FromClient<> kTakePrize{kSys, 15};
inline constexpr FromServer<Unread> kPrizeTaken{kSys, 18};
inline constexpr FromClient<> kAskSpins{kSys, 19};
inline constexpr FromServer<Lot<Spun>> kSpinLog{kSys, 25};
inline constexpr FromServer<Spun> kSpinNews{kSys, 24};
inline constexpr FromServer<UChar, UInt> kSecondWheel{kSys, 26};  // cycle, seconds left
}  // namespace DreamCmd
