// What other features ask of official ranks.
#pragma once
#include "core/global_func.h"
#include "core/port.h"

namespace Office {
inline Port<int()> GetLevel{"OfficeCC.level"};  // as the server has told it last
inline Port<GlobalFunc::StageStar(int level)> GetJieStarByLevel{"OfficeCC.GetJieStarByLevel"};
inline Port<std::string(int level)> GetName{"OfficeCC.GetName"};
}  // namespace Office
