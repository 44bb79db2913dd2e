/*
 * Gives other code the treasures' levels without the class behind them.
 */
#pragma once
#include "core/port.h"

namespace FaBao {
inline Port<int(int type)> GetLevel{"FaBaoCC.GetFabaoData"};
inline Port<int()> GetTotalLevel{"FaBaoCC.GetTotalLevel"};
}  // namespace FaBao
