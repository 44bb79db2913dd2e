/*
 * Ports through which other code asks about the merge events without including their classes;
 * PROVIDE binds each answer in the .cpp file of its event.
 */
#pragma once
#include "core/port.h"

namespace CombineServer {
inline Port<bool()> IsRingDone{"CombineServerCC.IsRingDone"};
inline Port<int(int group)> GetRingState{"CombineServerCC.GetRingState"};  // a REWARD_STATE
inline Port<bool()> IsGiftDone{"CombineServerCC.IsGiftDone"};
inline Port<bool()> IsBigGiftDone{"CombineServerCC.IsBigGiftDone"};
inline Port<bool()> isOpenFull{"CombineServerCC.isOpenFull"};
inline Port<bool()> lotteryClose{"CombineServerCC.lotteryClose"};
inline Port<bool()> IsPreferentialDone{"CombineServerCC.IsPreferentialDone"};
}  // namespace CombineServer

namespace CSOther {
// The string need not name the class that answers: CSBalloonCC provides this one.
inline Port<bool()> IsBalloonOpen{"CSOtherCC.IsBalloonOpen"};
inline Port<bool()> CanOpenLuckCard{"CSLuckCardCC.canOpen"};
}  // namespace CSOther
