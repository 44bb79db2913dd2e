/*
 * Lets other features ask for official ranks through ports that OfficeCC provides.
 */
#pragma once
#include "core/global_func.h"
#include "core/port.h"

namespace Office {
inline Port<int()> GetLevel{"OfficeCC.level"};  // -1: not received yet
inline Port<GlobalFunc::StageStar(int level)> GetJieStarByLevel{"OfficeCC.GetJieStarByLevel"};
inline Port<std::string(int level)> GetName{"OfficeCC.GetName"};
}  // namespace Office
