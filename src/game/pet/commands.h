// Messages of the battle pet and of cute pets.
#pragma once
#include "net/pet_commands.h"

namespace PetCmd {
struct Skill {
  Char id, level;
  void Io(MsgIo& io) { io(id, level); }
};
struct All {
  Short level;
  Char state, beauty, cute, fights;  // beauty, cute: those in use; fights: attack mode
  Lot<Skill, Char> skills;
  void Io(MsgIo& io) { io(level, state, beauty, cute, fights, skills); }
};
inline constexpr FromClient<> kAsk{kSys, 27};
inline constexpr FromServer<All> kAll{kSys, 27};
inline constexpr FromClient<> kRaise{kSys, 14};  // the first level makes it appear
inline constexpr FromServer<bool, Short> kRaised{kSys, 26};
inline constexpr FromClient<UChar> kPlay{kSys, 4};
inline constexpr FromServer<Char> kState{kSys, 25};
inline constexpr FromClient<UChar> kFight{kSys, 28};
inline constexpr FromServer<Char> kFights{kSys, 28};
inline constexpr FromClient<UChar> kLearn{kSys, 29};  // skill
inline constexpr FromServer<Skill> kLearnt{kSys, 29};

inline constexpr FromServer<Lot<UChar>> kCutes{kSys, 39};  // level by pet
inline constexpr FromClient<UChar> kRaiseCute{kSys, 37};
inline constexpr FromServer<UChar, UChar> kCuteRaised{kSys, 38};  // pet, level
}  // namespace PetCmd
