#pragma once
#include "net/command.h"
#include "net/common_reader.h"
#include "net/item_type.h"

namespace HolyEquipCmd {
constexpr int kSys = ProtocolIDConst::General;
enum Line { Dragon = 1, Tiger, Bird, Turtle, kLines = Turtle };
constexpr int kPlaces = 8;
constexpr int kMostLearnt = 5;  // attributes of a piece of the tiger

// Each piece of the bird has a type of its own, as its suitId is the pair.
inline int PlaceOf(int type, int suit_id) {
  return ItemKinds::GetIsHolyBird(type) ? type - ItemKinds::itHolyBirdWeapon + 1 : suit_id;
}

struct Piece {
  UShort item_id;     // 0: none is worn there
  Lot<UChar> learnt;  // of the tiger: its own attributes
  UChar level;        // of the bird
};
struct Pieces {
  Piece at[kLines + 1][kPlaces + 1];
  void Io(MsgIo& io) {
    for (int line = Dragon; line <= kLines; ++line)
      for (int pos = 1; pos <= kPlaces; ++pos) {
        Piece& piece = at[line][pos];
        io(piece.item_id);
        if (line == Tiger) io(piece.learnt);
        if (line == Bird) io(piece.level);
      }
  }
};
struct Owner {
  LL role_id;
  Short server_id;
  void Io(MsgIo& io) { io(role_id, server_id); }
};
inline constexpr FromServer<LL, Pieces> kAll{kSys, 20};  // role id
inline constexpr FromClient<Owner> kBrowse{kSys, 19};
inline constexpr FromClient<UChar, Series> kWear{kSys, 17};    // line, item
inline constexpr FromClient<UChar, UChar> kTakeOff{kSys, 18};  // line, place
inline constexpr FromClient<UChar> kRaiseBird{kSys, 78};       // place
}  // namespace HolyEquipCmd
