/*
 * Lets other features ask about formations, or choose the displayed one, without including
 * ZhenFaCC, whose source file provides the functions behind these ports.
 */
#pragma once
#include "core/port.h"

struct ItemCfg;

namespace ZhenFa {
inline Port<int(const std::shared_ptr<const ItemCfg>& cfg)> GetSlotByType{"ZhenFaCC.GetSlotByType"};
inline Port<std::string(int slot, int suit, int level)> GetShowName{"ZhenFaCC.GetShowName"};
inline Port<int(int formation)> GetSuitStage{"ZhenFaCC.GetSuitStage"};
inline Port<int()> GetAppear{"ZhenFaCC.GetAppear"};  // the formation that the role shows; 0: none
inline Port<void(int formation)> SendAppear{"ZhenFaCC.SendAppear"};
}  // namespace ZhenFa
