#pragma once
#include "core/port.h"

namespace Qianghua {
inline Port<int(int slot)> GetLevel{"QianghuaData.GetOneStrengthList"};  // of a base slot, from 1
inline Port<std::string(int level)> FormatLevStr{"QianghuaData.FormatLevStr"};
inline Port<int(int level)> GetStrengthMinLevelCount{
    "QianghuaData.GetStrengthMinLevelCount"};  // slots that reach it
}  // namespace Qianghua
