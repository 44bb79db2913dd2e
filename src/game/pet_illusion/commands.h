// Messages of learnt looks.
#pragma once
#include "game/pet_illusion/types.h"
#include "net/command.h"
#include "net/messages/general_cmd.h"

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
inline constexpr FromServer<Looks> kAll{kSys, GeneralCmd.Looks};
inline constexpr FromClient<UChar, UChar> kLearn{kSys, GeneralCmd.Looks};  // line, look
inline constexpr FromClient<UChar> kUse{kSys, GeneralCmd.PetLook};         // 0: its own
}  // namespace LookCmd
