// What client and server tell each other of skills beside the messages of net/messages/system_5.h.
#pragma once
#include "net/command.h"

namespace SkillCmd {
constexpr int kSys = ProtocolIDConst::Skill;
inline constexpr FromClient<> kAsk{kSys, 1};
inline constexpr FromClient<UShort> kRaise{kSys, 3};            // skill
inline constexpr FromClient<UChar, UChar> kActivate{kSys, 23};  // skill, attribute
inline constexpr FromClient<> kChangeOrder{kSys, 24};           // of combined skills
inline constexpr FromServer<UChar, Int> kGather{kSys, 14};      // direction, milliseconds; 0: it is over
inline constexpr FromServer<bool> kLearnsOneMore{kSys, 25};
inline constexpr FromClient<UChar> kClaimGod{kSys, 25};  // skill
inline constexpr FromServer<Lot<bool>> kGods{kSys, 26};  // which were claimed
inline constexpr FromServer<bool> kGodsOpened{kSys, 27};
inline constexpr FromServer<> kCombinedReady{kSys, 28};
}  // namespace SkillCmd
