// Messages of learnt looks.
#pragma once
#include "game/pet_illusion/types.h"
#include "net/command.h"

namespace LookCmd {
constexpr int kSys = ProtocolIDConst::General;
struct Looks {
  UInt learnt[LookState::kLines];  // by line: look i is bit i
  UChar pet;                       // the look of the pet
  void Io(MsgIo& io) {
    for (UInt& line : learnt) io(line);
    io(pet);
  }
};
inline constexpr FromServer<Looks> kAll{kSys, 76};
inline constexpr FromClient<UChar, UChar> kLearn{kSys, 76};  // line, look
inline constexpr FromClient<UChar> kUse{kSys, 77};           // look of the pet; 0: its own
}  // namespace LookCmd
