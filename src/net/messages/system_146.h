// Dialogs of NPCs.
#pragma once
#include <vector>

#include "game/npc/types.h"
#include "net/protocol.h"
#include "net/protocol_id.h"

struct SCNpcOpen : Sc<ProtocolIDConst::NPC, 3> {
  LL npc;
  UChar kind;                   // NPC_DIALOG_TYPE
  Str functions;                // of the NPC, joined by ";"
  std::vector<int64_t> extras;  // further fields, which depend on the kind
  void Io(MsgIo& io) override {
    io(npc, kind, functions);
    using enum NPC_DIALOG_TYPE;
    switch (kind.As<NPC_DIALOG_TYPE>()) {
      case BA_ZHEN_NEXT:
      case ENTRANCE:  // its number
      case WANG_ZHE:  // the seconds until it lets the player in again
      case WILD_BOSS: return Extras<Char>(io, 1);
      case TERRITORY_BOSS: return Extras<UChar>(io, 1);
      case DOCTOR: return Extras<UInt>(io, 2);  // the prices in coins and in gold
      default: break;
    }
  }

 private:
  template <class F>
  void Extras(MsgIo& io, size_t count) {
    extras.resize(count);
    for (int64_t& extra : extras) {
      F field(extra);
      io(field);
      extra = field;
    }
  }
};
