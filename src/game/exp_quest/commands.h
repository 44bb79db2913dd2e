#pragma once
#include "net/leads_away.h"

namespace ExpQuestCmd {
constexpr int kSys = ProtocolIDConst::Quest;
enum Step { Accept = 1, HandIn };
inline constexpr FromServer<Char, Char, Char> kState{kSys, 25};  // finished today, quest, progress
inline constexpr FromClient<UChar> kAcceptOrFinish{kSys, 18};    // Step
inline constexpr FromClient<> kFinishAtOnce{kSys, 19};
inline constexpr FromClient<UChar> kGo{kSys, 20};  // to the monsters of the quest
inline const LeadsAway away{kGo};
}  // namespace ExpQuestCmd
