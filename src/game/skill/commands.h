// Messages of skills, besides those of net/messages/system_5.h.
#pragma once
#include "net/command.h"

namespace SkillCmd {
constexpr int kSys = ProtocolIDConst::Skill;
inline constexpr FromServer<bool> kLearnsOneMore{kSys, 25};
inline constexpr FromClient<UChar> kClaimGod{kSys, 25};  // skill
inline constexpr FromServer<Lot<bool>> kGods{kSys, 26};  // whether claimed, by index
inline constexpr FromServer<bool> kGodsOpened{kSys, 27};
inline constexpr FromServer<> kCombinedReady{kSys, 28};
}  // namespace SkillCmd
