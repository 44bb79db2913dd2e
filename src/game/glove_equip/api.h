/*
 * Lets other features ask about gloves without including the class that answers.
 */
#pragma once
#include "core/port.h"

namespace GloveEquip {
inline Port<bool()> IsOpenAcvicity{"GloveEquipCC.IsOpenAcvicity"};
inline Port<std::string(int place, int stage)> GetShowName{"GloveEquipCC.GetShowName"};
}  // namespace GloveEquip
