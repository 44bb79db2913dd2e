// Messages of beauties.
#pragma once
#include "net/common_reader.h"
#include "net/pet_commands.h"

namespace BeautyCmd {
constexpr int kSys = ProtocolIDConst::Hero;
struct Piece {
  UChar slot;
  ItemPtr item;
  void Io(MsgIo& io) { io(slot, item); }
};
struct Seen {
  Char id, level;
  Lot<Piece, Char> worn;
  void Io(MsgIo& io) { io(id, level, worn); }
};
struct Art {
  Char index, level;
  void Io(MsgIo& io) { io(index, level); }
};
struct Beauty : Seen {
  Lot<Art, Char> learnt;
  void Io(MsgIo& io) {
    Seen::Io(io);
    io(learnt);
  }
};
inline constexpr FromServer<Lot<Beauty, Char>> kAll{kSys, 33};
inline constexpr FromClient<Char> kRaise{kSys, 30};  // or wins her
inline constexpr FromServer<Char, Char> kRaised{kSys, 30};
inline constexpr FromClient<Char, Series, Char> kWear{kSys, 31};  // beauty, item, hand
inline constexpr FromServer<Char, Piece> kWorn{kSys, 31};
inline constexpr FromClient<Char, Char> kTakeOff{kSys, 32};  // beauty, slot
inline constexpr FromServer<Char, Char> kTakenOff{kSys, 32};
inline constexpr FromClient<Char, Char> kLearn{kSys, 33};  // beauty, art
inline constexpr FromServer<Char, Art> kLearnt{kSys, 34};
inline constexpr FromClient<RoleAt> kBrowse{kSys, 35};
// role, level of the battle pet
inline constexpr FromServer<RoleId, UShort, Lot<Seen, Char>> kBrowsed{kSys, 36};

inline constexpr FromServer<Lot<UChar>> kExchanges{kSys, 42};   // highest row exchanged, by group
inline constexpr FromClient<Char, UShort> kExchange{kSys, 38};  // group, item
inline constexpr FromClient<Lot<Series, Short>> kSmelt{kSys, 39};
inline constexpr FromServer<> kSmelted{kSys, 40};
// type, recipe, always 1, the common piece that is used up
inline constexpr FromClient<Char, Char, Char, Series> kMix{kSys, 40};
// success, item made
inline constexpr FromServer<bool, UShort> kMixed{kSys, 41};
}  // namespace BeautyCmd
